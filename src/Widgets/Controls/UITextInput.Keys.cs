namespace Dawnmere.Widgets;

/// <summary>What the keys and the pointer do to the text.</summary>
public partial class UITextInput
{
    private const double DoubleClick = 0.35;

    private double _clickedAt = -1, _typedSince;
    private int _clicks;

    private static bool Shifts => Input.IsHeld(Key.Shift);

    /// <summary>Control, or Command where that is the custom.</summary>
    private static bool Commands => Input.IsHeld(Key.Control) || Input.IsHeld(Key.Command);

    void IPointerTarget.OnPress(bool pressed)
    {
        if (!pressed)
            return;
        var again = GameTime.RealTime - _clickedAt < DoubleClick;
        _clickedAt = GameTime.RealTime;
        _clicks = again ? _clicks + 1 : 1;
        var at = IndexAt(UIPointer.lastTouchPosition);
        if (_clicks == 2)
            (_anchor, _caret) = (WordStart(at), WordEnd(at));
        else if (_clicks > 2)
            SelectAll();
        else
            Move(at, Shifts);
        _typedSince = GameTime.RealTime;
        _stale = true;
    }

    void IPointerTarget.OnDrag(Vector2 delta) => Move(IndexAt(UIPointer.lastTouchPosition), true);

    /// <summary>Tab goes to the next input in reading order, with Shift to the one before.</summary>
    protected virtual void OnTab(bool back)
    {
        var order = Live.Where(input => input.GetComponentInParent<UIPanel>() == GetComponentInParent<UIPanel>())
            .OrderByDescending(static input => MathF.Round(input.Transform.Position.Y, 3))
            .ThenBy(static input => input.Transform.Position.X).ToList();
        var next = order[(order.IndexOf(this) + (back ? order.Count - 1 : 1)) % order.Count];
        if (next == this)
            return;
        next.isSelected = true;
        next.SelectAll();
    }

    private void ReadKeys()
    {
        if (Input.Typed.Length > 0 && !Commands)
        {
            Insert(Input.Typed);
            _typedSince = GameTime.RealTime;
        }
        if (Input.Composition != _composition)
        {
            _composition = Input.Composition;
            _stale = true;
        }
        // While an input method has something in the making, the keys are its own.
        if (_composition.Length > 0)
            return;
        while (isSelected && Input.Presses.FirstOrDefault(IsMine) is var key and not Key.None)
        {
            _typedSince = GameTime.RealTime;
            Press(key);
            Input.Take(key);
        }
        // A line ends with Enter, and so may the window that it stands in.
        if (isSelected && Input.Presses.Contains(Key.Enter))
            Submit();
    }

    /// <summary>While somebody types, only what writes nothing is left for others.</summary>
    private bool IsMine(Key key) => key is not ((>= Key.F1 and <= Key.F12) or Key.Back or Key.PageUp or Key.PageDown or Key.Enter) ||
        key == Key.Enter && isMultiLine && !Commands;

    private void Press(Key key)
    {
        switch (key)
        {
            case Key.Left when _caret != _anchor && !Shifts:
                Move(selectedRange.From, false);
                break;
            case Key.Right when _caret != _anchor && !Shifts:
                Move(selectedRange.To, false);
                break;
            case Key.Left:
                Move(Commands ? WordStart(_caret - 1) : Step(_caret, -1), Shifts);
                break;
            case Key.Right:
                Move(Commands ? WordEnd(_caret + 1) : Step(_caret, 1), Shifts);
                break;
            case Key.Up or Key.Down when isMultiLine:
                Move(OneLine(key == Key.Up ? -1 : 1), Shifts);
                break;
            case Key.Home:
                Move(Commands ? 0 : LineEdge(end: false), Shifts);
                break;
            case Key.End:
                Move(Commands ? value.Length : LineEdge(end: true), Shifts);
                break;
            case Key.Backspace:
                Delete(Commands ? WordStart(_caret - 1) : Step(_caret, -1));
                break;
            case Key.Delete:
                Delete(Commands ? WordEnd(_caret + 1) : Step(_caret, 1));
                break;
            case Key.Enter:
                Insert("\n");
                break;
            case Key.Escape:
                isSelected = false;
                break;
            case Key.Tab:
                OnTab(Shifts);
                break;
            case Key.A when Commands:
                SelectAll();
                break;
            case Key.C or Key.X when Commands && _caret != _anchor && !isPassword:
                Clipboard.Text = selectedText;
                if (key == Key.X)
                    Insert("");
                break;
            case Key.V when Commands:
                Insert(Clipboard.Text);
                break;
        }
    }

    private void Move(int to, bool select)
    {
        _caret = Math.Clamp(to, 0, value.Length);
        if (!select)
            _anchor = _caret;
        _stale = true;
    }

    /// <summary>Removes the selection, or what lies between the caret and a place.</summary>
    private void Delete(int to)
    {
        if (_caret == _anchor)
            _anchor = Math.Clamp(to, 0, value.Length);
        Insert("");
    }

    /// <summary>One character on, where a character may have two halves.</summary>
    private int Step(int from, int way)
    {
        var to = Math.Clamp(from + way, 0, value.Length);
        return to > 0 && to < value.Length && char.IsLowSurrogate(value[to]) ? to + way : to;
    }

    private int WordStart(int at)
    {
        at = Math.Clamp(at, 0, value.Length);
        while (at > 0 && at < value.Length && char.IsWhiteSpace(value[at]))
            at--;
        while (at > 0 && IsWord(value[at - 1]) && (at >= value.Length || IsWord(value[at])))
            at--;
        return at;
    }

    private int WordEnd(int at)
    {
        at = Math.Clamp(at, 0, value.Length);
        while (at < value.Length && IsWord(value[at]))
            at++;
        while (at < value.Length && char.IsWhiteSpace(value[at]))
            at++;
        return at;
    }

    private static bool IsWord(char character) => char.IsLetterOrDigit(character) || character == '_';
}
