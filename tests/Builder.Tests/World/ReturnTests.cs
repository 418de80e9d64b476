using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Activities;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Who leaves or loses the line comes back to where he was.</summary>
public sealed class ReturnTests(GamePackage package) : TownTestBase(package)
{
    [Fact]
    public void Who_comes_back_finds_his_hero_and_can_part_with_it_and_change_his_mind()
    {
        LogIn("anna");
        var name = Global.Data.RoleName;
        var roles = GoBackToHeroes("anna");
        Assert.Equal(name, roles.RoleNameTextBlock.text);
        // Escape leads back from a new hero to the list. Enter presses the bright button here, too, until letters are typed.
        roles.CreateRoleBtn_MouseLeftButtonUp();
        var creator = Wait<RoleCreator>();
        Until(() => creator.GoBackBtn.IsActiveAndEnabled);
        Step(60);
        Press(Key.Escape);
        Until(() => roles.EnterGameBtn.IsActiveAndEnabled);
        // A villager's name is taken. Whoever presses Enter twice is told so once.
        roles.EditBtn.Press();
        Wait<RoleChangeNamePart>().NameTxt.Text = "Rowan";
        Step(30);
        Press(Key.Enter);
        Press(Key.Enter);
        Wait<MyMessageBoxPart>().OkBtn.Press();
        for (var i = 0; i < 30; i++, Step()) Thread.Sleep(10);
        Assert.False(UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _));
        Press(Key.Escape);
        Until(static () => !UIManager.Instance.TryGetUI<RoleChangeNamePart>(out _));
        Until(() => roles.EnterGameBtn.IsActiveAndEnabled);
        roles.DeleteBtn.Press();
        Wait<DeleteRolePart>();
        Step(30);
        Press(Key.Enter);
        Until(static () => !UIManager.Instance.TryGetUI<DeleteRolePart>(out _));
        // The pillars may still be on their way back.
        Until(() => roles.EnterGameBtn.IsActiveAndEnabled);
        roles.DeleteBtn.Press();
        var dialog = Wait<DeleteRolePart>();
        dialog.m_InPut.Text = "wrong";
        dialog.m_BtnSure.Press();
        Wait<MyMessageBoxPart>().OkBtn.Press();
        Step(30);
        // The next letters take their place.
        Assert.Equal("wrong", dialog.m_InPut.selectedText);
        dialog.m_InPut.Text = dialog.m_LblYanZhengMa.text.ToLowerInvariant();
        Step(30);
        Press(Key.Enter);
        Until(() => roles.CancleDelBtn.IsActiveAndEnabled);
        Assert.False(roles.EnterGameBtn.IsActiveAndEnabled);
        // Enter keeps him, and twice does not lead into the world.
        Step(30);
        Press(Key.Enter);
        Until(() => roles.EnterGameBtn.IsActiveAndEnabled);
        Press(Key.Enter);
        Step(30);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        roles.EnterGameBtn.Press();
        // Who is impatient on the way presses Enter once too often, and wants to walk then.
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Press(Key.Enter);
        Until(static () => Global.Data.PlayGame && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.Equal(name, Global.Data.RoleName);
        foreach (var (later, writes) in new[] { (10, false), (70, true) })
        {
            Step(later);
            Press(Key.Enter);
            Assert.Equal(writes, UITextInput.selection != null);
        }
        Assert.Empty(_said);
    }

    /// <summary>Enter, as on each evening, would keep the other one.</summary>
    [Fact]
    public void Who_has_parted_with_the_hero_played_last_finds_another_one_in_front()
    {
        LogIn("anna");
        var first = Global.Data.RoleName;
        GoBackToHeroes("anna").CreateRoleBtn_MouseLeftButtonUp();
        var creator = Wait<RoleCreator>();
        Step(60);
        // The place behind may come only now, and the button goes until it has.
        Until(() => creator.CreateRoleBtn.IsActiveAndEnabled);
        creator.CreateRoleBtn.Press();
        Until(static () => Global.Data.PlayGame);
        var roles = GoBackToHeroes("anna");
        Assert.NotEqual(first, roles.RoleNameTextBlock.text);
        roles.DeleteBtn.Press();
        var dialog = Wait<DeleteRolePart>();
        dialog.m_InPut.Text = dialog.m_LblYanZhengMa.text;
        dialog.m_BtnSure.Press();
        Until(() => roles.CancleDelBtn.IsActiveAndEnabled);
        Assert.Equal(first, GoBackToHeroes("anna").RoleNameTextBlock.text);
    }

