using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Activities;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Logging out, losing the connection and coming back.</summary>
public sealed class ReconnectTests(GamePackage package) : TownTestBase(package)
{
    [Fact]
    public void Character_can_be_deleted_and_restored_after_a_logout()
    {
        LogIn("anna");
        var name = Global.Data.RoleName;
        var roles = ReturnToCharacterList("anna");
        Assert.Equal(name, roles.RoleNameTextBlock.text);
        // Escape leads from the character creation back to the list.
        roles.CreateRoleBtn_MouseLeftButtonUp();
        var creator = Wait<RoleCreator>();
        Step(60);
        // Regression: Escape did nothing shortly after the camera flight.
        Until(() => creator.GoBackBtn.IsActiveAndEnabled && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        Press(Key.Escape);
        Until(() => roles.EnterGameBtn.IsActiveAndEnabled);
        // The name of an NPC is taken. Pressing Enter twice shows the message once.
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
        // The camera may still be moving back.
        Until(() => roles.EnterGameBtn.IsActiveAndEnabled);
        roles.DeleteBtn.Press();
        var dialog = Wait<DeleteRolePart>();
        dialog.m_InPut.Text = "wrong";
        dialog.m_BtnSure.Press();
        Wait<MyMessageBoxPart>().OkBtn.Press();
        Step(30);
        // The wrong text is selected, so that typing replaces it.
        Assert.Equal("wrong", dialog.m_InPut.selectedText);
        dialog.m_InPut.Text = dialog.m_LblYanZhengMa.text.ToLowerInvariant();
        Step(30);
        Press(Key.Enter);
        Until(() => roles.CancleDelBtn.IsActiveAndEnabled);
        Assert.False(roles.EnterGameBtn.IsActiveAndEnabled);
        // Enter cancels the deletion. A second press does not enter the world.
        Step(30);
        Press(Key.Enter);
        Until(() => roles.EnterGameBtn.IsActiveAndEnabled);
        Press(Key.Enter);
        Step(30);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        roles.EnterGameBtn.Press();
        // One press too many during loading does not open the chat, because the player wants to walk.
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Press(Key.Enter);
        Until(static () => Global.Data.PlayGame && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.Equal(name, Global.Data.RoleName);
        foreach (var (frames, isTyping) in new[] { (10, false), (70, true) })
        {
            Step(frames);
            Press(Key.Enter);
            Assert.Equal(isTyping, UITextInput.selection != null);
        }
        Assert.Empty(_problems);
    }

    /// <summary>If the deleted character were selected, Enter, the usual key to log in, would cancel the deletion.</summary>
    [Fact]
    public void Character_list_selects_another_character_after_a_deletion()
    {
        LogIn("anna");
        var first = Global.Data.RoleName;
        ReturnToCharacterList("anna").CreateRoleBtn_MouseLeftButtonUp();
        var creator = Wait<RoleCreator>();
        Step(60);
        // The scenery may still be loading, and hides the button until then.
        Until(() => creator.CreateRoleBtn.IsActiveAndEnabled);
        creator.CreateRoleBtn.Press();
        Until(static () => Global.Data.PlayGame);
        var roles = ReturnToCharacterList("anna");
        Assert.NotEqual(first, roles.RoleNameTextBlock.text);
        roles.DeleteBtn.Press();
        var dialog = Wait<DeleteRolePart>();
        dialog.m_InPut.Text = dialog.m_LblYanZhengMa.text;
        dialog.m_BtnSure.Press();
        Until(() => roles.CancleDelBtn.IsActiveAndEnabled);
        Assert.Equal(first, ReturnToCharacterList("anna").RoleNameTextBlock.text);
    }

    /// <summary>The options are still open at the logout, because they contain the button for it.</summary>
    [Fact]
    public void Options_are_saved_by_a_logout()
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        Wait<SystemSettingPart>().LifeShare.value = 0.33f;
        ReturnToCharacterList("anna").EnterGameBtn.Press();
        Until(static () => Global.Data.PlayGame);
        Assert.Equal(33, Global.Data.AutoFightData!.LifeLessThanX);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Item_offer_returns_after_a_login_unless_declined(bool isRefused)
    {
        const int Helmet = 3012;
        LogIn("bert");
        SendGmCommand($"setlev {Global.Data.RoleName} 4");
        SendGmCommand($"additem {Global.Data.RoleName} {Helmet} 1");
        Until(IsOffered);
        if (isRefused)
        {
            Array.Find(UIManager.Instance.AllPanels.OfType<LootNotificationsPart>().Single().Rows,
                static row => row is { Row.ID: Helmet })!.DismissBtn.Press();
            Until(static () => !IsOffered());
        }
        var roles = ReturnToCharacterList("bert");
        roles.EnterGameBtn.Press();
        Until(static () => Global.Data.PlayGame);
        if (!isRefused) Until(IsOffered);
        Step(120);
        Assert.Equal(!isRefused, IsOffered());

        static bool IsOffered() => UIManager.Instance.TryGetUI<LootNotificationsPart>(out var notifications) && Array
            .Exists(notifications.Rows, static row => row is { IsOffer: true, Row.ID: Helmet });
    }

    /// <summary>After a while without input the idle screen opens, then the hero meditates. Any key brings the player back.</summary>
    [Fact]
    public void Idle_screen_opens_without_input_and_closes_with_any_key()
    {
        LogIn("anna");
        var panels = UIManager.Instance;
        var rate = GameTime.TargetFrameRate;
        Global.Data.MeditateState = 1;
        Global.Data.MeditateSecs1 = 600;
        Press(Key.Tab);
        BeIdle(200);
        // Attacking with the right button counts as input.
        Input.FeedButton(1, true);
        Step();
        Input.FeedButton(1, false);
        BeIdle(200);
        Assert.False(panels.UIIsOpen(UIDefine.eLowPowerPart));
        BeIdle(200);
        WaitForIdleScreen();
        Assert.True(panels.TryGetUI<IdlePart>(out var idle) && GameTime.TargetFrameRate == 20
            && !panels.UIIsOpen(UIDefine.eMingXiangAward));
        Global.Data.roleData!.Money1 += 70;
        BeIdle(120);
        Assert.Equal("70", idle.GetComponentInChildren<CText>()!.Text);
        // A server may send any level. Computing the experience must not take long.
        (var level, Global.Data.roleData.Level) = (Global.Data.roleData.Level, int.MaxValue);
        Step(60);
        Global.Data.roleData.Level = level;
        // A lost connection closes the panel. The next panel continues the count.
        panels.CloseUIById(UIDefine.eLowPowerPart);
        BeIdle(2);
        WaitForIdleScreen();
        Assert.True(panels.TryGetUI(out idle));
        Assert.Equal("70", idle.GetComponentInChildren<CText>()!.Text);
        Assert.Contains("2:0", idle.Info.Time.text);
        BeIdle(3600);
        var meditation = Wait<MeditationPart>();
        Assert.Equal("10:00", meditation.Info.Time.text);
        meditation.DoneBtn.Press();
        Press(Key.Tab);
        Step(2);
        Assert.False(panels.UIIsOpen(UIDefine.eLowPowerPart) || panels.UIIsOpen(UIDefine.eMingXiangAward));
        Assert.Equal(rate, GameTime.TargetFrameRate);
        // The key that ends the idle screen does nothing else: it neither moves the hero nor sends an unfinished message.
        BeIdle(400);
        WaitForIdleScreen();
        var hero = Global.Data.GameScene!.Leader!;
        var position = Global.Data.GameScene.Leader!.Coordinate;
        Assert.True(panels.TryGetUI(out idle));
        Input.FeedKey(Key.S, true);
        Step(20);
        // The scene is visible at once, while the key is still held.
        Assert.Equal((0f, rate), (idle.GetComponent<UIPanel>()!.alpha, GameTime.TargetFrameRate));
        Input.FeedKey(Key.S, false);
        Step(3);
        Assert.Equal((false, position), (panels.UIIsOpen(UIDefine.eLowPowerPart), hero.Coordinate));
        var input = panels.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<ChatBox>()!.Input;
        input.Focus();
        input.Text = "back in a";
        foreach (var key in new[] { Key.B, Key.Enter })
        {
            BeIdle(400);
            WaitForIdleScreen();
            BeIdle(2);
            Press(key);
            Step(2);
            Assert.Equal((false, false, "back in a", true),
                (panels.UIIsOpen(UIDefine.eLowPowerPart), panels.UIIsOpen(UIDefine.eBackPack), input.Text, input.isSelected));
        }
        Assert.Empty(_problems);
    }

    /// <summary>Regression: the idle screen was open when the hero died, or opened again while he lay there.</summary>
    [Fact]
    public void Idle_screen_does_not_cover_the_revive_panel()
    {
        const int Crab = 115;
        LogIn("bert");
        var panels = UIManager.Instance;
        var rate = GameTime.TargetFrameRate;
        BeIdle(400);
        WaitForIdleScreen();
        SendGmCommand("moveto 1 3250 2500");
        SendGmCommand($"summon {Crab} 3");
        Wait<RevivePart>();
        Assert.Equal((false, rate), (panels.UIIsOpen(UIDefine.eLowPowerPart), GameTime.TargetFrameRate));
        BeIdle(400);
        Assert.False(panels.UIIsOpen(UIDefine.eLowPowerPart));
        Press(Key.Enter);
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.Die) && Global.Data.GameScene!.Leader!.VLife > 0);
        Assert.Empty(_problems);
    }

