namespace ZaVidaRideva.GameEngine.Scene;

// Members by which scripts start an auto-attack. The range is checked once, when the first attack is over: from where the leader stood to
// the selected enemy.
public partial class GScene
{
    private long? _chaseRange;

    public AutoAttack LeaderAutoAttack { get => AttackController.AutoAttack; set => AttackController.SetAutoAttackMode(value); }

    /// <summary>Where the leader stood when the attack began; both coordinates are -1 if there is none.</summary>
    public Point mAutoAttackPoint { get; set; } = NoPoint;

    /// <summary>In cells.</summary>
    public long ZhuiJiFanWei_Monster => _chaseRange ??= ConfigSystemParam.GetSystemParamIntByName("ZhuiJiFanWei_Monster");

    public bool IsInAutoAttackRange(GSprite? enemy) => enemy != null && mAutoAttackPoint is { X: not -1, Y: not -1 }
        && (int)Global.GetTwoPointDistance(CellOf(mAutoAttackPoint), CellOf(enemy.Coordinate)) <= ZhuiJiFanWei_Monster;
}
