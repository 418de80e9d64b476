using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Moves the hero with the keys. They drive the same joystick as touch and mouse. The joystick is only visible if the player
/// enables it in the options.</summary>
public sealed class MovementInput : Behaviour
{
    /// <summary>How far the chat moves up to make room for the joystick.</summary>
    private const float ChatOffset = 204;

    private static readonly (Key Key, Key OtherKey, Vector2 Direction)[] MovementKeys =
        [(Key.W, Key.Up, new(0, 1)), (Key.S, Key.Down, new(0, -1)), (Key.A, Key.Left, new(-1, 0)), (Key.D, Key.Right, new(1, 0))];

    public UIJoystick Joystick = null!;
    public BoxCollider TouchArea = null!;
    public MyUIAnchor ChatAnchor = null!;

    private bool _isShown, _isKeyHeld;

    protected override void OnStarted() => Global.Joystick = Joystick;

    protected override void OnUpdate()
    {
        if (Preferences.ShowJoystick != _isShown) ShowJoystick(!_isShown);
        // Keys do not steer while a question is open, so release the joystick too.
        if (Joystick.CurrPressed && UIManager.Instance.HasOpenQuestion) Joystick.OnPress(false);
        if (!Joystick.CurrPressed) SteerByKeys();
    }

    private void SteerByKeys()
    {
        var direction = Vector2.Zero;
        var isHeld = false;
        if (KeyBindings.AreActive)
            foreach (var (key, otherKey, keyDirection) in MovementKeys)
                if (Input.IsHeld(key) || Input.IsHeld(otherKey))
                {
                    direction += keyDirection;
                    isHeld = true;
                    // After the hero was sent to a target, keys that are still held do not steer him. A newly pressed key does.
                    Joystick.IgnoresHeldInput &= !Input.IsDown(key) && !Input.IsDown(otherKey);
                }
        Joystick.IgnoresHeldInput &= isHeld;
        if (Joystick.IgnoresHeldInput) direction = Vector2.Zero;
        if (direction != Vector2.Zero) Joystick.position = Vector2.Normalize(direction) * Joystick.radius;
        else if (_isKeyHeld) Joystick.ResetJoystick();
        _isKeyHeld = direction != Vector2.Zero;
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
