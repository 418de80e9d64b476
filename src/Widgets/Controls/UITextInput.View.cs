/*
 * Draws the text field in its label and translates between character indices, lines and positions
 * in units. Show redraws only when something marked the view stale or the label width changed.
 * ShowIn then lays out the text, picks the part that fits, hands it to the label and places the
 * marks, in that order, because each step reads what the one before left in _layout or the scroll
 * fields. IndexAt, FindLineAway and LineEdge read the same _layout, so they lay out again first.
 */
namespace Dawnmere.Widgets;

/// <summary>Display of the text, the caret and the selection. Long text scrolls so that the caret stays visible.</summary>
public partial class UITextInput
{
    private const float CaretWidth = 1.5f;

    private readonly TextLayout _layout = new() { ReadsTags = false };
    // Serialized, because a copy of the input also copies these child objects.
    [Serialized] private List<UITexture> _marks = [];
    [Serialized] private UITexture? _caretMark;
    private string _composition = "";
    private bool _isStale = true;
    /// <summary>
    /// The scroll positions persist between redraws, so the view moves only when the caret or the
    /// text length requires it. A single line uses the character, several lines use the line.
    /// </summary>
    private int _firstVisibleCharacter, _firstVisibleLine, _shownWidth;

    /// <summary>The text as displayed: dots for a password, and including the text that an input method is composing.</summary>
    private string DisplayedText
    {
        get
        {
            // One dot per char keeps indices in the displayed text equal to those in the value.
            var text = isPassword ? new string('•', value.Length) : value;
            // With value "abcd", caret 2 and composition "xy" this gives "abxycd", and
            // DisplayedCaret is 4.
            return isSelected && _composition.Length > 0 ? text.Insert(_caret, _composition) : text;
        }
    }

    private int DisplayedCaret => _caret + (isSelected ? _composition.Length : 0);

    private void Show()
    {
        if (!label.Exists())
            return;
        // The label may also have been resized, for example by an icon beside it.
        if (_isStale || label.width != _shownWidth)
        {
            (_isStale, _shownWidth) = (false, label.width);
            ShowIn(label);
        }
        // Runs outside the stale check because blinking depends on time alone: the caret shows for
        // the first 0.55 of each second since the last input.
        if (_caretMark.Exists())
            _caretMark.offScreen = !isSelected || (GameTime.RealTime - _lastTyped) % 1 >= 0.55;
    }

    private void ShowIn(UILabel on)
    {
        var text = DisplayedText;
        on.supportEncoding = false;
        on.overflowMethod = UIOverflow.ClampContent;
        on.maxLineCount = isMultiLine ? 0 : 1;
        // With the focus, even an empty text takes the normal path below, so that the caret gets a
        // place.
        if (text.Length == 0 && !isSelected)
        {
            on.color = placeholderColor;
            on.text = placeholder;
            HideMarks(0);
            return;
        }
        on.color = _textColor ?? Color.White;
        LayOut(on, text);
        // VisiblePart also updates the scroll fields, which PlaceMarks reads next.
        on.text = text[VisiblePart(on, text)];
        PlaceMarks(on);
    }

    private void LayOut(UILabel on, string text)
    {
        (_layout.Font, _layout.Size, _layout.Style) = (on.dynamicFont ?? UIFont.Default, on.fontSize, on.fontStyle);
        _layout.Spacing = new Vector2(on.spacingX, on.spacingY);
        _layout.MaxWidth = isMultiLine ? on.width : 0;
        _layout.LayOut(text);
    }