    /// <summary>The way out is a button of the same window.</summary>
    [Fact]
    public void What_is_chosen_in_the_options_is_kept_by_whoever_logs_out_there()
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        Wait<SystemSettingPart>().LifeShare.value = 0.33f;
        GoBackToHeroes("anna").EnterGameBtn.Press();
        Until(static () => Global.Data.PlayGame);
        Assert.Equal(33, Global.Data.AutoFightData!.LifeLessThanX);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_was_offered_is_offered_again_until_it_is_refused(bool isRefused)
    {
        const int Helmet = 3012;
        LogIn("bert");
        Order($"setlev {Global.Data.RoleName} 4");
        Order($"additem {Global.Data.RoleName} {Helmet} 1");
        Until(IsOffered);
        if (isRefused)
        {
            Array.Find(UIManager.Instance.AllPanels.OfType<LootNotificationsPart>().Single().Rows, static row => row is { Row.ID: Helmet })!.DismissBtn.Press();
            Until(static () => !IsOffered());
        }
        var roles = GoBackToHeroes("bert");
        roles.EnterGameBtn.Press();
        Until(static () => Global.Data.PlayGame);
        if (!isRefused) Until(IsOffered);
        Step(120);
        Assert.Equal(!isRefused, IsOffered());

        static bool IsOffered() => UIManager.Instance.TryGetUI<LootNotificationsPart>(out var gains) && Array.Exists(gains.Rows, static row => row is { IsOffer: true, Row.ID: Helmet });
    }

