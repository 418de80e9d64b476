using System.Numerics;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Npcs;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Which window or control a key goes to, and which keys are ignored.</summary>
public sealed class KeyFocusTests(GamePackage package) : TownTestBase(package)
{
    [Fact]
    public void Escape_opens_the_options_during_auto_fight()
    {
        LogIn("bert");
        SendGmCommand("summon 101 2");
        Press(Key.Z);
        Until(static () => Global.Data.GameScene!.SelectedSprite != null);
        Press(Key.Escape);
        Wait<SystemSettingPart>();
    }

    /// <summary>Regression: pressing Escape once more than there were windows opened the options.</summary>
    [Fact]
    public void Pressing_Escape_once_too_often_does_not_open_the_options()
    {
        LogIn("anna");
        Press(Key.Escape);
        var options = Wait<SystemSettingPart>();
        Step(65);
        options.Tabs[1].Press();
        options.OtherItemsBtn.Press();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.SVOtherShiQuSetting));
        Step(65);
        for (var i = 0; i < 5; i++)
        {
            Press(Key.Escape);
            Step(6);
        }
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.SVOtherShiQuSetting) || UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));
        ChatInput.FocusAndInsert("hello");
        Step(2);
        Press(Key.Escape);
        Press(Key.Escape);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));
        // A hit in combat closes the dialog.
        UIManager.Instance.OpenUI(UIDefine.eNPCDialogPart, 201);
        Wait<NPCDialogPart>();
        Step(65);
        UIManager.Close(UIDefine.eNPCDialogPart);
        Step(6);
        Press(Key.Escape);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));
        Step(30);
        Press(Key.Escape);
        Wait<SystemSettingPart>();
    }

    /// <summary>Regression: a map change closed the options, and after a revival they showed the old place behind them.</summary>
    [Fact]
    public void Options_stay_open_after_a_map_change()
    {
        LogIn("bert");
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, 1);
        var first = Wait<SystemSettingPart>();
        SendGmCommand("moveto 2 3850 4450");
        var second = WaitForNext(first);
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        Assert.Equal(2, scene.MapCode);
        scene.ServerRealive(role.RoleID, 3850, 4450, 0, 2);
        Step(5);
        Assert.Same(second, Wait<SystemSettingPart>());
        second.LogOutBtn.Press();
        Wait<MyMessageBoxPart>();
        scene.ServerRealive(role.RoleID, 3050, 3050, 0, 2);
        Assert.True(WaitForNext(second).Tabs[1].Pressed);
        Assert.False(UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _));
        UIManager.Close(UIDefine.eSystemSettingPart);

        // The player does not have to write his message again either.
        role.UserMoney = 50;
        UIManager.Instance.OpenUI(UIDefine.eSendRedEnvelopPart);
        var envelopes = Wait<RedEnvelopePart>();
        envelopes.OnChangeIptHongBaoCount(null, new() { MyID = 3 });
        envelopes.OnChangeIptHongBaoNumber(null, new() { ID = 7 });
        envelopes.IptDesc.Text = "for lamps";
        // Regression: a cutscene reset the panel.
        UIManager.Instance.Suppression.Suppress(this, SuppressedParts.Cutscene);
        Step(2);
        UIManager.Instance.Suppression.Release(this);
        SendGmCommand("moveto 1 3050 3050");
        envelopes = WaitForNext(envelopes);
        Assert.Equal((1, "3", "7", "21", "for lamps"),
            (Global.Data.GameScene!.MapCode, envelopes.LblHongBaoCountNum.text, envelopes.LblHongBaoNumber.text,
                envelopes.LblHongBaoZonge.text, envelopes.IptDesc.Text));
        role.UserMoney = 9;
        SendGmCommand("moveto 2 3050 3050");
        envelopes = WaitForNext(envelopes);
        Assert.Equal((true, true, "for lamps"), (envelopes.BtnGet.isEnabled, envelopes.CountBtn.isEnabled, envelopes.IptDesc.Text));

        static T WaitForNext<T>(T before) where T : class
        {
            T? next = null;
            Until(() => UIManager.Instance.TryGetUI(out next) && next != before);
            return next!;
        }
    }

    /// <summary>Regression: Enter did nothing, and the letters typed then controlled the game.</summary>
    [Fact]
    public void Enter_opens_the_chat_beside_a_window_without_an_enabled_button()
    {
        const int Cleave = 101, LearnedLevel = 1014;
        LogIn("anna");
        var role = Global.Data.roleData!;
        role.SkillDataListNew!.RemoveAll(static skill => skill.SkillType == Cleave);
        role.SkillDataListNew.Add(new SkillData { SkillID = LearnedLevel, SkillType = Cleave });
        role.Level = 0;
        Assert.Equal([true, true], new[] { UIDefine.eSkillPart, UIDefine.eTaskPart }.Select(static window =>
        {
            UIManager.Instance.RunForPlayer(() => UIManager.Instance.OpenUI(window, Cleave));
            Step(20);
            Press(Key.Enter);
            var isWriting = UITextInput.selection != null;
            if (isWriting) UITextInput.selection!.isSelected = false;
            UIManager.Close(window);
            return isWriting;
        }));
    }

    /// <summary>All keys may arrive in one slow frame. No key goes to the windows behind the open options.</summary>
    [Fact]
    public void Each_key_goes_to_the_control_that_has_the_focus_by_then()
    {
        LogIn("anna");
        Input.FeedKey(Key.Enter, true);
        foreach (var (key, letter) in new[] { (Key.B, "b"), (Key.M, "m"), (Key.C, "c") })
        {
            Input.FeedKey(key, true);
            Input.FeedText(letter);
            Input.FeedKey(key, false);
        }
        Input.FeedKey(Key.Enter, false);
        Step(2);
        Assert.Equal("bmc", UITextInput.selection?.value);
        UITextInput.selection!.value = "";
        // A window that opens by itself does not take the focus from the chat, even if its input is empty.
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        Step(60);
        Assert.NotNull(UITextInput.selection);
        Press(Key.Escape);
        Assert.Equal((true, null), (WindowDock.AnyOpen, UITextInput.selection));
        Press(Key.Escape);
        Step(30);
        Assert.False(WindowDock.AnyOpen);
        // Pressing Escape twice in a slow frame opens the options once.
        foreach (var isHeld in new[] { true, false, true, false }) Input.FeedKey(Key.Escape, isHeld);
        Wait<SystemSettingPart>();
        Step(2);
        Assert.Single(UIManager.Instance.AllPanels, static panel => panel is SystemSettingPart);
        var position = Global.Data.GameScene!.Leader!.Coordinate;
        foreach (var key in new[] { Key.B, Key.C, Key.M }) Press(key);
        Input.FeedKey(Key.W, true);
        Step(20);
        Input.FeedKey(Key.W, false);
        Step(20);
        Assert.False(WindowDock.AnyOpen);
        Assert.Equal((null, position), (UITextInput.selection, Global.Data.GameScene.Leader.Coordinate));
    }

    [Fact]
    public void Keys_move_the_hero_and_aim_skills_and_can_be_cancelled()
    {
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        var start = Global.Data.GameScene!.Leader!.Coordinate;
        Input.FeedKey(Key.W, true);
        Step(30);
        Input.FeedKey(Key.W, false);
        Step(30);
        Assert.True(scene.Leader!.cx - start.X >= 200 && scene.Leader.cy - start.Y >= 200, $"{start} to {scene.Leader.Coordinate}");
        Assert.Equal((50, 50, GActions.Stand), (scene.Leader.cx % 100, scene.Leader.cy % 100, scene.Leader.Action));

        Global.Data.roleData!.SkillDataListNew!.Add(new SkillData { SkillID = 101, SkillType = 101 });
        Step(10);
        Until(static () => SkillJoystickManager.instance.MainSkillTouchObj.Transform.Find("aim_range(Clone)") != null);
        Input.FeedPointer(new(700, 400));
        Input.FeedKey(Key.Digit1, true);
        Step(20);
        var range = SkillJoystickManager.instance.MainSkillTouchObj.Transform.Find("aim_range(Clone)")!.Host;
        Assert.True(scene.IsAiming && range.ActiveSelf);
        Press(Key.Escape);
        Assert.False(scene.IsAiming || range.ActiveSelf || UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));
        Input.FeedKey(Key.Digit1, false);
        Step(5);
        // A short tap within a long frame does not aim. There is no target here, so nothing is cast.
        Input.FeedKey(Key.Digit1, true);
        Step();
        Input.FeedKey(Key.Digit1, false);
        GameLoop.Step(0.5);
        Step(5);
        Assert.Equal(GActions.Stand, scene.Leader.Action);
        // A small slip on the edge of the button does not aim either.
        var button = ToPixel(Engine.World.FindAll<ActionBar>().Single().Skills[0].Joystick!) + new Vector2(16, 0);
        Input.FeedPointer(button);
        Step(2);
        Input.FeedButton(0, true);
        Step(2);
        Input.FeedPointer(button + new Vector2(12, 0));
        Step(2);
        Input.FeedButton(0, false);
        Step(5);
        Assert.Equal(GActions.Stand, scene.Leader.Action);
        // While the pointer is on the button, holding the key does not aim either.
        Input.FeedKey(Key.Digit1, true);
        Step(20);
        Assert.False(scene.IsAiming);
        // An aimed skill is cancelled when the hero dies, and not cast after his revival. The action bar may disappear within one frame.
        Input.FeedPointer(new(700, 400));
        Step(20);
        Assert.True(scene.IsAiming);
        var health = scene.Leader.VLife;
        scene.Leader.VLife = 0;
        GameLoop.Step(0.5);
        Assert.False(scene.IsAiming || range.ActiveSelf || KeyBindings.AreActive);
        Input.FeedKey(Key.Digit1, false);
        Step(2);
        scene.Leader.VLife = health;
        Step(30);
        Assert.Equal(GActions.Stand, scene.Leader.Action);
        Assert.Empty(_problems);
    }

    /// <summary>Regression: the hero ran on behind the options, out of the town and to enemies.</summary>
    [Theory]
    [InlineData("mouse")]
    [InlineData("joystick")]
    public void Hero_stops_when_the_options_open(string device)
    {
        LogIn("anna");
        Preferences.ShowJoystick = device == "joystick";
        Step(5);
        Input.FeedPointer(device == "joystick" ? ToPixel(Global.Joystick!) + new Vector2(0, 50) : new(640, 600));
        Step(2);
        Input.FeedButton(0, true);
        Until(static () => Global.Data.GameScene!.Leader!.Action == GActions.Run);
        Press(Key.Escape);
        Wait<SystemSettingPart>();
        Step(60);
        Assert.Equal(GActions.Stand, Global.Data.GameScene!.Leader!.Action);
        Input.FeedButton(0, false);
        Preferences.ShowJoystick = false;
    }

    /// <summary>Regression: Escape pressed twice opened the options or cleared the target just as the boss attacked.</summary>
    [Fact]
    public void Escape_pressed_twice_in_a_cutscene_does_not_open_the_options()
    {
        LogIn("anna");
        UIManager.Instance.Suppression.Suppress(this, UI.SuppressedParts.Cutscene);
        Step(2);
        UIManager.Instance.Suppression.Release(this);
        foreach (var (frames, isOpened) in new[] { (10, false), (60, true) })
        {
            Step(frames);
            Press(Key.Escape);
            Assert.Equal(isOpened, UIManager.Instance.UIIsOpen(UIDefine.eSystemSettingPart));
        }
    }

    /// <summary>Escape skips the cutscene even if the player is typing a message. The text is kept.</summary>
    [Fact]
    public void Escape_skips_a_cutscene_while_the_player_types()
    {
        LogIn("anna");
        Step(2);
        ChatInput.FocusAndInsert("wait for me");
        var input = UITextInput.selection!;
        UIManager.Instance.OpenUI(UIDefine.SkipPart);
        Wait<SkipPart>();
        UIManager.Instance.Suppression.Suppress(this, UI.SuppressedParts.Cutscene, UIDefine.SkipPart);
        Step(90);
        Press(Key.Escape);
        Assert.Equal((false, null, "wait for me"), (UIManager.Instance.UIIsOpen(UIDefine.SkipPart), UITextInput.selection, input.value));
        UIManager.Instance.Suppression.Release(this);
    }

    /// <summary>Regression: a hit closed the dialog just before the player pressed Enter, and the keys that should have saved the hero went
    /// to the chat. If the player has closed the window himself or walked away, Enter opens the chat.</summary>
    [Fact]
    public void Enter_just_after_a_window_has_closed_does_not_open_the_chat()
    {
        const int Lamp = 301;
        LogIn("anna");
        foreach (var (key, frames, movesCamera) in new[]
        {
            (Key.None, 50, false), (Key.Enter, 40, false), (Key.Enter, 40, true), (Key.Enter, 55, false), (Key.W, 1, false),
                (Key.Escape, 1, false),
        })
        {
            UIManager.Instance.OpenUI(UIDefine.eNPCDoingTaskPart, Lamp);
            var dialog = Wait<NPCDoingTaskPart>();
            Step(65);
            if (movesCamera)
            {
                Input.FeedPointer(ToPixel(dialog));
                Step(2);
                Input.FeedButton(1, true);
                Step();
                Input.FeedButton(1, false);
            }
            if (key != Key.None) Press(key);
            if (key != Key.Escape) UIManager.Close(UIDefine.eNPCDoingTaskPart);
            Step(frames);
            Press(Key.Enter);
            Assert.Equal((key, frames) is not ((Key.None, _) or (_, 40)), UITextInput.selection != null);
            UITextInput.selection?.isSelected = false;
            Step(100);
        }
        Assert.Empty(_problems);
    }
}
