using System.Numerics;

namespace Dawnmere.Engine;

public enum Key
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Escape, Enter, Tab, Space, Backspace, Delete, Insert, Home, End, PageUp, PageDown,
    Left, Right, Up, Down, Shift, Control, Alt, Command,

    /// <summary>Alt + Enter. It does not count as Enter.</summary>
    ToggleFullscreen,

    Minus, Equals, Comma, Period, Slash, Back, Grave, LeftBracket, RightBracket,
}

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger on the screen. The held left mouse button counts as finger 0.</summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position, Vector2 Movement);

/// <summary>A key that was pressed, or repeats because it is held, with the text that it types. Text from an input method has no key. Shift
/// and Control are as they were at that time.</summary>
public readonly record struct KeyPress(Key Key, string Text, bool Shift, bool Control, bool IsRepeated);

/// <summary>Input of the player since the last frame. Positions are in pixels from the bottom left of the window.</summary>
public static class Input
{
    private static readonly HashSet<Key> Held = [], Down = [], Up = [];
    private static readonly List<KeyPress> KeyPresses = [];
    private static readonly List<Touch> TouchList = [];
    private static readonly bool[] ButtonHeld = new bool[3], ButtonDown = new bool[3], ButtonUp = new bool[3];

    private static int _readCount, _pressesBeforeClick;
    private static bool _touchEndsNextFrame;

    /// <summary>Events that must wait for the next frame, with all that follow them. After a press or release the pointer must not move in
    /// this frame, because a click counts where it was made. And a button that was released cannot be pressed again in the same frame,
    /// because that is a second click. An event without a button is a movement of the pointer.</summary>
    private static readonly List<(int? Button, bool IsDown, Vector2 Pointer)> Delayed = [];

    public static Vector2 PointerPosition { get; private set; }

    /// <summary>Notches that the mouse wheel was turned. Positive is up.</summary>
    public static float Wheel { get; private set; }

    public static IReadOnlyList<Touch> Touches => TouchList;

    /// <summary>Text that an input method is composing. It is not part of the typed text yet, and the input method gets all keys
    /// meanwhile.</summary>
    public static string Composition { get; private set; } = "";

    /// <summary>Also true for a key that was pressed and released between two frames.</summary>
    public static bool IsHeld(Key key) => Held.Contains(key) || Down.Contains(key);

    public static bool IsDown(Key key) => Down.Contains(key);

    /// <summary>Whether any key or button was pressed in this frame.</summary>
    public static bool IsAnythingDown => Down.Count > 0 || ButtonDown.Contains(true);

    /// <summary>Whether the player uses keys, buttons or the wheel.</summary>
    public static bool IsBusy => KeyPresses.Count > 0 || Held.Count > 0 || Wheel != 0 || ButtonHeld.Contains(true)
        || ButtonDown.Contains(true);

    public static bool IsUp(Key key) => Up.Contains(key);

    /// <summary>Returns the next unread key press in the order of typing. The keyboard focus may change with each one, so they must be read
    /// in one place.</summary>
    /// <param name="beforeClick">Only returns keys pressed before this frame's click, because they belong to whatever had the focus
    /// then.</param>
    public static bool ReadKeyPress(out KeyPress stroke, bool beforeClick = false)
    {
        var isThere = _readCount < (beforeClick ? _pressesBeforeClick : KeyPresses.Count);
        stroke = isThere ? KeyPresses[_readCount++] : default;
        return isThere;
    }

    /// <summary>Whether the key was pressed and not consumed yet. Consumes the press: <see cref="IsDown"/> is false from then on.</summary>
    public static bool ConsumePress(Key key) => Down.Remove(key);

    /// <summary>Buttons are numbered 0 for left, 1 for right and 2 for the middle.</summary>
    public static bool IsButtonHeld(int button) => ButtonHeld[button];

    public static bool IsButtonDown(int button) => ButtonDown[button];

    public static bool IsButtonUp(int button) => ButtonUp[button];

    // The Feed methods below report input between two frames. They are called by the window, by tests and by the automatic tour.

    public static void FeedKey(Key key, bool down, bool repeated = false)
    {
        if (!down)
        {
            if (Held.Remove(key))
                Up.Add(key);
            return;
        }
        if (Composition.Length > 0)
            return;
        if (key == Key.Enter && Held.Contains(Key.Alt))
        {
            if (!repeated) Down.Add(Key.ToggleFullscreen);
            return;
        }
        if (!repeated && Held.Add(key))
            Down.Add(key);
        KeyPresses.Add(new KeyPress(key, "", Held.Contains(Key.Shift), IsCommandHeld, repeated));
    }