    private Range VisiblePart(UILabel on, string text)
    {
        if (isMultiLine)
        {
            // A last row may be cut off by up to a fifth of the font size. Height 58, font size 20
            // and pitch 20 give 62 / 20, so 3 rows. PlaceMark must use the same formula.
            var rows = Math.Max(1, (int)((on.height + on.fontSize * 0.2f) / _layout.LinePitch));
            var line = LineOf(DisplayedCaret);
            _firstVisibleLine = Math.Clamp(_firstVisibleLine, Math.Max(0, line - rows + 1), line);
            return _layout.Lines.Count == 0 ? 0..0
                : _layout.Lines[_firstVisibleLine].Start.._layout.Lines[Math.Min(_layout.Lines.Count, _firstVisibleLine + rows) - 1].End;
        }
        var room = on.width - CaretWidth * 2;
        var caret = XOf(DisplayedCaret);
        _firstVisibleCharacter = Math.Clamp(_firstVisibleCharacter, 0, text.Length);
        // Show the whole text if it fits. Otherwise scroll no farther than the caret requires.
        if (_layout.Width <= room)
            _firstVisibleCharacter = 0;
        // The caret is left of the view, so the view starts at the caret.
        if (caret < XOf(_firstVisibleCharacter))
            _firstVisibleCharacter = DisplayedCaret;
        // The caret is right of the view, so characters drop off the start until it fits.
        while (_firstVisibleCharacter < text.Length && caret - XOf(_firstVisibleCharacter) > room)
            _firstVisibleCharacter++;
        // Once the whole rest of the text fits, for example after deleting at the end, earlier
        // characters come back to fill the space. The caret stays visible, since it lies within
        // that rest.
        while (_firstVisibleCharacter > 0 && _layout.Width - XOf(_firstVisibleCharacter - 1) <= room)
            _firstVisibleCharacter--;
        // Never start in the middle of a surrogate pair.
        if (_firstVisibleCharacter > 0 && _firstVisibleCharacter < text.Length && char.IsLowSurrogate(text[_firstVisibleCharacter]))
            _firstVisibleCharacter++;
        var last = _firstVisibleCharacter;
        // XOf(last + 1) is the right edge of the character at last, so only characters that fit
        // are added.
        while (last < text.Length && XOf(last + 1) - XOf(_firstVisibleCharacter) <= room + CaretWidth)
            last++;
        return _firstVisibleCharacter..last;
    }

    private void PlaceMarks(UILabel on)
    {
        _caretMark ??= NewMark(on, 1);
        _caretMark.color = caretColor;
        // An empty range gives a mark of zero width, which PlaceMark widens to CaretWidth.
        PlaceMark(on, _caretMark, DisplayedCaret, DisplayedCaret, LineOf(DisplayedCaret));
        if (isSelected)
            PlaceInputMethod(_caretMark);
        var used = 0;
        // During composition the marks highlight the composed text instead of the selection.
        var (from, to) = isSelected && _composition.Length > 0 ? (_caret, DisplayedCaret) : selectedRange;
        // Each line of the range needs its own mark. Marks from earlier redraws are reused, and
        // those left over are hidden at the end.
        if (isSelected && from != to)
            for (var line = LineOf(from); line <= LineOf(to); line++)
            {
                if (used == _marks.Count)
                    _marks.Add(NewMark(on, 0));
                var mark = _marks[used++];
                mark.color = selectionColor;
                // Must come before PlaceMark, which hides the mark again if its line is scrolled
                // out of view.
                mark.offScreen = false;
                PlaceMark(on, mark, Math.Max(from, _layout.Lines[line].Start), Math.Min(to, _layout.Lines[line].End), line);
            }
        HideMarks(used);
    }

    /// <summary>Starts text input at the caret, where the input method then shows its list of words.</summary>
    private static void PlaceInputMethod(UITexture caret)
    {
        if (UIPointer.currentCamera is not { } camera)
            return;
        var corners = caret.worldCorners;
        var low = camera.WorldToScreen(corners[0]);
        var high = camera.WorldToScreen(corners[1]);
        TextInput.Start(new Vector2(low.X, low.Y), high.Y - low.Y);
    }

    private void HideMarks(int from)
    {
        for (var i = from; i < _marks.Count; i++)
            _marks[i].offScreen = true;
    }

    private static UITexture NewMark(UILabel on, int above)
    {
        // As a child of the label's object with a bottom left pivot, the mark can be placed by its
        // lower left corner in the label's coordinates.
        var mark = UITools.AddChild<UITexture>(on.Host, "Mark");
        mark.mainTexture = Texture2D.White;
        mark.pivot = UIPivot.BottomLeft;
        mark.depth = on.depth + above;
        return mark;
    }

    private void PlaceMark(UILabel on, UITexture mark, int from, int to, int line)
    {
        var row = line - (isMultiLine ? _firstVisibleLine : 0);
        var rows = isMultiLine ? Math.Max(1, (int)((on.height + on.fontSize * 0.2f) / _layout.LinePitch)) : 1;
        if (row < 0 || row >= rows)
        {
            mark.offScreen = true;
            return;
        }
        var origin = on.LineOrigin(row);
        // In a single line, positions count from the start of the whole text, so the scrolled part
        // is subtracted: a character at 55 in a view starting at 40 is drawn at 15.
        var start = isMultiLine ? 0 : XOf(_firstVisibleCharacter);
        var left = Math.Clamp(XOf(from) - start, 0, on.width);
        var right = Math.Clamp(XOf(to) - start, left, on.width);
        mark.Transform.LocalPosition = new Vector3(origin.X + left, origin.Y - on.fontSize * 0.22f, 0);
        // The size of a widget is in whole units, so the draw region sets the exact width.
        mark.Resize((int)MathF.Ceiling(Math.Max(right - left, CaretWidth)), (int)(on.fontSize * 1.2f));
        // A caret of 1.5 units gets a widget 2 wide, of which 0.75 is drawn.
        mark.drawRegion = new Vector4(0, 0, Math.Max(right - left, CaretWidth) / mark.width, 1);
    }

