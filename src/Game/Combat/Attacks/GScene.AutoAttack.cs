namespace ZaVidaRideva.GameEngine.Scene;

// Members with which scripts start an auto-attack. After the first attack it continues only if the selected enemy is close to the place
// where the leader began.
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
