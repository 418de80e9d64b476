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

/// <summary>Whatever happens on the way, the player ends up in the world, where he was or where he was sent.</summary>
public sealed class TravelInterruptionTests : IDisposable
{
    private const int Ranger = 2, LongestWay = 150; // seconds

    /// <summary>Where the Thirst lives.</summary>
    private const string Hollow = "5 10850 2200";

    private readonly StoryBot _life;

    public TravelInterruptionTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _life = new StoryBot(Ranger, StoryBot.Account);
    }

    private static bool IsLoading => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap);

    [Fact]
    public void Whoever_is_sent_on_while_he_arrives_gets_there()
    {
        SendOn(2);
        _life.PlayUntil(static () => IsLoading, "the next land");
        // The server thinks better of it before the land is there.
        SendOn(4);
        _life.PlayUntil(static () => IsLoading && Global.Data is { WaitingForMapChange: false, GameScene.MapCode: 4 }, "another land");
        // And once more when it is, behind the picture that still covers it.
        SendOn(3);
        _life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene is { MapCode: 3, Leader: not null }, "the last land");
        Assert.Empty(_life.Problems);
    }

    /// <summary>Before that nobody strikes him; but the server waits no longer than it must.</summary>
    [Fact]
    public void Whoever_arrives_sees_all_who_are_near_from_the_first_picture_on()
    {
        const int packLeader = 107;
        StoryBot.SendGmCommand("-moveto 3 3750 5550");
        _life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene is { MapCode: 3 }, "the forest");
        var foes = ObjectsManager.SpriteList.Values.Where(static sprite => sprite.SpriteType == GSpriteTypes.Monster).ToList();
        Assert.Contains(foes, static foe => foe.ExtensionID == packLeader);
        Assert.All(foes, static foe => Assert.True(foe.Load3DResOK, $"{foe.MonsterName} has no body yet"));
        var life = Global.Data.roleData!.LifeV;
        var arrived = _life.Seconds;
        _life.PlayUntil(() => Global.Data.roleData!.LifeV < life, "the leader of the pack");
        Assert.True(_life.Seconds < arrived + 6, "he was spared for long");
    }

    /// <summary>Usually one looks around for them every few frames, and the small map rests while it is covered.</summary>
    [Fact]
    public void Whoever_comes_to_town_finds_the_villagers_there_and_the_town_on_his_map()
    {
        const int town = 1, forest = 3;
        for (var i = 0; i < 5; i++)
        {
            _life.TeleportTo(forest);
            _life.TeleportTo(town);
            Assert.Contains(ObjectsManager.SpriteList.Values, static sprite => sprite is { SpriteType: GSpriteTypes.NPC, Load3DResOK: true });
            Assert.Equal("Dawnmere", Assert.Single(World.FindAll<Minimap>()).MapName.text);
        }
    }

    /// <summary>The name of the last one had not been read yet, nor what there was to see before its gate.</summary>
    [Fact]
    public void Whoever_goes_on_at_once_reads_only_where_he_is()
    {
        Shows("Dawnmere");
        _life.TeleportTo(3);
        Shows("Whispering Forest");
        _life.TeleportTo(1);
        Shows("Dawnmere");
        _life.PlayUntil(static () => !BannerQueue.IsBusy, "the end of it");
        BannerQueue.ShowTextHere(BannerQueue.Rank.Story, "The bell is warm.");
        Shows("The bell is warm.");
        _life.TeleportTo(3);
        Shows("Whispering Forest");

        void Shows(string land)
        {
            string? words = null;
            _life.PlayUntil(() => (words = World.FindAll<BannerQueue>()
                .SingleOrDefault(static line => line.Content.Host.ActiveInHierarchy && line.Content.alpha > 0)?.Text.text) != null, "the name of the land");
            Assert.Equal(land, words);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_connection_that_breaks_while_a_land_appears_is_mended(bool isEarly)
    {
        StoryBot.SendGmCommand("-moveto 3 4000 4000");
        _life.PlayUntil(() => IsLoading && Global.Data.WaitingForMapChange == isEarly, "the next land");
        GameInstance.Game.PingTimeOut();
        _life.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "the box that tells of it");
        _life.PlayUntil(static () => StoryBot.IsInWorld, "the world again");
        Assert.Equal(3, Global.Data.GameScene!.MapCode);
        _life.PlayUntil(static () => ObjectsManager.SpriteList.Count > 1, "others");
    }

    [Fact]
    public void After_a_lost_connection_the_hero_fights_on_by_himself()
    {
        Global.Data.GameScene!.StartAutoFight(-1, true);
        _life.PlayUntil(Global.IsAutoFighting, "a fight");
        for (var end = _life.Seconds + 2; _life.Seconds < end;) _life.Step();
        GameInstance.Game.PingTimeOut();
        _life.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "the box that tells of it");
        _life.PlayUntil(static () => StoryBot.IsInWorld && Global.IsAutoFighting(), "the fight again");
    }

    [Fact]
    public void The_last_word_of_a_lost_connection_leads_nowhere()
    {
        GameInstance.Game.PingTimeOut();
        _life.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eReconnection), "the box that tells of it");
        SendOn(2);
        // Nor does it help to close the box.
        UIManager.Instance.CloseAllNoJudgeMap();
        _life.PlayUntil(static () => StoryBot.IsInWorld, "the world again");
        Assert.Equal(1, Global.Data.GameScene!.MapCode);
    }

    [Fact]
    public void A_realm_that_was_killed_has_the_hero_where_he_was()
    {
        _life.TeleportTo(2);
        var place = Global.Data.GameScene!.Leader!.Coordinate;
        TeamState.SendOnce(TeamCmds.CreateTeam);
        for (var saved = _life.Seconds + 31; _life.Seconds < saved;) _life.Step();
        // Earned just before.
        StoryBot.SendGmCommand($"-addmoney {Global.Data.roleData!.RoleName} 1000");
        _life.PlayUntil(static () => Global.Data.roleData!.Money1 >= 1000, "his wages");
        for (var saved = _life.Seconds + 4; _life.Seconds < saved;) _life.Step();
        var coins = Global.Data.roleData.Money1;
        Assert.NotNull(TeamState.Team);
        _life.CrashRealm(3);
        _life.PlayUntil(static () => StoryBot.IsInWorld && TeamState.Team != null, "the world again, and his team");
        Assert.Equal((2, place, coins), (Global.Data.GameScene.MapCode, Global.Data.GameScene.Leader!.Coordinate, Global.Data.roleData.Money1));
    }

    /// <summary>He was asked where he wanted to wake, and his keys did nothing.</summary>
    [Fact]
    public void Who_fell_as_the_realm_did_and_lives_again_is_not_told_of_his_death()
    {
        const int forest = 3, packLeader = 107;
        _life.TeleportTo(forest);
        StoryBot.SendGmCommand($"-summon {packLeader} 4");
        _life.PlayUntil(static () => Global.Data.GameScene!.IsDead, "his fall");
        _life.CrashRealm(3);
        _life.PlayUntil(static () => StoryBot.IsInWorld, "the world again");
        for (var i = 0; i < 5; i++) _life.Step();
        Assert.Equal((false, false), (Global.Data.GameScene!.IsDead, UIManager.Instance.UIIsOpen(UIDefine.Die)));
    }

    [Fact]
    public void Whoever_is_carried_off_arrives_as_everybody_does()
    {
        const int Forest = 3, Siege = (int)SceneUIClasses.LinHaiChengZhan;
        var land = ConfigSettings.GetSettingMapVOByCode(Forest)!;
        var spoken = 0;
        var kind = land.MapType;
        land.MapType = Siege;
        // A script that fails keeps no other from its turn.
        PlayZoneFacade.ProcessEquipStrongAndBagCheck = static () => throw new InvalidOperationException("a fault");
        PlayZoneFacade.CheckDownloadHint = () => spoken++;
        try
        {
            Global.Data.GameScene!.StartAutoFight(-1, true);
            _life.PlayUntil(Global.IsAutoFighting, "a fight");
            _life.TeleportTo(Forest);
            Assert.Equal((false, (SceneUIClasses)Siege), (Global.IsAutoFighting(), Global.CurrentSceneUIClass));
            Assert.True(PreLoadManage.InitPreLoad(Global.CurrentMapSettingsLoader, Forest) > 5, "nobody who lives there was loaded before he came");
            _life.PlayUntil(() => spoken > 0, "the scripts that come after the failing one");
        }
        finally
        {
            land.MapType = kind;
            PreLoadManage.UnLoad();
            PlayZoneFacade.ProcessEquipStrongAndBagCheck = null;
            PlayZoneFacade.CheckDownloadHint = null;
        }
    }

    [Fact]
    public void Ten_minutes_without_a_look_at_the_window_change_nothing()
    {
        var place = Global.Data.GameScene!.Leader!.Coordinate;
        // The window may be minimised, or the whole machine asleep.
        for (var i = 0; i < 600; i++) _life.Step(1);
        Assert.True(StoryBot.IsInWorld);
        _life.Step(600);
        _life.PlayUntil(static () => StoryBot.IsInWorld, "the world again");
        Assert.Equal(place, Global.Data.GameScene.Leader!.Coordinate);
    }

    /// <summary>The chat tells of it to whoever comes while it burns.</summary>
    [Fact]
    public void A_word_leads_to_the_light_of_the_evening()
    {
        const int Light = 1;
        MeetFirstVillager();
        Assert.Contains($"TargetUI_{Light}", FunctionWordManager.ParseHTMLText(Light, null, 0, 0, []));
        // Before and after, its line may still stand in the chat, and nothing burns there.
        Click();
        Assert.Null(Global.Data.AutoTravel.Legs);
        _life.AdvanceClock(TimeSpan.FromHours(6.5).TotalSeconds);
        Click();
        BonfirePart? panel = null;
        _life.PlayUntil(() => UIManager.Instance.TryGetUI(out panel) && panel!.Info.Host.ActiveInHierarchy, "the panel of the light");
        _life.PlayUntil(static () => SceneObject.Find("scene/chengzhujian_01/ChengZhuZhiRen_Doing(Clone)") != null, "the light");
        panel!.DoneBtn.Press();
        // Whoever crosses the square again has seen it.
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 1450), ArrivalAction.None);
        _life.PlayUntil(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMoBaiKaoHuo), "the end of the light");
        ConfigFunctionWord.CallFunWord(Light);
        _life.PlayUntil(() => UIManager.Instance.TryGetUI(out panel), "the light again");
        _life.Step();
        Assert.False(panel!.Info.Host.ActiveSelf);
        panel.LampBtn.Press();
        _life.Step();
        Assert.True(panel.Info.Host.ActiveSelf);
        // It stays while the player chooses another language, and so does the word of where the hero goes.
        Global.Data.GameScene.AutoFindRoad(2, new Point(3250, 1450), ArrivalAction.None);
        RouteHintPart? way = null;
        _life.PlayUntil(() => UIManager.Instance.TryGetUI(out way), "the word of his way");
        var language = Global.Language;
        Global.Language = "zh";
        _life.Step();
        var words = (panel.Info.Title.text, way!.GoalText.text);
        Global.Language = language;
        Assert.Equal(("晚灯", "前往金穗草原"), words);

        static void Click()
        {
            var word = new SceneObject("word");
            word.AddComponent<RichTextLinkText>().linkText = $"TargetUI_{Light}";
            UIEventCenter.Instance.Execute(EventType.Chat_HtmlLink, word, new List<GoodsData>());
            UITools.Destroy(word);
        }
    }

    [Fact]
    public void Whoever_stands_by_the_fountain_hears_when_its_light_begins_and_ends()
    {
        MeetFirstVillager();
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 2650), ArrivalAction.None);
        _life.PlayUntil(static () => Global.Data.GameScene.Leader!.cy > 2400, "the fountain");
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eMoBaiKaoHuo));
        var begin = Global.GetCorrectDateTime().Date.AddHours(18);
        _life.AdvanceClock((begin - Global.GetCorrectDateTime()).TotalSeconds);
        BonfirePart? panel = null;
        _life.PlayUntil(() => UIManager.Instance.TryGetUI(out panel) && panel!.Info.Host.ActiveSelf, "the panel of the light");
        // It would cover the light while that rises.
        Assert.True((Global.GetCorrectDateTime() - begin).TotalSeconds > 3);
        // Its first picture is drawn before it is updated.
        Assert.StartsWith("04:59", panel!.Info.Time.text);
        _life.PlayUntil(() => !panel!.Info.Host.ActiveSelf, "that it makes room by itself");
        _life.AdvanceClock(TimeSpan.FromHours(5).TotalSeconds);
        _life.PlayUntil(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMoBaiKaoHuo), "the end of the light");
        // The word that told of it leads nowhere any more, as for whoever came later.
        var last = ChatLog.Count - 1;
        Assert.Contains("'TargetUI_1'", ChatLog.ReadNext(ref last)!.Markup);
    }

    /// <summary>He had come into the land right beside it: that evening it was taken for seen before he was there.</summary>
    [Fact]
    public void Whoever_is_elsewhere_when_the_light_begins_reads_of_it_when_he_comes()
    {
        MeetFirstVillager();
        _life.TeleportTo(2);
        StoryBot.SendGmCommand("-moveto 1 3250 2650");
        _life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == 1, "the town");
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 1450), ArrivalAction.None);
        _life.PlayUntil(static () => Global.Data.GameScene.Leader!.cy < 1700, "the harbour road");
        _life.AdvanceClock(TimeSpan.FromHours(6).TotalSeconds);
        _life.PlayUntil(static () => SceneObject.Find("scene/chengzhujian_01/ChengZhuZhiRen_Doing(Clone)") != null, "the light");
        Global.Data.GameScene.AutoFindRoad(1, new Point(3250, 2650), ArrivalAction.None);
        _life.PlayUntil(static () => UIManager.Instance.TryGetUI<BonfirePart>(out var panel) && panel!.Info.Host.ActiveSelf, "the panel of the light");
    }

    /// <summary>Before that nothing may lie over him.</summary>
    private static void MeetFirstVillager() => Global.Data.roleData!.CompletedMainTaskID = 1001;

    /// <summary>By the light of the evening, whose window looks after itself as the home screen does.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Most_frames_of_a_hero_who_stands_make_no_garbage(bool talks)
    {
        const int Bella = 202;
        _life.AdvanceClock(TimeSpan.FromHours(7).TotalSeconds);
        StoryBot.SendGmCommand("-moveto 1 2650 3350");
        _life.PlayUntil(static () => Global.Data.GameScene!.Leader!.cx < 2700 && ObjectsManager.FindSpriteByExtensionID(Bella) != null
            && UIManager.Instance.UIIsOpen(UIDefine.eMoBaiKaoHuo), "the light");
        if (talks) NpcDialog.Open(Bella);
        for (var end = _life.Seconds + 10; _life.Seconds < end;) _life.Step(1 / 60.0);
        Assert.Equal(talks, NpcDialog.IsOpen);
        // What happens once in a while does not happen in each of three seconds.
        var garbage = new int[3];
        for (var second = 0; second < garbage.Length; second++)
            _life.Step(1, seconds =>
            {
                for (var i = 0; i < 60; i++)
                {
                    var before = GC.GetAllocatedBytesForCurrentThread();
                    GameLoop.Step(seconds / 60);
                    if (GC.GetAllocatedBytesForCurrentThread() > before) garbage[second]++;
                }
            });
        Assert.True(garbage.Min() <= 15, $"{string.Join(", ", garbage)} of 60 frames make garbage: what searches or makes texts belongs behind Pace.IsDue");
    }

    /// <summary>The first day is a Friday.</summary>
    [Fact]
    public void Foes_teach_twice_as_much_at_the_weekend()
    {
        _life.Step(2);
        Assert.False(ExperienceBar.IsDoubleToday);
        _life.AdvanceClock(TimeSpan.FromHours(12).TotalSeconds);
        _life.PlayUntil(static () => ExperienceBar.IsDoubleToday, "the weekend");
        // The next land tells it again: that is no news.
        var read = ChatLog.Count;
        _life.TeleportTo(2);
        for (var i = 0; i < 4; i++) _life.Step(1);
        while (ChatLog.ReadNext(ref read) is { } line) Assert.DoesNotContain(Global.GetLang("周末打怪，经验加倍。"), line.Markup);
    }

    /// <summary>"On the way" stood there behind the gate, where his way had ended.</summary>
    [Fact]
    public void Whoever_leaves_a_dungeon_has_arrived_behind_its_gate()
    {
        const int Belfry = 8, DryMere = 5;
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 15");
        StoryBot.SendGmCommand($"-moveto {Belfry} 2450 950");
        _life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Belfry && PlayZone.MapTransition.IsOver, "the belfry");
        DungeonStatePart.IsCleared = true;
        MapPlace.FindAll(Belfry).Find(static place => place.Kind == MapPlaceKind.Gate)!.Travel();
        _life.PlayUntil(static () => Global.Data.GameScene!.MapCode == DryMere && PlayZone.MapTransition.IsOver, "the way out");
        Assert.Null(Global.Data.AutoTravel.Legs);
    }

    /// <summary>On foot, through all lands; a scroll shortens the last one.</summary>
    [Fact]
    public void Every_way_ends_with_the_talk_that_it_was_for()
    {
        const int Scroll = 30801001, Ferryman = 205, Mere = 6;
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 15");
        StoryBot.SendGmCommand($"-additem {Global.Data.RoleName} {Scroll} 2");
        _life.PlayUntil(static () => Global.Data.roleData!.Level == 15 && Global.GetTotalGoodsCount(Scroll) == 2, "strength");
        // Nobody sails before the lake is back, neither by himself nor by the scroll.
        Assert.False(Global.Data.GameScene!.AutoFindRoad(Mere, Global.GetNPCPointByID(Mere, 216), ArrivalAction.TalkTo(216)));
        GameInstance.Game.SpriteGotToMapContinue(Mere);
        StoryBot.SendGmCommand($"-quest {Global.Data.RoleName} 1067");
        Assert.False(Boat.IsShow);
        _life.PlayUntil(static () => Global.Data.roleData!.CompletedMainTaskID == 1066, "the lake");
        Assert.Equal((1, true), (Global.Data.GameScene.MapCode, Boat.IsShow));
        foreach (var villager in new[] { 208, 209, 213, 216, 214 }) Visit(villager, isHasty: false);
        Visit(Ferryman, isHasty: true);
        Assert.Equal(1, Global.GetTotalGoodsCount(Scroll));

        void Visit(int villager, bool isHasty)
        {
            NpcDialog.Close();
            var land = ConfigNPCs.GetNPCVOByID(villager)!.MapCode;
            Assert.True(Global.Data.GameScene!.AutoFindRoad(land, Global.GetNPCPointByID(land, villager), ArrivalAction.TalkTo(villager)));
            _life.Step();
            if (isHasty) ((RouteHintPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eAutoFindRoadHint)!).TeleportBtn.Press();
            for (var end = _life.Seconds + LongestWay; UIManager.Instance.AllPanels.OfType<NpcWindow>().SingleOrDefault()?.Npc.ID != villager; _life.Step())
                Assert.True(_life.Seconds < end, $"to {villager}: {_life}");
        }
    }

    /// <summary>By a click on another quest, or on somebody on the map.</summary>
    [Fact]
    public void Who_is_sent_elsewhere_on_his_way_turns_without_a_stop()
    {
        const int Grocer = 202, Smith = 203, Apothecary = 204;
        QuestLog.VisitNpc(Grocer);
        Runs();
        QuestLog.VisitNpc(Smith);
        Runs();
        MapPlace.FindAll(1).Find(static place => place is { Kind: MapPlaceKind.Npc, ID: Apothecary })!.Travel();
        Runs();

        void Runs()
        {
            for (var i = 0; i < 10; i++)
            {
                _life.Step();
                Assert.Equal(GActions.Run, Global.Data.GameScene!.Leader!.Action);
            }
        }
    }

    /// <summary>It is pressed in a gate, and nothing comes of it: beyond, the way is still long.</summary>
    [Fact]
    public void A_scroll_that_was_read_too_late_can_be_read_behind_the_gate()
    {
        const int Scroll = 30801001, Town = 1, Meadow = 2, Forest = 3, Well = 7, Wolf = 104, Golem = 113;
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 15");
        StoryBot.SendGmCommand($"-additem {Global.Data.RoleName} {Scroll} 1");
        _life.PlayUntil(static () => Global.GetTotalGoodsCount(Scroll) == 1, "a scroll");
        Assert.True(Global.Data.GameScene!.AutoFindRoad(Well, Global.GetMonsterPointByID(Well, Golem, default), new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, Golem)));
        Assert.False(Global.Data.GameScene.CanTeleportAhead, "no scroll leads into a dungeon");
        _life.TeleportTo(Meadow);
        Global.Data.GameScene!.AutoFindRoad(Forest, Global.GetMonsterPointByID(Forest, Wolf, default), new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, Wolf));
        _life.PlayUntil(static () => Global.Data.AutoTravel.Pause == TravelPause.MapChange, "a gate");
        Global.Data.GameScene!.TeleportAhead();
        _life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Town, "the town");
        Global.Data.GameScene!.TeleportAhead();
        _life.PlayUntil(static () => Global.GetTotalGoodsCount(Scroll) == 0 && StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == Forest, "the forest");
    }

    /// <summary>The picture to which the story leads.</summary>
    [Fact]
    public void Whoever_comes_to_the_end_of_the_jetty_looks_over_the_lake()
    {
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 25");
        StoryBot.SendGmCommand("-moveto 6 6450 6650");
        _life.PlayUntil(static () => StoryBot.IsInWorld && Global.Data.GameScene!.MapCode == 6, "the jetty");
        // It waits for whoever reads the map on his way, until he has closed it.
        UIManager.Instance.OpenUI(UIDefine.eWorldNavigationPart);
        Global.Data.GameScene!.AutoFindRoad(6, new Point(6450, 6050), ArrivalAction.None);
        _life.PlayUntil(static () => Global.Data is { AutoTravel.Legs: null, GameScene.Leader.Action: GActions.Stand }, "the end of the way");
        for (var end = _life.Seconds + 2; _life.Seconds < end; _life.Step()) Assert.False(UIManager.Instance.HidesPanels);
        Input.FeedKey(Key.M, true);
        _life.Step();
        Input.FeedKey(Key.M, false);
        _life.PlayUntil(static () => Global.MainCamera!.Transform.Forward.Y > -0.2f, "the view");
        var day = Atmosphere.Sky;
        Assert.True(UIManager.Instance.HidesPanels);
        _life.PlayUntil(static () => Global.MainCamera!.Transform.Forward.Y < -0.6f, "its end");
        Assert.False(UIManager.Instance.HidesPanels);
        Assert.True(Atmosphere.Sky.R > day.R);
        Assert.Empty(_life.Problems);
    }

    /// <summary>A visit counts, so nobody is taken who has only been led there, from whatever side, or who puts a question away.</summary>
    [Fact]
    public void The_way_to_a_dungeon_ends_where_its_gate_can_be_taken()
    {
        const int mere = 5, belfry = 8;
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 15");
        foreach (var (x, y) in new[] { (9350, 5650), (9650, 7650), (8650, 6450), (10750, 6450) })
        {
            StoryBot.SendGmCommand($"-moveto {mere} {x} {y}");
            _life.PlayUntil(() => StoryBot.IsInWorld && Global.Data.GameScene is { MapCode: mere, Leader: { } leader } && leader.Coordinate == new Point(x, y), "the dry lake");
            Assert.True(MapPlace.WalkToDungeonGate(ConfigFuBen.GetFuBenVOByMapCode(belfry)!));
            _life.PlayUntil(static () => Global.Data is { AutoTravel.Legs: null, GameScene: { Leader.Action: GActions.Stand, GateAtLeader.To: belfry } }, "the ring of the gate");
            Stays();
        }
        Global.Data.roleData!.BagNum = 1;
        Global.Data.GameScene!.EnterGateAtLeader();
        MyMessageBoxPart? question = null;
        _life.PlayUntil(() => UIManager.Instance.TryGetUI(out question) && question.AcceptsClicks, "the question about a full bag");
        var beside = question!.mBackgroundSprite!.Host;
        UIEventListener.Get(beside).onClick!(beside);
        Stays();

        void Stays()
        {
            for (var end = _life.Seconds + 2; _life.Seconds < end; _life.Step()) Assert.Equal(mere, Global.Data.GameScene!.MapCode);
        }
    }

    /// <summary>Nobody walks round it either, and each is told why. Whoever is outside comes in, and a friend who may go to the lake opens it for both.</summary>
    [Fact]
    public void The_harbour_gate_stays_shut_for_whoever_may_not_go_to_the_lake()
    {
        const int Tam = 212;
        var square = new Point(3250, 1450);
        var tam = new Point(4450, 250);
        StoryBot.SendGmCommand("-moveto 1 3250 750");
        _life.PlayUntil(static () => Global.Data.GameScene!.Leader!.cy < 800, "the gate");
        _life.PlayUntil(IsToldWhy, "why it is shut");
        // Keys held against it do not lead him along the wall.
        Hold(true);
        for (var end = _life.Seconds + 3; _life.Seconds < end; _life.Step()) Assert.InRange(Scene.Leader!.cx, 3000, 3400);
        Hold(false);
        Assert.False(Scene.LeaderIsCanGo(tam));
        Scene.AutoFindRoad(1, tam, ArrivalAction.None);
        Scene.LinearMoveByRunTo(tam, 0, ExtActionTypes.EXTACTION_NONE);
        for (var end = _life.Seconds + 3; _life.Seconds < end; _life.Step()) Assert.True(Scene.Leader!.cy >= 600, "he walks through the wood");

        StoryBot.SendGmCommand($"-moveto 1 {tam.X} {tam.Y}");
        _life.PlayUntil(static () => Global.Data.GameScene!.Leader!.cy < 400 && !IsToldWhy(), "the boat");
        Assert.True(Scene.AutoFindRoad(1, square, ArrivalAction.None));
        _life.PlayUntil(static () => IsToldWhy() || Global.Data.GameScene!.Leader!.cy > 1000, "the way in");
        Assert.False(IsToldWhy());
        Assert.False(Scene.LeaderIsCanGo(tam));
        // The map names him all the same.
        MapPlace.FindAll(1).Find(static place => place is { Kind: MapPlaceKind.Npc, ID: Tam })!.Travel();
        _life.PlayUntil(IsToldWhy, "why he cannot go to Tam");

        using (var bert = new TestPlayer(_life.Realm.Address))
        {
            bert.LogIn("bert", "secret");
            bert.EnterWithNewRole("Bert");
            StoryBot.SendGmCommand("-setlev Bert 10");
            _life.PlayUntil(static () => ObjectsManager.SpriteList.Values.Any(static other => other is { SpriteType: GSpriteTypes.Other, VLevel: 10 }), "Bert");
            Assert.False(Scene.LeaderIsCanGo(tam));
            Assert.Equal("close", Wings());
            bert.Client.Send((int)TCPGameServerCmds.CMD_SPR_MOVE, DataHelper.ObjectToBytes(new SpriteMoveData(bert.RoleID, 1, 2, 0, 0, 0, 0, 0, 0, [32, 14, 32, 7])));
            _life.PlayUntil(() => Scene.LeaderIsCanGo(tam), "that Bert opens it");
            Assert.Equal("open", Wings());
        }
        _life.PlayUntil(() => !Scene.LeaderIsCanGo(tam), "that it shuts behind him");
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 10");
        _life.PlayUntil(() => Scene.LeaderIsCanGo(tam), "the age for it");
        Assert.Empty(_life.Problems);

        static string? Wings() => SceneObject.Find("harbour gate")?.GetComponent<ClipPlayer>()?.Current?.Name;

        static bool IsToldWhy() => World.FindAll<UILabel>().Any(static label => label.text.Contains("From level 10"));

        static void Hold(bool isDown)
        {
            Input.FeedKey(Key.S, isDown);
            Input.FeedKey(Key.D, isDown);
        }
    }

    private static GScene Scene => Global.Data.GameScene!;

    private static GTeleport Boat => Global.CurrentMapData!.CurretMapTeleport[13];

    /// <summary>Whatever opens meanwhile, the scene waits, and the way out lies over the film.</summary>
    [Fact]
    public void A_film_plays_once_and_can_be_skipped()
    {
        var panels = UIManager.Instance;
        var name = Global.Data.roleData!.RoleName;
        StoryBot.SendGmCommand($"-setlev {name} 15");
        StoryBot.SendGmCommand($"-moveto {Hollow}");
        _life.PlayUntil(() => panels.UIIsOpen(UIDefine.SkipPart) && Global.MainCamera is { Enabled: false }, "the film");
        panels.OpenUI(UIDefine.eBackPack);
        _life.Step();
        Assert.Equal((false, true), (Global.MainCamera!.Enabled, Global.UICamera!.Enabled));
        panels.TryGetUI<SkipPart>(out var film);
        film!.SkipBtn.Press();
        _life.PlayUntil(() => !panels.UIIsOpen(UIDefine.SkipPart) && Global.MainCamera.Enabled, "the end");
        StoryBot.SendGmCommand("-moveto 5 4000 4000");
        _life.PlayUntil(static () => Global.Data.GameScene!.Leader!.cx < 5000, "the way out");
        StoryBot.SendGmCommand($"-moveto {Hollow}");
        _life.PlayUntil(static () => Global.Data.GameScene!.Leader!.cx > 10000, "the way back");
        for (var end = _life.Seconds + 3; _life.Seconds < end; _life.Step()) Assert.False(panels.UIIsOpen(UIDefine.SkipPart));
        Assert.Empty(_life.Problems);
    }

    /// <summary>As he logged out the server heard that its film was over, and he never saw the rest.</summary>
    [Fact]
    public void Whoever_logs_out_in_a_film_sees_it_when_he_is_back()
    {
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 15");
        StoryBot.SendGmCommand($"-moveto {Hollow}");
        WatchIt();
        _life.LogInAgain();
        WatchIt();
        Assert.Empty(_life.Problems);

        void WatchIt() => _life.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.SkipPart), "the film");
    }

    /// <summary>Nobody may drink while it plays. He took what he was refused for drunk, and stood before the boss for five seconds without a potion.</summary>
    [Fact]
    public void Who_comes_wounded_into_a_film_drinks_right_after_it()
    {
        const int potion = 1005;
        var panels = UIManager.Instance;
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 15");
        StoryBot.SendGmCommand($"-additem {role.RoleName} {potion} 9");
        StoryBot.SendGmCommand($"-moveto {Hollow}");
        // Nothing hurts before it: he would drink then.
        _life.PlayUntil(() => Fights() && panels.UIIsOpen(UIDefine.SkipPart), "the film");
        for (var end = _life.Seconds + 2; _life.Seconds < end; _life.Step()) IsHurt();
        Assert.Equal(9, Global.GetTotalGoodsCount(potion));
        panels.TryGetUI<SkipPart>(out var film);
        film!.SkipBtn.Press();
        _life.PlayUntil(() => IsHurt() && !panels.UIIsOpen(UIDefine.SkipPart), "the end");
        var over = _life.Seconds;
        _life.PlayUntil(() => IsHurt() && Global.GetTotalGoodsCount(potion) < 9, "the potion");
        Assert.InRange(_life.Seconds - over, 0, 2);

        bool IsHurt()
        {
            role = Global.Data.roleData!;
            role.LifeV = role.MaxLifeV / 5;
            return Fights();
        }

        static bool Fights()
        {
            if (StoryBot.IsInWorld && !Global.IsAutoFighting()) Scene.StartAutoFight(-1, true);
            return true;
        }
    }

    public void Dispose() => _life.Dispose();

    private static void SendOn(int land) => NotificationCenter.Instance.Post(
        new SVSocketConnectEventArgs { CmdID = (int)TCPGameServerCmds.CMD_SPR_MAPCHANGE, objectData = new SCMapChange(Global.Data.RoleID, -1, land, 4050, 4050, 0, 0) });
}