    /// <summary>The hero of somebody who is away for an hour rests, and then meditates; a key brings the player back.</summary>
    [Fact]
    public void Who_leaves_the_game_alone_finds_it_resting_and_wakes_it_with_any_key()
    {
        LogIn("anna");
        var panels = UIManager.Instance;
        var rate = GameTime.TargetFrameRate;
        Global.Data.MeditateState = 1;
        Global.Data.MeditateSecs1 = 600;
        Press(Key.Tab);
        Away(200);
        // Who attacks with the right button plays, too.
        Input.FeedButton(1, true);
        Step();
        Input.FeedButton(1, false);
        Away(200);
        Assert.False(panels.UIIsOpen(UIDefine.eLowPowerPart));
        Away(200);
        Assert.True(panels.TryGetUI<IdlePart>(out var idle) && GameTime.TargetFrameRate == 20 && !panels.UIIsOpen(UIDefine.eMingXiangAward));
        Global.Data.roleData!.Money1 += 70;
        Away(120);
        Assert.Equal("70", idle.GetComponentInChildren<CText>()!.Text);
        // Servers say any level: nobody counts up to it.
        (var level, Global.Data.roleData.Level) = (Global.Data.roleData.Level, int.MaxValue);
        Step(60);
        Global.Data.roleData.Level = level;
        // A lost line closes it. When it opens again, he has still been away since then.
        panels.CloseUIById(UIDefine.eLowPowerPart);
        Away(2);
        Assert.True(panels.TryGetUI(out idle));
        Assert.Equal("70", idle.GetComponentInChildren<CText>()!.Text);
        Assert.Contains("2:0", idle.Info.Time.text);
        Away(3600);
        Assert.True(panels.TryGetUI<MeditationPart>(out var meditation));
        Assert.Equal("10:00", meditation.Info.Time.text);
        meditation.DoneBtn.Press();
        Press(Key.Tab);
        Step(2);
        Assert.False(panels.UIIsOpen(UIDefine.eLowPowerPart) || panels.UIIsOpen(UIDefine.eMingXiangAward));
        Assert.Equal(rate, GameTime.TargetFrameRate);
        // That key does nothing else: nobody is led away from his fight or his talk behind it, nor does it send what he has begun to say.
        Away(400);
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLowPowerPart));
        var hero = Global.Data.GameScene!.Leader!;
        var place = Global.Data.GameScene.Leader!.Coordinate;
        Assert.True(panels.TryGetUI(out idle));
        Input.FeedKey(Key.S, true);
        Step(20);
        // He sees his hero at once, though he still holds the key.
        Assert.Equal((0f, rate), (idle.GetComponent<UIPanel>()!.alpha, GameTime.TargetFrameRate));
        Input.FeedKey(Key.S, false);
        Step(3);
        Assert.Equal((false, place), (panels.UIIsOpen(UIDefine.eLowPowerPart), hero.Coordinate));
        var line = panels.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        line.Focus();
        line.Text = "back in a";
        foreach (var key in new[] { Key.B, Key.Enter })
        {
            Away(400);
            // On a busy machine it may take more than two frames.
            Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLowPowerPart));
            Away(2);
            Press(key);
            Step(2);
            Assert.Equal((false, false, "back in a", true), (panels.UIIsOpen(UIDefine.eLowPowerPart), panels.UIIsOpen(UIDefine.eBackPack), line.Text, line.isSelected));
        }
        Assert.Empty(_said);
    }

    /// <summary>The view that saves power was open when he fell, and its time comes again while he lies there.</summary>
    [Fact]
    public void Who_comes_back_to_a_fallen_hero_is_told_only_that_and_wakes_him_with_one_key()
    {
        const int Crab = 115;
        LogIn("bert");
        var panels = UIManager.Instance;
        var rate = GameTime.TargetFrameRate;
        Away(400);
        Assert.True(panels.UIIsOpen(UIDefine.eLowPowerPart));
        Order("moveto 1 3250 2500");
        Order($"summon {Crab} 3");
        Wait<RevivePart>();
        Assert.Equal((false, rate), (panels.UIIsOpen(UIDefine.eLowPowerPart), GameTime.TargetFrameRate));
        Away(400);
        Assert.False(panels.UIIsOpen(UIDefine.eLowPowerPart));
        Press(Key.Enter);
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.Die) && Global.Data.GameScene!.Leader!.VLife > 0);
        Assert.Empty(_said);
    }

    [Fact]
    public void Who_hears_nothing_from_a_gate_goes_on_where_he_is()
    {
        LogIn("anna");
        PlayZone.MapTransition.BeginRequest();
        Press(Key.B);
        Assert.Equal((true, false), (Global.Data.WaitingForMapChange, UIManager.Instance.UIIsOpen(UIDefine.eBackPack)));
        MainGame._current!.ForceHideNetWorking();
        MainGame._current.btnSkip!.Press();
        Press(Key.B);
        Assert.Equal((false, true), (Global.Data.WaitingForMapChange, UIManager.Instance.UIIsOpen(UIDefine.eBackPack)));
    }

    [Fact]
    public void A_realm_that_ends_and_begins_again_finds_the_hero_where_he_was()
    {
        LogIn("anna");
        var hero = Global.Data.GameScene!.Leader!;
        var port = _realm.Address.Port;
        Global.Data.GameScene.AutoFindRoad(1, 3250, 2000, 0, ExtActionTypes.EXTACTION_NONE, 0);
        while (Global.Data.AutoRoadItemsList != null) Step();
        var place = hero.Coordinate;
        _realm.Dispose();
        Until(static () => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eReconnection) != null);
        // The last word of the lost line sends him on.
        var change = DataHelper.ObjectToBytes(new SCMapChange(Global.Data.roleData!.RoleID, -1, 2, 850, 3050, 0, 0));
        NotificationCenter.Instance.Post(TCPCmdHandler.ProcessServerCmd((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE, change));
        Press(Key.B);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
        _realm = StartRealm(port);
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && Global.Data.PlayGame);
        Assert.InRange(Global.GetTwoPointDistance(place, Global.Data.GameScene.Leader!.Coordinate), 0, 150);
        Assert.False(Global.Data.WaitingForMapChange);
        Press(Key.B);
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
    }

    /// <summary>He fought by himself. Where he wakes then nobody has sent him into another fight.</summary>
    [Fact]
    public void Who_loses_his_line_where_he_has_fallen_lies_there_and_is_asked_again()
    {
        var words = Fall().Message.text;
        var place = Global.Data.GameScene!.Leader!.Coordinate;
        GameInstance.Game.PingTimeOut();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection));
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && !UIManager.Instance.UIIsOpen(UIDefine.Die));
        var window = Wait<RevivePart>();
        Assert.Equal((words, true), (window.Message.text, Global.GetTwoPointDistance(place, Global.Data.GameScene.Leader!.Coordinate) < 150));
        window.ReviveAtGateBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.Die) && Global.Data.GameScene!.Leader!.VLife > 0);
        Step(10);
        Assert.Null(Global.Data.GameScene.AutoFight.ActiveTargetKind);
        Assert.Empty(_said);
    }

    [Fact]
    public void Who_fell_while_his_line_was_lost_does_not_hear_that_somebody_else_did_it()
    {
        Fall();
        // As if he had not heard of his fall, only of an earlier blow.
        Global.Data.GameScene!.Leader!.VLife = 1;
        Global.Data.strAttackName = "Old Tusker";
        GameInstance.Game.PingTimeOut();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection));
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && !UIManager.Instance.UIIsOpen(UIDefine.Die));
        Assert.Equal("You have fallen.", Wait<RevivePart>().Message.text);
    }

    /// <summary>"You cannot get there", he read over his defeat.</summary>
    [Fact]
    public void Who_falls_while_he_is_asked_whether_he_leaves_reads_only_that_he_has_fallen()
    {
        const int Well = 7, Crab = 115;
        LogIn("bert");
        Order($"moveto {Well} 2450 650");
        Until(static () => Global.Data.roleData!.MapCode == Well && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap) && UIManager.Instance.UIIsOpen(UIDefine.DungeonStatePart));
        Order($"summon {Crab} 3");
        Until(static () => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.ExtensionID == Crab));
        Press(Key.Z);
        Step(60);
        Wait<DungeonStatePart>().LeaveBtn.Press();
        var question = Wait<MyMessageBoxPart>();
        Until(static () => Global.Data.GameScene!.IsDead);
        question.OkBtn.Press();
        var window = Wait<RevivePart>();
        Until(() => window.Content.ActiveSelf);
        Step(30);
        Assert.DoesNotContain(UIRoot.list[0].Host.GetComponentsInChildren<UILabel>(), static label => label.text.Contains("cannot get there"));
    }

    /// <summary>Away he has the same hero, and a line that breaks is looked for there.</summary>
    [Fact]
    public void Who_visits_another_server_comes_home_again()
    {
        LogIn("anna");
        var hero = Global.Data.RoleID;
        var home = Global.CurrentListData!;
        KuaFuLoginManager.ChangeToKuaFuServer(new KuaFuServerLoginData { RoleId = hero, ServerId = 2, ServerIp = "127.0.0.1", ServerPort = home.GameServerPort });
        home.GameServerPort = 1;
        Travel();
        GameInstance.Game.PingTimeOut();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection));
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && Global.Data.PlayGame);
        home.GameServerPort = _realm.Address.Port;
        KuaFuLoginManager.ChangeToOriginalServer();
        Travel();
        Assert.Equal((hero, false), (Global.Data.RoleID, KuaFuLoginManager.DirectLogin()));
        Assert.Empty(_said);

        static void Travel()
        {
            var left = PlayZone.GlobalPlayZone;
            Super.ChangeServer();
            Until(() => PlayZone.GlobalPlayZone is { } there && there != left && StoryBot.IsInWorld);
        }
    }

    /// <summary>This window has hung, and its player has come in by another one meanwhile.</summary>
    [Fact]
    public void Who_plays_elsewhere_by_now_is_told_so_at_the_login()
    {
        LogIn("anna");
        var role = Global.Data.roleData!.RoleID;
        Pass(10.5);
        using var player = new TestPlayer(_realm.Address);
        player.LogIn("anna", "secret");
        Assert.True(player.LogOn() > 0);
        Assert.Equal(role, player.Enter(role).RoleID);
        Wait<UserLogin>();
        Assert.Contains("logged in elsewhere", Wait<MyMessageBoxPart>().HintText_Label.Text);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eReconnection));
    }

    [Fact]
    public void Who_waits_longer_than_three_tries_still_comes_back_by_himself()
    {
        LogIn("anna");
        var port = _realm.Address.Port;
        _realm.Dispose();
        Until(static () => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eReconnection) is ReconnectionPart { RetryBtn.Host.ActiveSelf: true }, pause: 1);
        _realm = StartRealm(port);
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && Global.Data.PlayGame);
        _realm.Dispose();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection));
        var window = (ReconnectionPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eReconnection)!;
        window.LogOutBtn.Press();
        Step();
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "a click that was meant for the ground");
        Until(() => window.AcceptsClicks);
        window.LogOutBtn.Press();
        Wait<UserLogin>();
    }

    /// <summary>The server sends the hero on while his map is still loading.</summary>
    [Fact]
    public void A_map_change_during_another_ends_on_the_last_map()
    {
        LogIn("anna");
        foreach (var map in new[] { 2, 3 })
        {
            var change = DataHelper.ObjectToBytes(new SCMapChange(Global.Data.roleData!.RoleID, -1, map, 3250, 3250, 0, 0));
            NotificationCenter.Instance.Post(TCPCmdHandler.ProcessServerCmd((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE, change));
            Step(5);
        }
        Until(static () => Global.Data.GameScene!.MapCode == 3 && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.False(Global.Data.WaitingForMapChange);
    }

    /// <summary>Its bar began again.</summary>
    [Fact]
    public void A_land_that_is_there_already_is_not_loaded_anew_when_the_line_breaks_behind_its_picture()
    {
        const double Half = 0.5;
        LogIn("bert");
        Order("moveto 2 3250 3250");
        Until(static () => Super.CurrentLoadingMap is { ProgressPercent: > Half });
        GameInstance.Game.PingTimeOut();
        var least = 1.0;
        var wasLost = false;
        // Its patience counts the game's seconds, the realm real ones.
        for (var frame = 0; !wasLost || GameInstance.Game.ConnectionMonitor.IsLost || !PlayZone.MapTransition.IsOver; frame++, Step())
        {
            Assert.True(frame < 5000, "the line does not come back");
            Thread.Sleep(16);
            wasLost |= GameInstance.Game.ConnectionMonitor.IsLost;
            least = Math.Min(least, Super.CurrentLoadingMap?.ProgressPercent ?? 1);
        }
        Assert.InRange(least, Half, 1);
        Assert.Equal((2, false), (Global.Data.GameScene!.MapCode, Global.Data.WaitingForMapChange));
        Assert.Empty(_said);
    }

    [Fact]
    public void On_the_way_to_a_map_its_own_picture_is_shown_from_the_first_frame()
    {
        LogIn("anna");
        Global.Data.roleData!.MapCode = 2;
        PlayZone.GlobalPlayZone!.ClearScene();
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap, LoadingType.ChangMap);
        var picture = Super.CurrentLoadingMap!.MapPic;
        Assert.Equal(ConfigSettings.GetLoadingImage(2), picture.URL);
        Assert.Equal(Path.GetFileName(picture.URL), picture.Texture!.mainTexture?.Name);
        Until(static () => Super.CurrentLoadingMap == null);
    }

    [Fact]
    public void A_map_that_is_left_leaves_no_bundle_open()
    {
        LogIn("anna");
        var before = Bundle.AllOpen.ToHashSet();
        for (var change = 0; change < 6; change++)
        {
            Global.Data.roleData!.MapCode = change % 2 == 0 ? 2 : 1;
            PlayZone.GlobalPlayZone!.ClearScene();
            Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap, LoadingType.ChangMap);
            Until(static () => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eLoadingMap) == null);
            Step(30);
        }
        // Each way back would open those of the map once more.
        Assert.Empty(Bundle.AllOpen.Except(before).GroupBy(static bundle => bundle.Name).Where(static same => same.Count() > 2).Select(static same => same.Key));
    }

    private static void Away(double seconds)
    {
        GameLoop.Step(seconds);
        Step(2);
    }

    /// <summary>Bert fights three by himself who are too strong for him.</summary>
    private RevivePart Fall()
    {
        const int Crab = 115;
        LogIn("bert");
        Order("moveto 1 3250 2500");
        Order($"summon {Crab} 3");
        Until(static () => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.ExtensionID == Crab));
        Press(Key.Z);
        return Wait<RevivePart>();
    }
}
