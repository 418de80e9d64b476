using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Walks the hero: keys pull the same stick as fingers and the mouse. It is seen only by who asks for it in the options.</summary>
public sealed class Stick : Behaviour
{
    /// <summary>How far the chat makes room.</summary>
    private const float Room = 204;

    /// <summary>Seconds. Who walks no longer than it takes to leave what glows, and so much more, only steps aside, and soon fights on by himself, if he did. His last stride may end after the pause.</summary>
    private const double LongestStep = 3, Pause = 0.4, LastStride = 1;

    private static readonly (Key Key, Key Other, Vector2 Way)[] Steering =
        [(Key.W, Key.Up, new(0, 1)), (Key.S, Key.Down, new(0, -1)), (Key.A, Key.Left, new(-1, 0)), (Key.D, Key.Right, new(1, 0))];

    public UIJoystick Joystick = null!;
    public BoxCollider Touch = null!;
    public MyUIAnchor Chat = null!;

    private bool _isShown, _isPulled;

    /// <summary>Against whom he fights by himself. A finger's pull has ended that by now, and a frame ago counts; keys end it in the next frame.</summary>
    private int? _unfinished;

    /// <summary>The automatic fight that he has stepped out of.</summary>
    private (int Kind, GSprite? Foe, double Since)? _fight;

    /// <summary>When his step began, or he was last in what glows, and when it ended.</summary>
    private double _since, _until;

    protected override void OnStarted() => Global.Joystick = Joystick;

    protected override void OnUpdate()
    {
        if (Preferences.ShowStick != _isShown) Show(!_isShown);
        // As keys and the button: nobody leads him who is asked something or looks at the options.
        if (Joystick.CurrPressed && UIManager.Instance.AsksSomething) Joystick.OnPress(false);
        if (!Joystick.CurrPressed) PullByKeys();
        FightOn(Joystick.position != Vector2.Zero);
    }

    private void PullByKeys()
    {
        var (way, isHeld) = (Vector2.Zero, false);
        if (Keys.ArePlayed)
            foreach (var (key, other, part) in Steering)
                if (Input.IsHeld(key) || Input.IsHeld(other))
                {
                    (way, isHeld) = (way + part, true);
                    // Who runs up to a villager or a herb lets go of his keys a moment later, and of two one by one.
                    Joystick.Rests &= !Input.IsDown(key) && !Input.IsDown(other);
                }
        Joystick.Rests &= isHeld;
        if (Joystick.Rests) way = Vector2.Zero;
        if (way != Vector2.Zero) Joystick.position = Vector2.Normalize(way) * Joystick.radius;
        else if (_isPulled) Joystick.ResetJoystick();
        _isPulled = way != Vector2.Zero;
    }

    /// <summary>A step aside only interrupts the automatic fight, whomever he strikes meanwhile. Whoever has chosen another foe himself wants something else.</summary>
    private void FightOn(bool isPulled)
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        var (now, before) = (GameTime.Time, _unfinished);
        _unfinished = scene.Fight.Unfinished;
        if (isPulled)
        {
            _until = now;
            if ((Joystick.CurrPressed ? before : _unfinished) is { } kind) (_fight, _since) = ((kind, scene.SelectedSprite, now), now);
            if (scene.Leader is { } leader && scene.Dangers.Threaten(leader.Coordinate)) _since = now;
            return;
        }
        // Who strikes by now, or goes there for it, fights already: nothing else has to end first.
        var (action, strikes) = (scene.Leader?.Action, scene.Attack.IsOn);
        if (_fight is not { } fight || now < _until + Pause || action == GActions.Injured
            || !strikes && (action == GActions.Magic || now < _until + LastStride && action is GActions.Walk or GActions.Run))
            return;
        _fight = null;
        // Whoever has been sent elsewhere since then goes there, though he may strike or mount first. Whoever has ended the fight meanwhile wants no more of it, and one that goes on already is not begun again: it stopped him on his way to the foe.
        if (_unfinished == null && Global.Data.Journey.Legs == null && scene.Fight.Stopped < fight.Since && _until - _since < LongestStep && (strikes || action == GActions.Stand) && scene is { Leader.VLife: > 0, SelectedSprite: { VLife: > 0 } foe }
            && (foe == fight.Foe || !scene.Targets.HasChosenSince(fight.Since))) scene.StartAutoFight(fight.Kind, true);
    }

    private void Show(bool isShown)
    {
        (_isShown, Touch.Enabled) = (isShown, isShown);
        Joystick.target!.Host.SetActive(isShown);
        UIJoystick.SetVisualMode(isShown);
        Chat.offset += new Vector2(0, isShown ? Room : -Room);
    }
}
