using Xunit;

namespace Dawnmere.Game.Tests.Ui;

public sealed class ButtonTests : ControlStage
{
    private readonly List<string> _heard = [];

    public override void Dispose()
    {
        GButton.OnClickGlobal = null;
        base.Dispose();
    }

    private GButton Button(bool styled = false)
    {
        var thing = Place();
        thing.AddComponent<UISprite>();
        return thing.AddComponent(new GButton
        {
            Label = Label(thing, "Enter"),
            normalSprite = "normal",
            hoverSprite = "hover",
            pressedSprite = "pressed",
            disabledSprite = "disabled",
            isSVNormal = styled,
        });
    }

    [Fact]
    public void A_click_reaches_everyone_though_one_of_them_fails()
    {
        var button = Button();
        button.MouseLeftButtonUp = (sender, e) => _heard.Add(e.Text + (sender == button.Host));
        button.OnPress = (_, down) => _heard.Add("press " + down);
        button.OnClick = _ => throw new InvalidOperationException("a handler that fails");
        GButton.OnClickGlobal = thing => _heard.Add("all " + thing.Name);
        Click(0, 0);
        Assert.Equal(["press True", "press False", "mouseUpTrue", "all control"], _heard);
        Assert.True(button.IsPressed);
        button.isEnabled = false;
        Click(0, 0);
        Assert.Equal(4, _heard.Count);
    }

    [Theory]
    [InlineData("a", "", "", "a a a a")]
    [InlineData("a", "b", "", "a b b b")]
    [InlineData("a", "b", "c", "a b b c")]
    [InlineData("a", "", "c", "a a a c")]
    public void Missing_pictures_are_those_of_the_nearest_state(string normal, string press, string disabled, string expected)
    {
        var button = Button();
        button.SetDisplaySpriteName(normal, press, disabled);
        Assert.Equal(expected, $"{button.normalSprite} {button.hoverSprite} {button.pressedSprite} {button.disabledSprite}");
        Assert.Equal(normal, button.target!.spriteName);
    }

    [Fact]
    public void The_copy_of_a_disabled_button_gets_its_colour_back()
    {
        var button = Button();
        button.TextColor = new Color(1, 0, 0);
        button.isEnabled = false;
        var copy = SceneObject.Instantiate(button.Host, Top).GetComponent<GButton>()!;
        copy.isEnabled = true;
        Assert.Equal(new Color(1, 0, 0), copy.TextColor);
    }

    [Fact]
    public void A_latched_button_shows_its_pressed_picture_until_it_is_released()
    {
        var button = Button();
        button.OnPressedChanged = (_, on) => _heard.Add($"{on} {button.target!.spriteName}");
        foreach (var on in new[] { false, true, true, false })
            button.Pressed = on;
        Assert.Equal(["False normal", "True pressed", "True pressed", "False normal"], _heard);
    }

    [Theory]
    [InlineData(false, "FF8000FF", "979797FF", "FF8000FF")]
    [InlineData(false, "400000FF", "808080FF", "400000FF")]
    [InlineData(true, "FF8000FF", "B5B3B0FF", "FFFFFFFF")]
    public void A_disabled_button_has_a_grey_caption(bool styled, string color, string disabled, string enabled)
    {
        var button = Button(styled);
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
    public void A_box_is_ticked_by_a_click_that_it_takes(bool isEnabled, bool isReceiveClick, string expected)
    {
        var box = Place().AddComponent(new GCheckBox { isReceiveClick = isReceiveClick });
        box.CheckChanged = (_, _) => _heard.Add(" raised");
        box.Check = true;
        box.Check = false;
        box.IsEnabled = isEnabled;
        Click(0, 0);
        Assert.Equal(expected, (box.Check ? "on" : "off") + string.Concat(_heard));
    }

    [Fact]
    public void A_disabled_box_is_grey_and_gets_its_colour_back()
    {
        var thing = Place();
        var sprite = thing.AddComponent<UISprite>();
        var caption = Label(thing);
        caption.color = UITools.ParseColor("FFCD6B");
        var box = thing.AddComponent(new GCheckBox { enabledSpr1 = sprite, _Lable = caption });
        for (var i = 0; i < 2; i++)
        {
            box.IsEnabled = false;
            Assert.Equal((false, true, "B5B3B0FF"), (box.IsEnabled, sprite.GrayScale, Hex(caption.color)));
            box.IsEnabled = true;
            Assert.Equal((true, false, "FFCD6BFF"), (box.IsEnabled, sprite.GrayScale, Hex(caption.color)));
        }
        EngineObject.DestroyNow(thing.GetComponent<BoxCollider>());
        box.IsEnabled = true;
        Assert.False(box.IsEnabled);
    }

    [Fact]
    public void The_dot_of_a_menu_button_moves_with_its_picture()
    {
        var button = Button();
        var dot = new SceneObject("dot", button.Host);
        button.Host.AddComponent(new UITipMenu { TipObj = dot });
        Assert.False(dot.ActiveSelf);
        Look("rests");
        Point(0, 0);
        Look("moved");
        Point(300, 300);
        Look("rests");
        button.Pressed = true;
        button.isEnabled = false;
        Look("moved");
        button.Pressed = false;
        Look("rests");

        void Look(string expected) => Assert.Equal(expected, dot.Transform.LocalPosition == UITipMenu.PRESS_POS ? "moved" : "rests");
    }

    [Fact]
    public void The_copy_of_a_latched_button_can_be_let_go()
    {
        var first = Button();
        first.Pressed = true;
        var copy = UITools.AddChild(first.Host, first.Host).GetComponent<GButton>()!;
        Assert.Equal((true, "pressed"), (copy.Pressed, copy.target!.spriteName));
        copy.Pressed = false;
        Assert.Equal("normal", copy.target!.spriteName);
    }

    private static string Hex(Color color) => Convert.ToHexString(BitConverter.GetBytes(color.ToRgba32()));
}
