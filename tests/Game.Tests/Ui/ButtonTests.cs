using Xunit;

namespace Dawnmere.Game.Tests.Ui;

public sealed class ButtonTests : ControlTestBase
{
    private readonly List<string> _events = [];

    public override void Dispose()
    {
        GButton.OnClickGlobal = null;
        base.Dispose();
    }

    private GButton CreateButton(bool styled = false)
    {
        var host = AddClickable();
        host.AddComponent<UISprite>();
        return host.AddComponent(new GButton
        {
            Label = Label(host, "Enter"),
            normalSprite = "normal",
            hoverSprite = "hover",
            pressedSprite = "pressed",
            disabledSprite = "disabled",
            isSVNormal = styled,
        });
    }

    [Fact]
    public void Click_reaches_all_handlers_when_one_throws()
    {
        var button = CreateButton();
        button.MouseLeftButtonUp = (sender, e) => _events.Add(e.Text + (sender == button.Host));
        button.OnPress = (_, down) => _events.Add("press " + down);
        button.OnClick = _ => throw new InvalidOperationException("a handler that fails");
        GButton.OnClickGlobal = host => _events.Add("global " + host.Name);
        Click(0, 0);
        Assert.Equal(["press True", "press False", "mouseUpTrue", "global control"], _events);
        Assert.True(button.IsPressed);
        button.isEnabled = false;
        Click(0, 0);
        Assert.Equal(4, _events.Count);
    }

    [Theory]
    [InlineData("a", "", "", "a a a a")]
    [InlineData("a", "b", "", "a b b b")]
    [InlineData("a", "b", "c", "a b b c")]
    [InlineData("a", "", "c", "a a a c")]
    public void Missing_sprites_are_taken_from_another_state(string normal, string press, string disabled, string expected)
    {
        var button = CreateButton();
        button.SetDisplaySpriteName(normal, press, disabled);
        Assert.Equal(expected, $"{button.normalSprite} {button.hoverSprite} {button.pressedSprite} {button.disabledSprite}");
        Assert.Equal(normal, button.target!.spriteName);
    }

    [Fact]
    public void Copy_of_a_disabled_button_regains_its_text_color_when_enabled()
    {
        var button = CreateButton();
        button.TextColor = new Color(1, 0, 0);
        button.isEnabled = false;
        var copy = SceneObject.Instantiate(button.Host, Top).GetComponent<GButton>()!;
        copy.isEnabled = true;
        Assert.Equal(new Color(1, 0, 0), copy.TextColor);
    }

    [Fact]
    public void Latched_button_shows_its_pressed_sprite()
    {
        var button = CreateButton();
        button.OnPressedChanged = (_, on) => _events.Add($"{on} {button.target!.spriteName}");
        foreach (var on in new[] { false, true, true, false })
            button.Pressed = on;
        Assert.Equal(["False normal", "True pressed", "True pressed", "False normal"], _events);
    }

    [Theory]
    [InlineData(false, "FF8000FF", "979797FF", "FF8000FF")]
    [InlineData(false, "400000FF", "808080FF", "400000FF")]
    [InlineData(true, "FF8000FF", "B5B3B0FF", "FFFFFFFF")]
    public void Disabled_button_has_gray_text(bool styled, string color, string disabled, string enabled)
    {
        var button = CreateButton(styled);
        button.TextColor = UITools.ParseColor(color);
        button.isEnabled = false;
        Assert.Equal(disabled, Hex(button.TextColor));
        button.isEnabled = true;
        Assert.Equal(enabled, Hex(button.TextColor));
    }

    [Theory]
    [InlineData(true, true, "on raised")]
    [InlineData(true, false, "off")]
    [InlineData(false, true, "off")]
    public void Check_box_is_checked_by_a_click_if_enabled_and_clickable(bool isEnabled, bool isReceiveClick, string expected)
    {
        var box = AddClickable().AddComponent(new GCheckBox { isReceiveClick = isReceiveClick });
        box.CheckChanged = (_, _) => _events.Add(" raised");
        box.Check = true;
        box.Check = false;
        box.IsEnabled = isEnabled;
        Click(0, 0);
        Assert.Equal(expected, (box.Check ? "on" : "off") + string.Concat(_events));
    }

    [Fact]
    public void Disabled_check_box_is_gray_until_enabled()
    {
        var host = AddClickable();
        var sprite = host.AddComponent<UISprite>();
        var caption = Label(host);
        caption.color = UITools.ParseColor("FFCD6B");
        var box = host.AddComponent(new GCheckBox { enabledSpr1 = sprite, _Lable = caption });
        for (var i = 0; i < 2; i++)
        {
            box.IsEnabled = false;
            Assert.Equal((false, true, "B5B3B0FF"), (box.IsEnabled, sprite.GrayScale, Hex(caption.color)));
            box.IsEnabled = true;
            Assert.Equal((true, false, "FFCD6BFF"), (box.IsEnabled, sprite.GrayScale, Hex(caption.color)));
        }
        EngineObject.DestroyNow(host.GetComponent<BoxCollider>());
        box.IsEnabled = true;
        Assert.False(box.IsEnabled);
    }

    [Fact]
    public void Red_dot_moves_while_its_button_is_hovered_or_pressed()
    {
        var button = CreateButton();
        var dot = new SceneObject("dot", button.Host);
        button.Host.AddComponent(new UITipMenu { TipObj = dot });
        Assert.False(dot.ActiveSelf);
        AssertDot("normal");
        Point(0, 0);
        AssertDot("moved");
        Point(300, 300);
        AssertDot("normal");
        button.Pressed = true;
        button.isEnabled = false;
        AssertDot("moved");
        button.Pressed = false;
        AssertDot("normal");

        void AssertDot(string expected) => Assert.Equal(expected, dot.Transform.LocalPosition == UITipMenu.PRESS_POS ? "moved" : "normal");
    }

    [Fact]
    public void Copy_of_a_latched_button_can_be_released()
    {
        var first = CreateButton();
        first.Pressed = true;
        var copy = UITools.AddChild(first.Host, first.Host).GetComponent<GButton>()!;
        Assert.Equal((true, "pressed"), (copy.Pressed, copy.target!.spriteName));
        copy.Pressed = false;
        Assert.Equal("normal", copy.target!.spriteName);
    }

    private static string Hex(Color color) => Convert.ToHexString(BitConverter.GetBytes(color.ToRgba32()));
}
