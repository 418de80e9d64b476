using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Walks the hero: keys pull the same stick as fingers and the mouse. It is seen only by who asks for it in the options.</summary>
public sealed class MovementInput : Behaviour
{
    /// <summary>How far the chat makes room.</summary>
    private const float ChatOffset = 204;

    private static readonly (Key Key, Key Other, Vector2 Way)[] MovementKeys =
        [(Key.W, Key.Up, new(0, 1)), (Key.S, Key.Down, new(0, -1)), (Key.A, Key.Left, new(-1, 0)), (Key.D, Key.Right, new(1, 0))];

    public UIJoystick Joystick = null!;
    public BoxCollider TouchArea = null!;
    public MyUIAnchor ChatAnchor = null!;

    private bool _isShown, _isKeyHeld;

    protected override void OnStarted() => Global.Joystick = Joystick;

    protected override void OnUpdate()
    {
        if (Preferences.ShowJoystick != _isShown) ShowJoystick(!_isShown);
        // As keys and the button: nobody leads him who is asked something or looks at the options.
        if (Joystick.CurrPressed && UIManager.Instance.HasOpenQuestion) Joystick.OnPress(false);
        if (!Joystick.CurrPressed) SteerByKeys();
    }

    private void SteerByKeys()
    {
        var way = Vector2.Zero;
        var isHeld = false;
        if (KeyBindings.AreActive)
            foreach (var (key, other, part) in MovementKeys)
                if (Input.IsHeld(key) || Input.IsHeld(other))
                {
                    way = way + part;
                    isHeld = true;
                    // Who runs up to a villager or a herb lets go of his keys a moment later, and of two one by one.
                    Joystick.IgnoresHeldInput &= !Input.IsDown(key) && !Input.IsDown(other);
                }
        Joystick.IgnoresHeldInput &= isHeld;
        if (Joystick.IgnoresHeldInput) way = Vector2.Zero;
        if (way != Vector2.Zero) Joystick.position = Vector2.Normalize(way) * Joystick.radius;
        else if (_isKeyHeld) Joystick.ResetJoystick();
        _isKeyHeld = way != Vector2.Zero;
    }

    private void ShowJoystick(bool isShown)
    {
        _isShown = isShown;
        TouchArea.Enabled = isShown;
        Joystick.target!.Host.SetActive(isShown);
        UIJoystick.SetVisualMode(isShown);
        ChatAnchor.offset += new Vector2(0, isShown ? ChatOffset : -ChatOffset);
    }
}
