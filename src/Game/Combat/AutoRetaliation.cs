namespace Dawnmere.Game;

/// <summary>
/// Who is struck while he does nothing else strikes back at that one foe until he falls, then at who has bitten meanwhile, then is free again. Whoever
/// only stood there does not leave
/// his place, and perhaps the words that he reads; who was at work may go after his foe, and works on afterwards.
/// </summary>
public sealed class AutoRetaliation(GScene scene)
{
    /// <summary>Whom he strikes, and who has bitten him last meanwhile: turning to each of them he would wound a whole pack, and each new wound calls one more.</summary>
    private GSprite? _foe, _next;
    private Action? _then;

    /// <param name="then">What he was about. It is done when the foe lies there or has gone, unless the player does something else meanwhile. A second foe
    /// does not make him forget it.</param>
    public void Begin(GSprite foe, Action? then = null)
    {
        if (_foe != foe && IsBefore(_foe)) _next = foe;
        else _foe = foe;
        _then = then ?? _then;
    }

    /// <summary>He defends himself now.</summary>
    public bool IsOn => _foe != null;

    public void End()
    {
        // Whom the player has not chosen is no business of his any more.
        if (_foe != null && scene.AttackingSprite == _foe && scene.SelectedSprite != _foe) scene.AttackingSprite = null;
        _foe = null;
        _next = null;
        _then = null;
    }

    private bool IsBefore(GSprite? foe) => foe is { VLife: > 0 } && ObjectsManager.FindSprite(foe.RoleID) == foe && CanBeHarmed(foe);

    /// <summary>One who rests often cannot.</summary>
    private bool CanBeHarmed(GSprite foe) => scene.IsInReach(foe) && !scene.Attack.IsOutOfReach(foe) && !foe.Glows.Has(MonsterStates.Resting);

    /// <summary>Whenever the leader can strike again.</summary>
    public void Step(GSprite leader)
    {
        if (_foe is not { } foe)
            return;
        var isOnRoute = Global.Data.Journey is { Legs: not null, Halt: TravelPause.None } && !scene.WaitsToSpeak;
        var isFighting = Global.IsAutoFighting() || scene.Attack.Then != AutoAttack.None;
        if (isOnRoute || isFighting || StoryBoard.ContainStoryBoard(leader.RoleID)) End();
        // Also when the first one has left him or rests: he would run after him with the other one at his heels.
        else if (!IsBefore(foe) && IsBefore(_next))
        {
            var next = _next!;
            var then = _then;
            End();
            Begin(next, then);
        }
        else if (foe.VLife <= 0 || ObjectsManager.FindSprite(foe.RoleID) != foe || scene.Attack.IsOutOfReach(foe))
        {
            var then = _then;
            End();
            if (!scene.Steering.IsOn) then?.Invoke();
        }
        else if (_then == null && !scene.IsInReach(foe))
        {
            // Whoever has thrown him back comes after him.
            if (leader.FightState < 1) End();
        }
        // Whomever the player has chosen: this one is struck.
        else if (GScene.PlainBlow is { } blow) scene.Use(new Cast(blow, foe, foe.Coordinate, IsAimed: false) { KeepsChoice = true }, hint: false);
    }
}
