using Xunit;

namespace Dawnmere.Game.Tests.Ui;

public sealed class TextControlTests : ControlStage
{
    private readonly List<string> _heard = [];

    public override void Dispose()
    {
        Tables.InvalidateAll();
        base.Dispose();
    }

    private TextBox Box(string name, float x)
    {
        var thing = Place(x, name: name);
        var box = thing.AddComponent(new TextBox { label = Label(thing) });
        box.GotFocus += (_, _) => _heard.Add("+" + name);
        box.LostFocus += (_, _) => _heard.Add("-" + name);
        box.TextChanged += (_, _) => _heard.Add($"{name}={box.Text}");
        box.TextBoxChanged += (_, _) => _heard.Add($"{name}!");
        return box;
    }

    [Fact]
    public void The_box_that_has_the_keys_takes_them_alone()
    {
        var a = Box("a", -200);
        var b = Box("b", 200);
        a.Text = "old";
        b.Text = "";
        _heard.Clear();
        Clipboard.Text = "pasted";
        Click(200, 0);
        Step(3);
        Keys(Key.Control, Key.V);
        Keys(Key.Enter);
        Keys(Key.Tab);
        Step();
        Assert.Equal(("old", "pasted", a.Host), (a.Text, b.Text, TextBox.LastSelectedGo));
        Keys(Key.Control, Key.X);
        Click(0, 300);
        Step(3);
        Assert.Equal("+b b=pasted b! -b +a a= -a", string.Join(' ', Order(_heard)));
        Assert.Equal(("old", null), (ClipboardHelper.clipBoard, TextBox.LastSelectedGo));
    }

    /// <summary>Which of two boxes tells first of a change between them depends on who was made first.</summary>
    private static List<string> Order(List<string> heard)
    {
        var gained = heard.IndexOf("+a");
        var lost = heard.IndexOf("-b");
        if (gained < lost)
            (heard[gained], heard[lost]) = (heard[lost], heard[gained]);
        return heard;
    }

    [Fact]
    public void Letters_that_come_with_the_keys_in_a_slow_frame_stay()
    {
        var (_, name) = (Box("a", -200), Box("b", 200));
        name.Text = "old";
        name.GotFocus += (_, _) => name.SelectAll();
        Click(-200, 0);
        Input.FeedKey(Key.Tab, true);
        Input.FeedText("an");
        Step();
        Input.FeedText("na");
        Step();
        Assert.Equal("anna", name.Text);
    }

    [Fact]
    public void A_box_that_is_hidden_gives_up_the_keys()
    {
        var box = Box("a", 0);
        box.Focus();
        Step();
        box.Host.SetActive(false);
        Assert.Equal(["+a", "-a"], _heard);
        Assert.Null(TextBox.LastSelectedGo);
    }

    /// <summary>He clicked there before he typed his password again, and it was added to the wrong one.</summary>
    [Fact]
    public void One_click_more_does_not_keep_what_is_to_be_replaced()
    {
        var box = Box("a", 0);
        box.Text = "wrong";
        box.Focus();
        Click(40, 0);
        Assert.Equal("wrong", box.selectedText);
        Step(60);
        Click(40, 0);
        Assert.Equal("", box.selectedText);
    }

    [Theory]
    [InlineData(0x00FF0000u, 0xFF0000u, 1)]
    [InlineData(0x80000000u, 0x000000u, 128 / 255f)]
    [InlineData(0xFF7F7F7Fu, 0x7F7F7Fu, 1)]
    public void Colours_are_opaque_without_an_alpha(uint written, uint read, float alpha)
    {
        var label = Label(Top);
        var text = label.Host.AddComponent(new TextBlock { Label = label });
        text.textColor = text.fontBorder = written;
        Assert.Equal((read, read, UITextEffect.Shadow), (text.textColor, text.fontBorder, label.effectStyle));
        Assert.Equal(alpha, label.effectColor.A, 0.001f);
    }

    [Fact]
    public void A_text_spaces_its_lines_and_lives_without_a_label()
    {
        var label = Label(Top);
        var text = label.Host.AddComponent(new TextBlock { Label = label, LineHeight = 6 });
        text.Text = "one\ntwo";
        var spaced = text.ActualHeight;
        text.LineHeight = 0;
        text.UpdateLayout();
        Assert.Equal(spaced - 6, text.ActualHeight, 1.0);
        text.MaxWidth = 99.9;
        Assert.Equal(99, label.maxLineWidth);
        var bare = new SceneObject("bare", Top).AddComponent<TextBlock>();
        bare.Text = "nobody shows it";
        Assert.Equal("", bare.Text);
    }

    [Theory]
    [InlineData(100, 0, "100")]
    [InlineData(100, 5, "100[5db966]+5[-]")]
    [InlineData(-3_000_000_000, -1, "-3000000000")]
    public void A_value_shows_what_is_added(long value, long added, string expected)
    {
        var template = Template.Read("""
            <Object name="pair"><CText _Text="#value" _Icon="#icon"/>
              <Object name="value" id="value"><UILabel/></Object><Object name="icon" id="icon"><UISprite/></Object></Object>
            """u8.ToArray(), "pair.prefab", null)!;
        var pair = SceneObject.Instantiate(template, Top).GetComponent<CText>()!;
        pair.Value = value;
        pair.AddVal = added;
        pair.Name = "gold";
        Assert.Equal((expected, "gold"), (pair.Text, pair.Name));
        Assert.Equal((36, 36), (pair.GetComponentInChildren<UISprite>()!.width, pair.GetComponentInChildren<UISprite>()!.height));
    }

    [Fact]
    public void A_label_takes_its_text_by_number()
    {
        LangVO.ParseXMLToVO("<Config><Lang ID='900001' Content='{0} of {1}'/><Lang ID='900002' Content='Other'/></Config>", "Lang", "test");
        var label = Label(Top, "as authored");
        var text = label.Host.AddComponent<UILang>();
        Step();
        Assert.Equal("as authored", label.text);
        text.ID = 900001;
        text.Formats = ["3", "5"];
        Assert.Equal("3 of 5", label.text);
        text.Formats = ["3"];
        Assert.Equal("{0} of {1}", label.text);
        text.ID = 900002;
        Assert.Equal(("Other", null), (label.text, text.Formats));
        text.Set(900001, "ff0000");
        Assert.Equal(("{0} of {1}", UITools.ParseColor("ff0000")), (label.text, label.color));
    }

    [Fact]
    public void Collected_characters_are_packed_for_the_next_run()
    {
        using var folders = new GameFolders();
        folders.Write("package/StreamingAssets/preload characters.txt", "System 12 a b\nno size\nSystem twelve a\n\n"u8.ToArray());
        Directory.CreateDirectory(folders.Downloads);
        FontCharacters.LoadFile();
        FontCharacters.Add("System", 12, "c\r\nba");
        FontCharacters.Add("System", 14, "\n");
        FontCharacters.WriteFile();
        Assert.Equal(["System 12  abc", ""], File.ReadAllLines(folders.Downloads + "/preload characters.txt"));
        FontCharacters.caches.Clear();
    }
}
