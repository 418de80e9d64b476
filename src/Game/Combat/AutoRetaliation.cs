namespace Dawnmere.Game;

/// <summary>
/// Who is struck while he does nothing else strikes back at that one foe until he falls, then at who has bitten meanwhile, then is free again. Whoever
/// only stood there does not leave
/// his place, and perhaps the words that he reads; who was at work may go after his foe, and works on afterwards.
/// </summary>
public sealed class AutoRetaliation(GScene scene)
{
    /// <summary>Whom he strikes, and who has bitten him last meanwhile: turning to each of them he would wound a whole pack, and each new wound calls one more.</summary>
    private GSprite? _attacker;

    private GSprite? _nextAttacker;
    private Action? _interruptedAction;

    /// <param name="resume">What he was about. It is done when the foe lies there or has gone, unless the player does something else meanwhile. A second foe
    /// does not make him forget it.</param>
    public void Start(GSprite attacker, Action? resume = null)
    {
        if (_attacker != attacker && CanFight(_attacker)) _nextAttacker = attacker;
        else _attacker = attacker;
        _interruptedAction = resume ?? _interruptedAction;
    }

    /// <summary>He defends himself now.</summary>
    public bool IsActive => _attacker != null;

    public void Stop()
    {
        // Whom the player has not chosen is no business of his any more.
        if (_attacker != null && scene.AttackingSprite == _attacker && scene.SelectedSprite != _attacker) scene.AttackingSprite = null;
        _attacker = null;
        _nextAttacker = null;
        _interruptedAction = null;
    }

    private bool CanFight(GSprite? attacker) =>
        attacker is { VLife: > 0 } && ObjectsManager.FindSprite(attacker.RoleID) == attacker && IsVulnerable(attacker);

    /// <summary>One who rests often cannot.</summary>
    private bool IsVulnerable(GSprite attacker) =>
        scene.IsInReach(attacker) && !scene.AttackQueue.IsUnreachable(attacker) && !attacker.Glows.Has(MonsterStates.Resting);

    /// <summary>Whenever the leader can strike again.</summary>
    public void Step(GSprite leader)
    {
        if (_attacker is not { } attacker)
            return;
        var isOnRoute = Global.Data.Journey is { Legs: not null, Halt: TravelPause.None } && !scene.WaitsToSpeak;
        var isFighting = Global.IsAutoFighting() || scene.AttackQueue.AutoAttackMode != AutoAttack.None;
        if (isOnRoute || isFighting || StoryBoard.ContainStoryBoard(leader.RoleID)) Stop();
        // Also when the first one has left him or rests: he would run after him with the other one at his heels.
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
            // Whoever has thrown him back comes after him.
            if (leader.FightState < 1) Stop();
        }
        // Whomever the player has chosen: this one is struck.
        else if (GScene.BasicAttack is { } basicAttack)
            scene.TryCast(new Cast(basicAttack, attacker, attacker.Coordinate, IsAimed: false) { KeepsSelection = true }, hint: false);
    }
}
