namespace ZaVidaRideva.GameEngine.Scene;

// More of the names by which scripts know the attack that goes on by itself.
public partial class GScene
{
    public AutoAttack mLeaderAutoAttack { get => LeaderAutoAttack; set => LeaderAutoAttack = value; }

    /// <summary>When the leader has last gone on; scripts write it down.</summary>
    public long LastHandAttackTicks { get; set; }

    /// <summary>Remembers where the leader stands when he begins to strike a monster.</summary>
    public void SetAutoAttackLeaderSelfPoint()
    {
        if (LeaderAutoAttack == AutoAttack.HandAttack && SelectedSprite is { SpriteType: GSpriteTypes.Monster or GSpriteTypes.BOSS } && Leader is { } leader)
            mAutoAttackPoint = leader.Coordinate;
    }

    public void ClearAutoAttackState()
    {
        if (LeaderAutoAttack == AutoAttack.AutoAttackMonster) (LeaderAutoAttack, mAutoAttackPoint) = (AutoAttack.None, NoPoint);
    }

    public void AutoReleaseAttack() => AttackController.Update();

    public void AutoAttackStatus(GSprite? enemy) => AttackController.OnCastStarted(enemy, isAimed: false);
}
