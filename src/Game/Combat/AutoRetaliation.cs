namespace Dawnmere.Game;

/// <summary>Makes the leader fight back without a command of the player: against his attacker until it dies, then against the latest other
/// attacker. An idle leader does not pursue enemies, so that the player can go on reading. A busy leader may pursue them, and resumes his
/// activity afterwards.</summary>
public sealed class AutoRetaliation(GScene scene)
{
    private GSprite? _attacker;

    /// <summary>The latest other attacker. Switching on every hit would pull the whole pack.</summary>
    private GSprite? _nextAttacker;
    private Action? _interruptedAction;

    /// <param name="resumeAction">Resumes the leader's interrupted action once all attackers are dead or gone, unless the player has given
    /// another command. Null keeps the action of an earlier attacker.</param>
    public void Start(GSprite attacker, Action? resumeAction = null)
    {
        if (_attacker != attacker && CanFight(_attacker)) _nextAttacker = attacker;
        else _attacker = attacker;
        _interruptedAction = resumeAction ?? _interruptedAction;
    }

    public bool IsActive => _attacker != null;

    public void Stop()
    {
        // Ends the attack, unless the player has selected this enemy.
        if (_attacker != null && scene.AttackingSprite == _attacker && scene.SelectedSprite != _attacker) scene.AttackingSprite = null;
        _attacker = null;
        _nextAttacker = null;
        _interruptedAction = null;
    }

    private bool CanFight(GSprite? attacker) =>
        attacker is { VLife: > 0 } && ObjectsManager.FindSprite(attacker.RoleID) == attacker && IsVulnerable(attacker);

    /// <summary>Whether the attacker is in range and reachable, and does not reset. A resetting monster often takes no damage.</summary>
    private bool IsVulnerable(GSprite attacker) =>
        scene.IsInReach(attacker) && !scene.AttackController.IsUnreachable(attacker) && !attacker.StatusEffects.Has(MonsterBuffs.Resting);

    /// <summary>Called once per frame while the leader can attack and no cast of the player comes first.</summary>
    public void Update(GSprite leader)
    {
        if (_attacker is not { } attacker)
            return;
        var isOnRoute = Global.Data.AutoTravel is { Legs: not null, Pause: TravelPause.None } && !scene.IsNpcDialogDelayed;
        var isFighting = Global.IsAutoFighting() || scene.AttackController.AutoAttack != AutoAttack.None;
        if (isOnRoute || isFighting || StoryBoard.ContainStoryBoard(leader.RoleID)) Stop();
        // Also switches to the other attacker if the first one has fled. Otherwise the leader would chase the first one while the other one
        // attacks him from behind.
        else if (!CanFight(attacker) && CanFight(_nextAttacker))
        {
            var next = _nextAttacker!;
            var resumeAction = _interruptedAction;
            Stop();
            Start(next, resumeAction);
        }
        else if (attacker.VLife <= 0 || ObjectsManager.FindSprite(attacker.RoleID) != attacker
            || scene.AttackController.IsUnreachable(attacker))
        {
            var resumeAction = _interruptedAction;
            Stop();
            if (!scene.MovementControl.IsSteering) resumeAction?.Invoke();
        }
        else if (_interruptedAction == null && !scene.IsInReach(attacker))
        {
            // After a knockback the attacker follows the leader: wait for it as long as combat lasts.
            if (leader.FightState < 1) Stop();
        }
        // The player's selection stays as it is.
        else if (GScene.BasicAttack is { } basicAttack)
            scene.TryCast(new Cast(basicAttack, attacker, attacker.Coordinate, IsAimed: false) { KeepsSelection = true }, hint: false);
    }
}
