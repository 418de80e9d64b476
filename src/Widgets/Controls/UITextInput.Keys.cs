namespace Dawnmere.Widgets;

/// <summary>What the keys and the pointer do to the text.</summary>
public partial class UITextInput
{
    private const double MultiClickTime = 0.35;

    private double _lastClick = -1, _lastTyped;
    private int _clicks;

    void IPointerTarget.OnPress(bool pressed)
    {
        if (!pressed)
            return;
        var again = GameTime.RealTime - _lastClick < MultiClickTime;
        _lastClick = GameTime.RealTime;
        _clicks = again ? _clicks + 1 : 1;
        var at = IndexAt(UIPointer.lastTouchPosition);
        _replacesOnClick &= selectedRange == (0, value.Length);
        if (_clicks == 2 && !isPassword)
            (_anchor, _caret) = (WordStart(at), WordEnd(at));
        else if (_clicks > 1)
            SelectAll();
        else
            Move(at, Input.IsHeld(Key.Shift));
        _lastTyped = GameTime.RealTime;
        _isStale = true;
    }

    /// <summary>Whoever drags chooses letters himself.</summary>
    void IPointerTarget.OnClick()
    {
        if (_replacesOnClick)
            SelectAll();
        _replacesOnClick = false;
    }

    void IPointerTarget.OnDrag(Vector2 delta) => Move(IndexAt(UIPointer.lastTouchPosition), true);

    /// <summary>Tab goes to the next input in reading order, with Shift to the one before.</summary>
    protected virtual void OnTab(bool back)
    {
        var order = Active.Where(input => input.GetComponentInParent<UIPanel>() == GetComponentInParent<UIPanel>())
            .OrderByDescending(static input => MathF.Round(input.Transform.Position.Y, 3))
            .ThenBy(static input => input.Transform.Position.X).ToList();
        var next = order[(order.IndexOf(this) + (back ? order.Count - 1 : 1)) % order.Count];
        if (next == this)
            return;
        next.isSelected = true;
        next.SelectAll();
    }

    protected virtual void OnEscape() => isSelected = false;

    /// <summary>Who has got the keys is told before the first letter: what he does with the text is not done to what the player writes.</summary>
    protected virtual void OnBeforeInput()
    {
    }

    /// <summary>Gives a stroke to the input that has the keys now. False when it leaves it to others, as what writes nothing, and
    /// Enter: a line ends with it, and so may the window that it stands in.</summary>
    public static bool HandleKeyPress(in KeyPress stroke)
    {
        if (selection is not { } input)
            return false;
        input.OnBeforeInput();
        input._lastTyped = GameTime.RealTime;
        if (stroke.Text.Length > 0)
            input.Insert(stroke.Text);
        else if (stroke.Key is (>= Key.F1 and <= Key.F12) or Key.Back or Key.PageUp or Key.PageDown)
            return false;
        else if (stroke.Key == Key.Enter && (!input.isMultiLine || stroke.Control))
        {
            if (!stroke.IsRepeated)
                input.Submit();
            return false;
        }
        else
            input.Press(stroke.Key, stroke.Shift, stroke.Control);
        Input.ConsumePress(stroke.Key);
        return true;
    }

    private void Press(Key key, bool shifts, bool commands)
    {
        switch (key)
        {
            case Key.Left when _caret != _anchor && !shifts:
                Move(selectedRange.From, false);
                break;
            case Key.Right when _caret != _anchor && !shifts:
                Move(selectedRange.To, false);
                break;
            case Key.Left:
                Move(commands ? WordStart(_caret - 1) : StepFrom(_caret, -1), shifts);
                break;
            case Key.Right:
                Move(commands ? WordEnd(_caret + 1) : StepFrom(_caret, 1), shifts);
                break;
            case Key.Up or Key.Down when isMultiLine:
                Move(FindLineAway(key == Key.Up ? -1 : 1), shifts);
                break;
            case Key.Home:
                Move(commands ? 0 : LineEdge(end: false), shifts);
                break;
            case Key.End:
                Move(commands ? value.Length : LineEdge(end: true), shifts);
                break;
            case Key.Backspace:
                Delete(commands ? WordStart(_caret - 1) : StepFrom(_caret, -1));
                break;
            case Key.Delete:
                Delete(commands ? WordEnd(_caret + 1) : StepFrom(_caret, 1));
                break;
            case Key.Enter:
                Insert("\n");
                break;
            case Key.Escape:
                OnEscape();
                break;
            case Key.Tab:
                OnTab(shifts);
                break;
            case Key.A when commands:
                SelectAll();
                break;
            case Key.C or Key.X when commands && _caret != _anchor && !isPassword:
                Clipboard.Text = selectedText;
                if (key == Key.X)
                    Insert("");
                break;
            case Key.V when commands && Clipboard.Text is { Length: > 0 } copied:
                // A copied line often brings its end along, which would be a blank here: a password with it is a wrong one.
                Insert(isMultiLine ? copied : copied.Trim('\r', '\n'));
                break;
        }
    }

    private void Move(int to, bool select)
    {
        _caret = Math.Clamp(to, 0, value.Length);
        if (!select)
            _anchor = _caret;
        _isStale = true;
    }

    /// <summary>Removes the selection, or what lies between the caret and a place.</summary>
    private void Delete(int to)
    {
        if (_caret == _anchor)
            _anchor = Math.Clamp(to, 0, value.Length);
        Insert("");
    }

    private int StepFrom(int from, int way) => ToCharacterBoundary(Math.Clamp(from + way, 0, value.Length), way);

    /// <summary>The same place, or the next one where it lies between the two halves of a character.</summary>
    private int ToCharacterBoundary(int at, int way) => at > 0 && at < value.Length && char.IsLowSurrogate(value[at]) ? at + way : at;

    private int WordStart(int at)
    {
        at = Math.Clamp(at, 0, value.Length);
        while (at > 0 && at < value.Length && char.IsWhiteSpace(value[at]))
            at--;
        while (at > 0 && IsWord(value[at - 1]) && (at >= value.Length || IsWord(value[at])))
            at--;
        return ToCharacterBoundary(at, -1);
    }

    private int WordEnd(int at)
    {
        at = Math.Clamp(at, 0, value.Length);
        while (at < value.Length && IsWord(value[at]))
            at++;
        while (at < value.Length && char.IsWhiteSpace(value[at]))
            at++;
        return ToCharacterBoundary(at, 1);
    }

    private static bool IsWord(char character) => char.IsLetterOrDigit(character) || character == '_';
}
