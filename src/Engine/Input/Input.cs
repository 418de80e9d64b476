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

    /// <summary>Alt with Enter, which is nobody's Enter then.</summary>
    ToggleFullscreen,

    Minus, Equals, Comma, Period, Slash, Back, Grave, LeftBracket, RightBracket,
}

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>A finger on the screen, or the held left mouse button as finger 0.</summary>
public readonly record struct Touch(int Finger, TouchPhase Phase, Vector2 Position, Vector2 Movement);

/// <summary>A key that went down, or repeats while it is held, with what it writes; or text alone, as input methods send it.
/// Shift and Control are as they were held then.</summary>
public readonly record struct KeyPress(Key Key, string Text, bool Shift, bool Control, bool IsRepeated);

/// <summary>What the player did since the last frame. Positions are pixels of the window from the bottom left.</summary>
public static class Input
{
    private static readonly HashSet<Key> Held = [], Down = [], Up = [];
    private static readonly List<KeyPress> KeyPresses = [];
    private static readonly List<Touch> TouchList = [];
    private static readonly bool[] ButtonHeld = new bool[3], ButtonDown = new bool[3], ButtonUp = new bool[3];

    private static int _readCount, _pressesBeforeClick;
    private static bool _touchEndsNextFrame;

    /// <summary>What cannot be told in this frame and waits for the next, with all that follows: the pointer went on after a press or a release, for
    /// a click counts where it was made, or a button went down again, for that is another click. No button stands for the pointer.</summary>
    private static readonly List<(int? Button, bool IsDown, Vector2 Pointer)> Delayed = [];

    public static Vector2 PointerPosition { get; private set; }

    /// <summary>Notches the wheel was turned, up positive.</summary>
    public static float Wheel { get; private set; }

    public static IReadOnlyList<Touch> Touches => TouchList;

    /// <summary>What an input method has in the making, not yet part of the text. The keys are its own meanwhile.</summary>
    public static string Composition { get; private set; } = "";

    /// <summary>Also for a key that was only tapped between two frames.</summary>
    public static bool IsHeld(Key key) => Held.Contains(key) || Down.Contains(key);

    public static bool IsDown(Key key) => Down.Contains(key);

    /// <summary>Whether any key or button went down.</summary>
    public static bool IsAnythingDown => Down.Count > 0 || ButtonDown.Contains(true);

    /// <summary>Whether the player does anything but move the pointer.</summary>
    public static bool IsBusy => KeyPresses.Count > 0 || Held.Count > 0 || Wheel != 0 || ButtonHeld.Contains(true) || ButtonDown.Contains(true);

    public static bool IsUp(Key key) => Up.Contains(key);

    /// <summary>The next stroke that nobody has read, in the order in which they came. Who has the keys may change with each, so
    /// one reader hands them out. What came before the frame's click still belongs to whoever had the keys then.</summary>
    public static bool ReadKeyPress(out KeyPress stroke, bool beforeClick = false)
    {
        var isThere = _readCount < (beforeClick ? _pressesBeforeClick : KeyPresses.Count);
        stroke = isThere ? KeyPresses[_readCount++] : default;
        return isThere;
    }

    /// <summary>Whether the key went down and nobody has taken the press yet; then it is the caller's alone.</summary>
    public static bool ConsumePress(Key key) => Down.Remove(key);

    /// <summary>0 left, 1 right, 2 middle.</summary>
    public static bool IsButtonHeld(int button) => ButtonHeld[button];

    public static bool IsButtonDown(int button) => ButtonDown[button];

    public static bool IsButtonUp(int button) => ButtonUp[button];

    // The window, tests and the self-playing tour feed what happened through the methods below, between two frames.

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

    /// <summary>What the last key writes, or an input method.</summary>
    public static void FeedText(string text)
    {
        // With Control held a key does something and writes nothing.
        if (text.Length == 0 || IsCommandHeld)
            return;
        if (KeyPresses.Count > _readCount && KeyPresses[^1] is { Text: "", Control: false, Key: (>= Key.A and <= Key.Digit9) or Key.Space or >= Key.Minus } last)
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
            // Of all that a button does before the next picture its last press waits: nothing may go on when the hand has stopped.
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

    /// <summary>Lets go of every key and button: the window lost the focus and will not hear of their release.</summary>
    public static void ReleaseAll()
    {
        foreach (var key in Held)
            Up.Add(key);
        Held.Clear();
        for (var i = 0; i < ButtonHeld.Length; i++)
            FeedButton(i, false);
    }

    /// <summary>Forgets the presses of the frame that ended; called once a frame by whoever steps the loop, before feeding.</summary>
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

    /// <summary>Control, or Command where that is the custom. Control with Alt writes signs on many keyboards.</summary>
    private static bool IsCommandHeld => Held.Contains(Key.Control) && !Held.Contains(Key.Alt) || Held.Contains(Key.Command);

    private static void SetTouch(TouchPhase phase, Vector2 position)
    {
        // A press must not be lost when more happens in the same frame; a release is then told in the next one.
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
