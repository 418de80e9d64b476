namespace Dawnmere.Game;

/// <summary>
/// Attacks back when the leader is attacked while idle: first that enemy until it dies, then the latest other attacker. An idle leader
/// stays in place, so that the player can go on reading. One who was busy may pursue the enemy and resumes his work afterwards.
/// </summary>
public sealed class AutoRetaliation(GScene scene)
{
    private GSprite? _attacker;

    /// <summary>The latest other attacker. Switching on every hit would pull the whole pack.</summary>
    private GSprite? _nextAttacker;
    private Action? _interruptedAction;

    /// <param name="resume">What the leader was doing. It resumes when all attackers are dead or gone, unless the player does something
    /// else. A second attacker does not clear it.</param>
    public void Start(GSprite attacker, Action? resume = null)
    {
        if (_attacker != attacker && CanFight(_attacker)) _nextAttacker = attacker;
        else _attacker = attacker;
        _interruptedAction = resume ?? _interruptedAction;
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

    /// <summary>In range and reachable. A resetting monster often takes no damage.</summary>
    private bool IsVulnerable(GSprite attacker) =>
        scene.IsInReach(attacker) && !scene.AttackQueue.IsUnreachable(attacker) && !attacker.StatusEffects.Has(MonsterStates.Resting);

    /// <summary>Called whenever the leader can attack again.</summary>
    public void Step(GSprite leader)
    {
        if (_attacker is not { } attacker)
            return;
        var isOnRoute = Global.Data.Journey is { Legs: not null, Halt: TravelPause.None } && !scene.IsNpcDialogDelayed;
        var isFighting = Global.IsAutoFighting() || scene.AttackQueue.AutoAttackMode != AutoAttack.None;
        if (isOnRoute || isFighting || StoryBoard.ContainStoryBoard(leader.RoleID)) Stop();
        // Also if the first attacker fled or resets, or the leader would chase it with the other one behind him.
        else if (!CanFight(attacker) && CanFight(_nextAttacker))
        {
            var next = _nextAttacker!;
            var resume = _interruptedAction;
            Stop();
            Start(next, resume);
        }
        else if (attacker.VLife <= 0 || ObjectsManager.FindSprite(attacker.RoleID) != attacker || scene.AttackQueue.IsUnreachable(attacker))
        {
            var resume = _interruptedAction;
            Stop();
            if (!scene.Steering.IsOn) resume?.Invoke();
        }
        else if (_interruptedAction == null && !scene.IsInReach(attacker))
        {
            // After a knockback the attacker follows: wait for it as long as combat lasts.
            if (leader.FightState < 1) Stop();
        }
        // Leaves the player's selection as it is.
        else if (GScene.BasicAttack is { } basicAttack)
            scene.TryCast(new Cast(basicAttack, attacker, attacker.Coordinate, IsAimed: false) { KeepsSelection = true }, hint: false);
    }
}
