using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The joystick that steers the leader. The player drags its thumb with a finger or the mouse; keys set
/// <see cref="position"/>.</summary>
public sealed class UIJoystick : VoZadaRezavidiv, IPointerTarget
{
    private const float FadeInTime = 0.1f, FadeOutTime = 0.5f, FadedAlpha = 0.2f;

    /// <summary>Up to this level the joystick does not fade, so that new players find it.</summary>
    private const int MaxNewPlayerLevel = 20;

    public static readonly List<UIJoystick> joysticks = [];

    /// <summary>The thumb that follows the finger. Without it the joystick does nothing.</summary>
    public Transform? target;

    /// <summary>Shown only while the joystick is always visible.</summary>
    public Transform? joystickRing;

    public Vector3 scale = Vector3.One;

    /// <summary>Maximum distance of the thumb. Within the walk range the leader walks instead of running.</summary>
    public float radius = 40, mWalkRange;

    /// <summary>Whether a press moves the joystick under the finger.</summary>
    public bool centerOnPress = true;

    public Vector3 userInitTouchPos;

    /// <summary>Offset of the thumb; zero at rest.</summary>
    public Vector2 position;

    /// <summary>Whether <see cref="position"/> is a share of the radius.</summary>
    public bool normalize;

    public float deadZone = 2;
    public int tapCount;
    public float doubleTapTimeWindow = 0.5f;
    public SceneObject? doubleTapMessageTarget;
    public string doubleTabMethodeName = "";
    public float fadeOutAlpha = FadedAlpha, fadeOutDelay = 1;
    public UIWidget[] widgetsToFade = [];
    public Transform[] widgetsToCenter = [];

    private double _lastTapTime = double.NegativeInfinity;
    private bool _slowsInTurns;
    private float _sharpTurnAngle, _lastAngle;
    private FrameCoroutine? _slowdown;

    /// <summary>Offset of the thumb if the joystick was held when it was hidden; else null.</summary>
    private Vector2? _heldPosition;

    public bool TakesDrag => true;

    /// <summary>Whether a finger holds the joystick.</summary>
    public bool CurrPressed { get; private set; }

    /// <summary>Whether fingers and keys that were already held are ignored until the player presses anew, because he has sent the leader
    /// somewhere.</summary>
    public bool IgnoresHeldInput { get; set; }

    /// <summary>Keeps the joysticks visible all the time, or lets them fade when they are not used.</summary>
    public static void SetVisualMode(bool allwaysShow)
    {
        foreach (var stick in joysticks)
        {
            stick.fadeOutAlpha = allwaysShow ? 1 : FadedAlpha;
            stick.joystickRing.OrNull()?.Host.SetActive(allwaysShow);
            if (stick.target.OrNull() is { } thumb) thumb.LocalPosition = Vector3.Zero;
            stick.StartFading();
        }
    }

    public void OnPress(bool pressed)
    {
        if (target.OrNull() is not { } thumb)
            return;
        CurrPressed = Global.IsJoystickPressed = pressed;
        if (!pressed)
        {
            ResetJoystick();
            return;
        }
        StopAllTasks();
        _slowdown = null;
        IgnoresHeldInput = false;
        CountTap();
        var middle = FingerPosition();
        if (!centerOnPress && userInitTouchPos == Vector3.Zero) userInitTouchPos = thumb.Position;
        else if (centerOnPress)
        {
            userInitTouchPos = middle;
            foreach (var part in widgetsToCenter) part.Position = middle;
        }
        foreach (var widget in widgetsToFade) TweenColor.Begin(widget.Host, FadeInTime, Color.White);
        // A press beside the thumb steers into this direction, even if the finger does not move.
        if (!centerOnPress && thumb.GetComponent<UIWidget>() is { } knob && thumb.InverseTransformPoint(middle).Length() > knob.width / 2f)
            MoveThumb(thumb);
    }

    public void OnDrag(Vector2 delta)
    {
        if (CurrPressed && !IgnoresHeldInput && target.OrNull() is { } thumb
            && GameTime.Time > _lastTapTime + ConfigSystemParam.GetSystemParamDoubleByName("Roker_MOVE"))
            MoveThumb(thumb);
    }

    /// <summary>Does nothing: the joystick has no arrow.</summary>
    public void UpdateArrow(float angle)
    {
    }

    public void IgnoreHeldInput() => (position, IgnoresHeldInput) = (Vector2.Zero, true);

    /// <summary>Returns the thumb to the centre.</summary>
    public void ResetJoystick()
    {
        tapCount = 0;
        position = Vector2.Zero;
        userInitTouchPos = Vector3.Zero;
        _lastAngle = 0;
        if (target.OrNull() is { } thumb) thumb.LocalPosition = Vector3.Zero;
        foreach (var part in widgetsToCenter) part.LocalPosition = Vector3.Zero;
        Global.Data.MoveMode = 1;
        StartFading();
    }

