using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Manual control of the leader by joystick, keys or mouse. It interrupts everything that he does automatically. When the player
/// lets go, the leader starts what was requested during the run, or resumes an auto-fight that was interrupted by a sidestep.</summary>
public sealed class MovementControl(GScene scene)
{
    /// <summary>In seconds: a shorter pause between two keys does not count as letting go.</summary>
    private const double KeyChangeTime = 0.2;

    /// <summary>In seconds: an attack or auto-fight that was requested during the run starts only if the player lets go this soon
    /// afterwards.</summary>
    private const double AttackResumeWindow = 0.4, AutoFightResumeWindow = 1;

    /// <summary>In seconds. The auto-fight resumes after a sidestep of at most this length, once the pause is over. The last step may take
    /// some more time.</summary>
    private const double MaxSidestepTime = 3, ResumeDelay = 0.4, LastStepTime = 1;

    /// <summary>Whether the player steers the leader, and the game time at which he last let go.</summary>
    private bool _isSteered;
    private double _releasedAt = double.NegativeInfinity;

    private (Cast? Pursued, AutoAttack Then, double Since)? _requestedAttack;
    private (int Kind, double Since)? _requestedFight;
    private (int Kind, GSprite? Enemy, double Since)? _interruptedFight;

    /// <summary>Target kind of the auto-fight that may resume after a sidestep, -1 for all; null if there is none.</summary>
    public int? InterruptedFightKind => _interruptedFight?.Kind;

    /// <summary>Game times of the sidestep: when it began or the leader last stood in a telegraph, and when it ended.</summary>
    private double _sidestepStart, _sidestepEnd;

    /// <summary>Whether the player steers the leader at this moment. Nothing else may move the leader then.</summary>
    public bool IsSteering => FollowsPointer || UsesJoystick;

    internal static bool UsesJoystick => Global.Joystick.OrNull() is { position: var pulled } && pulled != Vector2.Zero;

    /// <summary>Whether the leader runs to the mouse pointer because its button is held, also on the next map. The joystick comes
    /// first.</summary>
    internal bool FollowsPointer { get => field && !UsesJoystick; set; }

    /// <summary>Position of the mouse pointer at the last map change. Null once the player has pressed something or moved the mouse to
    /// steer.</summary>
    internal Vector2? PointerAtMapChange { get; set; }

    /// <summary>Ends steering and everything automatic, because the player sends the leader somewhere. Input that is still held is
    /// ignored.</summary>
    public void StopSteering()
    {
        scene.StopAutomaticActions();
        ForgetPausedAutoFight();
        _requestedAttack = null;
        _isSteered = false;
        FollowsPointer = false;
        Global.Joystick.OrNull()?.IgnoreHeldInput();
    }

    /// <summary>Forgets the auto-fight that would start or resume after steering.</summary>
    internal void ForgetPausedAutoFight() => (_requestedFight, _interruptedFight) = (null, null);

    /// <summary>Called at least once per frame, also while the leader cannot react to the joystick.</summary>
    internal void Update()
    {
        if (Input.IsAnythingDown || FollowsPointer && PointerAtMapChange is { } at
            && Vector2.Distance(Input.PointerPosition, at) > UIPointer.MaxSlip)
            PointerAtMapChange = null;
        if (UsesJoystick) UpdateSidestep(GameTime.Time);
        // A click on the ground ends the fight for good.
        else if (FollowsPointer) _interruptedFight = null;
        else if (_interruptedFight != null) TryResumeFight(GameTime.Time);
    }

    /// <summary>Called in each frame and at each step while the player steers the leader.</summary>
    internal void Steer()
    {
        // Update here as well, because a step may end and the next one begin before the update of this frame.
        Update();
        var now = GameTime.Time;
        var attack = scene.AttackController;
        var queuedCast = scene.AttackController.QueuedCast;
        if (_isSteered)
        {
            if (attack.ApproachCast != null || attack.AutoAttack != AutoAttack.None)
                _requestedAttack = (attack.ApproachCast, attack.AutoAttack, now);
            // Includes an auto-fight that waits because the leader is frozen.
            if (scene.AutoFight.PendingTargetKind is { } kind) _requestedFight = (kind, now);
        }
        // A skill that was requested just before the run is still cast, unless it leads back. A basic attack is dropped, because it would
        // only hold the leader up.
        else if (now >= _releasedAt + KeyChangeTime)
            queuedCast = queuedCast == null || queuedCast.Skill == GScene.BasicAttack ? null : queuedCast with { MustNotTurnBack = true };
        _isSteered = true;
        scene.StopAutomaticActions();
        scene.Targets.DeselectInteractable();
        // Queue the skill again, because ending all automatic actions has cleared the queue.
        attack.Enqueue(queuedCast);
    }

    /// <summary>Called when the player no longer steers and the leader can react. Starts what was requested during the run.</summary>
    internal void OnReleased()
    {
        if (!_isSteered)
            return;
        var now = GameTime.Time;
        var attack = scene.AttackController;
        var requestedAttack = _requestedAttack;
        var fight = _requestedFight;
        _isSteered = false;
        _releasedAt = now;
        _requestedAttack = null;
        _requestedFight = null;
        var isFree = attack is { ApproachCast: null, AutoAttack: AutoAttack.None } && scene.Leader is { VLife: > 0 }
            && !Global.IsAutoFighting();
        if (requestedAttack is { } request && now < request.Since + AttackResumeWindow && isFree)
        {
            attack.SetAutoAttackMode(request.Then);
            attack.Enqueue(attack.QueuedCast ?? request.Pursued);
        }
        if (fight is var (kind, since) && now < since + AutoFightResumeWindow && scene.AutoFight.PendingTargetKind == null)
            scene.AutoFight.Start(kind, true);
    }

    private void UpdateSidestep(double now)
    {
        _sidestepEnd = now;
        // An auto-fight that was requested during the run does not count as interrupted, unless it is paused, for example because the
        // leader is frozen.
        if (scene.AutoFight.PendingTargetKind is { } kind && (!_isSteered || scene.AutoFight.IsPaused))
        {
            _interruptedFight = (kind, scene.SelectedSprite, now);
            _sidestepStart = now;
        }
        else if (scene.Leader is { } leader && scene.Telegraphs.Covers(leader.Coordinate)) _sidestepStart = now;
    }

    /// <summary>Resumes the auto-fight after a sidestep, unless the player has selected another enemy or the leader is on a
    /// route.</summary>
    private void TryResumeFight(double now)
    {
        var before = _interruptedFight!.Value;
        var action = scene.Leader?.Action;
        var isAttacking = scene.AttackController.IsActive;
        // A leader who attacks or approaches an enemy is fighting already, so nothing else has to end first.
        var isBusy = !isAttacking && (action == GActions.Magic || now < _sidestepEnd + LastStepTime
            && action is GActions.Walk or GActions.Run);
        if (now < _sidestepEnd + ResumeDelay || action == GActions.Injured || isBusy)
            return;
        _interruptedFight = null;
        var isFree = (isAttacking || action == GActions.Stand) && !Global.HasRoute && scene.AutoFight.PendingTargetKind == null;
        // If the enemy has died meanwhile, the fight resumes with the next one.
        var isMeant = scene.SelectedSprite is { VLife: > 0 } enemy
            ? enemy == before.Enemy || !scene.Targets.WasSelectedSince(before.Since)
            : before.Enemy is not { VLife: > 0 };
        if (_sidestepEnd - _sidestepStart < MaxSidestepTime && isFree && isMeant && scene.Leader is { VLife: > 0 })
            scene.AutoFight.Start(before.Kind, true);
    }
}
