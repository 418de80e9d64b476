using System.Numerics;

namespace Dawnmere.Game;

/// <summary>
/// Who leads the hero: the player, while he pulls the stick, with keys or a finger, or holds the button on the ground; else the hero himself.
/// Whatever he is about gives way to that. When the player lets go, three things go on: a blow that was asked for on the run, and Z,
/// both at once if that was only a moment ago; and after a pause the automatic fight, if keys or a finger only led him aside from it.
/// Where the stick leads him is found out in GScene.Stick.cs, where the button does in GScene.Input.cs.
/// </summary>
public sealed class MovementControl(GScene scene)
{
    /// <summary>Seconds in which one key takes the place of another, and the player holds neither.</summary>
    private const double KeyChangeTime = 0.2;

    /// <summary>Seconds in which the player lets go after what he asks for on the run. After Z it takes longer: first he sees his hero run on.</summary>
    private const double AttackResumeWindow = 0.4, AutoFightResumeWindow = 1;

    /// <summary>Seconds. Who runs no longer, since he left what glows, only steps aside. He fights on after a pause, or when his last stride ends.</summary>
    private const double MaxSidestepTime = 3, ResumeDelay = 0.4, LastStepTime = 1;

    /// <summary>The player leads him, until he has let go and the hero can heed that, too; and when that was.</summary>
    private bool _isSteered;
    private double _releasedAt = double.NegativeInfinity;

    private (Cast? Pursued, AutoAttack Then, double Since)? _requestedAttack;
    private (int Kind, double Since)? _requestedFight;
    private (int Kind, GSprite? Foe, double Since)? _interruptedFight;

    /// <summary>When his step aside began, or he was last in what glows, and when it ended.</summary>
    private double _sidestepStart, _sidestepEnd;

    /// <summary>The player leads him at this moment, though he may strike just now: nothing that he was about before sends him on.</summary>
    public bool IsSteering => FollowsPointer || UsesJoystick;

    internal static bool UsesJoystick => Global.Joystick.OrNull() is { position: var pulled } && pulled != Vector2.Zero;

    /// <summary>The button is held, and he follows the pointer, in the next land too. While the stick leads him it waits.</summary>
    internal bool FollowsPointer { get => field && !UsesJoystick; set; }

    /// <summary>Where the pointer was when he left the last land, until the player chooses where stick and button lead in this one.</summary>
    internal Vector2? PointerAtMapChange { get; set; }

    /// <summary>The player sends him to somebody or somewhere: what is held since before does not lead him away, and nothing calls him back.</summary>
    public void StopSteering()
    {
        scene.StopAutomaticActions();
        ForgetPausedAutoFight();
        _requestedAttack = null;
        _isSteered = false;
        FollowsPointer = false;
        Global.Joystick.OrNull()?.IgnoreHeldInput();
    }

    /// <summary>The player wants no more of the automatic fight.</summary>
    internal void ForgetPausedAutoFight() => (_requestedFight, _interruptedFight) = (null, null);

    /// <summary>At least once a frame, also while he cannot heed the stick.</summary>
    internal void Update()
    {
        if (Input.IsAnythingDown || FollowsPointer && PointerAtMapChange is { } at && Vector2.Distance(Input.PointerPosition, at) > UIPointer.MostSlip) PointerAtMapChange = null;
        if (UsesJoystick) UpdateSidestep(GameTime.Time);
        else if (FollowsPointer) _interruptedFight = null; // a click on the ground ends any fight
        else if (_interruptedFight != null) TryResumeFight(GameTime.Time);
    }

    /// <summary>The player leads him, in each frame and from step to step.</summary>
    internal void Steer()
    {
        Update(); // a stride may end, and the next one begin, before this frame has looked
        var now = GameTime.Time;
        var attack = scene.AttackController;
        var wish = scene.AttackController.QueuedCast;
        if (_isSteered)
        {
            if (attack.ApproachCast != null || attack.AutoAttack != AutoAttack.None) _requestedAttack = (attack.ApproachCast, attack.AutoAttack, now);
            if (scene.AutoFight.PendingTargetKind is { } kind) _requestedFight = (kind, now); // in frost it has only waited
        }
        // What was asked for just before he runs is done on the way, but one more blow would only hold him up.
        else if (now >= _releasedAt + KeyChangeTime) wish = wish == null || wish.Skill == GScene.BasicAttack ? null : wish with { MustNotTurnBack = true };
        _isSteered = true;
        scene.StopAutomaticActions();
        scene.Targets.DeselectInteractable();
        // What was asked for a little too early comes at its moment, as it does where he stands, and not once more when the player lets go.
        attack.Enqueue(wish);
    }

    /// <summary>The player leads him no more, and he can heed that.</summary>
    internal void OnReleased()
    {
        if (!_isSteered)
            return;
        var now = GameTime.Time;
        var attack = scene.AttackController;
        var asked = _requestedAttack;
        var fight = _requestedFight;
        _isSteered = false;
        _releasedAt = now;
        _requestedAttack = null;
        _requestedFight = null;
        var isFree = attack is { ApproachCast: null, AutoAttack: AutoAttack.None } && scene.Leader is { VLife: > 0 } && !Global.IsAutoFighting();
        if (asked is { } blow && now < blow.Since + AttackResumeWindow && isFree)
        {
            attack.SetAutoAttackMode(blow.Then);
            attack.Enqueue(attack.QueuedCast ?? blow.Pursued);
        }
        if (fight is var (kind, since) && now < since + AutoFightResumeWindow && scene.AutoFight.PendingTargetKind == null) scene.AutoFight.Start(kind, true);
    }

    private void UpdateSidestep(double now)
    {
        _sidestepEnd = now;
        // One that is asked for on the run he does not step out of. In frost it rests, and he leaves it as soon as he can.
        if (scene.AutoFight.PendingTargetKind is { } kind && (!_isSteered || scene.AutoFight.IsPaused)) (_interruptedFight, _sidestepStart) = ((kind, scene.SelectedSprite, now), now);
        else if (scene.Leader is { } leader && scene.Telegraphs.Covers(leader.Coordinate)) _sidestepStart = now;
    }

    /// <summary>He goes back to his fight, whomever he strikes meanwhile. Who has chosen another foe or is on his way wants something else.</summary>
    private void TryResumeFight(double now)
    {
        var before = _interruptedFight!.Value;
        var action = scene.Leader?.Action;
        var strikes = scene.AttackController.IsActive;
        // Who strikes by now, or goes there for it, fights already: nothing else has to end first.
        var isBusy = !strikes && (action == GActions.Magic || now < _sidestepEnd + LastStepTime && action is GActions.Walk or GActions.Run);
        if (now < _sidestepEnd + ResumeDelay || action == GActions.Injured || isBusy)
            return;
        _interruptedFight = null;
        var isFree = (strikes || action == GActions.Stand) && !Global.HasRoute && scene.AutoFight.PendingTargetKind == null;
        // Where his foe has fallen meanwhile, the next one is meant.
        var isMeant = scene.SelectedSprite is { VLife: > 0 } foe
            ? foe == before.Foe || !scene.Targets.WasSelectedSince(before.Since)
            : before.Foe is not { VLife: > 0 };
        if (_sidestepEnd - _sidestepStart < MaxSidestepTime && isFree && isMeant && scene.Leader is { VLife: > 0 }) scene.AutoFight.Start(before.Kind, true);
    }
}
