/*
 * Checks the colour codes put around texts, the limits of grey, and two components that turn
 * interface grey and back. The grey tests compare a widget's state before, during and after. The
 * tab test feeds the function table through TunnelManager, a shared singleton, and therefore
 * clears it in a finally block. It uses real pointer clicks, so the tab needs the collider that
 * Place gives it.
 */
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Texts in colours, and interface that loses its colours.</summary>
public sealed class ColourTests : ControlStage
{
    private const int Function = 77;

    /// <summary>
    /// The first number is what one has, the second what is needed. EncodingText2 colours only a
    /// number that is too small, EncodingText1 shows just the needed one, and EncodingText2A
    /// colours the whole text, with its first colour if there is enough and its second if not. Five
    /// billion does not fit into an int, so the count must be wider.
    /// </summary>
    public static TheoryData<string, string> Texts => new()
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
    [MemberData(nameof(Texts))]
    public void Texts_tell_in_colour_what_is_missing(string text, string expected) => Assert.Equal(expected, text);

    /// <summary>
    /// The result lies between the given least value and 0.6: white falls to 0.6, black rises to
    /// 0.3, and 0.5 stays.
    /// </summary>
    [Theory]
    [InlineData(1, 0.3f, 0.6f)]
    [InlineData(0, 0.3f, 0.3f)]
    [InlineData(0.5f, 0.3f, 0.5f)]
    public void Grey_is_neither_dark_nor_glaring(float light, float least, float expected) =>
        Assert.Equal(expected, ColorCode.GetGrayColor(new Color(light, light, light), least).G, 0.001f);

    /// <summary>
    /// Colour codes are removed while grey. Loose brackets go too: in "a]b[open" the "]" is
    /// dropped, and so is everything from the unclosed "[", which leaves "ab".
    /// </summary>
    [Theory]
    [InlineData("[ff0000]red[-] and blue", "red and blue")]
    [InlineData("plain", "plain")]
    [InlineData("a]b[open", "ab")]
    public void What_is_grey_gets_its_colours_back(string text, string plain)
    {
        var group = new SceneObject("group", Top);
        var label = Label(group, text);
        var sprite = new SceneObject("s", group).AddComponent<UISprite>();
        var picture = new SceneObject("t", group).AddComponent<UITexture>();
        label.color = UITools.ParseColor("FFCD6B");
        label.applyGradient = true;
        var shader = picture.shader;
        var gray = group.AddComponent<MakeGrayForChildWidgets>();
        gray.IsGray = true;
        // Repeated on purpose: if the second call saved the state again, the plain text would
        // replace the coloured one and could not be undone.
        gray.IsGray = true;
        Assert.Equal((plain, false, true, "Unlit/Gray"), (label.text, label.applyGradient, sprite.GrayScale, picture.shader!.Name));
        gray.IsGray = false;
        Assert.Equal((text, true, false, shader), (label.text, label.applyGradient, sprite.GrayScale, picture.shader));
        Assert.Equal(UITools.ParseColor("FFCD6B"), label.color);
    }

    [Theory]
    [InlineData(GongNengYuGaoIconType.None)]
    [InlineData(GongNengYuGaoIconType.Hidden)]
    [InlineData(GongNengYuGaoIconType.GrayAndLock)]
    public void A_tab_shows_whether_its_function_is_open(GongNengYuGaoIconType type)
    {
        var isOpen = false;
        // The callback reads isOpen when it runs, so the loop can open the function later by
        // changing the local.
        TunnelManager.Instance.Link(10015, _ => TunnelData.Make(isOpen, (int)type, "From level 20"));
        try
        {
            var thing = Place();
            var clicks = 0;
            // One of a row.
            thing.Transform.LocalPosition = new(200, 0, 0);
            thing.AddComponent<UISprite>();
            thing.AddComponent(new GButton { Label = Label(thing, "Guild"), OnClick = _ => clicks++ });
            var tab = thing.AddComponent<TabButtonOpen>();
            tab.SetTabState(-1);
            // The closed state is applied twice to show that repeating it changes nothing, then
            // the function opens.
            foreach (var open in new[] { false, false, true })
            {
                isOpen = open;
                tab.SetTabState(Function);
                Assert.Equal(open || type != GongNengYuGaoIconType.Hidden, thing.ActiveSelf);
                Assert.Equal(!open && type == GongNengYuGaoIconType.GrayAndLock, tab.TabBak!.GrayScale);
                // Emptied before each click, so that a hint found afterwards comes from this
                // click.
                Super.goodsHintDict.Clear();
                Step(30); // a tab that comes between two quick clicks has neither
                Click(200, 0);
                Assert.Equal(!open && type == GongNengYuGaoIconType.GrayAndLock, Super.goodsHintDict.ContainsKey("From level 20"));
            }
            // None lets all three clicks through. Hidden cannot be hit while closed and
            // GrayAndLock answers with the hint instead, so both count only the last click.
            Assert.Equal(type == GongNengYuGaoIconType.None ? 3 : 1, clicks);
        }
        finally
        {
            TunnelManager.Instance.Clear();
        }
    }
}
