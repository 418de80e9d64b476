/*
 * Drives text boxes, text blocks, value texts, language labels and the saved font characters, and
 * compares what they show or store. The text box tests build on AddBox, which logs box events as
 * short codes in _events, so a whole run of clicks and keys can be compared as one sequence. Input
 * takes effect as frames are stepped, so where a test calls Step, and where it does not, is part
 * of what it checks. The focused box and the font caches are static state that tests have to leave
 * clean.
 */
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

public sealed class TextControlTests : ControlTestBase
{
    private readonly List<string> _events = [];

    /// <summary>
    /// xUnit creates one instance per test, so _events starts empty and this cleanup runs after
    /// each of them.
    /// </summary>
    public override void Dispose()
    {
        Tables.InvalidateAll();
        base.Dispose();
    }

    /// <summary>
    /// Logs "+a" for focus gained, "-a" for focus lost, "a=text" for TextChanged with the text at
    /// that moment, and "a!" for TextBoxChanged.
    /// </summary>
    private TextBox AddBox(string name, float x)
    {
        var host = AddClickable(x, name: name);
        var box = host.AddComponent(new TextBox { label = Label(host) });
        box.GotFocus += (_, _) => _events.Add("+" + name);
        box.LostFocus += (_, _) => _events.Add("-" + name);
        box.TextChanged += (_, _) => _events.Add($"{name}={box.Text}");
        box.TextBoxChanged += (_, _) => _events.Add($"{name}!");
        return box;
    }

    [Fact]
    public void Only_the_focused_text_box_receives_keys()
    {
        var a = AddBox("a", -200);
        var b = AddBox("b", 200);
        a.Text = "old";
        b.Text = "";
        // Drops what the two assignments above may have logged, so the sequence starts with the
        // click.
        _events.Clear();
        Clipboard.Text = "pasted";
        Click(200, 0);
        Step(3);
        Keys(Key.Control, Key.V);
        Keys(Key.Enter);
        // Tab hands the focus from b to a, whose host is then the last selected one.
        Keys(Key.Tab);
        Step();
        Assert.Equal(("old", "pasted", a.Host), (a.Text, b.Text, TextBox.LastSelectedGo));
        // The cut takes the whole "old" into the clipboard and logs "a=", so a box entered by Tab
        // has its text selected.
        Keys(Key.Control, Key.X);
        // This point hits neither box, which takes the focus from a and leaves no selected object.
        Click(0, 300);
        Step(3);
        Assert.Equal("+b b=pasted b! -b +a a= -a", string.Join(' ', SortFocusEvents(_events)));
        Assert.Equal(("old", null), (ClipboardHelper.clipBoard, TextBox.LastSelectedGo));
    }

    /// <summary>Puts the focus events of the two boxes in a fixed order. Their real order depends on which box was created first.</summary>
    private static List<string> SortFocusEvents(List<string> events)
    {
        // Swaps in place so that "-b" comes before "+a". Both entries must be present, as IndexOf
        // gives -1 for a missing one.
        var gained = events.IndexOf("+a");
        var lost = events.IndexOf("-b");
        if (gained < lost)
            (events[gained], events[lost]) = (events[lost], events[gained]);
        return events;
    }

    [Fact]
    public void Text_typed_in_the_frame_of_a_focus_change_is_kept()
    {
        var (_, name) = (AddBox("a", -200), AddBox("b", 200));
        name.Text = "old";
        // The selection makes the first typed text replace "old"; without it the old text would
        // stay in the result.
        name.GotFocus += (_, _) => name.SelectAll();
        Click(-200, 0);
        // Tab and "an" arrive in the same frame. The text must reach the box that Tab leads to,
        // where "na" then extends it to "anna".
        Input.FeedKey(Key.Tab, true);
        Input.FeedText("an");
        Step();
        Input.FeedText("na");
        Step();
        Assert.Equal("anna", name.Text);
    }

    [Fact]
    public void Hidden_text_box_loses_focus()
    {
        var box = AddBox("a", 0);
        box.Focus();
        Step();
        box.Host.SetActive(false);
        // No frame is stepped after hiding, so the loss of focus has to be reported within
        // SetActive itself.
        Assert.Equal(["+a", "-a"], _events);
        Assert.Null(TextBox.LastSelectedGo);
    }

    /// <summary>Regression: a second click removed the selection, and the new password was appended to the wrong one.</summary>
    [Fact]
    public void Quick_second_click_keeps_the_text_selected()
    {
        var box = AddBox("a", 0);
        box.Text = "wrong";
        box.Focus();
        // Follows Focus directly and must keep the whole text selected; the same click 60 frames
        // later clears the selection.
        Click(40, 0);
        Assert.Equal("wrong", box.selectedText);
        Step(60);
        Click(40, 0);
        Assert.Equal("", box.selectedText);
    }