    /// <summary>Adds text typed by the last key, or by an input method.</summary>
    public static void FeedText(string text)
    {
        // Keys pressed with Control are commands and type nothing.
        if (text.Length == 0 || IsCommandHeld)
            return;
        if (KeyPresses.Count > _readCount
            && KeyPresses[^1] is { Text: "", Control: false, Key: (>= Key.A and <= Key.Digit9) or Key.Space or >= Key.Minus } last)
            KeyPresses[^1] = last with { Text = text };
        else
            KeyPresses.Add(new KeyPress(Key.None, text, false, false, false));
    }

    public static void FeedPointer(Vector2 position)
    {
        if (Delayed.Count > 0 || position != PointerPosition && (ButtonDown.Contains(true) || ButtonUp.Contains(true)))
        {
            if (Delayed is [.., { Button: null }]) Delayed.RemoveAt(Delayed.Count - 1);
            Delayed.Add((null, false, position));
            return;
        }
        if (ButtonHeld[0])
            SetTouch(TouchPhase.Moved, position);
        PointerPosition = position;
    }

    public static void FeedButton(int button, bool down)
    {
        if (Delayed.Count > 0 || down && ButtonUp[button])
        {
            // Of several presses that wait for the next frame, only the last one is kept. Otherwise clicks would continue after the
            // player has stopped.
            var waits = false;
            if (down) Delayed.RemoveAll(next => next.Button == button && (waits |= next.IsDown));
            Delayed.Add((button, down, default));
            return;
        }
        if (ButtonHeld[button] == down)
            return;
        if (down && button == 0)
            _pressesBeforeClick = KeyPresses.Count;
        ButtonHeld[button] = down;
        (down ? ButtonDown : ButtonUp)[button] = true;
        if (button == 0)
            SetTouch(down ? TouchPhase.Began : TouchPhase.Ended, PointerPosition);
    }

    public static void FeedWheel(float notches) => Wheel += notches;

    public static void FeedComposition(string text) => Composition = text;

    /// <summary>Releases all keys and buttons. Called when their release events may be missed, for example because the window has lost the
    /// focus.</summary>
    public static void ReleaseAll()
    {
        foreach (var key in Held)
            Up.Add(key);
        Held.Clear();
        for (var i = 0; i < ButtonHeld.Length; i++)
            FeedButton(i, false);
    }

    /// <summary>Clears the events of the last frame. Call it once a frame before feeding new input.</summary>
    public static void BeginFrame()
    {
        Down.Clear();
        Up.Clear();
        KeyPresses.Clear();
        _readCount = _pressesBeforeClick = 0;
        Array.Clear(ButtonDown);
        Array.Clear(ButtonUp);
        Wheel = 0;
        TouchList.Clear();
        if (ButtonHeld[0] || _touchEndsNextFrame)
            TouchList.Add(new Touch(0, _touchEndsNextFrame ? TouchPhase.Ended : TouchPhase.Stationary, PointerPosition, Vector2.Zero));
        _touchEndsNextFrame = false;
        if (Delayed.Count == 0)
            return;
        var waited = Delayed.ToArray();
        Delayed.Clear();
        foreach (var (moved, isDown, pointer) in waited)
            if (moved is { } button) FeedButton(button, isDown);
            else FeedPointer(pointer);
    }

    /// <summary>Whether Control or Command is held. Control with Alt does not count, because it types characters on many
    /// keyboards.</summary>
    private static bool IsCommandHeld => Held.Contains(Key.Control) && !Held.Contains(Key.Alt) || Held.Contains(Key.Command);

    private static void SetTouch(TouchPhase phase, Vector2 position)
    {
        // A press must not get lost if the button is released in the same frame. The release is then reported in the next one.
        if (TouchList.Count > 0 && TouchList[0].Phase == TouchPhase.Began)
        {
            _touchEndsNextFrame = phase == TouchPhase.Ended;
            phase = TouchPhase.Began;
        }
        var touch = new Touch(0, phase, position, position - PointerPosition);
        if (TouchList.Count == 0)
            TouchList.Add(touch);
        else
            TouchList[0] = touch;
    }
}
