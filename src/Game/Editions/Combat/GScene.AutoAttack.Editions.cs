namespace ZaVidaRideva.GameEngine.Scene;

// Further names that scripts use for the auto-attack.
public partial class GScene
{
    public AutoAttack mLeaderAutoAttack { get => LeaderAutoAttack; set => LeaderAutoAttack = value; }

    /// <summary>When the last auto-attack happened. Set by scripts.</summary>
    public long LastHandAttackTicks { get; set; }

    /// <summary>Remembers the player's position at the start of an attack on a monster.</summary>
    public void SetAutoAttackLeaderSelfPoint()
    {
        if (LeaderAutoAttack == AutoAttack.HandAttack && SelectedSprite is { SpriteType: GSpriteTypes.Monster or GSpriteTypes.BOSS }
            && Leader is { } leader)
            mAutoAttackPoint = leader.Coordinate;
    }

    public void ClearAutoAttackState()
    {
        if (LeaderAutoAttack == AutoAttack.AutoAttackMonster) (LeaderAutoAttack, mAutoAttackPoint) = (AutoAttack.None, NoPoint);
    }

    public void AutoReleaseAttack() => AttackController.Update();

    public void AutoAttackStatus(GSprite? enemy) => AttackController.OnCastStarted(enemy, isAimed: false);
}
