namespace ZaVidaRideva.GameEngine.Scene;

// Scripts begin an attack by these names: it goes on by itself as long as the foe was near.
public partial class GScene
{
    private long? _chaseRange;

    public AutoAttack LeaderAutoAttack { get => AttackQueue.AutoAttackMode; set => AttackQueue.SetAutoAttackMode(value); }

    /// <summary>Where the leader stood when he began. -1 for nowhere.</summary>
    public Point mAutoAttackPoint { get; set; } = Nowhere;

    /// <summary>In cells.</summary>
    public long ZhuiJiFanWei_Monster => _chaseRange ??= ConfigSystemParam.GetSystemParamIntByName("ZhuiJiFanWei_Monster");

    public bool IsInAutoAttackRange(GSprite? enemy) => enemy != null && mAutoAttackPoint is { X: not -1, Y: not -1 }
        && (int)Global.GetTwoPointDistance(CellOf(mAutoAttackPoint), CellOf(enemy.Coordinate)) <= ZhuiJiFanWei_Monster;
}
