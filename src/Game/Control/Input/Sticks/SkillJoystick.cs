using System.Numerics;

namespace Dawnmere.Game;

public delegate void SkillJoystickOnPressHandler(bool isPress);

public delegate void SkillJoystickShowEffectHandler(bool isShow);

/// <summary>Where the skill is aimed: each axis from about -1 to 1, up on the screen is up.</summary>
public delegate void SkillJoystickDragHandler(Vector2 position);

/// <summary>The skill shall be cast there; zero is "not aimed".</summary>
public delegate void SkillJoystickOnMouseUpHandler(Vector2 position);

public delegate void SkillOnPressOrDragHandler(int type);

/// <summary>A skill's button that is pulled like a small stick to aim. Its owner hears what to show and when to cast; far outside
/// the release cancels.</summary>
public sealed class SkillJoystick : VoZadaRezavidiv, IPointerTarget
{
    private const float Slack = 0.1f;

    /// <summary>The thumb under the finger. Without it the button never aims.</summary>
    public Transform? target;

    /// <summary>Shown while a release would cancel.</summary>
    public UISprite? Spr_Cancel;

    /// <summary>What is seen of the stick while it is held.</summary>
    public UIWidget[] widgets = [];

    /// <summary>How far the thumb goes, and how far to each side the skill is not cancelled.</summary>
    public float radius = 78, cancleRandius = 240;

    public SkillJoystickOnPressHandler? joystickPressHandler;
    public SkillJoystickShowEffectHandler? joystickShowEffectHandler;
    public SkillJoystickDragHandler? joystickDragHandler;
    public SkillJoystickOnMouseUpHandler? joystickMouseUpHandler;

    /// <summary>A plain button; one whose thumb stays; one that only tells presses for the moment; one that is out of order.</summary>
    public bool isNoJoystick, isNoJoystickDrag, isNoJoystickTemp, isNoPress;

    /// <summary>The skill on the button, and whether it rests now. Below 1 nothing is aimed.</summary>
    public int skillId;

    public bool isSkillCDing;

    private Vector2 _position, _pressedAt;

    /// <summary>Where the thumb goes back to. Null while nothing is aimed.</summary>
    private Vector3? _rest;

    private bool _looksNormal = true;

    /// <summary>Without a skill to aim it is a button like any other.</summary>
    public bool TakesDrag => skillId > 0;

    bool IPointerTarget.TakesClick => !isNoPress;

    public bool IsPress { get; private set; }

    /// <summary>The aim; zero at rest.</summary>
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
            if (cancels != _looksNormal)
                return;
            _looksNormal = !cancels;
            ShowCancel(cancels);
            SkillJoystickManager.instance.ShowDifferentEffectColor(_looksNormal, skillId);
        }
    }

    /// <summary>Whether a release would cancel now: the finger is outside a square around the button.</summary>
    public bool CheckIsCancelRadius
    {
        get
        {
            if (!IsPulled || _rest is not { } rest || target.OrNull()?.Parent is not { } ground)
                return false;
            var far = ground.InverseTransformPoint(Finger()) - ground.InverseTransformPoint(rest);
            return MathF.Abs(far.X) > cancleRandius || MathF.Abs(far.Y) > cancleRandius;
        }
    }

    /// <summary>The finger has moved, and the thumb can go with it.</summary>
    private bool IsPulled => !isNoJoystick && !isNoJoystickDrag && !isSkillCDing && UIPointer.lastTouchPosition != _pressedAt;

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
            LetGo();
            return;
        }
        var wasPressed = IsPress;
        IsPress = pressed;
        if (!pressed)
        {
            if (wasPressed) PressUp();
            return;
        }
        _looksNormal = true;
        if (isNoJoystick || isSkillCDing)
            return;
        Begin();
    }

    public void OnDrag(Vector2 delta)
    {
        if (!IsPress || isNoPress || isNoJoystickTemp || !TakesDrag)
            return;
        if (!IsPulled || target.OrNull() is not { } thumb)
            return;
        // It still rested when it was pressed.
        if (_rest == null) Begin();
        _pressedAt = Vector2.Zero;
        thumb.Position = Finger();
        var pulled = new Vector2(thumb.LocalPosition.X, thumb.LocalPosition.Y);
        if (pulled.Length() > radius) pulled *= radius / pulled.Length();
        thumb.LocalPosition = new Vector3(pulled, 0);
        position = pulled / radius * Math.Clamp((1 - radius) / (Slack - radius), 0, 1);
    }

    /// <summary>The end of a press: casts, unless the finger is too far away.</summary>
    public void PressUp()
    {
        ShowCancel(false);
        joystickShowEffectHandler?.Invoke(false);
        if (!CheckIsCancelRadius) joystickMouseUpHandler?.Invoke(position);
        ResetJoystick();
    }

    /// <summary>The player thinks better of it: the release that follows casts nothing. False when it is not held.</summary>
    public bool Cancel()
    {
        if (!IsPress)
            return false;
        LetGo();
        return true;
    }

    public void ResetJoystick()
    {
        _pressedAt = Vector2.Zero;
        position = Vector2.Zero;
        if (target.OrNull() is { } thumb && _rest is { } rest) thumb.Position = rest;
        _rest = null;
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

    private void Begin()
    {
        joystickShowEffectHandler?.Invoke(true);
        (_pressedAt, _rest) = (UIPointer.lastTouchPosition, target!.Position);
        foreach (var widget in widgets) widget.Host.SetActive(!isNoJoystickDrag || widget.Transform != target);
    }

    /// <summary>Nothing is cast, and nothing of the aim stays on the ground.</summary>
    private void LetGo()
    {
        if (IsPress) joystickShowEffectHandler?.Invoke(false);
        IsPress = false;
        ShowCancel(false);
        ResetJoystick();
    }

    private static Vector3 Finger() => UIPointer.currentCamera is { } camera ? camera.ScreenRay(UIPointer.lastTouchPosition).Origin with { Z = 0 } : Vector3.Zero;

    private void ShowCancel(bool shown) => Spr_Cancel.OrNull()?.Host.SetActive(shown);
}
