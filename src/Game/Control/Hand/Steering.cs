using System.Numerics;

namespace Dawnmere.Game;

/// <summary>
/// Who leads the hero: the player, while he pulls the stick, with keys or a finger, or holds the button on the ground; else the hero himself, and whatever
/// he is about gives way to the stick. When it is let go he does what was asked for on the run, or goes back to the fight that he has only stepped out of.
/// </summary>
public sealed class Steering(GScene scene)
{
    /// <summary>Seconds in which one key takes the place of another, and the player holds neither.</summary>
    private const double ChangingKeys = 0.2;

    /// <summary>Seconds in which what was asked for on the run waits. After Z it takes longer to let go: first the player sees his hero run on.</summary>
    private const double BlowWaits = 0.4, FightWaits = 1;

    /// <summary>Seconds. Who runs no longer, since he left what glows, only steps aside. He fights on after a pause, or when his last stride ends.</summary>
    private const double LongestStep = 3, Pause = 0.4, LastStride = 1;

    /// <summary>When the stick was let go; null while it leads him.</summary>
    private double? _letGo = double.NegativeInfinity;

    /// <summary>What was asked for on the run, and when: a blow, and to fight by himself.</summary>
    private (Cast? Pursued, AutoAttack Then, double Struck, int? Fight, double Begun) _asked;

    /// <summary>The automatic fight that he has stepped out of.</summary>
    private (int Kind, GSprite? Foe, double Since)? _left;

    /// <summary>When his step began, or he was last in what glows, and when it ended.</summary>
    private double _since, _until;

    /// <summary>The player leads him at this moment, though he may strike just now: nothing that he was about before sends him on.</summary>
    public bool IsOn => ByPointer || ByStick;

    internal static bool ByStick => Global.Joystick.OrNull() is { position: var pulled } && pulled != Vector2.Zero;

    /// <summary>The button is held, and he follows the pointer, in the next land too. While the stick leads him it waits.</summary>
    internal bool ByPointer { get => field && _letGo != null; set; }

    /// <summary>Where the pointer was when he left the last land, until the player chooses where stick and button lead in this one.</summary>
    internal Vector2? CarriedOn { get; set; }

    /// <summary>The player has sent him to somebody or somewhere: what is held since before does not lead him away, and nothing calls him back.</summary>
    public void SendOff()
    {
        scene.Attack.End();
        (ByPointer, _letGo, _asked, _left) = (false, double.NegativeInfinity, default, null);
        Global.Joystick.OrNull()?.Rest();
    }

    /// <summary>The player wants no more of the automatic fight.</summary>
    internal void ForgetFight() => (_asked.Fight, _left) = (null, null);

    /// <summary>At least once a frame, also while he cannot heed the stick.</summary>
    internal void Step()
    {
        var (now, fight) = (GameTime.Time, scene.Fight);
        if (Input.IsAnythingDown || ByPointer && CarriedOn is { } at && Vector2.Distance(Input.PointerPosition, at) > UIPointer.MostSlip) CarriedOn = null;
        if (!ByStick)
        {
            FightOn(now);
            return;
        }
        _until = now;
        // One that is asked for on the run he does not step out of. In frost it rests, and he leaves it as soon as he can.
        if (fight.Unfinished is { } kind && (_letGo != null || fight.IsResting)) (_left, _since) = ((kind, scene.SelectedSprite, now), now);
        else if (scene.Leader is { } leader && scene.Dangers.Threaten(leader.Coordinate)) _since = now;
    }

    /// <summary>The stick leads him, in each frame and from step to step.</summary>
    internal void Pull()
    {
        Step(); // a stride may end, and the next one begin, before this frame has looked
        var (now, attack, wish) = (GameTime.Time, scene.Attack, scene.Attack.Wish);
        if (_letGo == null)
        {
            if (attack.Pursued != null || attack.Then != AutoAttack.None) (_asked.Pursued, _asked.Then, _asked.Struck) = (attack.Pursued, attack.Then, now);
            if (scene.Fight.Ongoing is { } kind) (_asked.Fight, _asked.Begun) = (kind, now);
        }
        // What was asked for just before he runs is done on the way, but one more blow would only hold him up.
        else if (now >= _letGo + ChangingKeys) wish = wish == null || wish.Skill == GScene.PlainBlow ? null : wish with { IsOnTheWay = true };
        _letGo = null;
        scene.GiveWay();
        scene.Targets.TurnAway();
        // What was asked for a little too early comes at its moment, as it does where he stands, and not once more when the stick is let go.
        attack.Ask(wish);
    }

    /// <summary>The stick is at rest, and he can heed that.</summary>
    internal void LetGo()
    {
        if (_letGo != null)
            return;
        var (now, attack, asked) = (GameTime.Time, scene.Attack, _asked);
        (_letGo, _asked) = (now, default);
        if (now < asked.Struck + BlowWaits && attack is { Pursued: null, Then: AutoAttack.None } && scene.Leader is { VLife: > 0 } && !Global.IsAutoFighting())
        {
            attack.GoOn(asked.Then);
            attack.Ask(attack.Wish ?? asked.Pursued);
        }
        if (asked.Fight is { } kind && now < asked.Begun + FightWaits && scene.Fight.Unfinished == null) scene.Fight.Begin(kind, true);
    }

    /// <summary>A step aside only interrupts the automatic fight, whomever he strikes meanwhile. Who chooses another foe wants something else.</summary>
    private void FightOn(double now)
    {
        if (_left is not { } fight || now < _until + Pause)
            return;
        // Who strikes by now, or goes there for it, fights already: nothing else has to end first.
        var (action, strikes) = (scene.Leader?.Action, scene.Attack.IsOn);
        var isBusy = action == GActions.Magic || now < _until + LastStride && action is GActions.Walk or GActions.Run;
        if (action == GActions.Injured || isBusy && !strikes)
            return;
        _left = null;
        // Who is on his way elsewhere goes there, though he may strike or mount first. Begun once more, a fight would stop him on his way to the foe.
        if (_until - _since >= LongestStep || Global.HasRoute || scene.Fight.Unfinished != null || !strikes && action != GActions.Stand)
            return;
        if (scene is { Leader.VLife: > 0, SelectedSprite: { VLife: > 0 } foe } && (foe == fight.Foe || !scene.Targets.HasChosenSince(fight.Since)))
            scene.Fight.Begin(fight.Kind, true);
    }
}
