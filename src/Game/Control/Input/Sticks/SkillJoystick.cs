using System.Numerics;

namespace Dawnmere.Game;

public delegate void SkillJoystickOnPressHandler(bool isPress);

public delegate void SkillJoystickShowEffectHandler(bool isShow);

/// <summary>Receives the aim: each axis from about -1 to 1, with up on the screen as positive y.</summary>
public delegate void SkillJoystickDragHandler(Vector2 position);

/// <summary>Casts the skill at the aim. Zero means that the player has not aimed.</summary>
public delegate void SkillJoystickOnMouseUpHandler(Vector2 position);

public delegate void SkillOnPressOrDragHandler(int type);

/// <summary>Skill button that can be dragged like a small joystick to aim. Its owner shows the aim and casts the skill. Releasing it far
/// outside cancels the cast.</summary>
public sealed class SkillJoystick : VoZadaRezavidiv, IPointerTarget
{
    private const float DeadZone = 0.1f;

    /// <summary>The thumb that follows the finger. Without it the button cannot aim.</summary>
    public Transform? target;

    /// <summary>Shown while releasing the button would cancel the cast.</summary>
    public UISprite? Spr_Cancel;

    /// <summary>Widgets that are visible while the button is held and can aim.</summary>
    public UIWidget[] widgets = [];

    /// <summary>Maximum distance of the thumb, and distance on each axis from which releasing the button cancels the cast.</summary>
    public float radius = 78, cancleRandius = 240;

    public SkillJoystickOnPressHandler? joystickPressHandler;
    public SkillJoystickShowEffectHandler? joystickShowEffectHandler;
    public SkillJoystickDragHandler? joystickDragHandler;
    public SkillJoystickOnMouseUpHandler? joystickMouseUpHandler;

    /// <summary>What is turned off: aiming; moving the thumb; everything except press events, for the moment; the whole button.</summary>
    public bool isNoJoystick, isNoJoystickDrag, isNoJoystickTemp, isNoPress;

    /// <summary>The skill on the button, and whether it is on cooldown. Without a skill (id below 1) the button cannot aim.</summary>
    public int skillId;

    public bool isSkillCDing;

    private Vector2 _position, _pressedAt;

    /// <summary>Where the thumb returns to; null while the player does not aim.</summary>
    private Vector3? _restPosition;

    private bool _showsNormalColor = true;

    /// <summary>Without a skill the button cannot be dragged.</summary>
    public bool TakesDrag => skillId > 0;

    bool IPointerTarget.TakesClick => !isNoPress;

    public bool IsPress { get; private set; }

    /// <summary>The aim; zero if the player has not aimed.</summary>
    public Vector2 position
    {
        get => _position;
        set
        {
            _position = value;
            if (joystickDragHandler == null || !IsPress)
                return;
            joystickDragHandler(value);
            var cancels = CheckIsCancelRadius;
            if (cancels != _showsNormalColor)
                return;
            _showsNormalColor = !cancels;
            ShowCancel(cancels);
            SkillJoystickManager.instance.ShowDifferentEffectColor(_showsNormalColor, skillId);
        }
    }

    /// <summary>Whether releasing the button would cancel the cast, because the finger is outside a square around it.</summary>
    public bool CheckIsCancelRadius
    {
        get
        {
            if (!IsDragged || _restPosition is not { } rest || target.OrNull()?.Parent is not { } ground)
                return false;
            var far = ground.InverseTransformPoint(FingerPosition()) - ground.InverseTransformPoint(rest);
            return MathF.Abs(far.X) > cancleRandius || MathF.Abs(far.Y) > cancleRandius;
        }
    }

    /// <summary>Whether the finger was dragged, and the thumb of the joystick may follow it.</summary>
    private bool IsDragged => !isNoJoystick && !isNoJoystickDrag && !isSkillCDing && UIPointer.lastTouchPosition != _pressedAt;

    public void OnPress(bool pressed)
    {
        if (isNoPress)
        {
            if (!pressed) ResetJoystick();
            return;
        }
        joystickPressHandler?.Invoke(pressed);
        if (!target.Exists() || skillId < 1 || isNoJoystickTemp)
        {
            Release();
            return;
        }
        var wasPressed = IsPress;
        IsPress = pressed;
        if (!pressed)
        {
            if (wasPressed) PressUp();
            return;
        }
        _showsNormalColor = true;
        if (isNoJoystick || isSkillCDing)
            return;
        StartAiming();
    }

    public void OnDrag(Vector2 delta)
    {
        if (!IsPress || isNoPress || isNoJoystickTemp || !TakesDrag)
            return;
        if (!IsDragged || target.OrNull() is not { } thumb)
            return;
        // Aiming begins only now if the skill was on cooldown when the button was pressed.
        if (_restPosition == null) StartAiming();
        _pressedAt = Vector2.Zero;
        thumb.Position = FingerPosition();
        var pulled = new Vector2(thumb.LocalPosition.X, thumb.LocalPosition.Y);
        if (pulled.Length() > radius) pulled *= radius / pulled.Length();
        thumb.LocalPosition = new Vector3(pulled, 0);
        position = pulled / radius * Math.Clamp((1 - radius) / (DeadZone - radius), 0, 1);
    }

    /// <summary>Casts the skill when the button is released, unless the finger is too far away.</summary>
    public void PressUp()
    {
        ShowCancel(false);
        joystickShowEffectHandler?.Invoke(false);
        if (!CheckIsCancelRadius) joystickMouseUpHandler?.Invoke(position);
        ResetJoystick();
    }

    /// <summary>Cancels the cast, so that releasing the button does nothing. Returns false if the button is not held.</summary>
    public bool Cancel()
    {
        if (!IsPress)
            return false;
        Release();
        return true;
    }

    public void ResetJoystick()
    {
        _pressedAt = Vector2.Zero;
        position = Vector2.Zero;
        if (target.OrNull() is { } thumb && _restPosition is { } rest) thumb.Position = rest;
        _restPosition = null;
        fadeOutJoystick();
    }

    public void fadeOutJoystick()
    {
        foreach (var widget in widgets) widget.Host.SetActive(false);
    }

    protected override void OnEnabled()
    {
        _pressedAt = Vector2.Zero;
        fadeOutJoystick();
    }

    protected override void OnDisabled() => Cancel();

    private void StartAiming()
    {
        joystickShowEffectHandler?.Invoke(true);
        _pressedAt = UIPointer.lastTouchPosition;
        _restPosition = target!.Position;
        foreach (var widget in widgets) widget.Host.SetActive(!isNoJoystickDrag || widget.Transform != target);
    }

    /// <summary>Ends the press without a cast, and hides the aim.</summary>
    private void Release()
    {
        if (IsPress) joystickShowEffectHandler?.Invoke(false);
        IsPress = false;
        ShowCancel(false);
        ResetJoystick();
    }

    private static Vector3 FingerPosition() =>
        UIPointer.currentCamera is { } camera ? camera.ScreenRay(UIPointer.lastTouchPosition).Origin with { Z = 0 } : Vector3.Zero;

    private void ShowCancel(bool shown) => Spr_Cancel.OrNull()?.Host.SetActive(shown);
}
