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
    private const double ChangingKeys = 0.2;

    /// <summary>Seconds in which the player lets go after what he asks for on the run. After Z it takes longer: first he sees his hero run on.</summary>
    private const double AfterBlow = 0.4, AfterZ = 1;

    /// <summary>Seconds. Who runs no longer, since he left what glows, only steps aside. He fights on after a pause, or when his last stride ends.</summary>
    private const double LongestStep = 3, Pause = 0.4, LastStride = 1;

    /// <summary>The player leads him, until he has let go and the hero can heed that, too; and when that was.</summary>
    private bool _isLed;
    private double _letGo = double.NegativeInfinity;

    private (Cast? Pursued, AutoAttack Then, double Since)? _blowOnTheRun;
    private (int Kind, double Since)? _fightOnTheRun;
    private (int Kind, GSprite? Foe, double Since)? _fightBefore;

    /// <summary>When his step aside began, or he was last in what glows, and when it ended.</summary>
    private double _stepBegan, _stepEnded;

    /// <summary>The player leads him at this moment, though he may strike just now: nothing that he was about before sends him on.</summary>
    public bool IsOn => ByPointer || ByStick;

    internal static bool ByStick => Global.Joystick.OrNull() is { position: var pulled } && pulled != Vector2.Zero;

    /// <summary>The button is held, and he follows the pointer, in the next land too. While the stick leads him it waits.</summary>
    internal bool ByPointer { get => field && !ByStick; set; }

    /// <summary>Where the pointer was when he left the last land, until the player chooses where stick and button lead in this one.</summary>
    internal Vector2? CarriedOn { get; set; }

    /// <summary>The player sends him to somebody or somewhere: what is held since before does not lead him away, and nothing calls him back.</summary>
    public void SendOff()
    {
        scene.GiveWay();
        ForgetPausedAutoFight();
        _blowOnTheRun = null;
        _isLed = false;
        ByPointer = false;
        Global.Joystick.OrNull()?.Rest();
    }

    /// <summary>The player wants no more of the automatic fight.</summary>
    internal void ForgetPausedAutoFight() => (_fightOnTheRun, _fightBefore) = (null, null);

    /// <summary>At least once a frame, also while he cannot heed the stick.</summary>
    internal void Step()
    {
        if (Input.IsAnythingDown || ByPointer && CarriedOn is { } at && Vector2.Distance(Input.PointerPosition, at) > UIPointer.MostSlip) CarriedOn = null;
        if (ByStick) StepAside(GameTime.Time);
        else if (ByPointer) _fightBefore = null; // a click on the ground ends any fight
        else if (_fightBefore != null) FightOn(GameTime.Time);
    }

    /// <summary>The player leads him, in each frame and from step to step.</summary>
    internal void Lead()
    {
        Step(); // a stride may end, and the next one begin, before this frame has looked
        var now = GameTime.Time;
        var attack = scene.AttackController;
        var wish = scene.AttackController.QueuedCast;
        if (_isLed)
        {
            if (attack.ApproachCast != null || attack.AutoAttack != AutoAttack.None) _blowOnTheRun = (attack.ApproachCast, attack.AutoAttack, now);
            if (scene.AutoFight.PendingTargetKind is { } kind) _fightOnTheRun = (kind, now); // in frost it has only waited
        }
        // What was asked for just before he runs is done on the way, but one more blow would only hold him up.
        else if (now >= _letGo + ChangingKeys) wish = wish == null || wish.Skill == GScene.BasicAttack ? null : wish with { MustNotTurnBack = true };
        _isLed = true;
        scene.GiveWay();
        scene.Targets.DeselectInteractable();
        // What was asked for a little too early comes at its moment, as it does where he stands, and not once more when the player lets go.
        attack.Enqueue(wish);
    }

    /// <summary>The player leads him no more, and he can heed that.</summary>
    internal void LetGo()
    {
        if (!_isLed)
            return;
        var now = GameTime.Time;
        var attack = scene.AttackController;
        var asked = _blowOnTheRun;
        var fight = _fightOnTheRun;
        _isLed = false;
        _letGo = now;
        _blowOnTheRun = null;
        _fightOnTheRun = null;
        var isFree = attack is { ApproachCast: null, AutoAttack: AutoAttack.None } && scene.Leader is { VLife: > 0 } && !Global.IsAutoFighting();
        if (asked is { } blow && now < blow.Since + AfterBlow && isFree)
        {
            attack.SetAutoAttackMode(blow.Then);
            attack.Enqueue(attack.QueuedCast ?? blow.Pursued);
        }
        if (fight is var (kind, since) && now < since + AfterZ && scene.AutoFight.PendingTargetKind == null) scene.AutoFight.Start(kind, true);
    }

    private void StepAside(double now)
    {
        _stepEnded = now;
        // One that is asked for on the run he does not step out of. In frost it rests, and he leaves it as soon as he can.
        if (scene.AutoFight.PendingTargetKind is { } kind && (!_isLed || scene.AutoFight.IsPaused)) (_fightBefore, _stepBegan) = ((kind, scene.SelectedSprite, now), now);
        else if (scene.Leader is { } leader && scene.Telegraphs.Covers(leader.Coordinate)) _stepBegan = now;
    }

    /// <summary>He goes back to his fight, whomever he strikes meanwhile. Who has chosen another foe or is on his way wants something else.</summary>
    private void FightOn(double now)
    {
        var before = _fightBefore!.Value;
        var action = scene.Leader?.Action;
        var strikes = scene.AttackController.IsActive;
        // Who strikes by now, or goes there for it, fights already: nothing else has to end first.
        var isBusy = !strikes && (action == GActions.Magic || now < _stepEnded + LastStride && action is GActions.Walk or GActions.Run);
        if (now < _stepEnded + Pause || action == GActions.Injured || isBusy)
            return;
        _fightBefore = null;
        var isFree = (strikes || action == GActions.Stand) && !Global.HasRoute && scene.AutoFight.PendingTargetKind == null;
        // Where his foe has fallen meanwhile, the next one is meant.
        var isMeant = scene.SelectedSprite is { VLife: > 0 } foe
            ? foe == before.Foe || !scene.Targets.WasSelectedSince(before.Since)
            : before.Foe is not { VLife: > 0 };
        if (_stepEnded - _stepBegan < LongestStep && isFree && isMeant && scene.Leader is { VLife: > 0 }) scene.AutoFight.Start(before.Kind, true);
    }
}
