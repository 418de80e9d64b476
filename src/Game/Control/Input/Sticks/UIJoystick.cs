using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The stick that the leader is steered with. A finger or the mouse drags its thumb; keys write <see cref="position"/>.</summary>
public sealed class UIJoystick : VoZadaRezavidiv, IPointerTarget
{
    private const float FadeInTime = 0.1f, FadeOutTime = 0.5f, Faded = 0.2f;

    /// <summary>Up to this level the stick stays as it is: a newcomer shall find it.</summary>
    private const int NewcomerLevel = 20;

    public static readonly List<UIJoystick> joysticks = [];

    /// <summary>The thumb that follows the finger. Without it the stick does nothing.</summary>
    public Transform? target;

    /// <summary>Shown only while the stick is always visible.</summary>
    public Transform? joystickRing;

    public Vector3 scale = Vector3.One;

    /// <summary>How far the thumb goes; nearer than the walk range the leader walks.</summary>
    public float radius = 40, mWalkRange;

    /// <summary>A press puts the middle of the stick under the finger.</summary>
    public bool centerOnPress = true;

    public Vector3 userInitTouchPos;

    /// <summary>How far and where to the thumb is pulled; zero at rest.</summary>
    public Vector2 position;

    /// <summary>Tells the position in shares of the radius.</summary>
    public bool normalize;

    public float deadZone = 2;
    public int tapCount;
    public float doubleTapTimeWindow = 0.5f;
    public SceneObject? doubleTapMessageTarget;
    public string doubleTabMethodeName = "";
    public float fadeOutAlpha = Faded, fadeOutDelay = 1;
    public UIWidget[] widgetsToFade = [];
    public Transform[] widgetsToCenter = [];

    private double _lastTap = double.NegativeInfinity;
    private bool _slowsInTurns;
    private float _sharpTurn, _lastAngle;
    private FrameCoroutine? _slowness;

    /// <summary>How far a finger had pulled it when it was hidden.</summary>
    private Vector2? _held;

    public bool TakesDrag => true;

    /// <summary>Whether a finger holds it.</summary>
    public bool CurrPressed { get; private set; }

    /// <summary>The player has sent the leader somewhere: neither a finger nor keys that he holds since before lead him away again, until he presses anew.</summary>
    public bool Rests { get; set; }