    protected override void OnCreated()
    {
        joysticks.Add(this);
        if (ConfigSystemParam.GetSystemParamFloatArrayByName("YaoGanBanJing") is [var walk, var whole, ..])
        {
            mWalkRange = walk;
            radius = whole;
        }
        _slowsInTurns = ConfigSystemParam.GetSystemParamIntByName("YiDongKaiGuan") == 1;
        _sharpTurnAngle = (float)ConfigSystemParam.GetSystemParamDoubleByName("QieHuanJiaoDu");
        Global.IsJoystickPressed = false;
    }

    /// <summary>Continues steering after a map change if the finger still holds the joystick. A release while it was hidden was not
    /// reported.</summary>
    protected override void OnEnabled()
    {
        if (_heldPosition is { } pulled && UIPointer.pressedObject == Host)
        {
            position = pulled;
            CurrPressed = true;
            Global.IsJoystickPressed = true;
        }
        else if (_heldPosition != null) ResetJoystick();
        _heldPosition = null;
        StartFading();
    }

    protected override void OnDisabled()
    {
        _heldPosition = CurrPressed ? position : null;
        position = Vector2.Zero;
        CurrPressed = false;
        Global.IsJoystickPressed = false;
        _slowdown = null;
    }

    protected override void OnDestroyed() => joysticks.Remove(this);

    private static Vector3 FingerPosition() =>
        UIPointer.currentCamera is { } camera ? camera.ScreenRay(UIPointer.lastTouchPosition).Origin with { Z = 0 } : Vector3.Zero;

    private void MoveThumb(Transform thumb)
    {
        var offset = thumb.TransformDirection(thumb.InverseTransformDirection(FingerPosition() - userInitTouchPos) * scale);
        thumb.Position = (userInitTouchPos + offset) with { Z = 0 };
        var pulled = new Vector2(thumb.LocalPosition.X, thumb.LocalPosition.Y);
        var distance = pulled.Length();
        if (distance > radius) pulled *= radius / distance;
        thumb.LocalPosition = new Vector3(pulled, 0);
        position = normalize ? pulled / radius * Math.Clamp((1 - radius) / (deadZone - radius), 0, 1) : pulled;
        ChooseGait(distance, MathF.Abs(MathF.Atan2(pulled.X, pulled.Y)) * 180 / MathF.PI);
    }

    private void CountTap()
    {
        if (GameTime.Time >= _lastTapTime + doubleTapTimeWindow) tapCount = 1;
        else if (doubleTapMessageTarget.OrNull() is { } receiver && doubleTabMethodeName.Length > 0)
        {
            receiver.SendMessage(doubleTabMethodeName);
            tapCount++;
        }
        else OBDebug.LogWarning("Double Tab on Joystick but no Reciever or Methodename available");
        _lastTapTime = GameTime.Time;
    }

    /// <summary>Lets the leader walk near the centre and run beyond it. If the configuration says so, a sharp turn slows him down for a
    /// moment.</summary>
    private void ChooseGait(float distance, float angle)
    {
        if (distance < mWalkRange)
        {
            Global.Data.MoveMode = 0;
            _lastAngle = 0;
        }
        else if (!_slowsInTurns) Global.Data.MoveMode = 1;
        else if (_lastAngle != 0 && MathF.Abs(angle - _lastAngle) >= _sharpTurnAngle)
        {
            Global.Data.MoveMode = 0;
            _lastAngle = angle;
            StopTask(_slowdown);
            _slowdown = StartTask(RunAfterDelay());
        }
        else if (_slowdown == null)
        {
            Global.Data.MoveMode = 1;
            _lastAngle = angle;
        }
    }

    private IEnumerator RunAfterDelay()
    {
        yield return new WaitForSeconds((float)ConfigSystemParam.GetSystemParamDoubleByName("QieHuanTime") / 1000);
        Global.Data.MoveMode = 1;
        _slowdown = null;
    }

    private void StartFading()
    {
        if (IsActiveAndEnabled) StartTask(FadeOut());
    }

    private IEnumerator FadeOut()
    {
        yield return new WaitForSeconds(fadeOutDelay);
        if (CurrPressed || Global.Data.roleData is not { } role || role is { Level: <= MaxNewPlayerLevel, ChangeLifeCount: <= 0 })
            yield break;
        foreach (var widget in widgetsToFade) TweenColor.Begin(widget.Host, FadeOutTime, widget.color with { A = fadeOutAlpha });
    }
}
