namespace Dawnmere.Widgets;

/// <summary>Keyboard and pointer input.</summary>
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
        var index = IndexAt(UIPointer.lastTouchPosition);
        _replacesOnClick &= selectedRange == (0, value.Length);
        if (_clicks == 2 && !isPassword)
            (_anchor, _caret) = (WordStart(index), WordEnd(index));
        else if (_clicks > 1)
            SelectAll();
        else
            Move(index, Input.IsHeld(Key.Shift));
        _lastTyped = GameTime.RealTime;
        _isStale = true;
    }

    /// <summary>If the text is selected for replacement, a click keeps it selected. A drag selects characters instead.</summary>
    void IPointerTarget.OnClick()
    {
        if (_replacesOnClick)
            SelectAll();
        _replacesOnClick = false;
    }

    void IPointerTarget.OnDrag(Vector2 delta) => Move(IndexAt(UIPointer.lastTouchPosition), true);

    /// <summary>Moves the focus to the next text input of the panel in reading order, or to the previous one with Shift.</summary>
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

    protected virtual void OnBackspaceInEmptyText()
    {
    }

    /// <summary>Called before each key press while this input has the focus, so that changes made for the focus, such as selecting the
    /// text, come before the first character.</summary>
    protected virtual void OnBeforeInput()
    {
    }

    /// <summary>Passes a key press to the focused text input. Returns false if there is none, or if other controls should handle the key as
    /// well: F1 to F12, Back, Page Up, Page Down, and an Enter that submits the text, because it may also close the window.</summary>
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
        else if (stroke is { Key: Key.Backspace, IsRepeated: false } && input.value.Length == 0)
            input.OnBackspaceInEmptyText();
        else
            input.Press(stroke.Key, stroke.Shift, stroke.Control);
        Input.ConsumePress(stroke.Key);
        return true;
    }

    private void Press(Key key, bool shifts, bool commands)
    {
        switch (key)
        {
            case Key.Left or Key.Right or Key.Up or Key.Down or Key.Home or Key.End:
                MoveCaret(key, shifts, commands);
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
                // A copied line often includes its line break, which would become a blank here and make a pasted password wrong.
                Insert(isMultiLine ? copied : copied.Trim('\r', '\n'));
                break;
        }
    }

    private void MoveCaret(Key key, bool shifts, bool commands)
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
        }
    }

    private void Move(int to, bool select)
    {
        _caret = Math.Clamp(to, 0, value.Length);
        if (!select)
            _anchor = _caret;
        _isStale = true;
    }

    /// <summary>Deletes the selection, or the text between the caret and `to`.</summary>
    private void Delete(int to)
    {
        if (_caret == _anchor)
            _anchor = Math.Clamp(to, 0, value.Length);
        Insert("");
    }

    private int StepFrom(int from, int direction) => ToCharacterBoundary(Math.Clamp(from + direction, 0, value.Length), direction);

    /// <summary>Returns the position, or the next one in this direction if it is in the middle of a surrogate pair.</summary>
    private int ToCharacterBoundary(int index, int direction) =>
        index > 0 && index < value.Length && char.IsLowSurrogate(value[index]) ? index + direction : index;

    private int WordStart(int index)
    {
        index = Math.Clamp(index, 0, value.Length);
        while (index > 0 && index < value.Length && char.IsWhiteSpace(value[index]))
            index--;
        while (index > 0 && IsWord(value[index - 1]) && (index >= value.Length || IsWord(value[index])))
            index--;
        return ToCharacterBoundary(index, -1);
    }

    private int WordEnd(int index)
    {
        index = Math.Clamp(index, 0, value.Length);
        while (index < value.Length && IsWord(value[index]))
            index++;
        while (index < value.Length && char.IsWhiteSpace(value[index]))
            index++;
        return ToCharacterBoundary(index, 1);
    }

    private static bool IsWord(char character) => char.IsLetterOrDigit(character) || character == '_';
}