    /// <summary>
    /// A zero alpha byte counts as opaque, so 0x00FF0000 gets alpha 1, while 0x80000000 keeps 128 /
    /// 255. Reading a color back leaves the alpha byte out.
    /// </summary>
    [Theory]
    [InlineData(0x00FF0000u, 0xFF0000u, 1)]
    [InlineData(0x80000000u, 0x000000u, 128 / 255f)]
    [InlineData(0xFF7F7F7Fu, 0x7F7F7Fu, 1)]
    public void Text_color_without_alpha_is_opaque(uint written, uint read, float alpha)
    {
        var label = Label(Top);
        var text = label.Host.AddComponent(new TextBlock { Label = label });
        text.textColor = text.fontBorder = written;
        Assert.Equal((read, read, UITextEffect.Shadow), (text.textColor, text.fontBorder, label.effectStyle));
        Assert.Equal(alpha, label.effectColor.A, 0.001f);
    }

    [Fact]
    public void Text_has_its_line_height_and_tolerates_a_missing_label()
    {
        var label = Label(Top);
        var text = label.Host.AddComponent(new TextBlock { Label = label, LineHeight = 6 });
        text.Text = "one\ntwo";
        var spaced = text.ActualHeight;
        text.LineHeight = 0;
        text.UpdateLayout();
        // Two lines have one gap, so a LineHeight of 6 adds 6 to the height once.
        Assert.Equal(spaced - 6, text.ActualHeight, 1.0);
        text.MaxWidth = 99.9;
        // The width is cut to a whole number, 99.9 to 99, and not rounded up.
        Assert.Equal(99, label.maxLineWidth);
        var bare = new SceneObject("bare", Top).AddComponent<TextBlock>();
        bare.Text = "text without a label";
        // Without a label the assignment must not throw, and the text reads back as empty.
        Assert.Equal("", bare.Text);
    }

    /// <summary>
    /// Only a positive bonus is appended, in its own color: 5 is shown and -1 is not. The last
    /// value lies below the int range, so the amount has to stay a long.
    /// </summary>
    [Theory]
    [InlineData(100, 0, "100")]
    [InlineData(100, 5, "100[5db966]+5[-]")]
    [InlineData(-3_000_000_000, -1, "-3000000000")]
    public void Value_is_followed_by_its_bonus(long value, long added, string expected)
    {
        var template = Template.Read("""
            <Object name="pair"><CText _Text="#value" _Icon="#icon"/>
              <Object name="value" id="value"><UILabel/></Object><Object name="icon" id="icon"><UISprite/></Object></Object>
            """u8.ToArray(), "pair.prefab", null)!;
        var pair = SceneObject.Instantiate(template, Top).GetComponent<CText>()!;
        pair.Value = value;
        pair.AddVal = added;
        // The template has no object for a name, yet the name must read back.
        pair.Name = "gold";
        Assert.Equal((expected, "gold"), (pair.Text, pair.Name));
        Assert.Equal((36, 36), (pair.GetComponentInChildren<UISprite>()!.width, pair.GetComponentInChildren<UISprite>()!.height));
    }

    [Fact]
    public void Label_gets_its_text_by_language_id()
    {
        LangVO.ParseXMLToVO("<Config><Lang ID='900001' Content='{0} of {1}'/><Lang ID='900002' Content='Other'/></Config>", "Lang", "test");
        var label = Label(Top, "as authored");
        var text = label.Host.AddComponent<UILang>();
        Step();
        // No ID is set yet, so the text of the label must survive a frame.
        Assert.Equal("as authored", label.text);
        text.ID = 900001;
        text.Formats = ["3", "5"];
        Assert.Equal("3 of 5", label.text);
        // One value cannot fill two placeholders, so the raw text is shown instead of an
        // exception.
        text.Formats = ["3"];
        Assert.Equal("{0} of {1}", label.text);
        // A new ID discards the old format values, which belonged to the previous text.
        text.ID = 900002;
        Assert.Equal(("Other", null), (label.text, text.Formats));
        text.Set(900001, "ff0000");
        Assert.Equal(("{0} of {1}", UITools.ParseColor("ff0000")), (label.text, label.color));
    }

    [Fact]
    public void Font_characters_are_saved_for_the_next_start()
    {
        using var folders = new GameFolders();
        // Only the first line is usable: the others lack a numeric size or are empty. Its
        // characters are "a", the space and "b".
        folders.Write("package/StreamingAssets/preload characters.txt", "System 12 a b\nno size\nSystem twelve a\n\n"u8.ToArray());
        Directory.CreateDirectory(folders.Downloads);
        FontCharacters.LoadFile();
        FontCharacters.Add("System", 12, "c\r\nba");
        FontCharacters.Add("System", 14, "\n");
        FontCharacters.WriteFile();
        // The characters are merged without duplicates, sorted and stripped of line breaks, so the
        // space comes first and "c" last. Size 14 got nothing but a line break and has no entry.
        Assert.Equal(["System 12  abc", ""], File.ReadAllLines(folders.Downloads + "/preload characters.txt"));
        // The cache is static and would carry these characters into other tests.
        FontCharacters.caches.Clear();
    }
}
