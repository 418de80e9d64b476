using Dawnmere.Engine;
using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Teams;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Map changes and auto-travel with interruptions, such as a lost connection or a cutscene.</summary>
public sealed class TravelInterruptionTests : IDisposable
{
    private const int Ranger = 2, MaxTravelTime = 150; // seconds

    /// <summary>Map and position of a boss with a cutscene, for the GM command "moveto".</summary>
    private const string Hollow = "5 10850 2200";

    private readonly StoryBot _bot;

    public TravelInterruptionTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _bot = new StoryBot(Ranger, StoryBot.Account);
    }

    private static bool IsLoading => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap);

    [Fact]
    public void Map_change_during_another_map_change_succeeds()
    {
        SendMapChange(2);
        _bot.PlayUntil(static () => IsLoading, "the next map");
        // The server sends the hero to another map before this one is loaded.
        SendMapChange(4);
        _bot.PlayUntil(static () => IsLoading && Global.Data is { WaitingForMapChange: false, GameScene.MapCode: 4 }, "another map");
        // It sends him on again when that map is loaded, but still covered by the loading screen.
        SendMapChange(3);
        _bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene is { MapCode: 3, Leader: not null }, "the last map");
        Assert.Empty(_bot.Problems);
    }

    /// <summary>Monsters do not attack before the map is visible, but soon afterwards.</summary>
    [Fact]
    public void Nearby_monsters_are_loaded_when_the_map_appears()
    {
        const int packLeader = 107;
        StoryBot.SendGmCommand("-moveto 3 3750 5550");
        _bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene is { MapCode: 3 }, "the forest");
        var enemies = ObjectsManager.SpriteList.Values.Where(static sprite => sprite.SpriteType == GSpriteTypes.Monster).ToList();
        Assert.Contains(enemies, static enemy => enemy.ExtensionID == packLeader);
        Assert.All(enemies, static enemy => Assert.True(enemy.Load3DResOK, $"{enemy.MonsterName} has no model yet"));
        var health = Global.Data.roleData!.LifeV;
        var arrived = _bot.Seconds;
        _bot.PlayUntil(() => Global.Data.roleData!.LifeV < health, "the first attack");
        Assert.True(_bot.Seconds < arrived + 6, "the first attack came late");
    }

    /// <summary>Normally the game only looks for new NPCs every few frames, and the minimap is not updated while it is hidden.</summary>
    [Fact]
    public void Npcs_and_minimap_are_ready_when_the_town_appears()
    {
        const int town = 1, forest = 3;
        for (var i = 0; i < 5; i++)
        {
            _bot.TeleportTo(forest);
            _bot.TeleportTo(town);
            Assert.Contains(ObjectsManager.SpriteList.Values,
                static sprite => sprite is { SpriteType: GSpriteTypes.NPC, Load3DResOK: true });
            Assert.Equal("Dawnmere", Assert.Single(World.FindAll<Minimap>()).MapName.text);
        }
    }

    /// <summary>Regression: the name of the previous map, or a text about a place there, was shown on the next one if the player had not
    /// read it yet.</summary>
    [Fact]
    public void Banner_of_the_previous_map_is_dropped()
    {
        AssertBanner("Dawnmere");
        _bot.TeleportTo(3);
        AssertBanner("Whispering Forest");
        _bot.TeleportTo(1);
        AssertBanner("Dawnmere");
        _bot.PlayUntil(static () => !BannerQueue.IsBusy, "the end of the banner");
        BannerQueue.ShowTextHere(BannerQueue.Rank.Story, "The bell is warm.");
        AssertBanner("The bell is warm.");
        _bot.TeleportTo(3);
        AssertBanner("Whispering Forest");

        void AssertBanner(string map)
        {
            string? text = null;
            _bot.PlayUntil(() => (text = World.FindAll<BannerQueue>()
                .SingleOrDefault(static line => line.Content.Host.ActiveInHierarchy && line.Content.alpha > 0)?.Text.text) != null,
                "a banner");
            Assert.Equal(map, text);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Connection_lost_during_a_map_change_is_restored(bool isEarly)
    {
        StoryBot.SendGmCommand("-moveto 3 4000 4000");
        _bot.PlayUntil(() => IsLoading && Global.Data.WaitingForMapChange == isEarly, "the next map");
        GameInstance.Game.PingTimeOut();
        _bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "the reconnection panel");
        _bot.PlayUntil(static () => StoryBot.IsInWorld, "the world again");
        Assert.Equal(3, Global.Data.GameScene!.MapCode);
        _bot.PlayUntil(static () => ObjectsManager.SpriteList.Count > 1, "other sprites");
    }

    [Fact]
    public void Auto_fight_continues_after_a_reconnect()
    {
        Global.Data.GameScene!.StartAutoFight(-1, true);
        _bot.PlayUntil(Global.IsAutoFighting, "a fight");
        for (var end = _bot.Seconds + 2; _bot.Seconds < end;) _bot.Step();
        GameInstance.Game.PingTimeOut();
        _bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "the reconnection panel");
        _bot.PlayUntil(static () => StoryBot.IsInWorld && Global.IsAutoFighting(), "the fight again");
    }

    [Fact]
    public void Map_change_from_a_lost_connection_is_ignored()
    {
        GameInstance.Game.PingTimeOut();
        _bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "the reconnection panel");
        SendMapChange(2);
        // The map change is ignored even if the panel is closed.
        UIManager.Instance.CloseAllNoJudgeMap();
        _bot.PlayUntil(static () => StoryBot.IsInWorld, "the world again");
        Assert.Equal(1, Global.Data.GameScene!.MapCode);
    }

    [Fact]
    public void Server_crash_loses_neither_position_nor_money()
    {
        _bot.TeleportTo(2);
        var position = Global.Data.GameScene!.Leader!.Coordinate;
        TeamState.SendOnce(TeamCmds.CreateTeam);
        for (var savingTime = _bot.Seconds + 31; _bot.Seconds < savingTime;) _bot.Step();
        // Earned shortly before the crash.
        StoryBot.SendGmCommand($"-addmoney {Global.Data.roleData!.RoleName} 1000");
        _bot.PlayUntil(static () => Global.Data.roleData!.Money1 >= 1000, "the money");
        for (var savingTime = _bot.Seconds + 4; _bot.Seconds < savingTime;) _bot.Step();
        var coins = Global.Data.roleData.Money1;
        Assert.NotNull(TeamState.Team);
        _bot.CrashRealm(3);
        _bot.PlayUntil(static () => StoryBot.IsInWorld && TeamState.Team != null, "the world and the team");
        Assert.Equal((2, position, coins),
            (Global.Data.GameScene.MapCode, Global.Data.GameScene.Leader!.Coordinate, Global.Data.roleData.Money1));
    }

    /// <summary>Regression: the player was asked where to revive although the hero was alive, and his keys did nothing.</summary>
    [Fact]
    public void Hero_who_revived_during_a_server_crash_sees_no_death_panel()
    {
        const int forest = 3, packLeader = 107;
        _bot.TeleportTo(forest);
        StoryBot.SendGmCommand($"-summon {packLeader} 4");
        _bot.PlayUntil(static () => Global.Data.GameScene!.IsDead, "the hero's death");
        _bot.CrashRealm(3);
        _bot.PlayUntil(static () => StoryBot.IsInWorld, "the world again");
        for (var i = 0; i < 5; i++) _bot.Step();
        Assert.Equal((false, false), (Global.Data.GameScene!.IsDead, UIManager.Instance.UIIsOpen(UIDefine.Die)));
    }

    [Fact]
    public void Forced_map_change_ends_auto_fight_and_runs_all_handlers()
    {
        const int Forest = 3, Siege = (int)SceneUIClasses.LinHaiChengZhan;
        var map = ConfigSettings.GetSettingMapVOByCode(Forest)!;
        var callCount = 0;
        var mapType = map.MapType;
        map.MapType = Siege;
        // A handler that fails must not prevent the others.
        PlayZoneFacade.ProcessEquipStrongAndBagCheck = static () => throw new InvalidOperationException("a fault");
        PlayZoneFacade.CheckDownloadHint = () => callCount++;
        try
        {
            Global.Data.GameScene!.StartAutoFight(-1, true);
            _bot.PlayUntil(Global.IsAutoFighting, "a fight");
            _bot.TeleportTo(Forest);
            Assert.Equal((false, (SceneUIClasses)Siege), (Global.IsAutoFighting(), Global.CurrentSceneUIClass));
            Assert.True(PreLoadManage.InitPreLoad(Global.CurrentMapSettingsLoader, Forest) > 5, "the map's monsters were not preloaded");
            _bot.PlayUntil(() => callCount > 0, "the handlers after the failing one");
        }
        finally
        {
            map.MapType = mapType;
            PreLoadManage.UnLoad();
            PlayZoneFacade.ProcessEquipStrongAndBagCheck = null;
            PlayZoneFacade.CheckDownloadHint = null;
        }
    }

    [Fact]
    public void Ten_minutes_in_the_background_change_nothing()
    {
        var position = Global.Data.GameScene!.Leader!.Coordinate;
        // First the window is minimised, then the computer is in standby.
        for (var i = 0; i < 600; i++) _bot.Step(1);
        Assert.True(StoryBot.IsInWorld);
        _bot.Step(600);
        _bot.PlayUntil(static () => StoryBot.IsInWorld, "the world again");
        Assert.Equal(position, Global.Data.GameScene.Leader!.Coordinate);
    }

    /// <summary>Players who log in during the event find the link in the chat.</summary>
    [Fact]
    public void Chat_link_leads_to_the_evening_light_during_the_event()
    {
        const int Light = 1;
        CompleteFirstQuest();
        Assert.Contains($"TargetUI_{Light}", FunctionWordManager.ParseHTMLText(Light, null, 0, 0, []));
        // Before and after the event the message may still be in the chat, but there is no light.
        Click();
        Assert.Null(Global.Data.AutoTravel.Legs);
        _bot.AdvanceClock(TimeSpan.FromHours(6.5).TotalSeconds);
        Click();
        EveningLightPart? panel = null;
        _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out panel) && panel!.Info.Host.ActiveInHierarchy, "the panel of the light");
        _bot.PlayUntil(static () => SceneObject.Find("scene/chengzhujian_01/ChengZhuZhiRen_Doing(Clone)") != null, "the evening light");
        panel!.DoneBtn.Press();
        // When the hero comes back, the details no longer open by themselves.
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 1450), ArrivalAction.None);
        _bot.PlayUntil(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMoBaiKaoHuo), "the end of the light");
        ConfigFunctionWord.CallFunWord(Light);
        _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out panel), "the light again");
        _bot.Step();
        Assert.False(panel!.Info.Host.ActiveSelf);
        panel.LampBtn.Press();
        _bot.Step();
        Assert.True(panel.Info.Host.ActiveSelf);
        // The panel and the goal of auto-travel follow a change of language.
        Global.Data.GameScene.AutoFindRoad(2, new Point(3250, 1450), ArrivalAction.None);
        RouteHintPart? routeHint = null;
        _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out routeHint), "the route hint");
        var language = Global.Language;
        Global.Language = "zh";
        _bot.Step();
        var text = (panel.Info.Title.text, routeHint!.GoalText.text);
        Global.Language = language;
        Assert.Equal(("晚灯", "前往金穗草原"), text);

        static void Click()
        {
            var linkObject = new SceneObject("word");
            linkObject.AddComponent<RichTextLinkText>().linkText = $"TargetUI_{Light}";
            UIEventCenter.Instance.Execute(EventType.Chat_HtmlLink, linkObject, new List<GoodsData>());
            UITools.Destroy(linkObject);
        }
    }

    [Fact]
    public void Evening_light_panel_opens_and_closes_with_the_event()
    {
        CompleteFirstQuest();
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 2650), ArrivalAction.None);
        _bot.PlayUntil(static () => Global.Data.GameScene.Leader!.cy > 2400, "the fountain");
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eMoBaiKaoHuo));
        var begin = Global.GetCorrectDateTime().Date.AddHours(18);
        _bot.AdvanceClock((begin - Global.GetCorrectDateTime()).TotalSeconds);
        EveningLightPart? panel = null;
        _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out panel) && panel!.Info.Host.ActiveSelf, "the panel of the light");
        // The panel waits until the light has risen, because it would cover it.
        Assert.True((Global.GetCorrectDateTime() - begin).TotalSeconds > 3);
        // The text must be right at once, because the first frame is drawn before the first update.
        Assert.StartsWith("04:59", panel!.Info.Time.text);
        _bot.PlayUntil(() => !panel!.Info.Host.ActiveSelf, "the details to close");
        _bot.AdvanceClock(TimeSpan.FromHours(5).TotalSeconds);
        _bot.PlayUntil(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMoBaiKaoHuo), "the end of the light");
        // The last chat message is still the announcement with the link.
        var last = ChatLog.Count - 1;
        Assert.Contains("'TargetUI_1'", ChatLog.ReadNext(ref last)!.Markup);
    }

    /// <summary>Regression: the hero had entered the map right beside the light, and the panel counted as seen for that evening before it
    /// was visible.</summary>
    [Fact]
    public void Evening_light_panel_opens_when_the_hero_arrives_later()
    {
        CompleteFirstQuest();
        _bot.TeleportTo(2);
        StoryBot.SendGmCommand("-moveto 1 3250 2650");
        _bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == 1, "the town");
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 1450), ArrivalAction.None);
        _bot.PlayUntil(static () => Global.Data.GameScene.Leader!.cy < 1700, "the harbour road");
        _bot.AdvanceClock(TimeSpan.FromHours(6).TotalSeconds);
        _bot.PlayUntil(static () => SceneObject.Find("scene/chengzhujian_01/ChengZhuZhiRen_Doing(Clone)") != null, "the evening light");
        Global.Data.GameScene.AutoFindRoad(1, new Point(3250, 2650), ArrivalAction.None);
        _bot.PlayUntil(static () => UIManager.Instance.TryGetUI<EveningLightPart>(out var panel)
            && panel!.Info.Host.ActiveSelf, "the panel of the light");
    }

    /// <summary>Before the first quest is completed, the panel of the evening light does not open by itself.</summary>
    private static void CompleteFirstQuest() => Global.Data.roleData!.CompletedMainTaskID = 1001;

    /// <summary>The test runs during the evening light, because the panel of that event is also updated in every frame.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Most_frames_allocate_nothing_while_the_hero_stands(bool hasDialog)
    {
        const int Bella = 202;
        _bot.AdvanceClock(TimeSpan.FromHours(7).TotalSeconds);
        StoryBot.SendGmCommand("-moveto 1 2650 3350");
        _bot.PlayUntil(static () => Global.Data.GameScene!.Leader!.cx < 2700 && ObjectsManager.FindSpriteByExtensionID(Bella) != null
            && UIManager.Instance.UIIsOpen(UIDefine.eMoBaiKaoHuo), "the evening light");
        if (hasDialog) NpcDialog.Open(Bella);
        for (var end = _bot.Seconds + 10; _bot.Seconds < end;) _bot.Step(1 / 60.0);
        Assert.Equal(hasDialog, NpcDialog.IsOpen);
        // The lowest count matters, because rare work does not happen in each of three seconds.
        var allocatingFrames = new int[3];
        for (var second = 0; second < allocatingFrames.Length; second++)
            _bot.Step(1, seconds =>
            {
                for (var i = 0; i < 60; i++)
                {
                    var allocatedBytes = GC.GetAllocatedBytesForCurrentThread();
                    GameLoop.Step(seconds / 60);
                    if (GC.GetAllocatedBytesForCurrentThread() > allocatedBytes) allocatingFrames[second]++;
                }
            });
        Assert.True(allocatingFrames.Min() <= 15,
            $"{string.Join(", ", allocatingFrames)} of 60 frames allocate memory. Search and create texts only after UpdateThrottle.IsDue");
    }

    /// <summary>The test's clock begins on a Friday.</summary>
    [Fact]
    public void Monsters_give_double_experience_at_the_weekend()
    {
        _bot.Step(2);
        Assert.False(ExperienceBar.IsDoubleToday);
        _bot.AdvanceClock(TimeSpan.FromHours(12).TotalSeconds);
        _bot.PlayUntil(static () => ExperienceBar.IsDoubleToday, "the weekend");
        // The server sends the bonus again for the next map. The client must not announce it again.
        var read = ChatLog.Count;
        _bot.TeleportTo(2);
        for (var i = 0; i < 4; i++) _bot.Step(1);
        while (ChatLog.ReadNext(ref read) is { } line) Assert.DoesNotContain(Global.GetLang("周末打怪，经验加倍。"), line.Markup);
    }

    /// <summary>Regression: the hint of auto-travel stayed on the screen behind the gate, where the route had ended.</summary>
    [Fact]
    public void Auto_travel_out_of_a_dungeon_ends_behind_its_gate()
    {
        const int Belfry = 8, DryMere = 5;
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 15");
        StoryBot.SendGmCommand($"-moveto {Belfry} 2450 950");
        _bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Belfry
            && PlayZone.MapTransition.IsOver, "the belfry");
        DungeonStatePart.IsCleared = true;
        MapPlace.FindAll(Belfry).Find(static place => place.Kind == MapPlaceKind.Gate)!.Travel();
        _bot.PlayUntil(static () => Global.Data.GameScene!.MapCode == DryMere && PlayZone.MapTransition.IsOver, "the way out");
        Assert.Null(Global.Data.AutoTravel.Legs);
    }

    /// <summary>On foot through several maps. The last route is shortened with a teleport scroll.</summary>
    [Fact]
    public void Auto_travel_to_an_npc_ends_with_his_dialog()
    {
        const int Scroll = 30801001, GateGuard = 205, Mere = 6;
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 15");
        StoryBot.SendGmCommand($"-additem {Global.Data.RoleName} {Scroll} 2");
        _bot.PlayUntil(static () => Global.Data.roleData!.Level == 15
            && Global.GetTotalGoodsCount(Scroll) == 2, "the level and the scrolls");
        // The lake cannot be reached before the story has brought it back, neither on foot nor with a scroll.
        Assert.False(Global.Data.GameScene!.AutoFindRoad(Mere, Global.GetNPCPointByID(Mere, 216), ArrivalAction.TalkTo(216)));
        GameInstance.Game.SpriteGotToMapContinue(Mere);
        StoryBot.SendGmCommand($"-quest {Global.Data.RoleName} 1067");
        Assert.False(Boat.IsShow);
        _bot.PlayUntil(static () => Global.Data.roleData!.CompletedMainTaskID == 1066, "the lake");
        Assert.Equal((1, true), (Global.Data.GameScene.MapCode, Boat.IsShow));
        foreach (var npcID in new[] { 208, 209, 213, 216, 214 }) Visit(npcID, usesScroll: false);
        Visit(GateGuard, usesScroll: true);
        Assert.Equal(1, Global.GetTotalGoodsCount(Scroll));

        static int? OpenNpc() => UIManager.Instance.AllPanels.OfType<NpcWindow>().SingleOrDefault()?.Npc.ID;

        void Visit(int npcID, bool usesScroll)
        {
            NpcDialog.Close();
            var map = ConfigNPCs.GetNPCVOByID(npcID)!.MapCode;
            Assert.True(Global.Data.GameScene!.AutoFindRoad(map, Global.GetNPCPointByID(map, npcID), ArrivalAction.TalkTo(npcID)));
            _bot.Step();
            if (usesScroll) ((RouteHintPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eAutoFindRoadHint)!).TeleportBtn.Press();
            for (var end = _bot.Seconds + MaxTravelTime; OpenNpc() != npcID; _bot.Step())
                Assert.True(_bot.Seconds < end, $"to {npcID}: {_bot}");
        }
    }

    /// <summary>The new goals come from the quest log and from the map.</summary>
    [Fact]
    public void New_goal_during_auto_travel_does_not_stop_the_hero()
    {
        const int Grocer = 202, Smith = 203, Apothecary = 204;
        QuestLog.VisitNpc(Grocer);
        AssertRuns();
        QuestLog.VisitNpc(Smith);
        AssertRuns();
        MapPlace.FindAll(1).Find(static place => place is { Kind: MapPlaceKind.Npc, ID: Apothecary })!.Travel();
        AssertRuns();

        void AssertRuns()
        {
            for (var i = 0; i < 10; i++)
            {
                _bot.Step();
                Assert.Equal(GActions.Run, Global.Data.GameScene!.Leader!.Action);
            }
        }
    }

    /// <summary>During a map change the scroll has no effect. Behind the gate the player can use it for the rest of the route.</summary>
    [Fact]
    public void Teleport_scroll_refused_in_a_gate_works_behind_it()
    {
        const int Scroll = 30801001, Town = 1, Meadow = 2, Forest = 3, Well = 7, Wolf = 104, Golem = 113;
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 15");
        StoryBot.SendGmCommand($"-additem {Global.Data.RoleName} {Scroll} 1");
        _bot.PlayUntil(static () => Global.GetTotalGoodsCount(Scroll) == 1, "a scroll");
        Assert.True(Global.Data.GameScene!.AutoFindRoad(Well, Global.GetMonsterPointByID(Well, Golem, default),
            new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, Golem)));
        Assert.False(Global.Data.GameScene.CanTeleportAhead, "no scroll leads into a dungeon");
        _bot.TeleportTo(Meadow);
        Global.Data.GameScene!.AutoFindRoad(Forest, Global.GetMonsterPointByID(Forest, Wolf, default),
            new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, Wolf));
        _bot.PlayUntil(static () => Global.Data.AutoTravel.Pause == TravelPause.MapChange, "a gate");
        Global.Data.GameScene!.TeleportAhead();
        _bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Town, "the town");
        Global.Data.GameScene!.TeleportAhead();
        _bot.PlayUntil(static () => Global.GetTotalGoodsCount(Scroll) == 0 && StoryBot.IsInWorld
            && Global.Data.GameScene!.MapCode == Forest, "the forest");
    }

    [Fact]
    public void End_of_the_jetty_shows_the_view_over_the_lake()
    {
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 25");
        StoryBot.SendGmCommand("-moveto 6 6450 6650");
        _bot.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == 6, "the jetty");
        // The view waits until the player has closed the map.
        UIManager.Instance.OpenUI(UIDefine.eWorldNavigationPart);
        Global.Data.GameScene!.AutoFindRoad(6, new Point(6450, 6050), ArrivalAction.None);
        _bot.PlayUntil(static () => Global.Data is { AutoTravel.Legs: null, GameScene.Leader.Action: GActions.Stand },
            "the end of the route");
        for (var end = _bot.Seconds + 2; _bot.Seconds < end; _bot.Step()) Assert.False(UIManager.Instance.HidesPanels);
        Input.FeedKey(Key.M, true);
        _bot.Step();
        Input.FeedKey(Key.M, false);
        _bot.PlayUntil(static () => Global.MainCamera!.Transform.Forward.Y > -0.2f, "the view");
        var day = Atmosphere.Sky;
        Assert.True(UIManager.Instance.HidesPanels);
        _bot.PlayUntil(static () => Global.MainCamera!.Transform.Forward.Y < -0.6f, "the end of the view");
        Assert.False(UIManager.Instance.HidesPanels);
        Assert.True(Atmosphere.Sky.R > day.R);
        Assert.Empty(_bot.Problems);
    }

    /// <summary>The number of entries is limited. So the hero must not enter by himself, from whatever side he comes, nor when the player
    /// closes the question about a full bag.</summary>
    [Fact]
    public void Route_to_a_dungeon_ends_in_its_gate_without_entering()
    {
        const int dryLake = 5, belfry = 8;
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 15");
        foreach (var (x, y) in new[] { (9350, 5650), (9650, 7650), (8650, 6450), (10750, 6450) })
        {
            StoryBot.SendGmCommand($"-moveto {dryLake} {x} {y}");
            _bot.PlayUntil(() => StoryBot.IsInWorld && Global.Data.GameScene is { MapCode: dryLake, Leader: { } leader }
                && leader.Coordinate == new Point(x, y), "the dry lake");
            Assert.True(MapPlace.WalkToDungeonGate(ConfigFuBen.GetFuBenVOByMapCode(belfry)!));
            _bot.PlayUntil(static () => Global.Data is
            {
                AutoTravel.Legs: null,
                GameScene: { Leader.Action: GActions.Stand, GateAtLeader.To: belfry }
            }, "the gate");
            AssertStays();
        }
        Global.Data.roleData!.BagNum = 1;
        Global.Data.GameScene!.EnterGateAtLeader();
        MyMessageBoxPart? question = null;
        _bot.PlayUntil(() => UIManager.Instance.TryGetUI(out question) && question.AcceptsClicks, "the question about a full bag");
        var background = question!.mBackgroundSprite!.Host;
        UIEventListener.Get(background).onClick!(background);
        AssertStays();

        void AssertStays()
        {
            for (var end = _bot.Seconds + 2; _bot.Seconds < end; _bot.Step()) Assert.Equal(dryLake, Global.Data.GameScene!.MapCode);
        }
    }

    /// <summary>No way leads around the gate, and a hint says why it is closed. Players outside can come in, and the gate opens while a
    /// player of level 10 passes.</summary>
    [Fact]
    public void Harbour_gate_stays_closed_below_level_10()
    {
        const int Tam = 212;
        var square = new Point(3250, 1450);
        var tam = new Point(4450, 250);
        StoryBot.SendGmCommand("-moveto 1 3250 750");
        _bot.PlayUntil(static () => Global.Data.GameScene!.Leader!.cy < 800, "the gate");
        _bot.PlayUntil(IsReasonShown, "the hint about the closed gate");
        // Keys held towards the gate do not move the hero along the wall.
        Hold(true);
        for (var end = _bot.Seconds + 3; _bot.Seconds < end; _bot.Step()) Assert.InRange(Scene.Leader!.cx, 3000, 3400);
        Hold(false);
        Assert.False(Scene.LeaderIsCanGo(tam));
        Scene.AutoFindRoad(1, tam, ArrivalAction.None);
        Scene.LinearMoveByRunTo(tam, 0, ExtActionTypes.EXTACTION_NONE);
        for (var end = _bot.Seconds + 3; _bot.Seconds < end; _bot.Step())
            Assert.True(Scene.Leader!.cy >= 600, "the hero walked through the gate");

        StoryBot.SendGmCommand($"-moveto 1 {tam.X} {tam.Y}");
        _bot.PlayUntil(static () => Global.Data.GameScene!.Leader!.cy < 400 && !IsReasonShown(), "the boat");
        Assert.True(Scene.AutoFindRoad(1, square, ArrivalAction.None));
        _bot.PlayUntil(static () => IsReasonShown() || Global.Data.GameScene!.Leader!.cy > 1000, "the way in");
        Assert.False(IsReasonShown());
        Assert.False(Scene.LeaderIsCanGo(tam));
        // The map still lists Tam.
        MapPlace.FindAll(1).Find(static place => place is { Kind: MapPlaceKind.Npc, ID: Tam })!.Travel();
        _bot.PlayUntil(IsReasonShown, "the hint about the closed gate");

        using (var bert = new TestPlayer(_bot.Realm.Address))
        {
            bert.LogIn("bert", "secret");
            bert.EnterWithNewRole("Bert");
            StoryBot.SendGmCommand("-setlev Bert 10");
            _bot.PlayUntil(static () => ObjectsManager.SpriteList.Values
                .Any(static other => other is { SpriteType: GSpriteTypes.Other, VLevel: 10 }), "Bert");
            Assert.False(Scene.LeaderIsCanGo(tam));
            Assert.Equal("close", CurrentClip());
            bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_MOVE,
                DataHelper.ObjectToBytes(new SpriteMoveData(bert.RoleID, 1, 2, 0, 0, 0, 0, 0, 0, [32, 14, 32, 7])));
            _bot.PlayUntil(() => Scene.LeaderIsCanGo(tam), "the gate to open for Bert");
            Assert.Equal("open", CurrentClip());
        }
        _bot.PlayUntil(() => !Scene.LeaderIsCanGo(tam), "the gate to close again");
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 10");
        _bot.PlayUntil(() => Scene.LeaderIsCanGo(tam), "the required level");
        Assert.Empty(_bot.Problems);

        static string? CurrentClip() => SceneObject.Find("harbour gate")?.GetComponent<ClipPlayer>()?.Current?.Name;

        static bool IsReasonShown() => World.FindAll<UILabel>().Any(static label => label.text.Contains("From level 10"));

        static void Hold(bool isDown)
        {
            Input.FeedKey(Key.S, isDown);
            Input.FeedKey(Key.D, isDown);
        }
    }

    private static GScene Scene => Global.Data.GameScene!;

    private static GTeleport Boat => Global.CurrentMapData!.CurretMapTeleport[13];

    /// <summary>A window that opens during the cutscene does not end it.</summary>
    [Fact]
    public void Cutscene_plays_once_and_can_be_skipped()
    {
        var panels = UIManager.Instance;
        var name = Global.Data.roleData!.RoleName;
        StoryBot.SendGmCommand($"-setlev {name} 15");
        StoryBot.SendGmCommand($"-moveto {Hollow}");
        _bot.PlayUntil(() => panels.UIIsOpen(UIDefine.SkipPart) && Global.MainCamera is { Enabled: false }, "the cutscene");
        panels.OpenUI(UIDefine.eBackPack);
        _bot.Step();
        Assert.Equal((false, true), (Global.MainCamera!.Enabled, Global.UICamera!.Enabled));
        panels.TryGetUI<SkipPart>(out var skipPanel);
        skipPanel!.SkipBtn.Press();
        _bot.PlayUntil(() => !panels.UIIsOpen(UIDefine.SkipPart) && Global.MainCamera.Enabled, "the end");
        StoryBot.SendGmCommand("-moveto 5 4000 4000");
        _bot.PlayUntil(static () => Global.Data.GameScene!.Leader!.cx < 5000, "the way out");
        StoryBot.SendGmCommand($"-moveto {Hollow}");
        _bot.PlayUntil(static () => Global.Data.GameScene!.Leader!.cx > 10000, "the way back");
        for (var end = _bot.Seconds + 3; _bot.Seconds < end; _bot.Step()) Assert.False(panels.UIIsOpen(UIDefine.SkipPart));
        Assert.Empty(_bot.Problems);
    }

    /// <summary>Regression: the logout told the server that the cutscene was over, and the player never saw the rest.</summary>
    [Fact]
    public void Cutscene_interrupted_by_a_logout_plays_again()
    {
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 15");
        StoryBot.SendGmCommand($"-moveto {Hollow}");
        WaitForCutscene();
        _bot.LogInAgain();
        WaitForCutscene();
        Assert.Empty(_bot.Problems);

        void WaitForCutscene() => _bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.SkipPart), "the cutscene");
    }

    /// <summary>Regression: the server refuses potions during a cutscene, but the client counted them as drunk. The hero stood before the
    /// boss for five seconds without a potion.</summary>
    [Fact]
    public void Wounded_hero_drinks_right_after_a_cutscene()
    {
        const int potion = 1005;
        var panels = UIManager.Instance;
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 15");
        StoryBot.SendGmCommand($"-additem {role.RoleName} {potion} 9");
        StoryBot.SendGmCommand($"-moveto {Hollow}");
        // The hero is not wounded before the cutscene, because he would drink then.
        _bot.PlayUntil(() => StartFight() && panels.UIIsOpen(UIDefine.SkipPart), "the cutscene");
        for (var end = _bot.Seconds + 2; _bot.Seconds < end; _bot.Step()) WoundHero();
        Assert.Equal(9, Global.GetTotalGoodsCount(potion));
        panels.TryGetUI<SkipPart>(out var skipPanel);
        skipPanel!.SkipBtn.Press();
        _bot.PlayUntil(() => WoundHero() && !panels.UIIsOpen(UIDefine.SkipPart), "the end");
        var endTime = _bot.Seconds;
        _bot.PlayUntil(() => WoundHero() && Global.GetTotalGoodsCount(potion) < 9, "the potion");
        Assert.InRange(_bot.Seconds - endTime, 0, 2);

        bool WoundHero()
        {
            role = Global.Data.roleData!;
            role.LifeV = role.MaxLifeV / 5;
            return StartFight();
        }

        static bool StartFight()
        {
            if (StoryBot.IsInWorld && !Global.IsAutoFighting()) Scene.StartAutoFight(-1, true);
            return true;
        }
    }

    public void Dispose() => _bot.Dispose();

    private static void SendMapChange(int map) => NotificationCenter.Instance.Post(
        new SVSocketConnectEventArgs
        {
            CmdID = (int)TCPGameServerCmds.CMD_SPR_MAPCHANGE,
            objectData = new SCMapChange(Global.Data.RoleID, -1, map, 4050, 4050, 0, 0),
        });
}
