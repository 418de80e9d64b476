/*
 * Checks color markup as plain strings, then the graying of widgets and tabs on a stage. Graying
 * has to be reversible, so that test records text, gradient, shader and color, grays the group and
 * compares them after the way back. The tab test replaces the answer about a function through the
 * shared TunnelManager and flips it between rounds, so the link must be cleared at the end.
 */
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Colored texts, gray widgets and tabs of locked functions.</summary>
public sealed class UIColorTests : ControlTestBase
{
    private const int Function = 77;

    /// <summary>
    /// EncodingText2 colors only an amount that falls short, EncodingText1 shows just the required
    /// amount, and EncodingText2A wraps both and takes the color for "enough" first. Five billion
    /// checks that amounts beyond int are compared and printed whole.
    /// </summary>
    public static TheoryData<string, string> ColoredTexts => new()
    {
        { Colors.Bracket("ff0000", "x"), "[ff0000]x[-]" },
        { ColorCode.EncodingText("x", "ff0000"), "[ff0000]x[-]" },
        { ColorCode.EncodingText2(3, 5, "fd010c"), "[fd010c]3[-]/5" },
        { ColorCode.EncodingText2(5, 5, "fd010c"), "5/5" },
        { ColorCode.EncodingText1(3, 5, "fd010c"), "[fd010c]5[-]" },
        { ColorCode.EncodingText1(6, 5, "fd010c"), "5" },
        { ColorCode.EncodingText2A(3, 5, "00ff00", "ff0000"), "[ff0000]3/5[-]" },
        { ColorCode.EncodingText2A(5_000_000_000, 5, "00ff00", "ff0000"), "[00ff00]5000000000/5[-]" },
        { ColorCode.EncodingNeiTextShenLv(1, 20, 2, 30, "00ff00"), "[00ff00][神1]20级-[神2]30级[-]" },
    };

    [Theory]
    [MemberData(nameof(ColoredTexts))]
    public void Texts_and_amounts_are_colored(string text, string expected) => Assert.Equal(expected, text);

    /// <summary>
    /// White is lowered to 0.6, black is raised to the given minimum of 0.3, and 0.5 lies between
    /// the limits and stays.
    /// </summary>
    [Theory]
    [InlineData(1, 0.3f, 0.6f)]
    [InlineData(0, 0.3f, 0.3f)]
    [InlineData(0.5f, 0.3f, 0.5f)]
    public void Gray_color_is_limited_in_brightness(float brightness, float minimum, float expected) =>
        Assert.Equal(expected, ColorCode.GetGrayColor(new Color(brightness, brightness, brightness), minimum).G, 0.001f);

    /// <summary>
    /// A lone "]" is dropped, and so is everything from an unclosed "[" on, which turns "a]b[open"
    /// into "ab".
    /// </summary>
    [Theory]
    [InlineData("[ff0000]red[-] and blue", "red and blue")]
    [InlineData("plain", "plain")]
    [InlineData("a]b[open", "ab")]
    public void Gray_widgets_regain_their_colors(string text, string plain)
    {
        var group = new SceneObject("group", Top);
        var label = Label(group, text);
        var sprite = new SceneObject("s", group).AddComponent<UISprite>();
        var texture = new SceneObject("t", group).AddComponent<UITexture>();
        label.color = UITools.ParseColor("FFCD6B");
        label.applyGradient = true;
        var shader = texture.shader;
        var gray = group.AddComponent<MakeGrayForChildWidgets>();
        gray.IsGray = true;
        // Setting it again must not save the already stripped text and gray shader as the
        // originals, or the way back would lose the colors.
        gray.IsGray = true;
        Assert.Equal((plain, false, true, "Unlit/Gray"), (label.text, label.applyGradient, sprite.GrayScale, texture.shader!.Name));
        gray.IsGray = false;
        Assert.Equal((text, true, false, shader), (label.text, label.applyGradient, sprite.GrayScale, texture.shader));
        Assert.Equal(UITools.ParseColor("FFCD6B"), label.color);
    }

    [Theory]
    [InlineData(GongNengYuGaoIconType.None)]
    [InlineData(GongNengYuGaoIconType.Hidden)]
    [InlineData(GongNengYuGaoIconType.GrayAndLock)]
    public void Tab_shows_whether_its_function_is_open(GongNengYuGaoIconType type)
    {
        var isOpen = false;
        // The lambda reads isOpen at the time of the call, so changing the variable later changes
        // the answer.
        TunnelManager.Instance.Link(10015, _ => TunnelData.Make(isOpen, (int)type, "From level 20"));
        try
        {
            var host = AddClickable();
            var clicks = 0;
            host.Transform.LocalPosition = new(200, 0, 0);
            host.AddComponent<UISprite>();
            host.AddComponent(new GButton { Label = Label(host, "Guild"), OnClick = _ => clicks++ });
            var tab = host.AddComponent<TabButtonOpen>();
            tab.SetTabState(-1);
            // The locked state is applied twice to show that repeating it changes nothing, then
            // the function opens.
            foreach (var open in new[] { false, false, true })
            {
                isOpen = open;
                tab.SetTabState(Function);
                // Only the Hidden type removes the tab, and only while the function is locked.
                Assert.Equal(open || type != GongNengYuGaoIconType.Hidden, host.ActiveSelf);
                Assert.Equal(!open && type == GongNengYuGaoIconType.GrayAndLock, tab.TabBak!.GrayScale);
                // Hints from an earlier round would otherwise satisfy the check after the click.
                Super.goodsHintDict.Clear();
                Step(30); // until a press is no longer the second one of a double click
                Click(200, 0);
                Assert.Equal(!open && type == GongNengYuGaoIconType.GrayAndLock, Super.goodsHintDict.ContainsKey("From level 20"));
            }
            // None lets all three clicks through. The other types allow only the one in the open
            // round: before that the tab is hidden or answers with the hint.
            Assert.Equal(type == GongNengYuGaoIconType.None ? 3 : 1, clicks);
        }
        finally
        {
            // The manager is shared, so the link would otherwise answer for later tests too.
            TunnelManager.Instance.Clear();
        }
    }
}
