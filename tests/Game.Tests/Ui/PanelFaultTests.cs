using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Whatever a player, a template or a panel does wrong, the interface goes on and the scene is seen again.</summary>
public sealed class PanelFaultTests : PanelStage
{
    private const int Full = UIData.UI_MASK_FULLSCREEN, Cache = UIData.UI_MASK_CACHE, Single = UIData.UI_MASK_SINGLE,
        Blur = UIData.UI_MASK_BlurBak;

    /// <summary>A button beside the place where panels open.</summary>
    private GButton Button(Action click)
    {
        var thing = new SceneObject("button", Root.Host);
        thing.Transform.LocalPosition = new Vector3(-300, 200, 0);
        thing.AddComponent(new BoxCollider { Size = new Vector3(100, 100, 0), IsTrigger = true });
        return thing.AddComponent(new GButton { OnClick = _ => click() });
    }

    private static void AssertNothingIsLeft() =>
        Assert.Equal(("", 0, true), (Open, Manager.mGrabRefCount, Global.MainCamera!.Enabled));

    [Theory]
    [InlineData(0)]
    [InlineData(Single)]
    [InlineData(Blur)]
    public void A_double_click_opens_one_panel(int mask)
    {
        Add(First, mask);
        var button = Button(() => Manager.OpenUI(First));
        Click(button);
        Click(button);
        Assert.Equal("BackPack", Open);
        Step(30);
        Click(button);
        AssertNothingIsLeft();
    }

    /// <summary>The picture of the screen is given back and the scene drawn again on each of these ways.</summary>
    [Theory]
    [InlineData("closed while it opens")]
    [InlineData("template is missing")]
    [InlineData("template has no panel")]
    [InlineData("single one is open")]
    [InlineData("closes itself at once")]
    public void What_goes_wrong_while_a_panel_opens_leaves_the_scene_visible(string what)
    {
        Add(First, what == "single one is open" ? Blur | Single : Blur, what switch
        {
            "template is missing" => "Nobody",
            "template has no panel" => "Empty",
            _ => "TestPanel",
        });
        Manager.OpenUI(First, what == "closes itself at once" ? "close" : "");
        if (what == "closed while it opens")
            Manager.CloseUIById(First);
        if (what == "single one is open")
            Manager.OpenUI(First);
        Step(3);
        Manager.CloseUIById(First);
        Assert.Equal(("", 0, true, false), (Open, Manager.mGrabRefCount, Global.MainCamera!.Enabled, Manager.UIIsOpen(First)));
    }

    [Theory]
    [InlineData("built", 0)]
    [InlineData("entered", Full)]
    [InlineData("entered", Blur)]
    [InlineData("exited", Full)]
    [InlineData("exited", Cache)]
    [InlineData("destroyed", Blur)]
    public void A_panel_that_fails_can_be_closed_and_others_open(string when, int mask)
    {
        Pack("UI/uiresources/prefabs/ui/test.awb", [Template("TestPanel"), Template("FailingPanel")]);
        FailingPanel.When = when;
        Add(First, mask, "FailingPanel");
        Add(Second);
        Manager.OpenUI(First);
        Step();
        Assert.Equal("BackPack", Open);
        Manager.OpenUI(Second);
        Manager.CloseUIById(First);
        Step();
        Assert.Equal("VipPart", Open);
        Manager.CloseUIById(Second);
        AssertNothingIsLeft();
    }

    [Fact]
    public void A_part_that_fails_when_it_exits_keeps_no_other_from_it()
    {
        Pack("UI/uiresources/prefabs/ui/test.awb", [Template("TestPanel"), Template("OtherPanel"), Template("FailingPanel")]);
        FailingPanel.When = "exited";
        Add(First);
        Manager.OpenUI(First, "outer");
        var panel = (BasePanel)Manager.AllPanels[0];
        panel.Load<FailingPanel>("Test");
        panel.Load<OtherPanel>("Test");
        Manager.CloseUIById(First);
        NotificationCenter.Instance.Execute(7, new SVSocketConnectEventArgs());
        Assert.Equal(["enter outer", "enter ", "exit", "exit"], TestPanel.Said);
        Assert.Equal(0, GameLoader.Instance.LoadedCount);
    }

    [Fact]
    public void Nothing_opens_any_more_after_all_was_destroyed()
    {
        Add(First, Blur);
        Manager.OpenUI(First);
        Manager.DestroyAll();
        Step(3);
        AssertNothingIsLeft();
    }
}

/// <summary>A panel that throws at one moment of its life.</summary>
public class FailingPanel : TestPanel
{
    public static string When = "";

    protected override void InitializeComponent() => Fail("built");

    public override void OnEnter(object?[] args) => Fail("entered");

    public override void OnExit() => Fail("exited");

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Fail("destroyed");
    }

    private static void Fail(string moment)
    {
        if (When == moment)
            throw new InvalidOperationException($"the panel fails when it is {moment}");
    }
}
