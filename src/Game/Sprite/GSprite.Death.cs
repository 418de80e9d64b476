namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>How it dies, and what becomes of its body.</remarks>
public partial class GSprite
{
    /// <summary>Seconds after which the death of a role is told, and after which others leave the map.</summary>
    private const double Told = 1, Gone = 3;

    private double _diedAt;
    private bool _isTold;

    /// <summary>It has died, a moment ago.</summary>
    public event EventHandler? SpriteDead;

    /// <summary>Dies, whatever it was doing.</summary>
    public void ExternalDeath() => Action = GActions.Death;

    private void ProcessDead()
    {
        if (!IsDeath || _isTold || GameTime.Time - _diedAt < (IsRole ? Told : Gone))
            return;
        (_isTold, VLife) = (true, 0);
        SpriteDead?.Invoke(this, EventArgs.Empty);
        if (!IsRole) Global.Data.GameScene?.ServerRoleLeave(RoleID);
    }

    /// <summary>The body of a dead monster lies on after it is gone from the map.</summary>
    private void LeaveBody()
    {
        if (!IsMonster || _action != GActions.Death || mManagedBody.OrNull() is not { } body || ConfigMonsters.GetMonsterXmlNodeByID(ExtensionID) is not { DeathPlayTime: > 0 } row)
            return;
        body.Transform.SetParent(null, keepWorld: true);
        DeathManaged.Add(body, (float)row.DeathPlayTime, (float)row.DeathActionTime);
        mManagedBody = null;
    }
}