    /// <summary>Whether the sticks can be seen all the time, or fade when nobody touches them.</summary>
    public static void SetVisualMode(bool allwaysShow)
    {
        foreach (var stick in joysticks)
        {
            stick.fadeOutAlpha = allwaysShow ? 1 : Faded;
            stick.joystickRing.OrNull()?.Host.SetActive(allwaysShow);
            if (stick.target.OrNull() is { } thumb) thumb.LocalPosition = Vector3.Zero;
            stick.BeginFading();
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
        _slowness = null;
        Rests = false;
        CountTap();
        var middle = Finger();
        if (!centerOnPress && userInitTouchPos == Vector3.Zero) userInitTouchPos = thumb.Position;
        else if (centerOnPress)
        {
            userInitTouchPos = middle;
            foreach (var part in widgetsToCenter) part.Position = middle;
        }
        foreach (var widget in widgetsToFade) TweenColor.Begin(widget.Host, FadeInTime, Color.White);
        // Whoever presses the ring beside the thumb means that way, though his finger does not move.
        if (!centerOnPress && thumb.GetComponent<UIWidget>() is { } knob && thumb.InverseTransformPoint(middle).Length() > knob.width / 2f) Pull(thumb);
    }

    public void OnDrag(Vector2 delta)
    {
        if (CurrPressed && !Rests && target.OrNull() is { } thumb && GameTime.Time > _lastTap + ConfigSystemParam.GetSystemParamDoubleByName("Roker_MOVE")) Pull(thumb);
    }

    /// <summary>Nothing points along the thumb.</summary>
    public void UpdateArrow(float angle)
    {
    }

    public void Rest() => (position, Rests) = (Vector2.Zero, true);

    /// <summary>Lets it spring back to its middle.</summary>
    public void ResetJoystick()
    {
        tapCount = 0;
        position = Vector2.Zero;
        userInitTouchPos = Vector3.Zero;
        _lastAngle = 0;
        if (target.OrNull() is { } thumb) thumb.LocalPosition = Vector3.Zero;
        foreach (var part in widgetsToCenter) part.LocalPosition = Vector3.Zero;
        Global.Data.MoveMode = 1;
        BeginFading();
    }

    protected override void OnCreated()
    {
        joysticks.Add(this);
        if (ConfigSystemParam.GetSystemParamFloatArrayByName("YaoGanBanJing") is [var walk, var whole, ..]) (mWalkRange, radius) = (walk, whole);
        _slowsInTurns = ConfigSystemParam.GetSystemParamIntByName("YiDongKaiGuan") == 1;
        _sharpTurn = (float)ConfigSystemParam.GetSystemParamDoubleByName("QieHuanJiaoDu");
        Global.IsJoystickPressed = false;
    }

    /// <summary>Whoever holds it still goes on, in the next land too. Of a finger that has let go meanwhile it has not heard.</summary>
    protected override void OnEnabled()
    {
        if (_held is { } pulled && UIPointer.pressedObject == Host) (position, CurrPressed, Global.IsJoystickPressed) = (pulled, true, true);
        else if (_held != null) ResetJoystick();
        _held = null;
        BeginFading();
    }

    protected override void OnDisabled()
    {
        _held = CurrPressed ? position : null;
        position = Vector2.Zero;
        CurrPressed = false;
        Global.IsJoystickPressed = false;
        _slowness = null;
    }

    protected override void OnDestroyed() => joysticks.Remove(this);

    private static Vector3 Finger() => UIPointer.currentCamera is { } camera ? camera.ScreenRay(UIPointer.lastTouchPosition).Origin with { Z = 0 } : Vector3.Zero;

    private void Pull(Transform thumb)
    {
        var offset = thumb.TransformDirection(thumb.InverseTransformDirection(Finger() - userInitTouchPos) * scale);
        thumb.Position = (userInitTouchPos + offset) with { Z = 0 };
        var pulled = new Vector2(thumb.LocalPosition.X, thumb.LocalPosition.Y);
        var far = pulled.Length();
        if (far > radius) pulled *= radius / far;
        thumb.LocalPosition = new Vector3(pulled, 0);
        position = normalize ? pulled / radius * Math.Clamp((1 - radius) / (deadZone - radius), 0, 1) : pulled;
        ChooseGait(far, MathF.Abs(MathF.Atan2(pulled.X, pulled.Y)) * 180 / MathF.PI);
    }

    private void CountTap()
    {
        if (GameTime.Time >= _lastTap + doubleTapTimeWindow) tapCount = 1;
        else if (doubleTapMessageTarget.OrNull() is { } receiver && doubleTabMethodeName.Length > 0)
        {
            receiver.SendMessage(doubleTabMethodeName);
            tapCount++;
        }
        else OBDebug.LogWarning("Double Tab on Joystick but no Reciever or Methodename available");
        _lastTap = GameTime.Time;
    }

    /// <summary>Near the middle the leader walks, beyond it he runs. Where the tables want it, a sharp turn slows him down for a moment.</summary>
    private void ChooseGait(float far, float angle)
    {
        if (far < mWalkRange) (Global.Data.MoveMode, _lastAngle) = (0, 0);
        else if (!_slowsInTurns) Global.Data.MoveMode = 1;
        else if (_lastAngle != 0 && MathF.Abs(angle - _lastAngle) >= _sharpTurn)
        {
            Global.Data.MoveMode = 0;
            _lastAngle = angle;
            StopTask(_slowness);
            _slowness = StartTask(RunAgain());
        }
        else if (_slowness == null) (Global.Data.MoveMode, _lastAngle) = (1, angle);
    }

    private IEnumerator RunAgain()
    {
        yield return new WaitForSeconds((float)ConfigSystemParam.GetSystemParamDoubleByName("QieHuanTime") / 1000);
        Global.Data.MoveMode = 1;
        _slowness = null;
    }

    private void BeginFading()
    {
        if (IsActiveAndEnabled) StartTask(FadeOut());
    }

    private IEnumerator FadeOut()
    {
        yield return new WaitForSeconds(fadeOutDelay);
        if (CurrPressed || Global.Data.roleData is not { } role || role is { Level: <= NewcomerLevel, ChangeLifeCount: <= 0 })
            yield break;
        foreach (var widget in widgetsToFade) TweenColor.Begin(widget.Host, FadeOutTime, widget.color with { A = fadeOutAlpha });
    }
}