    private int LineOf(int index)
    {
        // Searching from the end assigns an index shared by two wrapped lines to the later one.
        // The result is also 0 when there are no lines, so callers that index Lines must check for
        // that.
        for (var i = _layout.Lines.Count - 1; i > 0; i--)
            if (_layout.Lines[i].Start <= index)
                return i;
        return 0;
    }

    /// <summary>Distance of a character from the start of its line, in units.</summary>
    private float XOf(int index)
    {
        if (_layout.Lines.Count == 0)
            return 0;
        var line = _layout.Lines[LineOf(index)];
        for (var i = line.First; i < line.Last; i++)
            if (_layout.Letters[i].SourceIndex >= index)
                return _layout.Letters[i].X;
        // An index behind the last letter gets that letter's right edge. Advance is relative to
        // the font size: X 30, advance 0.5 and size 20 give 40.
        return line.First == line.Last
            ? 0 : _layout.Letters[line.Last - 1].X + _layout.Letters[line.Last - 1].Letter.Advance * _layout.Size;
    }

    /// <summary>Returns the character position nearest to a pixel.</summary>
    private int IndexAt(Vector2 pixel)
    {
        if (!label.Exists() || UIPointer.currentCamera is not { } camera)
            return value.Length;
        LayOutNow();
        if (_layout.Lines.Count == 0)
            return 0;
        var at = label.Transform.InverseTransformPoint(camera.ScreenRay(pixel).Origin);
        // Y grows upwards, so this measures down from the top of the first visible row. The 0.98
        // matches the top edge of the marks, which start 0.22 below the origin and are 1.2 high.
        var row = isMultiLine
            ? _firstVisibleLine + (int)MathF.Floor((label.LineOrigin(0).Y + label.fontSize * 0.98f - at.Y) / _layout.LinePitch) : 0;
        var line = Math.Clamp(row, 0, _layout.Lines.Count - 1);
        var x = at.X - label.LineOrigin(line - (isMultiLine ? _firstVisibleLine : 0)).X + (isMultiLine ? 0 : XOf(_firstVisibleCharacter));
        // The layout may include composed text, so an index in it can exceed the value's length.
        return Math.Min(value.Length, IndexIn(line, x));
    }

    /// <summary>
    /// The middle of a letter decides: for a letter from 30 to 40, x = 34 gives the position before
    /// it and 36 the one after. A wrapped line ending at 10 returns 9 at most, because LineOf would
    /// count 10 to the next line.
    /// </summary>
    private int IndexIn(int line, float x)
    {
        var range = _layout.Lines[line];
        for (var i = range.First; i < range.Last; i++)
            if (x < _layout.Letters[i].X + _layout.Letters[i].Letter.Advance * _layout.Size / 2)
                return _layout.Letters[i].SourceIndex;
        // Where a line is wrapped, its end is the same position as the start of the next line.
        return line < _layout.Lines.Count - 1 && _layout.Lines[line + 1].Start == range.End
            ? Math.Max(range.Start, range.End - 1) : range.End;
    }

    /// <summary>Lays the text out again, because earlier key presses of this frame may have changed it.</summary>
    private void LayOutNow()
    {
        if (label.Exists()) LayOut(label, DisplayedText);
    }

    private int FindLineAway(int direction)
    {
        LayOutNow();
        var line = LineOf(_caret) + direction;
        // Moving above the first line goes to the start of the text, and below the last line to
        // its end. The column comes from the present caret, so crossing a short line loses the
        // earlier one.
        return line < 0 ? 0 : line >= _layout.Lines.Count ? value.Length : IndexIn(line, XOf(_caret));
    }

    private int LineEdge(bool end)
    {
        LayOutNow();
        if (_layout.Lines.Count == 0)
            return 0;
        var line = _layout.Lines[LineOf(_caret)];
        // The end goes through IndexIn so that the caret stays on its own line where the text is
        // wrapped.
        return end ? IndexIn(LineOf(_caret), float.MaxValue) : line.Start;
    }
}
