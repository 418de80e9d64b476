/*
 * Drives text inputs through simulated pointer, key and text events, and compares the value, the
 * selection and the visible label with what is expected. A test usually creates an input with
 * AddInput, clicks it to give it the focus, then types, and State condenses the value and caret
 * into one string. Positions are in pixels from the centre of the window, so a click at y -10 hits
 * an input whose top is at 0, and one at 90 hits an input whose top is at 100. Step(60) lets one
 * second pass, so that the next click does not count as a double click.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Widgets.Tests;

/// <summary>Tests typing, the caret, the selection and the clipboard.</summary>
public sealed class InputTests : WidgetTestBase
{
    private UITextInput AddInput(float y = 0, bool lines = false)
    {
        // The top left corner is at (-100, y), so the text starts at the left edge, x = -100, and
        // the input reaches down from y.
        var label = Add<UILabel>(Top, 0, y, 200, lines ? 100 : 30);
        (label.pivot, label.Transform.LocalPosition) = (UIPivot.TopLeft, new Vector3(-100, y, 0));
        // Has to follow the changes of size and pivot, because clicks find the input by its
        // collider.
        UITools.FitCollider(label.Host);
        var input = label.Host.AddComponent(new UITextInput { isMultiLine = lines });
        Step();
        return input;
    }

    /// <summary>Returns the text with | at the caret, or [ ] around the selection.</summary>
    private static string State(UITextInput input)
    {
        var (from, to) = input.selectedRange;
        // Inserts the later mark first, since inserting the earlier one would shift the other
        // position. A selection from 5 to 7 in "one two" gives "one t[wo]".
        return from == to ? input.value.Insert(from, "|") : input.value.Insert(to, "]").Insert(from, "[");
    }

    /// <summary>
    /// In the keys, a space separates strokes and + joins keys held together. An emoji is two chars
    /// but must count as one step, and word commands treat it as a word of its own. Left or Right
    /// with a selection only collapses it to that end.
    /// </summary>
    [Theory]
    [InlineData("one two", "", "one two|")]
    [InlineData("one two", "Left Left", "one t|wo")]
    [InlineData("one two", "Home", "|one two")]
    [InlineData("one two", "Control+Left", "one |two")]
    [InlineData("one two", "Home Control+Right", "one |two")]
    [InlineData("one two", "Shift+Left Shift+Left", "one t[wo]")]
    [InlineData("one two", "Shift+Home Left", "|one two")]
    [InlineData("one two", "Control+A Right", "one two|")]
    [InlineData("one two", "Backspace", "one tw|")]
    [InlineData("one two", "Control+Backspace", "one |")]
    [InlineData("one two", "Home Delete Delete", "|e two")]
    [InlineData("one two", "Control+A Delete", "|")]
    [InlineData("one two", "Shift+Control+Left Control+X Home Control+V", "two|one ")]
    [InlineData("a😀b", "Left Left", "a|😀b")]
    [InlineData("a😀b", "Left Backspace", "a|b")]
    [InlineData("a😀b", "Left Control+Backspace", "a|b")]
    [InlineData("a😀b", "Home Right Control+Delete", "a|b")]
    [InlineData("a 😀😀", "Control+Left", "a 😀|😀")]
    [InlineData("中文", "Left", "中|文")]
    public void Editing_keys_work_as_on_a_desktop(string typed, string keys, string state)
    {
        var input = AddInput();
        Click(0, -10);
        Type(typed);
        Keys(keys);
        Assert.Equal(state, State(input));
    }

    /// <summary>`before` is selected before the new text is typed.</summary>
    [Theory]
    [InlineData("", "5x ", "5|")]
    [InlineData("", "１２", "12|")]
    [InlineData("7", "3", "3|")]
    [InlineData("7", "x", "[7]")] // a rejected character does not replace the selection
    public void Number_input_accepts_only_digits(string before, string typed, string state)
    {
        // Letters and spaces are dropped one by one, so "5x " leaves 5, and full-width digits are
        // turned into ordinary ones.
        var input = AddInput();
        input.isNumber = true;
        input.value = before;
        Click(0, -10);
        Keys("Control+A");
        Type(typed);
        Assert.Equal(state, State(input));
    }

    [Fact]
    public void Pointer_sets_the_caret_and_selects_text()
    {
        var input = AddInput();
        input.value = "one two";
        // Right of the last letter, so the caret goes to the end of the text.
        Click(99, -10);
        Assert.Equal("one two|", State(input));
        Step(60);
        Click(-99, -10);
        Assert.Equal("|one two", State(input));
        // Pressed again at the same place without a pause, this is a double click. It selects the
        // word together with the space after it.
        Press(true);
        Press(false);
        Assert.Equal("[one ]two", State(input));
        Step(60);
        Point(-99, -10);
        Press(true);
        Point(99, -10);
        Press(false);
        Assert.Equal("[one two]", State(input));
    }

    [Fact]
    public void Tab_moves_the_focus_Enter_submits_and_Escape_leaves()
    {
        var upper = AddInput(100);
        var lower = AddInput(0);
        var submitted = "";
        // Reads the value when Enter is pressed, so it shows that the text has arrived by the time
        // the handler runs.
        lower.onSubmit.Add(new TemplateCall(() => submitted = lower.value));
        Click(0, 90);
        Type("name");
        Keys("Tab");
        Assert.True(lower.isSelected);
        Type("secret");
        Keys("Enter");
        Assert.Equal(("name", "secret"), (upper.value, submitted));
        Keys("Shift+Tab");
        Assert.True(upper.isSelected);
        // Escape takes the focus away but keeps the text. The x then has no input to go to.
        Keys("Escape");
        Type("x");
        Assert.Null(UITextInput.selection);
        Assert.Equal("name", upper.value);
    }

    /// <summary>Input within one slow frame: lower-case words are typed, "click" clicks the lower input, everything else is a
    /// key.</summary>
    [Theory]
    [InlineData("wren Tab pebble", "wren", "pebble")]
    [InlineData("wren Home s Tab pebble Backspace", "swren", "pebbl")]
    [InlineData("wren Home s End x Tab pebble Shift+Home y", "swrenx", "y")]
    [InlineData("old Control+A new", "new", "")]
    [InlineData("ab Shift+Left c Tab d", "ac", "d")]
    [InlineData("wren click pebble", "wren", "pebble")]
    [InlineData("wren Escape pebble", "wren", "")]
    public void Key_presses_of_one_frame_are_handled_in_order(string strokes, string first, string second)
    {
        var upper = AddInput(100);
        var lower = AddInput(0);
        Click(0, 90);
        // Keeps the "click" stroke from counting as the second half of a double click.
        Step(60);
        // No frame runs inside this loop, so all strokes wait together. In "ab Shift+Left c Tab
        // d", c must replace the selected b before Tab moves on, which gives "ac" and "d".
        foreach (var stroke in strokes.Split(' '))
            if (stroke == "click")
            {
                Input.FeedPointer(new Vector2(640, 350));
                Input.FeedButton(0, true);
                Input.FeedButton(0, false);
                // Moves the pointer back over the upper input before the frame runs, so the click
                // must use the position it had when the button went down.
                Input.FeedPointer(new Vector2(640, 450));
            }
            else if (stroke.All(char.IsLower))
                Input.FeedText(stroke);
            else
            {
                var keys = stroke.Split('+').Select(Enum.Parse<Key>).ToArray();
                foreach (var key in keys) Input.FeedKey(key, true);
                // Modifiers are released before the key they belong to, and all before the frame
                // runs, so a stroke must remember which modifiers were held when it was pressed.
                foreach (var key in keys) Input.FeedKey(key, false);
            }
        Step(2);
        Assert.Equal((first, second), (upper.value, lower.value));
    }

    [Fact]
    public void Password_is_shown_as_dots_and_cannot_be_copied()
    {
        // A known text in the clipboard shows whether Control+C has changed it.
        Clipboard.Text = "old";
        var input = AddInput();
        input.isPassword = true;
        Click(0, -10);
        // The hyphen splits the password into two words, so selecting one word would differ from
        // selecting everything.
        Type("ge-eim");
        Keys("Control+A Control+C");
        Assert.Equal(("••••••", "old"), (input.label!.text, Clipboard.Text));
        // A double click selects the whole password, because a selected word would reveal where it ends.
        Step(60);
        Click(-95, -10);
        Click(-95, -10);
        Assert.Equal("[ge-eim]", State(input));
    }

    /// <summary>A click keeps the whole text selected. Regression: a drag from its end selected everything before the pointer.</summary>
    [Fact]
    public void Drag_over_text_selected_for_replacement_selects_characters()
    {
        var input = AddInput();
        input.value = "wrong";
        input.isSelected = true;
        input.SelectToReplace();
        // Right of the text, so the drag starts at position 5, the end of "wrong".
        Point(90, -10);
        Press(true);
        Point(-75, -10);
        Press(false);
        // The pointer stops 25 pixels into the text, somewhere between its letters. The exact
        // position depends on their widths, but the end where the drag began must stay at 5.
        Assert.InRange(input.selectedRange.From, 1, 4);
        Assert.Equal(5, input.selectedRange.To);
    }

    /// <summary>In an input with one line, the line break at the end of a copied text is dropped.</summary>
    [Theory]
    [InlineData("pebble\r\n", "pebble|")]
    [InlineData("two\nlines\n", "two lines|")]
    [InlineData("", "[old]")] // the clipboard has no text
    public void Pasted_text_replaces_the_selection(string copied, string state)
    {
        var input = AddInput();
        Click(0, -10);
        Type("old");
        // Set after typing and before pasting. A line break inside the text becomes a space, and
        // an empty clipboard leaves the selection as it is.
        Clipboard.Text = copied;
        Keys("Control+A Control+V");
        Assert.Equal(state, State(input));
    }

    [Fact]
    public void Long_text_scrolls_with_the_caret()
    {
        var input = AddInput();
        input.characterLimit = 60;
        Click(0, -10);
        // Types 100 characters, of which the limit keeps 60. That is six whole repeats, so the
        // visible end is "hij".
        Type(string.Concat(Enumerable.Repeat("abcdefghij", 10)));
        Assert.Equal(60, input.value.Length);
        Assert.EndsWith("hij", input.label!.text);
        // Forty characters in a row would mean that the label shows text beyond its width.
        Assert.DoesNotContain("abcdefghij" + "abcdefghij" + "abcdefghij" + "abcdefghij", input.label.text);
        Keys("Home");
        Assert.StartsWith("abc", input.label.text);
        Assert.True(input.label.printedSize.X <= 200);
        // The label gets smaller, for example because of an icon beside it.
        input.value = "abc defghijklmnop";
        Step();
        Assert.Equal(input.value, input.label.text);
        // Only the width changes here, without a key press, and the visible part must still be
        // worked out again. The caret is at the end, so the start of the text is what disappears.
        input.label.width = 100;
        Step();
        Assert.Equal((false, true), (input.label.text.Contains("abc", StringComparison.Ordinal),
            input.label.text.EndsWith("nop", StringComparison.Ordinal)));
        // Surrogate pairs are never split.
        input.value = "";
        // Twenty emojis are 40 chars, below the limit but wider than the label, so the text
        // scrolls while they are typed. A low surrogate at the front would be half an emoji.
        for (var i = 0; i < 20; i++)
        {
            Type("😀");
            Assert.False(char.IsLowSurrogate(input.label.text[0]));
        }
    }

    [Fact]
    public void Composed_text_is_shown_but_not_part_of_the_value()
    {
        var input = AddInput();
        Click(0, -10);
        Type("我");
        Input.FeedComposition("ni");
        // While a composition is open, Backspace belongs to the input method and must not delete
        // the finished character before it.
        Keys("Backspace");
        Assert.Equal(("我", "我ni"), (input.value, input.label!.text));
        Input.FeedComposition("");
        Type("你");
        Assert.Equal("我你", input.label.text);
    }

    [Fact]
    public void Caret_moves_between_lines()
    {
        var input = AddInput(lines: true);
        Click(0, -10);
        Type("first");
        Keys("Enter");
        Type("sec");
        Keys("Up");
        // Typed as a visible mark of where Up has put the caret. It is removed before the text is
        // compared.
        Type("|");
        Keys("Down End");
        Type("!");
        Assert.Equal("first\nsec!", input.value.Replace("|", ""));
        // Up keeps the horizontal position, not the number of letters, so the column after "sec"
        // may differ a little in "first".
        Assert.InRange(input.value.IndexOf('|'), 2, 5);
        // Adds more lines than the height of 100 can show, so the first line has to scroll out of
        // view.
        for (var i = 0; i < 8; i++)
            Keys("Enter");
        Assert.DoesNotContain("first", input.label!.text);
    }
}