    [Fact]
    public void Map_change_without_an_answer_can_be_cancelled()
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
    public void Hero_keeps_his_position_after_a_server_restart()
    {
        LogIn("anna");
        var hero = Global.Data.GameScene!.Leader!;
        var port = _realm.Address.Port;
        Global.Data.GameScene.AutoFindRoad(1, 3250, 2000, 0, ExtActionTypes.EXTACTION_NONE, 0);
        while (Global.Data.AutoRoadItemsList != null) Step();
        var position = hero.Coordinate;
        _realm.Dispose();
        Until(static () => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eReconnection) != null);
        // The last message of the lost connection changes the map.
        var change = DataHelper.ObjectToBytes(new SCMapChange(Global.Data.roleData!.RoleID, -1, 2, 850, 3050, 0, 0));
        NotificationCenter.Instance.Post(TCPCmdHandler.ProcessServerCmd((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE, change));
        Press(Key.B);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
        _realm = StartRealm(port);
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && Global.Data.PlayGame);
        Assert.InRange(Global.GetTwoPointDistance(position, Global.Data.GameScene.Leader!.Coordinate), 0, 150);
        Assert.False(Global.Data.WaitingForMapChange);
        Press(Key.B);
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
    }

    /// <summary>Auto-fight was on. It must not start again where the hero revives.</summary>
    [Fact]
    public void Dead_hero_is_still_dead_after_a_reconnect()
    {
        var text = DieInAutoFight().Message.text;
        var position = Global.Data.GameScene!.Leader!.Coordinate;
        GameInstance.Game.PingTimeOut();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection));
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && !UIManager.Instance.UIIsOpen(UIDefine.Die));
        var window = Wait<RevivePart>();
        Assert.Equal((text, true), (window.Message.text,
            Global.GetTwoPointDistance(position, Global.Data.GameScene.Leader!.Coordinate) < 150));
        window.ReviveAtGateBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.Die) && Global.Data.GameScene!.Leader!.VLife > 0);
        Step(10);
        Assert.Null(Global.Data.GameScene.AutoFight.ActiveTargetKind);
        Assert.Empty(_problems);
    }

    [Fact]
    public void Death_during_a_lost_connection_names_no_attacker()
    {
        DieInAutoFight();
        // As if the client had received an earlier attack, but not the hero's death.
        Global.Data.GameScene!.Leader!.VLife = 1;
        Global.Data.strAttackName = "Old Tusker";
        GameInstance.Game.PingTimeOut();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection));
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && !UIManager.Instance.UIIsOpen(UIDefine.Die));
        Assert.Equal("You have fallen.", Wait<RevivePart>().Message.text);
    }

    /// <summary>Regression: the message "You cannot get there" appeared over the hero's death.</summary>
    [Fact]
    public void Death_during_the_question_to_leave_shows_no_route_error()
    {
        const int Well = 7, Crab = 115;
        LogIn("bert");
        SendGmCommand($"moveto {Well} 2450 650");
        Until(static () => Global.Data.roleData!.MapCode == Well && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap)
            && UIManager.Instance.UIIsOpen(UIDefine.DungeonStatePart));
        SendGmCommand($"summon {Crab} 3");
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
        Assert.DoesNotContain(UIRoot.list[0].Host.GetComponentsInChildren<UILabel>(),
            static label => label.text.Contains("cannot get there"));
    }

    /// <summary>On the other server the player has the same hero, and a lost connection is restored there.</summary>
    [Fact]
    public void Hero_returns_unchanged_from_a_visit_to_another_server()
    {
        LogIn("anna");
        var hero = Global.Data.RoleID;
        var server = Global.CurrentListData!;
        KuaFuLoginManager.ChangeToKuaFuServer(new KuaFuServerLoginData
        {
            RoleId = hero,
            ServerId = 2,
            ServerIp = "127.0.0.1",
            ServerPort = server.GameServerPort
        });
        server.GameServerPort = 1;
        ChangeServer();
        GameInstance.Game.PingTimeOut();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection));
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && Global.Data.PlayGame);
        server.GameServerPort = _realm.Address.Port;
        KuaFuLoginManager.ChangeToOriginalServer();
        ChangeServer();
        Assert.Equal((hero, false), (Global.Data.RoleID, KuaFuLoginManager.DirectLogin()));
        Assert.Empty(_problems);

        static void ChangeServer()
        {
            var oldZone = PlayZone.GlobalPlayZone;
            Super.ChangeServer();
            Until(() => PlayZone.GlobalPlayZone is { } newZone && newZone != oldZone && StoryBot.IsInWorld);
        }
    }

    /// <summary>Regression: the login scene was not loaded, so the player saw only a list.</summary>
    [Fact]
    public void Character_selection_after_a_change_of_the_server_shows_the_characters()
    {
        LogIn("anna");
        Super.ChangeServer();
        var roles = Wait<RoleSelector>();
        Until(() => roles.EnterGameBtn.IsActiveAndEnabled && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        Assert.Empty(_problems);
    }

    /// <summary>This client was frozen, and the player has logged in with another one meanwhile.</summary>
    [Fact]
    public void Login_elsewhere_returns_the_old_client_to_the_login_screen()
    {
        LogIn("anna");
        var role = Global.Data.roleData!.RoleID;
        AdvanceServerClock(10.5);
        using var player = new TestPlayer(_realm.Address);
        player.LogIn("anna", "secret");
        Assert.True(player.JoinGameServer() > 0);
        Assert.Equal(role, player.Enter(role).RoleID);
        Wait<UserLogin>();
        Assert.Contains("logged in elsewhere", Wait<MyMessageBoxPart>().HintText_Label.Text);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eReconnection));
    }

    [Fact]
    public void Reconnect_succeeds_after_more_than_three_attempts()
    {
        LogIn("anna");
        var port = _realm.Address.Port;
        _realm.Dispose();
        Until(static () => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eReconnection)
            is ReconnectionPart { RetryBtn.Host.ActiveSelf: true }, pause: 1);
        _realm = StartRealm(port);
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && Global.Data.PlayGame);
        _realm.Dispose();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection));
        var window = (ReconnectionPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eReconnection)!;
        window.LogOutBtn.Press();
        Step();
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "the click was meant for the ground");
        Until(() => window.AcceptsClicks);
        window.LogOutBtn.Press();
        Wait<UserLogin>();
    }

    /// <summary>The server changes the map again while the first one is loading.</summary>
    [Fact]
    public void Map_change_during_another_ends_on_the_last_map()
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

    /// <summary>Regression: the loading bar started again.</summary>
    [Fact]
    public void Reconnect_during_loading_does_not_load_the_map_again()
    {
        const double Half = 0.5;
        LogIn("bert");
        SendGmCommand("moveto 2 3250 3250");
        Until(static () => Super.CurrentLoadingMap is { ProgressPercent: > Half });
        GameInstance.Game.PingTimeOut();
        var minProgress = 1.0;
        var wasLost = false;
        // The client counts game time until it reconnects, but the server needs real time to answer.
        for (var frame = 0; !wasLost || GameInstance.Game.ConnectionMonitor.IsLost || !PlayZone.MapTransition.IsOver; frame++, Step())
        {
            Assert.True(frame < 5000, "the connection is not restored");
            Thread.Sleep(16);
            wasLost |= GameInstance.Game.ConnectionMonitor.IsLost;
            minProgress = Math.Min(minProgress, Super.CurrentLoadingMap?.ProgressPercent ?? 1);
        }
        Assert.InRange(minProgress, Half, 1);
        Assert.Equal((2, false), (Global.Data.GameScene!.MapCode, Global.Data.WaitingForMapChange));
        Assert.Empty(_problems);
    }

    [Fact]
    public void Loading_screen_shows_the_image_of_the_next_map_in_the_first_frame()
    {
        LogIn("anna");
        Global.Data.roleData!.MapCode = 2;
        PlayZone.GlobalPlayZone!.ClearScene();
        Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap, LoadingType.ChangMap);
        var image = Super.CurrentLoadingMap!.MapPic;
        Assert.Equal(ConfigSettings.GetLoadingImage(2), image.URL);
        Assert.Equal(Path.GetFileName(image.URL), image.Texture!.mainTexture?.Name);
        Until(static () => Super.CurrentLoadingMap == null);
    }

    [Fact]
    public void Map_change_closes_the_bundles_of_the_last_map()
    {
        LogIn("anna");
        var openBundles = Bundle.AllOpen.ToHashSet();
        for (var change = 0; change < 6; change++)
        {
            Global.Data.roleData!.MapCode = change % 2 == 0 ? 2 : 1;
            PlayZone.GlobalPlayZone!.ClearScene();
            Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap, LoadingType.ChangMap);
            Until(static () => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eLoadingMap) == null);
            Step(30);
        }
        // Each change back would open the map's bundles once more.
        Assert.Empty(Bundle.AllOpen.Except(openBundles).GroupBy(static bundle => bundle.Name).Where(static group => group.Count() > 2)
            .Select(static group => group.Key));
    }

    /// <summary>On a busy machine the screen opens some frames late.</summary>
    private static void WaitForIdleScreen() => Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLowPowerPart));

    private static void BeIdle(double seconds)
    {
        GameLoop.Step(seconds);
        Step(2);
    }

    /// <summary>Bert uses auto-fight against three monsters that are too strong for him.</summary>
    private RevivePart DieInAutoFight()
    {
        const int Crab = 115;
        LogIn("bert");
        SendGmCommand("moveto 1 3250 2500");
        SendGmCommand($"summon {Crab} 3");
        Until(static () => ObjectsManager.SpriteList.Values.Any(static sprite => sprite.ExtensionID == Crab));
        Press(Key.Z);
        return Wait<RevivePart>();
    }
}
