using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Mistakes of players, templates and panels: the interface continues to work and the scene is visible again.</summary>
public sealed class PanelFaultTests : PanelTestBase
{
    private const int Full = UIData.UI_MASK_FULLSCREEN, Cache = UIData.UI_MASK_CACHE, Single = UIData.UI_MASK_SINGLE,
        Blur = UIData.UI_MASK_BlurBak;

    /// <summary>Adds a button outside the area where panels open.</summary>
    private GButton AddButton(Action click)
    {
        var host = new SceneObject("button", Root.Host);
        host.Transform.LocalPosition = new Vector3(-300, 200, 0);
        host.AddComponent(new BoxCollider { Size = new Vector3(100, 100, 0), IsTrigger = true });
        return host.AddComponent(new GButton { OnClick = _ => click() });
    }

    private static void AssertAllReleased() =>
        Assert.Equal(("", 0, true), (OpenPanels, Manager.mGrabRefCount, Global.MainCamera!.Enabled));

    [Theory]
    [InlineData(0)]
    [InlineData(Single)]
    [InlineData(Blur)]
    public void Double_click_opens_one_panel(int mask)
    {
        Register(First, mask);
        var button = AddButton(() => Manager.OpenUI(First));
        Click(button);
        Click(button);
        Assert.Equal("BackPack", OpenPanels);
        Step(30);
        Click(button);
        AssertAllReleased();
    }

    /// <summary>In each case the screenshot for the background is released and the scene is drawn again.</summary>
    [Theory]
    [InlineData("closed while it opens")]
    [InlineData("template is missing")]
    [InlineData("template has no panel")]
    [InlineData("single panel is already open")]
    [InlineData("closes itself at once")]
    public void Panel_that_fails_to_open_leaves_the_scene_visible(string fault)
    {
        Register(First, fault == "single panel is already open" ? Blur | Single : Blur, fault switch
        {
            "template is missing" => "Missing",
            "template has no panel" => "Empty",
            _ => "TestPanel",
        });
        Manager.OpenUI(First, fault == "closes itself at once" ? "close" : "");
        if (fault == "closed while it opens")
            Manager.CloseUIById(First);
        if (fault == "single panel is already open")
            Manager.OpenUI(First);
        Step(3);
        Manager.CloseUIById(First);
        Assert.Equal(("", 0, true, false), (OpenPanels, Manager.mGrabRefCount, Global.MainCamera!.Enabled, Manager.UIIsOpen(First)));
    }

    [Theory]
    [InlineData("initialized", 0)]
    [InlineData("entered", Full)]
    [InlineData("entered", Blur)]
    [InlineData("exited", Full)]
    [InlineData("exited", Cache)]
    [InlineData("destroyed", Blur)]
    public void Failing_panel_can_be_closed(string when, int mask)
    {
        Pack("UI/uiresources/prefabs/ui/test.awb", [Template("TestPanel"), Template("FailingPanel")]);
        FailingPanel.When = when;
        Register(First, mask, "FailingPanel");
        Register(Second);
        Manager.OpenUI(First);
        Step();
        Assert.Equal("BackPack", OpenPanels);
        Manager.OpenUI(Second);
        Manager.CloseUIById(First);
        Step();
        Assert.Equal("VipPart", OpenPanels);
        Manager.CloseUIById(Second);
        AssertAllReleased();
    }

    [Fact]
    public void Part_failing_on_exit_does_not_stop_the_other_parts()
    {
        Pack("UI/uiresources/prefabs/ui/test.awb", [Template("TestPanel"), Template("OtherPanel"), Template("FailingPanel")]);
        FailingPanel.When = "exited";
        Register(First);
        Manager.OpenUI(First, "outer");
        var panel = (BasePanel)Manager.AllPanels[0];
        panel.Load<FailingPanel>("Test");
        panel.Load<OtherPanel>("Test");
        Manager.CloseUIById(First);
        NotificationCenter.Instance.Execute(7, new SVSocketConnectEventArgs());
        Assert.Equal(["enter outer", "enter ", "exit", "exit"], TestPanel.Calls);
        Assert.Equal(0, GameLoader.Instance.LoadedCount);
    }

    [Fact]
    public void Requested_panel_does_not_open_after_all_were_destroyed()
    {
        Register(First, Blur);
        Manager.OpenUI(First);
        Manager.DestroyAll();
        Step(3);
        AssertAllReleased();
    }
}

/// <summary>A panel that throws in one of its methods.</summary>
public class FailingPanel : TestPanel
{
    public static string When = "";

    protected override void InitializeComponent() => Fail("initialized");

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
