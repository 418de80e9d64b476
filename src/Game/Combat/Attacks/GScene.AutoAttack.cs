namespace ZaVidaRideva.GameEngine.Scene;

// Members by which scripts start an auto-attack. It continues as long as the enemy stays near the place where the attack began.
public partial class GScene
{
    private long? _chaseRange;

    public AutoAttack LeaderAutoAttack { get => AttackQueue.AutoAttackMode; set => AttackQueue.SetAutoAttackMode(value); }

    /// <summary>Where the leader stood when the attack began; both coordinates are -1 if there is none.</summary>
    public Point mAutoAttackPoint { get; set; } = Nowhere;

    /// <summary>In cells.</summary>
    public long ZhuiJiFanWei_Monster => _chaseRange ??= ConfigSystemParam.GetSystemParamIntByName("ZhuiJiFanWei_Monster");

    public bool IsInAutoAttackRange(GSprite? enemy) => enemy != null && mAutoAttackPoint is { X: not -1, Y: not -1 }
        && (int)Global.GetTwoPointDistance(CellOf(mAutoAttackPoint), CellOf(enemy.Coordinate)) <= ZhuiJiFanWei_Monster;
}
