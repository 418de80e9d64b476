using System.Diagnostics;
using System.Numerics;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Guides;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.News;
using Dawnmere.Scripts.Occasions;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Talks;
using Dawnmere.Scripts.Windows;
using KyAudio;
using Xunit;
using Atlas = Dawnmere.Realms.World.Atlas;
using Goal = Dawnmere.Realms.World.Goal;
using Land = Dawnmere.Realms.World.Land;
using Place = Dawnmere.Realms.World.Place;

namespace Dawnmere.Builder.Tests;

/// <summary>Quests, talks and hints lead the player.</summary>
public sealed class GuideTests(GamePackage package) : HomeScreen(package)
{
    private const int Wolf = 104, Left = 0, Right = 1;

    [Fact]
    public void The_hero_s_picture_rides_when_he_does_and_is_nobody_who_stands_in_the_land()
    {
        LogIn("anna");
        var (role, others) = (Global.Data.roleData!, SpritesThere());
        role.GoodsDataList!.Add(new GoodsData { Id = -1, GoodsID = 6202, GCount = 1, Using = 1 });
        Press(Key.C);
        var stage = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eCharactor)!.GetObj().GetComponentInChildren<Figure>()!.Stage;
        Until(() => stage.Target != null);
        var walker = stage.Target!;
        role.HorseDbID = 6003;
        Until(() => stage.Target is { } target && target != walker && EngineUtils.FindGameObjectByName(target, "zuoqi") != null);
        // His companion hovers beside the mount, whichever of them comes first, and behind the saddle: before it is the mount's head.
        Until(() => stage.Host.GetComponentInChildren<ShouHuChongController>() != null);
        var (flame, saddle) = (stage.Host.GetComponentInChildren<ShouHuChongController>()!.Transform, EngineUtils.FindGameObjectByName(stage.Target, "zuoqi")!.Transform);
        Assert.Equal(stage.Transform, flame.Parent);
        Assert.True(Vector3.Dot(flame.Position - saddle.Position, stage.Target!.Transform.Forward) < 0);
        Assert.Equal(others, SpritesThere());
        Assert.Empty(_said);

        static int SpritesThere()
        {
            var count = 0;
            for (var all = ObjectsManager.GetSpriteEnumerator(); all.MoveNext();)
                if (all.Current.Value.SpriteType == GSpriteTypes.Other) count++;
            return count;
        }
    }

    [Fact]
    public void The_hero_s_picture_glows_as_he_does()
    {
        const int Armour = 3002, Helmet = 3012, Gloves = 3022, Horse = 6002;
        LogIn("bert");
        Order($"setlev {Global.Data.RoleName} 15");
        foreach (var goods in new[] { Armour, Helmet, Gloves, Horse }) Order($"additem {Global.Data.RoleName} {goods} 1");
        Until(static () => GoodsKind.Find(Horse) != null);
        Press(Key.C);
        var stage = Wait<HeroPart>().Figure.Stage;
        foreach (var goods in new[] { Armour, Helmet, Gloves }) Assert.True(GoodsKind.Use(goods));
        Until(() => Glow() != null);
        // It lies on the ground when he rides, too.
        Press(Key.H);
        Until(() => EngineUtils.FindGameObjectByName(stage.Host, "zuoqi") != null && Glow() is { } glow && MathF.Abs(glow.Transform.Position.Y - stage.Transform.Position.Y) < 0.1f);
        GoodsKind.Do(GoodsKind.WornAt(GoodsKind.Gloves)!, ConfigGoods.GetGoodsXmlNodeByID(Gloves)!);
        Until(() => Glow() == null);

        SceneObject? Glow() => EngineUtils.FindGameObjectByName(stage.Host, "guang_lv(Clone)");
    }

    /// <summary>It may show him in the body that lay there.</summary>
    [Fact]
    public void The_hero_s_picture_is_as_large_after_a_defeat_as_before()
    {
        LogIn("anna");
        var before = Look();
        var (leader, fallen) = (Global.Data.GameScene!.Leader!, BodyOf(Global.Data.GameScene.Leader!)!);
        fallen.Play("M_T_Die", 1);
        fallen.Evaluate(0);
        leader.LoadRoleRes();
        Until(() => BodyOf(leader) is { } risen && risen != fallen);
        Assert.Equal(before, Look());

        Vector3 Look()
        {
            Press(Key.C);
            var stage = Wait<HeroPart>().Figure.Stage;
            Until(() => stage.Target != null && EngineUtils.FindGameObjectByName(stage.Target, "sword(Clone)") != null);
            var place = World.FindAll<Camera>().Single(static camera => camera.Host.Name == "Portrait").Transform.Position - stage.Transform.Position;
            Press(Key.C);
            return new(0, MathF.Round(place.Y, 2), MathF.Round(place.Z, 2));
        }
    }

    [Fact]
    public void However_much_there_is_to_do_the_story_stands_first_and_the_newest_below_it()
    {
        LogIn("anna");
        (Global.Data.roleData!.TaskDataList ??= []).AddRange(new[] { 1101, 1116, 1106 }.Select(static (id, day) => new TaskData { DoingTaskID = id, AddDateTime = day / 2 }));
        var list = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<QuestList>()!;
        Until(() => list.Rows.TrueForAll(static row => row.Host.ActiveSelf));
        Assert.Equal(["Help Wanted", "A Bet", "Found"], list.Rows.Select(static row => row.Title.text));

        // Whoever goes to the oldest of them from the window sees there how far he is.
        Press(Key.L);
        var window = Wait<QuestPart>();
        Until(() => Card("Whose Key?") != null);
        Card("Whose Key?")!.Button.Press();
        Step(2);
        window.GoBtn.Press();
        Until(() => list.Rows[1].Title.text == "Whose Key?");
        Assert.Equal(["Help Wanted", "Whose Key?", "A Bet"], list.Rows.Select(static row => row.Title.text));

        QuestCard? Card(string title) => window.Cards.Host.GetComponentsInChildren<QuestCard>().FirstOrDefault(card => card.Title.text == title);
    }

    /// <summary>What is said of a gate has to fit on the screen, also when every errand lies behind it.</summary>
    [Fact]
    public void Of_many_quests_in_one_place_the_first_are_named_and_the_others_counted()
    {
        LogIn("anna");
        var marks = ConfigTasks.TaskXmlNodeDict.Values.Where(static row => row.TaskClass == 1).Select(static row => new Waymark(new Quest(row, new TaskData { DoingTaskID = row.ID }), new Point(0, 0), 1, "!")).ToList();
        Assert.DoesNotContain("More quests", Waymark.Tell(marks.Take(4)));
        var words = Waymark.Tell(marks);
        Assert.Contains($"More quests: {marks.Count - 4}", words);
        Assert.InRange(words.Count(static letter => letter == '\n'), 4, 16);
    }

    [Fact]
    public void After_the_story_a_better_grade_is_the_aim_and_the_guard_has_seen_the_lake()
    {
        LogIn("anna");
        var guard = ConfigNPCs.GetNPCVOByID(205)!;
        Assert.Equal("Harbour Gate: all quiet. No lake.", Global.GetLang(guard.Words));
        (Global.Data.roleData!.Level, Global.Data.roleData.CompletedMainTaskID, Global.Data.roleData.TaskDataList) = (15, 1070, [new TaskData { DoingTaskID = 1110 }]);
        var list = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<QuestList>()!;
        Until(() => list.Rows[1].Title.text == "The West Road");
        Assert.Equal(("The Sunken Belfry", "Harbour Gate: all quiet. One lake."), (list.Rows[0].Title.text, Global.GetLang(guard.Words)));
    }

    /// <summary>He was led to a gate that did not let him in.</summary>
    [Fact]
    public void Who_has_been_in_a_dungeon_too_often_today_is_led_to_another_one_or_hears_when_it_opens()
    {
        const int Well = 7, Belfry = 8, All = 10;
        LogIn("anna");
        var role = Global.Data.roleData!;
        (role.Level, role.CompletedMainTaskID, role.TaskDataList, role.FuBenDataDict) = (15, 1070, [], []);
        var row = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<QuestList>()!.Rows[0];
        Until(() => row.Title.text == "The Sunken Belfry");
        var today = (int)(Global.GetCorrectLocalTime() / 86_400_000);
        role.FuBenDataDict[Belfry] = new FuBenData { FuBenID = Belfry, DayID = today, EnterNum = All };
        Until(() => row.Title.text == Global.GetLang(ConfigFuBen.GetFuBenNameByID(Well)));
        role.FuBenDataDict[Well] = new FuBenData { FuBenID = Well, DayID = today, EnterNum = All };
        Until(() => (row.Title.text, row.Step.text) == ("The Sunken Belfry", "Opens again tomorrow"));
        row.Button.Press();
        Assert.Null(Global.Data.Journey.Legs);
        role.FuBenDataDict[Belfry].DayID--;
        Until(() => row.Step.text != "Opens again tomorrow");
        row.Button.Press();
        Assert.NotNull(Global.Data.Journey.Legs);
    }

    /// <summary>One that leads to the wrong place stops every hero of the story.</summary>
    [Fact]
    public void Whoever_follows_the_marks_of_a_quest_comes_to_where_it_is_done()
    {
        LogIn("anna");
        Global.Data.roleData!.Level = 15;
        var atlas = Atlas.Read(PathUtils.SteamingAssetsBundlePath("realm.awb"));
        foreach (var quest in atlas.Quests.Values)
        {
            var marked = new Quest(ConfigTasks.GetTaskXmlNodeByID(quest.ID)!, new TaskData { DoingTaskID = quest.ID });
            Check(marked, quest.First);
            marked.Task!.DoingTaskVal1 = quest.First.Count;
            Check(marked, quest.Second);
            marked.Task.DoingTaskVal2 = quest.Second.Count;
            Assert.True(marked.IsDone, $"the quest {quest.ID} seems to ask for more");
            Check(marked, new Goal(Goal.Talk, quest.Ender, 1, 0, default, 0));
        }

        // No quest has all pairs of goals yet. A place is on the map of the other one.
        var goals = new[] { Goal.Defeat, Goal.Bring, Goal.Light, Goal.Find, Goal.Talk }.Select(kind => atlas.Quests.Values.First(quest => quest.First.Kind == kind).First).ToList();
        foreach (var first in goals.Where(static goal => goal.Kind != Goal.Talk))
            foreach (var second in goals.Where(goal => goal.Kind != Goal.Find || first.Kind != Goal.Find).Select(goal => goal.Kind == Goal.Find ? goal with { Map = first.Map } : goal))
            {
                var row = ConfigTasks.TaskXmlNodeDict[-1] = new TaskVO
                {
                    ID = -1,
                    DestNPC = 201,
                    TargetType1 = first.Kind,
                    TargetNPC1 = first.About,
                    TargetNum1 = first.Count,
                    TargetMapCode1 = first.Map,
                    TargetPos1 = PlaceOf(first),
                    TargetType2 = second.Kind,
                    TargetNPC2 = second.About,
                    TargetNum2 = second.Count,
                    TargetMapCode2 = second.Map,
                    TargetPos2 = PlaceOf(second),
                };
                Check(new Quest(row, new TaskData { DoingTaskID = -1, DoingTaskVal1 = first.Count }), second);
            }
        ConfigTasks.TaskXmlNodeDict.Remove(-1);

        static string PlaceOf(Goal goal) => goal.Kind == Goal.Find ? $"{goal.At.X},{goal.At.Y}" : "";

        void Check(Quest quest, Goal goal)
        {
            var mark = QuestGoal.Of(quest);
            Assert.True(goal.Count == 0 || mark != null && IsThere(goal, atlas.Lands[mark.Map], new Place(mark.At.X, mark.At.Y)), $"the quest {quest.Row.ID} leads to {mark}, not to {goal}");
        }

        static bool IsThere(Goal goal, Land land, Place place) => goal.Kind switch
        {
            Goal.Find => land.Code == goal.Map && place.To(goal.At) <= goal.From,
            Goal.Talk or Goal.Light => land.Villagers.Exists(one => one.ID == goal.About && place.To(one.At) <= Errand.ArmsLength),
            _ => land.Spawns.Exists(spawn => spawn.Kind == goal.About && place.To(spawn.At) <= spawn.Radius),
        };
    }

    [Fact]
    public void A_click_on_a_quest_follows_its_next_step_though_the_row_shows_the_last_one()
    {
        LogIn("anna");
        var row = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<QuestList>()!.Rows[0];
        Until(() => row.Host.ActiveSelf);
        (Global.Data.roleData!.TaskDataList ??= []).Add(new TaskData { DoingTaskID = 1001 });
        row.Button.Press();
        Assert.Equal(202, Global.Data.Journey.Errand.Whom);
    }

    [Fact]
    public void Whoever_fights_for_a_quest_by_himself_fights_on_when_he_is_sent_there_again()
    {
        const int slimes = 1005, slime = 101;
        LogIn("bert");
        Order("moveto 2 3300 3600");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null });
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = slimes }];
        var scene = Global.Data.GameScene!;
        foreach (var (kind, goesOn) in new[] { (-1, false), (slime, true) })
        {
            scene.StartAutoFight(kind, false);
            Assert.Equal(kind, scene.Fight.Ongoing);
            QuestBook.Follow(slimes);
            Assert.Equal((goesOn, goesOn), (scene.Fight.Ongoing == slime, Global.Data.Journey.Legs == null));
        }
    }

    /// <summary>On the way from the farm the slimes come into sight where the chat lies: a click has to reach them.</summary>
    [Fact]
    public void A_beginner_sees_the_first_foe_to_whom_his_quest_leads_him()
    {
        const int slimes = 1005;
        LogIn("bert");
        Order("moveto 2 4100 4400");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null });
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = slimes }];
        QuestBook.Follow(slimes);
        Until(static () => FirstHunts.Waits);
        Step(60);
        Assert.Null(UIPointer.ObjectAt(Global.MainCamera!.WorldToScreen(Global.Data.GameScene!.SelectedSprite!.CurrTrans!.Position).AsVector2()));
    }

    /// <summary>He has stepped aside by a click, or has something at his heels: on his first hunts he stood there to be told how to strike, and each fresh foe called one more.</summary>
    [Fact]
    public void Who_is_in_the_middle_of_a_hunt_and_is_sent_there_again_fights_on_with_the_same_foe()
    {
        const int slimes = 1005, slime = 101;
        LogIn("bert");
        Order("moveto 2 1600 2600");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null } && Near().Count > 2);
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = slimes }];
        var (scene, foe) = (Global.Data.GameScene!, Near()[2]);
        scene.Leader!.FightState = 1;
        foe.VLife--;
        QuestBook.Follow(slimes);
        Until(() => scene.Fight.Ongoing == slime);
        Assert.Equal(foe, scene.SelectedSprite);

        static List<GSprite> Near() => [.. ObjectsManager.SpriteList.Values.Where(static one => one.ExtensionID == slime && Global.GetTwoPointDistance(one.Coordinate, Global.Data.GameScene!.Leader!.Coordinate) < 900)
            .OrderBy(static one => Global.GetTwoPointDistance(one.Coordinate, Global.Data.GameScene!.Leader!.Coordinate))];
    }

    /// <summary>Each click on his quest ended his defence: he stood before the boarlets while the golden one bit him.</summary>
    [Fact]
    public void Who_is_bitten_by_somebody_else_and_is_sent_to_his_first_hunt_strikes_back()
    {
        const int boarlets = 1009, golden = 126;
        LogIn("bert");
        Order("moveto 2 4250 2750");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null } && ObjectsManager.FindSpriteByExtensionID(golden) != null);
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = boarlets }];
        var scene = Global.Data.GameScene!;
        scene.Leader!.FightState = 1;
        scene.Targets.Attacker = ObjectsManager.FindSpriteByExtensionID(golden);
        QuestBook.Follow(boarlets);
        Assert.False(scene.Defence.IsOn);
        Until(() => scene.Defence.IsOn);
    }

    /// <summary>The dark lamp has gone when the answer comes; a quest for a place is about nobody, too.</summary>
    [Fact]
    public void Whoever_has_lit_a_lamp_stays_there()
    {
        LogIn("anna");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = 1116 }];
        QuestBook.GoOnGathering(0);
        Assert.Null(Global.Data.Journey.Legs);
    }

    [Fact]
    public void A_lamp_that_is_lit_burns_at_once_and_is_never_gone()
    {
        const int Lamp = 301, Lit = 1002;
        LogIn("bert");
        Order("moveto 1 2850 3850");
        Until(static () => There() is { BodyObject: not null });
        var npc = Global.CurrentMapData!.CurrMapNpcs[Lamp];
        foreach (var done in new[] { 0, Lit })
        {
            Global.Data.roleData!.CompletedMainTaskID = done;
            NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_DELNPC, new SVSocketConnectEventArgs { SVFields = [$"{Lamp}"] });
            NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_NEWNPC, new SVSocketConnectEventArgs { objectData = npc });
            Assert.Equal((true, done == Lit), (There()?.BodyObject.Exists(), There()?.IsGatherStateModel));
        }

        static GSprite? There() => ObjectsManager.FindSprite(GScene.FirstNpc + Lamp);
    }

    /// <summary>A friend has taken the last one near. Whoever turns to something else meanwhile, or is stopped on the last steps, is not called back.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("turns away")]
    [InlineData("is stopped")]
    [InlineData("is another one now")]
    public void Where_nothing_is_left_to_gather_the_hero_takes_what_grows_next(string what)
    {
        const int Drop = 510, Drops = 1010;
        LogIn("bert");
        Order("moveto 2 2050 4550");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = Drops, DoingTaskVal1 = 1, DoingTaskVal2 = 2 }];
        Until(static () => Global.Data.GameScene!.MapCode == 2 && There().Count == 5);
        There().ForEach(static drop => Global.Data.GameScene!.ServerRoleLeave(drop));
        QuestBook.Follow(Drops);
        var scene = Global.Data.GameScene!;
        if (what == "is stopped")
        {
            Until(() => Global.Data.Journey.Goal is { } goal && Global.InCircle(goal.ToPos, scene.Leader!.Coordinate, 400));
            Wait<RouteHintPart>().StopBtn.Press();
        }
        // A second click changes nothing.
        else
            for (var click = 0; click < 2; click++)
            {
                Until(static () => Global.Data.Journey.Legs == null);
                QuestBook.Follow(Drops);
            }
        Until(static () => Global.Data.Journey.Legs == null);
        Step(60);
        if (what == "is another one now") QuestBook.Forget();
        if (what == "turns away") Assert.True(scene.LinearMove(scene.Leader!, new Point(scene.Leader!.cx - 200, scene.Leader.cy), GActions.Run));
        Step(60);
        Order($"summon {Drop} 1");
        Until(static () => There().Count > 0);
        for (var end = GameTime.RealTime + 1; GameTime.RealTime < end && !IsAtWork();) Step();
        Assert.Equal(what == "", IsAtWork());

        static bool IsAtWork() => Gathering.IsBusy || Global.Data.Journey.Errand.Action == ExtActionTypes.EXTACTION_CAIJI;
        static List<int> There() => [.. ObjectsManager.SpriteList.Values.Where(static sprite => sprite.ExtensionID == Drop).Select(static sprite => sprite.RoleID)];
    }

    /// <summary>Rowan waits for news of the geese, and has the end of the story to tell.</summary>
    [Fact]
    public void The_story_goes_before_what_lies_beside_it()
    {
        const int Rowan = 201, Geese = 1108, LastButTwo = 1068;
        LogIn("anna");
        var role = Global.Data.roleData!;
        (role.Level, role.CompletedMainTaskID, role.TaskDataList) = (25, LastButTwo - 1, [new TaskData { DoingTaskID = Geese }]);
        Assert.Equal([LastButTwo, Geese], QuestBook.Of(Rowan).Select(static quest => quest.Row.ID));
    }

    /// <summary>Whoever walks by hand has nothing else to go by.</summary>
    [Fact]
    public void Both_maps_and_the_arrow_at_his_feet_show_where_each_step_of_a_quest_leads()
    {
        LogIn("anna");
        var (role, radar) = (Global.Data.roleData!, UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<RadarMap>()!);
        // Nobody has another quest to give.
        (role.Level, role.CompletedMainTaskID) = (25, ConfigTasks.TaskXmlNodeDict.Values.Where(static row => row.TaskClass == 0).Max(static row => row.ID));
        var astray = new List<string>();
        foreach (var row in ConfigTasks.TaskXmlNodeDict.Values)
            foreach (var (first, second) in new[] { (0, 0), (row.TargetNum1, 0), (row.TargetNum1, row.TargetNum2) }.Distinct())
            {
                role.TaskDataList = [new TaskData { DoingTaskID = row.ID, DoingTaskVal1 = first, DoingTaskVal2 = second }];
                QuestBook.Follow(row.ID);
                var way = Global.Data.Journey.Legs?[0].ToPos;
                Global.Data.GameScene!.CancelAutoFindRoad(true);
                Step(8); // the maps look ten times a second
                var (marked, lead) = (MapPlace.On(role.MapCode).FindAll(static place => place.Mark.IsReady), Super.GData.LeadInfo);
                if (way is not { } goal || marked.Count != 1 || !Global.InCircle(marked[0].At, goal, 200) || !radar.Signs.First.ActiveSelf
                    || !Global.InCircle(goal, Global.Data.GameScene.Leader!.Coordinate, 700) && lead.MapCode != role.MapCode)
                    astray.Add($"{row.ID} after {first}, {second}");
            }
        Assert.Empty(astray);
    }

    /// <summary>In a dungeon its mark goes with the nearest foe, and he was led to where that one had been.</summary>
    [Fact]
    public void Who_follows_a_quest_on_the_map_gets_there_though_its_mark_has_moved_on()
    {
        const int Pour = 1007;
        LogIn("anna");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = Pour }];
        Step(8); // the maps look ten times a second
        var place = MapPlace.On(1).Find(static place => place is { Kind: MapPlaceKind.Quest, ID: Pour })!;
        (place with { At = new Point(2650, 3650) }).GoThere();
        Assert.True(Global.Data.Journey.Goal is { ToPos: var goal } && Global.InCircle(place.At, goal, 100));
    }

    /// <summary>It pointed over the water to whom one seeks, away from the bridge.</summary>
    [Fact]
    public void Whoever_walks_as_the_arrow_points_gets_there()
    {
        const int Vero = 210;
        LogIn("bert");
        Order("moveto 3 3150 3150");
        Until(static () => Global.Data.GameScene is { MapCode: 3, Leader: not null });
        var (scene, goal) = (Global.Data.GameScene!, Global.GetNPCPointByID(3, Vero));
        var turns = 0;
        for (var leader = scene.Leader!; !Global.InCircle(goal, leader.Coordinate, 500); turns++)
        {
            Assert.InRange(turns, 0, 30);
            var turn = scene.FirstTurn(goal);
            GScene.FindLinearNoObsMaxPoint(leader, turn, out var end);
            Assert.Equal((turn.X / 100, turn.Y / 100), (end.X, end.Y));
            leader.Coordinate = turn;
        }
        Assert.InRange(turns, 2, 30);
    }

    /// <summary>Whoever needs no herbs, or has enough, would only take them from others.</summary>
    [Fact]
    public void Only_what_a_quest_asks_for_is_gathered()
    {
        LogIn("anna");
        const int Herb = 501, Herbs = 1006;
        Global.Data.roleData!.TaskDataList = [];
        Assert.False(Global.IsWanted(Herb));
        var quest = new TaskData { DoingTaskID = Herbs, DoingTaskVal1 = 2 };
        Global.Data.roleData.TaskDataList.Add(quest);
        Assert.True(Global.IsWanted(Herb));
        quest.DoingTaskVal1 = 3;
        Assert.False(Global.IsWanted(Herb));
    }

    /// <summary>A click on what nobody asks for means the ground behind it.</summary>
    [Fact]
    public void Only_what_a_quest_asks_for_can_be_chosen()
    {
        const int Herb = 501, Herbs = 1006, Lamp = 403;
        LogIn("bert");
        Order("moveto 2 1250 3850");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = Herbs }];
        GSprite? herb = null;
        Until(() => (herb = Click(Herb)) is { ExtensionID: Herb, BodyObject: not null });
        var bones = herb!.BodyObject!.GetComponentInChildren<Skeleton>()!;
        Assert.Equal(-1, bones.Hidden);
        Global.Data.roleData.TaskDataList.Clear();
        Assert.Null(Click(Herb));
        Step();
        Assert.Equal("Glint", bones.Rig!.Names[bones.Hidden]);

        // Whoever stands on it can be chosen only while nobody wants it.
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_OTHER_ROLE, new SVSocketConnectEventArgs
        { objectData = new RoleDataMini { RoleID = 8, RoleName = "Mira", MapCode = 2, PosX = herb.cx, PosY = herb.cy, LifeV = 1, MaxLifeV = 1 } });
        Until(() => Click(Herb)?.RoleID == 8);
        Global.Data.roleData.TaskDataList.Add(new TaskData { DoingTaskID = Herbs });
        Assert.Equal(Herb, Click(Herb)?.ExtensionID);

        // Where a hero fell there is nobody to talk to, but somebody else may stand before the lamp.
        var hero = Global.Data.GameScene!.Leader!;
        Global.Data.roleData.TaskDataList.Clear();
        ObjectsManager.RemoveSprite(8, isDestroy: true);
        var lamp = new FakeRoleData
        {
            FakeRoleID = 9,
            FakeRoleType = (int)FakeRoleTypes.MuBei,
            ToExtensionID = Lamp,
            isFirst = 1,
            MyRoleDataMini = new RoleDataMini { RoleID = 9, RoleName = "Mira", PosX = hero.cx + 300, PosY = hero.cy, LifeV = 1, MaxLifeV = 1, MapCode = 2 },
        };
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_NEWFAKEROLE, new SVSocketConnectEventArgs { objectData = lamp });
        Until(static () => ObjectsManager.FindSprite(9)?.The3DGameObject != null);
        Step(30);
        Assert.Null(Click(Lamp));

        // The herb that was chosen first: another one may come nearer.
        GSprite? Click(int kind)
        {
            var scene = Global.Data.GameScene!;
            var thing = herb?.ExtensionID == kind ? herb
                : ObjectsManager.SpriteList.Values.Where(sprite => sprite.ExtensionID == kind && sprite.CurrTrans != null).MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, scene.Leader!.Coordinate));
            if (thing == null)
                return null;
            var at = Global.MainCamera!.WorldToScreen(thing.CurrTrans!.Position + Vector3.UnitY * 0.4f);
            scene.HitIObject(new Vector2(at.X, at.Y));
            return scene.SelectedSprite;
        }
    }

    /// <summary>A great foe strikes from its own length: where the hero had felled one, nothing told him to search it.</summary>
    [Fact]
    public void Whoever_has_felled_a_boss_can_search_it_from_where_he_stands()
    {
        LogIn("anna");
        var hero = Global.Data.GameScene!.Leader!;
        foreach (var boss in Atlas.Read(PathUtils.SteamingAssetsBundlePath("realm.awb")).Kinds.Values.Where(static kind => kind.Body > 0))
        {
            var body = new FakeRoleData
            {
                FakeRoleID = boss.ID,
                FakeRoleType = (int)FakeRoleTypes.DeadBody,
                ToExtensionID = boss.Body,
                BossID = boss.ID,
                isFirst = 1,
                MyRoleDataMini = new RoleDataMini { RoleID = boss.ID, PosX = hero.cx + boss.Reach, PosY = hero.cy, LifeV = 1, MaxLifeV = 1 },
            };
            NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_NEWFAKEROLE, new SVSocketConnectEventArgs { objectData = body });
            Assert.True(Gathering.IsAtHand(ObjectsManager.FindSprite(boss.ID)!, hero.Coordinate), $"{boss.ID}");
        }

        // A friend has the place before it, and he the next one: he reached nothing from there, and went no nearer.
        var (x, y) = (hero.cx / 100 * 100, hero.cy / 100 * 100);
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_OTHER_ROLE, new SVSocketConnectEventArgs
        { objectData = new RoleDataMini { RoleID = 8, RoleName = "Mira", MapCode = 1, PosX = x - 50, PosY = y - 50, LifeV = 1, MaxLifeV = 1 } });
        var golem = ObjectsManager.FindSprite(110)!;
        (golem.Coordinate, hero.Coordinate) = (new Point(x - 255, y - 255), new Point(x + 95, y + 95));
        Gathering.Begin(golem);
        Assert.False(Gathering.IsBusy);
        Until(static () => Gathering.IsBusy);
    }

    /// <summary>From three metres away he bent over bare ground, and the herb was gone.</summary>
    [Theory]
    [InlineData("a click")]
    [InlineData("a quest")]
    [InlineData("a quest, from afar")]
    public void Whoever_picks_something_bends_over_it(string sentBy)
    {
        const int Herb = 501, Herbs = 1006;
        LogIn("anna");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = Herbs }];
        var (hero, herb) = (Global.Data.GameScene!.Leader!, Put(9001, Herb, 2.9f));
        if (sentBy == "a click") Click(Left, herb);
        else if (sentBy == "a quest") Gathering.Begin(herb);
        else new Errand(ExtActionTypes.EXTACTION_CAIJIMonster, Herb).Do(Global.Data.GameScene!);
        Until(static () => Gathering.IsBusy);
        Assert.InRange(Global.GetTwoPointDistance(hero.Coordinate, herb.Coordinate), 50, 200);
    }

    /// <summary>A friend takes it while the hero steps up to it.</summary>
    [Fact]
    public void Whose_herb_is_taken_on_his_last_steps_goes_on_to_the_next()
    {
        const int Herb = 501, Herbs = 1006;
        LogIn("anna");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = Herbs }];
        var first = Put(9001, Herb, 2.9f);
        Put(9002, Herb, -2.5f);
        Gathering.Begin(first);
        Step(5);
        Assert.False(Gathering.IsBusy);
        Global.Data.GameScene!.ServerRoleLeave(first.RoleID);
        Until(static () => Gathering.IsBusy);
    }

    /// <summary>The fallen lie for some seconds where they stood. A click on the next foe, or on what they had, only sent the hero there.</summary>
    [Fact]
    public void Whoever_can_be_chosen_is_not_hidden_by_who_cannot()
    {
        const int Herb = 501, Ore = 4001;
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        Global.Data.roleData!.TaskDataList = [];
        var (behind, before) = (Put(9001, Wolf, 3.3f), Put(9002, Wolf, 2));
        Assert.Equal(before, Click(behind.CurrTrans!));
        before.VLife = 0;
        Assert.Equal(behind, Click(behind.CurrTrans!));
        Global.RemoveObject(before, true);
        Put(9003, Herb, 2.3f);
        Assert.Equal(behind, Click(behind.CurrTrans!));
        behind.VLife = 0;
        scene.ServerNewGoodsPack(new GoodsPackData_Protocal { autoID = 3, goodsID = Ore, toX = behind.cx, toY = behind.cy, productTicks = Global.GetCorrectLocalTime() });
        Assert.Null(Click(scene.Goods.Find(3)!.The3DGameObject!.Transform));
        Assert.Equal(3, scene.SelectedGoodsPack?.AutoID);

        GSprite? Click(Transform thing)
        {
            Step();
            scene.HitIObject(PixelOf(thing));
            return scene.SelectedSprite;
        }
    }

    /// <summary>The first one was struck as soon as the hero was free.</summary>
    [Fact]
    public void Who_is_held_can_still_choose_whom_he_strikes()
    {
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        var (near, far) = (Put(9001, Wolf, 1), Put(9002, Wolf, 4));
        foreach (var (button, foe) in new[] { (Right, near), (Right, far), (Left, near) })
        {
            Assert.Equal((foe, AutoAttack.AutoAttackMonster), (Click(button, foe), scene.Attack.Then));
            scene.ServerRoleStatusChanged(scene.Leader!.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
        }
    }

    /// <summary>Whoever clicked the foe that he fought stopped fighting, and a second click on one did nothing.</summary>
    [Fact]
    public void A_click_shows_a_foe_and_the_next_one_strikes_him()
    {
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        var (near, far) = (Put(9001, Wolf, 1), Put(9002, Wolf, 4));
        foreach (var (foe, then) in new[] { (near, AutoAttack.None), (near, AutoAttack.AutoAttackMonster), (near, AutoAttack.AutoAttackMonster) })
            Assert.Equal((foe, then), (Click(Left, foe), scene.Attack.Then));
        scene.Leader!.FightState = 1;
        Assert.Equal((far, AutoAttack.AutoAttackMonster), (Click(Left, far), scene.Attack.Then));
    }

    /// <summary>In a team the click chose him instead, and the hero struck nobody.</summary>
    [Fact]
    public void Who_strikes_means_the_foe_behind_his_friend()
    {
        const int Mira = 8;
        LogIn("anna");
        var (hero, away, foe) = (Global.Data.GameScene!.Leader!, Away(2), Put(9001, Wolf, 3.5f));
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_OTHER_ROLE, new SVSocketConnectEventArgs
        { objectData = new RoleDataMini { RoleID = Mira, RoleName = "Mira", MapCode = Global.Data.roleData!.MapCode, PosX = hero.cx + (int)away.X, PosY = hero.cy + (int)away.Z, LifeV = 1, MaxLifeV = 1 } });
        Until(static () => ObjectsManager.FindSprite(Mira)?.CurrTrans != null);
        Assert.Equal(Mira, Click(Left, foe)?.RoleID);
        Assert.Equal(foe, Click(Right, foe));
    }

    /// <summary>A mage, who stands as far away as he can, hardly heard it.</summary>
    [Fact]
    public void The_sign_of_a_trick_is_heard_wherever_one_fights()
    {
        const int HarbourMaster = 122, Stamp = 906, Far = 9;
        LogIn("anna");
        ConfigSounds.PreloadConfig(KyAssetBundleLoader.Open($"GameSite/{Global.Data.GamePingTaiID}/{Consts.GAME_RES_FILE_VO}"));
        KyAudioManager.Instance.InitializeConfigSettings();
        var boss = Put(9001, HarbourMaster, Far);
        Global.Data.GameScene!.ServerMagicCode(boss.RoleID, Global.Data.GameScene.MapCode, Stamp);
        Until(static () => KyAudioManager.Instance.IsPlaying("skeleton", 0.8f));
    }

    [Fact]
    public void The_pointer_shows_what_a_click_will_do()
    {
        const int Herb = 501, Herbs = 1006, Ore = 4001, Villager = 208, Far = 6, Somebody = 77;
        LogIn("anna");
        var (scene, role) = (Global.Data.GameScene!, Global.Data.roleData!);
        role.TaskDataList = [];
        var foe = Put(9001, Wolf, Far);
        Assert.Equal((PointerSign.Attack, ExtActionTypes.EXTACTION_NONE), Point(foe.CurrTrans!));
        Assert.Equal(foe, scene.SelectedSprite);
        // While a film has the hero, nothing comes of a click on who plays in it.
        scene.SelectedSprite = null;
        UIManager.Instance.Cover.Take(this, Hold.Stick);
        Assert.Equal((PointerSign.Arrow, ExtActionTypes.EXTACTION_NONE), Point(foe.CurrTrans!));
        Assert.Null(scene.SelectedSprite);
        UIManager.Instance.Cover.GiveBack(this);
        foe.VLife = 0;
        Step(2);
        Assert.Equal(PointerSign.Arrow, PointerSigns.Now);
        Global.RemoveObject(foe, true);

        var (there, row) = (Away(Far), ConfigNPCs.GetNPCVOByID(Villager)!);
        scene.AddNewNPC(row, scene.Leader!.cx + (int)there.X, scene.Leader.cy + (int)there.Z, scene.MapCode, 0, row.SName);
        var villager = ObjectsManager.FindSprite(GScene.FirstNpc + Villager)!;
        Step(2);
        Assert.Equal((PointerSign.Talk, ExtActionTypes.EXTACTION_NPCDLG), Point(villager.CurrTrans!));
        Global.RemoveObject(villager, true);

        Assert.Equal((PointerSign.Take, ExtActionTypes.EXTACTION_GETGOODSPACK), Point(Drop(1, role.RoleID)));
        Assert.Equal((PointerSign.Forbidden, ExtActionTypes.EXTACTION_NONE), Point(Drop(2, Somebody)));

        scene.ServerDelGoodsPack(2, 0);
        var herb = Put(9002, Herb, Far);
        Assert.Equal((PointerSign.Arrow, ExtActionTypes.EXTACTION_NONE), Point(herb.CurrTrans!));
        role.TaskDataList.Add(new TaskData { DoingTaskID = Herbs });
        Assert.Equal((PointerSign.Hand, ExtActionTypes.EXTACTION_CAIJI), Point(herb.CurrTrans!));

        UIManager.Instance.OpenUI(UIDefine.eCharactor);
        var window = Wait<HeroPart>();
        Step(30);
        var at = Global.UICamera!.WorldToScreen(window.AllBtn.Transform.Position);
        Input.FeedPointer(new Vector2(at.X, at.Y));
        Step(2);
        Assert.Equal(PointerSign.Hand, PointerSigns.Now);

        Transform Drop(int id, int owner)
        {
            scene.ServerDelGoodsPack(id - 1, 0);
            var place = Away(Far);
            scene.ServerNewGoodsPack(new GoodsPackData_Protocal
            { autoID = id, goodsID = Ore, ownerRoleID = owner, toX = scene.Leader!.cx + (int)place.X, toY = scene.Leader.cy + (int)place.Z, productTicks = Global.GetCorrectLocalTime() });
            return scene.Goods.Find(id)!.The3DGameObject!.Transform;
        }

        // What the pointer shows, and what the hero then goes there for.
        (PointerSign, ExtActionTypes) Point(Transform thing)
        {
            scene.GiveWay();
            Global.Data.Journey.End();
            Input.FeedPointer(PixelOf(thing));
            Step(2);
            var shown = PointerSigns.Now;
            Input.FeedButton(Left, true);
            Step();
            Input.FeedButton(Left, false);
            var errand = Global.Data.Journey.Errand.Action;
            Step();
            scene.StopHere(scene.Leader!);
            return (shown, errand);
        }
    }

    private static GSprite? Click(int button, GSprite at)
    {
        Input.FeedPointer(PixelOf(at.CurrTrans!));
        Step(2);
        Input.FeedButton(button, true);
        Step();
        Input.FeedButton(button, false);
        Step();
        return Global.Data.GameScene!.SelectedSprite;
    }

    private static Vector2 PixelOf(Transform thing) => Global.MainCamera!.WorldToScreen(thing.Position + Vector3.UnitY * 0.3f) is var at ? new Vector2(at.X, at.Y) : default;

    /// <summary>So many metres behind the hero, as the player sees it; in centimetres.</summary>
    private static Vector3 Away(float far) => Vector3.Normalize(Global.MainCamera!.Transform.Forward with { Y = 0 }) * far * 100;

    private static GSprite Put(int id, int kind, float far)
    {
        var (scene, away) = (Global.Data.GameScene!, Away(far));
        var record = Global.Data.SystemMonsters[id] = new MonsterData { RoleID = id, ExtensionID = kind, LifeV = 10, MaxLifeV = 10 };
        var sprite = scene.LoadMonster(record, scene.Leader!.cx + away.X, scene.Leader.cy + away.Z, 0)!;
        sprite.LoadMonsterRoot();
        return sprite;
    }

    [Fact]
    public void In_another_language_everything_in_the_land_has_another_name_and_a_lamp_has_none()
    {
        LogIn("anna");
        var (language, map) = (Global.Language, UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<RadarMap>()!);
        try
        {
            var (scene, lamp) = (Global.Data.GameScene!, ConfigNPCs.GetNPCVOByID(301)!);
            scene.AddNewNPC(lamp, scene.Leader!.cx + 200, scene.Leader.cy, scene.MapCode, 0, lamp.SName);
            Step();
            var before = Read();
            Assert.Contains("", before);
            UIManager.Instance.OpenUI(UIDefine.eCharactor);
            Step();
            Global.Language = "zh";
            Step(2);
            Assert.Empty(Read().Intersect(before).Except([""]));
            // It would go on in the old one.
            Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eCharactor));
        }
        finally
        {
            Global.Language = language;
        }

        List<string> Read() => [.. HeadPlates.Instance!.Shown.Where(static plate => plate is HUDNpcInfo).Select(static plate => plate.textName!.text), map.MapName.text];
    }

    [Fact]
    public void Newcomers_read_what_to_do_until_they_have_done_it()
    {
        LogIn("bert");
        // Whoever played here before had the same number.
        var role = Global.Data.roleData!.RoleID;
        foreach (var key in new[] { $"Lessons_{role}", $"Guide_{role}_1" }) LocalStorage.SetInt(key, 0);
        GoBackToHeroes("bert").EnterGameBtn.Press();
        var (language, steps) = (Global.Language, "点击地面行走，或使用 W A S D。");
        Until(() => Line() == Global.GetLang(steps));
        Global.Language = "zh";
        Until(() => Line() == steps);
        Global.Language = language;
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        Input.FeedKey(Key.W, true);
        Until(static () => Line() == null);
        Input.FeedKey(Key.W, false);
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        Until(static () => Wait<GuidePart>().All.alpha == 1);
        // Whoever goes already is not told to go, unless he breaks off.
        Press(Key.L);
        Wait<QuestPart>().GoBtn.Press();
        Until(static () => Global.Data.Journey.Legs != null && !WorkWindows.AnyOpen);
        Step();
        Assert.Equal(0, Wait<GuidePart>().All.alpha);
        Global.Data.GameScene!.CancelAutoFindRoad(true);
        Until(static () => Wait<GuidePart>().All.alpha == 1);
        // Somebody else has to leave that one.
        Glow(400);
        Step(60);
        Assert.Null(Line());
        // Nor does a hero who fights by himself need to be told: the player is, when he takes over.
        Global.Data.GameScene!.StartAutoFight(-1, true);
        Until(Global.IsAutoFighting);
        Glow(100);
        Step(60);
        Assert.Equal((true, null), (Global.IsAutoFighting(), Line()));
        // What holds him lets his fight rest. "Auto-fight" still stands in the lesson's place.
        Global.Data.GameScene.Fight.Rest();
        Step(60);
        Assert.Equal((true, null), (UIManager.Instance.UIIsOpen(UIDefine.eAutoFindRoadHint), Line()));
        Global.Data.GameScene.Fight.Stop();
        Until(static () => Line() == Global.GetLang("地面发亮了：走到圈外！"));
        // Whoever lies there can do nothing of it.
        var life = Global.Data.GameScene!.Leader!.VLife;
        Global.Data.GameScene.Leader.VLife = 0;
        Step(10);
        Assert.Null(Line());
        Global.Data.GameScene.Leader.VLife = life;
        Until(static () => Line() != null);
        // Whoever has stepped out once knows how.
        Input.FeedKey(Key.W, true);
        Until(static () => Line() == null);
        Input.FeedKey(Key.W, false);
        Glow(0);
        Step(60);
        Assert.Null(Line());
        // Only now, as it makes the ground glow, too.
        Order("summon 101 1");
        Until(static () => Line() == Global.GetLang("右键点击或按空格键攻击。"));
        // Whoever leaves the foe alone is told when he comes back.
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 5750), Errand.None);
        Until(static () => Line() == null);
        Global.Data.GameScene.CancelAutoFindRoad(true);
        Until(static () => Line() != null);
        Until(static () =>
        {
            Press(Key.Space);
            return Line() == null;
        });
        Until(static () =>
        {
            Press(Key.Space);
            return !ObjectsManager.SpriteList.Values.Any(static sprite => sprite is { SpriteType: GSpriteTypes.Monster, VLife: > 0 });
        });

        static void Glow(int far) => Global.Data.GameScene!.Dangers.Add(new DecorationData
        { AutoID = far, DecoID = 9200, MapCode = 1, PosX = Global.Data.GameScene.Leader!.cx + far, PosY = Global.Data.GameScene.Leader.cy, StartTicks = Global.GetCorrectLocalTime(), MaxLiveTicks = 60000 });

        static string? Line() => UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)?.GetObj()?.GetComponentInChildren<FirstSteps>() is { Plate.ActiveSelf: true } steps ? steps.Words.text : null;
    }

    [Fact]
    public void A_click_on_a_quest_of_a_higher_level_tells_what_helps()
    {
        LogIn("bert");
        Order($"quest {Global.Data.RoleName} 1048");
        Until(static () => QuestBook.Shown().Any(static quest => quest.Row.ID == 1048));
        Global.Data.roleData!.Level = 10;
        QuestBook.Follow(1048);
        // All that the way to this quest brings at once would push it out before it is seen.
        Assert.Contains("From level 11. Foes and other quests bring experience.", Super.goodsHintDict.Keys);
    }

    [Fact]
    public void A_new_level_leads_the_finger_to_the_skills()
    {
        LogIn("bert");
        // Whoever played here before had the same number.
        for (var step = 1; step <= 3; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", step == 3 ? 0 : 1);
        // What is offered leaves its place free, and waits there without holding it back.
        Order($"additem {Global.Data.RoleName} 3011 1");
        Until(static () => Array.Exists(Wait<GainsPart>().Rows, static row => row.IsOffer));
        Order($"setlev {Global.Data.RoleName} 2");
        Until(static () => Global.Data.roleData!.Level == 2);
        // As long as he does not know how to walk, he is told that.
        Input.FeedKey(Key.W, true);
        Until(static () => !FirstSteps.IsOpen);
        Input.FeedKey(Key.W, false);
        Until(static () =>
        {
            if (!UIManager.Instance.TryGetUI<GuidePart>(out var guide))
                return false;
            if (guide.Words.text == Global.GetLang("你可以学习新的技能了。"))
                return true;
            UIManager.Close(UIDefine.ePlayGameGuide);
            return false;
        });
        Until(static () => Array.Exists(Wait<GainsPart>().Rows, static row => row.IsOffer));
        Until(static () => EdgeOf(Array.Find(Wait<GainsPart>().Rows, static row => row.IsOffer)!.Ground, -1) > EdgeOf(Wait<GuidePart>().Ground, 1));
        Assert.Equal(1, Wait<GuidePart>().All.alpha);
        // It waits until a boss is no longer fought, whoever else is struck meanwhile.
        const int Tusker = 111, Slime = 105;
        Order($"summon {Tusker} 1");
        Order($"summon {Slime} 1");
        GSprite? boss = null, slime = null;
        Until(() => (boss = Find(Tusker)) != null && (slime = Find(Slime)) != null);
        Global.Data.GameScene!.Targets.Fight(boss);
        Step(2);
        Assert.Equal(0, Wait<GuidePart>().All.alpha);
        boss!.VLife = boss.VLifeMax - 1;
        Global.Data.GameScene.Targets.Fight(slime);
        Step(2);
        Assert.Equal(0, Wait<GuidePart>().All.alpha);
        boss.VLife = boss.VLifeMax;
        Global.Data.GameScene.Targets.Fight(null);
        Step(2);
        Assert.Equal(1, Wait<GuidePart>().All.alpha);
        Global.Data.GameScene.Leader!.VLife = 0;
        Step(2);
        Assert.Equal(0, Wait<GuidePart>().All.alpha);

        static GSprite? Find(int kind) => ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == kind);
    }

    [Fact]
    public void Who_comes_to_another_land_finds_the_finger_again_and_no_tip_from_the_chat()
    {
        LogIn("bert");
        for (var step = 1; step <= 3; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", step == 3 ? 0 : 1);
        Order($"setlev {Global.Data.RoleName} 2");
        Input.FeedKey(Key.W, true);
        Until(static () => Global.Data.roleData!.Level == 2 && !FirstSteps.IsOpen);
        Input.FeedKey(Key.W, false);
        Until(IsShown);
        LinkTip.Current!.Show(new GoodsData { GoodsID = 3011, GCount = 1 });
        Assert.True(LinkTip.Current.Tip.Card.ActiveSelf);
        Order("moveto 2 4100 4400");
        Until(static () => Global.Data.GameScene is { MapCode: 2 } && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.False(LinkTip.Current.Tip.Card.ActiveSelf);
        Until(IsShown);

        static bool IsShown() => UIManager.Instance.TryGetUI<GuidePart>(out var guide) && guide.Words.text == Global.GetLang("你可以学习新的技能了。");
    }

    private static float EdgeOf(UIWidget box, int side) => Global.UICamera!.WorldToScreen(box.Transform.TransformPoint(new Vector3(0, side * box.height / 2f, 0))).Y;

    [Theory]
    [InlineData(3, 17, 442, 1, "setlev {0} 2", "你可以学习新的技能了。")]
    [InlineData(4, 8, 1022, 6, "additem {0} 5003 50", "塞琳娜：“大家都在谈论你。下井之前，先把勋章升一升。”")]
    public void What_cannot_be_followed_yet_is_shown_later(int hint, int trigger, int what, int level, string order, string words)
    {
        LogIn("bert");
        Order($"setlev {Global.Data.RoleName} {level}");
        for (var step = 1; step <= 4; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", step == hint ? 0 : 1);
        Input.FeedKey(Key.W, true);
        Until(() => !FirstSteps.IsOpen && !Headline.IsShown && Global.Data.roleData!.Level == level);
        Input.FeedKey(Key.W, false);
        UIEventCenter.Instance.Execute(EventType.NewerGuild_TriggerEvent, trigger, what);
        Step(180);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        Order(string.Format(order, Global.Data.RoleName));
        Until(() => UIManager.Instance.TryGetUI<GuidePart>(out var guide) && guide.Words.text == Global.GetLang(words));
        Step(2);
        // The map can be seen and clicked beside it.
        const int mapWidth = 170;
        var (ground, map) = (Wait<GuidePart>().Ground, UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj()!.GetComponentInChildren<RadarMap>()!);
        Assert.True(ground.Transform.TransformPoint(new Vector3(ground.width / 2f, 0, 0)).X < map.Transform.TransformPoint(new Vector3(-mapWidth, 0, 0)).X);
        // Great letters make way for it.
        Headline.Say(Headline.Rank.Story, "Lv. 7");
        Until(static () => Headline.Alpha == 1);
        var great = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj()!.GetComponentInChildren<Headline>()!.Ground;
        Assert.True(EdgeOf(great, 1) <= EdgeOf(ground, -1) || EdgeOf(great, -1) >= EdgeOf(ground, 1));
    }

    /// <summary>Whoever has gone to Rowan by himself is not told that he waits.</summary>
    [Fact]
    public void What_the_player_has_found_by_himself_is_not_shown()
    {
        LogIn("bert");
        var hint = $"Guide_{Global.Data.roleData!.RoleID}_1";
        LocalStorage.SetInt(hint, 0);
        GoBackToHeroes("bert").EnterGameBtn.Press();
        Until(static () => Global.Data.PlayGame && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        UIManager.Instance.OpenUI(UIDefine.eNPCDoingTaskPart, 201);
        Until(() => LocalStorage.GetIntValue(hint) == 1);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
    }

    /// <summary>Its words would lie on him to whom they send.</summary>
    [Fact]
    public void Before_Rowan_nobody_is_told_that_he_waits()
    {
        LogIn("bert");
        LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_1", 0);
        Order("moveto 1 2850 3750");
        Until(static () => Global.Data.GameScene!.Targets.Beside != null);
        GoBackToHeroes("bert").EnterGameBtn.Press();
        Until(static () => Global.Data.PlayGame && Global.Data.GameScene?.Targets.Beside != null && !FirstSteps.IsOpen && !Headline.IsShown);
        Step(120);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
        Order("moveto 1 3200 1400");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlayGameGuide));
    }

    [Fact]
    public void Two_quick_clicks_hand_a_quest_in_and_take_no_other()
    {
        const int rowan = 201, bella = 202, first = 1001, next = 1002;
        LogIn("bert");
        Order("moveto 1 3250 3750");
        Talk.Begin(rowan);
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eNPCDoingTaskPart));
        Step(40);
        Page().AnswerBtn.Press();
        Until(static () => Global.GetTaskDataByID(first) != null);
        Order("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Leader!.cx < 2700);
        Talk.Begin(bella);
        Until(static () => QuestBook.Of(bella).Count == 1);
        Talk.Begin(bella);
        Step(40);
        Page().AnswerBtn.Press();
        // However long the next page takes.
        GameLoop.Step(1);
        for (var begin = Stopwatch.StartNew(); Page().AnswerBtn.Text != Global.GetLang("接受"); GameLoop.Step(0.00001))
            Assert.True(begin.Elapsed < TimeSpan.FromMinutes(1), "the next page does not come");
        Page().AnswerBtn.Press();
        Step(60);
        Assert.Null(Global.GetTaskDataByID(next));
        Page().AnswerBtn.Press();
        Until(static () => Global.GetTaskDataByID(next) != null);

        static NPCDoingTaskPart Page() => (NPCDoingTaskPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eNPCDoingTaskPart)!;
    }

    /// <summary>John gives the next quest of the story, and waits for the end of another one. Nobody answers a page with the press that has brought it.</summary>
    [Fact]
    public void One_key_leads_through_all_that_a_villager_has_to_say()
    {
        const int john = 208, next = 1026, bet = 1106;
        LogIn("bert");
        Order($"quest {Global.Data.RoleName} {next}");
        Order("moveto 2 3550 1650");
        Until(static () => Global.GetTaskDataByID(bet) is { DoingTaskVal1: > 0 });
        Order("moveto 2 4050 4350");
        Until(static () => Global.Data.GameScene!.Targets.Beside?.ExtensionID == john);
        Press(Key.F);
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eNPCDialogPart));
        Press(Key.F);
        Press(Key.F);
        Step(20);
        Assert.Null(Global.GetTaskDataByID(next));
        Step(40);
        Press(Key.F);
        Until(static () => Global.GetTaskDataByID(next) != null);
        Press(Key.F);
        Step(60);
        Assert.NotNull(Global.GetTaskDataByID(bet));
        Press(Key.F);
        // Should the line have been lost over it, the page closes a moment later. The realm's own answer may take longer than the key rests.
        Until(static () => !Talk.IsOpen);
        Press(Key.F);
        Step(5);
        Assert.False(Talk.IsOpen);
        Until(static () => Global.GetTaskDataByID(bet) == null);
    }

    /// <summary>John spoke of his back under a sign that asked for the hero's news, or had some for him, until the talk was begun anew.</summary>
    [Theory]
    [InlineData(TCPGameServerCmds.CMD_SPR_MODTASK, "1011:99:0")]
    [InlineData(TCPGameServerCmds.CMD_SPR_EXPCHANGE, "0:4:100")]
    public void A_villager_hears_at_once_what_friends_have_done_meanwhile(TCPGameServerCmds command, string news)
    {
        const int john = 208, boars = 1011;
        LogIn("anna");
        var role = Global.Data.roleData!;
        role.Level = 3;
        if (command == TCPGameServerCmds.CMD_SPR_MODTASK) role.TaskDataList = [new TaskData { DoingTaskID = boars }];
        else (role.TaskDataList, role.CompletedMainTaskID) = ([], boars);
        UIManager.Instance.OpenUI(UIDefine.eNPCDialogPart, john);
        var talk = Wait<NPCDialogPart>();
        NotificationCenter.Instance.Execute((int)command, new SVSocketConnectEventArgs { SVFields = [$"{role.RoleID}", .. news.Split(':')] });
        talk.OnConfirm();
        Wait<NPCDoingTaskPart>();
    }

    /// <summary>With Z on, the hero stood among foes that come back as soon as he had felled enough of them for somebody.</summary>
    [Theory]
    [InlineData(-1, true)]
    [InlineData(103, false)]
    public void Only_a_fight_for_its_foes_ends_with_a_quest(int purpose, bool goesOn)
    {
        const int boars = 1011;
        LogIn("anna");
        var (scene, role) = (Global.Data.GameScene!, Global.Data.roleData!);
        role.TaskDataList = [new TaskData { DoingTaskID = boars }];
        scene.StartAutoFight(purpose, true);
        Assert.Equal(purpose, scene.Fight.Ongoing);
        var news = new SVSocketConnectEventArgs { SVFields = [$"{role.RoleID}", $"{boars}", "99", "0"] };
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_MODTASK, news);
        Assert.Equal(goesOn, scene.Fight.Ongoing != null);
    }

    /// <summary>Many press it to read on. The hero struck the air, and the picture jumped back from the villager to the square.</summary>
    [Fact]
    public void Space_strikes_nobody_in_a_talk()
    {
        const int rowan = 201;
        LogIn("bert");
        Talk.Begin(rowan);
        Step(30);
        Press(Key.Space);
        Assert.True(Talk.IsOpen);
        Assert.Equal(GActions.Stand, Global.Data.GameScene!.Leader!.Action);
        Talk.End();
        Press(Key.Space);
        Assert.Equal(GActions.Magic, Global.Data.GameScene.Leader.Action);
    }

    /// <summary>Bella stands nearer than Rowan, and John nearer than the lamp that he wants lit.</summary>
    [Fact]
    public void The_key_is_for_whoever_has_something_for_the_hero()
    {
        const int rowan = 201, first = 1001, john = 208, light = 1027, lamp = 303;
        LogIn("bert");
        Order($"quest {Global.Data.RoleName} {first}");
        Order("moveto 1 2850 3750");
        Until(static () => Beside == rowan);
        Order($"quest {Global.Data.RoleName} {light}");
        Order("moveto 2 4250 4550");
        Until(static () => Beside == john);
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = light }];
        Until(static () => Beside == lamp);
    }

    /// <summary>One would see his head under the farmer's hat.</summary>
    [Fact]
    public void Who_ends_up_in_a_villager_steps_out_of_him()
    {
        const int john = 208;
        LogIn("bert");
        Order("moveto 2 4350 4650");
        Until(static () => Distance() is >= 69 and < 100);

        static double Distance() => Global.Data.GameScene is { Leader: { } leader } && ObjectsManager.FindSpriteByExtensionID(john) is { } there ? Global.GetTwoPointDistance(leader.Coordinate, there.Coordinate) : -1;
    }

    private static int? Beside => Global.Data.GameScene!.Targets.Beside?.ExtensionID;

    /// <summary>The picture moves under the pointer: the second click met the ground or another villager, and the talk was over at once.</summary>
    [Fact]
    public void Two_quick_clicks_on_a_villager_begin_one_talk()
    {
        const int bella = 202;
        LogIn("bert");
        Order("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Leader!.cx < 2700 && ObjectsManager.FindSpriteByExtensionID(bella)?.BodyObject != null);
        Step(30);
        Click(Left, ObjectsManager.FindSpriteByExtensionID(bella)!);
        Assert.True(Talk.IsOpen);
        Step(12);
        Input.FeedPointer(new Vector2(Screen.Width * 0.6f, Screen.Height * 0.3f));
        Input.FeedButton(Left, true);
        Step();
        Input.FeedButton(Left, false);
        Step(30);
        Assert.True(Talk.IsOpen);
    }

    /// <summary>With two wares and no quest it did nothing.</summary>
    [Fact]
    public void The_key_takes_the_first_of_what_a_villager_offers()
    {
        const int Smith = 203;
        LogIn("anna");
        Talk.Begin(Smith);
        Wait<NPCDialogPart>();
        Press(Key.F);
        Wait<ShopPart>();
    }

    [Fact]
    public void The_camera_looks_at_a_villager_who_comes_into_sight_after_the_first_word()
    {
        const int vero = 210;
        LogIn("bert");
        Order("moveto 3 1400 5500");
        Until(static () => Global.Data.GameScene is { MapCode: 3, Leader: not null });
        if (!Talk.IsOpen) Talk.Begin(vero);
        Until(static () => ObjectsManager.FindSpriteByExtensionID(vero)?.CurrTrans != null);
        Step(200);
        Assert.True(Talk.IsOpen);
        Assert.InRange(Vector3.Distance(Global.MainCamera!.Transform.Position, ObjectsManager.FindSpriteByExtensionID(vero)!.CurrTrans!.Position), 4, 7.5f);
    }

    [Fact]
    public void The_camera_looks_at_whoever_is_spoken_to_and_comes_back()
    {
        const int apothecary = 204, bella = 202;
        LogIn("bert");
        Order("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Leader!.cx < 2700 && FaceOf(apothecary) != null && FaceOf(bella) != null);
        var (afar, home) = (Far(apothecary), FaceOf(bella)!.Rotation);
        foreach (var (villager, frames) in new[] { (apothecary, 120), (bella, 150), (apothecary, 20), (bella, 150) })
        {
            Talk.Begin(villager);
            Step(frames);
            if (frames < 100)
                continue;
            Assert.InRange(Far(villager), 4, 7.5f);
            Assert.InRange(Angles.Between(FaceOf(villager)!.Forward, Global.MainCamera!.Transform.Position - FaceOf(villager)!.Position), 0, 40);
        }
        var leader = Global.Data.GameScene!.Leader!;
        // The ground beside a face reaches to the horizon: a click there ends the talk, and leads nowhere.
        var stand = leader.Coordinate;
        Global.Data.GameScene.HandleAS3MouseDownEvent(new Vector2(Screen.Width * 0.95f, Screen.Height * 0.2f));
        Step(30);
        Assert.Equal((false, stand), (Talk.IsOpen, leader.Coordinate));
        Talk.Begin(apothecary);
        Step(150);
        // Whoever goes on wants to see where, and from afar the window would stand before the villager.
        Assert.True(Global.Data.GameScene.LinearMove(leader, new Point(leader.cx, leader.cy + 200), GActions.Run));
        Step(150);
        Assert.False(Talk.IsOpen);
        Assert.Equal(afar, Far(apothecary), 2f);
        Talk.Begin(bella);
        Step(150);
        Assert.InRange(Far(bella), 4, 7.5f);
        // And whoever is in danger, by whom he is struck.
        foreach (var (part, isOpen) in new[] { (0.6, true), (0.4, false) })
        {
            leader.VLife = leader.VLifeMax * part;
            leader.LastInjuredTicks = Global.GetCorrectLocalTime() + 1;
            Step(30);
            Assert.Equal(isOpen, Talk.IsOpen);
        }
        Step(150);
        Assert.Equal(afar, Far(apothecary), 1f);
        Assert.Equal(home, FaceOf(bella)!.Rotation);

        static Transform? FaceOf(int villager) => ObjectsManager.FindSpriteByExtensionID(villager)?.CurrTrans;

        static float Far(int villager) => Vector3.Distance(Global.MainCamera!.Transform.Position, FaceOf(villager)!.Position);
    }

    [Fact]
    public void Talk_and_route_show_whom_the_player_has_chosen_last()
    {
        LogIn("anna");
        foreach (var villager in new[] { 201, 202 })
        {
            var name = Global.GetLang(ConfigNPCs.GetNPCNameByID(villager));
            PlayZoneFacade.LeftButtonClickOnSprite!(this, new SpriteNotifyEventArgs { ShowDlg = true, ExtensionID = villager });
            Assert.Equal(name, UIManager.Instance.AllPanels.OfType<VillagerWindow>().Single().GetObj().GetComponentInChildren<VillagerHead>()!.VillagerName.text);
            Global.Data.TargetNpcID = villager;
            Global.Data.GameScene!.AutoFindRoad(1, Global.GetNPCPointByID(1, villager), 150, ExtActionTypes.EXTACTION_NPCDLG, 0);
            Assert.Contains(name, ((RouteHintPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eAutoFindRoadHint)!).Goal.text);
        }
        UIManager.Instance.OpenUI(UIDefine.Die);
        Press(Key.B);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
    }

    [Fact]
    public void The_arrow_to_a_chest_turns_with_it_and_the_picture_of_a_skill_goes_by_itself()
    {
        LogIn("anna");
        var leader = Global.Data.GameScene!.Leader!;
        Assert.Equal(90, Turn(-60), 45f);
        Assert.Equal(270, Turn(60), 45f);
        Assert.Equal(180, Turn(0), 1f);

        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(100)!;
        (skill.UIDecoration, skill.UIDecorationPos, leader.CurrentMagic) = (1104, "120,-40", 100);
        leader.DoMagicDecoration(-1);
        skill.UIDecoration = 0;
        var picture = Wait<SkillPicturePart>();
        Assert.Equal((120, -40), (picture.Effect.Transform.LocalPosition.X, picture.Effect.Transform.LocalPosition.Y));
        Until(() => picture.Effect.Transform.ChildCount > 0);
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.SkillDecorationPart));
        Assert.Empty(_said);

        float Turn(int east)
        {
            var chest = new Protocol_DuoBao_BestBox { Point_X = leader.cx + east * 100, Point_Y = leader.cy };
            RaidersLostVaultLogic.Instance.CMD_SPR_DUOBAO_BESTBOX_POINT_Respond(new SocketConnectEventArgs { objectData = chest });
            return (Wait<ArrowPart>().Arrow.Transform.LocalEulerAngles.Z + 360) % 360;
        }
    }

    [Theory]
    [InlineData(Key.Enter, "yes")]
    [InlineData(Key.Escape, "no")]
    [InlineData(null, "no")]
    public void A_question_in_five_lines_is_answered_once(Key? key, string expected)
    {
        List<string> answers = [];
        UIMessageBoxMgr.ShowMessageBoxToVipRecycleTips("1", "2", "3", "4", "5", () => answers.Add("yes"), () => answers.Add("no"));
        var question = Wait<RecyclePart>();
        Assert.Equal(("1", "2\n3\n4\n5"), (question.Title.text, question.Words.text));
        Step(65);
        if (key is { } pressed) Press(pressed);
        else UIManager.Close(UIDefine.VipRecycleTips);
        question.OkBtn.Press();
        Step(30);
        Assert.Equal([expected], answers);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.VipRecycleTips));
    }

    /// <summary>As with a click: he would strike on beside the page that is being read, and let go of the herb at once.</summary>
    [Fact]
    public void Whoever_speaks_to_somebody_or_gathers_fights_no_longer_by_himself()
    {
        const int Bella = 202, Herb = 501, Herbs = 1006;
        LogIn("bert");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = Herbs }];
        Order("moveto 1 2650 3350");
        foreach (var kind in new[] { Bella, Herb })
        {
            // Some of them stand too far away.
            if (kind == Herb) Order($"summon {Herb} 9");
            Until(() => Global.Data.GameScene!.Targets.Beside?.ExtensionID == kind);
            Global.Data.GameScene!.StartAutoFight(-1, true);
            Until(Global.IsAutoFighting);
            Press(Key.F);
            // He may have a step to go.
            Until(() => (Talk.IsOpen, Gathering.IsBusy) == (kind == Bella, kind == Herb));
            Assert.False(Global.IsAutoFighting());
            Talk.End();
        }
    }

    /// <summary>After a step aside he fights on by himself, but not when the player has sent him to somebody meanwhile: he fought beside the page that was being read.</summary>
    [Fact]
    public void Who_steps_aside_from_a_fight_and_speaks_to_somebody_stays_with_him()
    {
        const int Bella = 202, Slime = 101;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        Order("moveto 1 2650 3350");
        Until(() => scene.Targets.Beside?.ExtensionID == Bella);
        Order($"summon {Slime} 1");
        scene.StartAutoFight(-1, true);
        Until(() => Global.IsAutoFighting() && scene.SelectedSprite is { VLife: > 0 });
        Input.FeedKey(Key.W, true);
        Step(8);
        Press(Key.F);
        Input.FeedKey(Key.W, false);
        Until(static () => Talk.IsOpen);
        for (var i = 0; i < 90; i++)
        {
            Step();
            Assert.False(Global.IsAutoFighting());
        }
    }

    [Fact]
    public void Nobody_is_spoken_to_over_a_view()
    {
        const int Bella = 202;
        LogIn("bert");
        Order("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Targets.Beside?.ExtensionID == Bella);
        foreach (var isAlone in new[] { true, false })
        {
            UIManager.Instance.Cover.Switch(this, Hold.Panels, isAlone);
            Step(2);
            Press(Key.F);
            Step(60);
            Assert.Equal(!isAlone, Talk.IsOpen);
        }
    }

    /// <summary>Where he runs he holds the keys a moment longer, and lets go of them one by one, or the button. A key that he presses then leads him on.</summary>
    [Fact]
    public void Whoever_is_sent_somewhere_on_the_run_goes_and_stays_there()
    {
        const int Bella = 202, Herb = 501, Herbs = 1006;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = Herbs }];
        Input.FeedPointer(new(900, 500));
        foreach (var (kind, isByMouse) in new[] { (Bella, false), (Herb, false), (Herb, true) })
        {
            Order("moveto 1 2650 3350");
            if (kind == Herb) Order($"summon {Herb} 9");
            Until(() => scene.Targets.Beside?.ExtensionID == kind);
            if (isByMouse) Input.FeedButton(0, true);
            else Hold(true, Key.W, Key.D);
            Until(() => scene.Leader!.Action == GActions.Run);
            Press(Key.F);
            Step(5);
            Hold(false, Key.D);
            Until(IsThere);
            for (var frame = 0; frame < 60; frame++)
            {
                Step();
                Assert.True(IsThere());
            }
            Hold(true, Key.A);
            Until(() => !IsThere());
            Hold(false, Key.W, Key.A);
            Input.FeedButton(0, false);
            Until(() => scene.Leader!.Action == GActions.Stand);

            bool IsThere() => kind == Herb ? Gathering.IsBusy : Talk.IsOpen;
        }
        Hold(true, Key.W);
        Until(() => scene.Leader!.Action == GActions.Run);
        scene.AutoFindRoad(1, new Point(3250, 5750), Errand.None);
        Step(20);
        Assert.NotNull(Global.Data.Journey.Legs);
        Hold(true, Key.D);
        Until(static () => Global.Data.Journey.Legs == null);
        Hold(false, Key.W, Key.D);

        static void Hold(bool isHeld, params Key[] keys) => Array.ForEach(keys, key => Input.FeedKey(key, isHeld));
    }

    /// <summary>His last blow for the first goal led him off to the second one, and the keys or the button that he held did nothing any more.</summary>
    [Fact]
    public void Who_strikes_on_the_run_for_his_quest_stays_in_the_player_s_hands()
    {
        const int Drops = 1010, Meadow = 2;
        LogIn("bert");
        Order($"moveto {Meadow} 2050 4550");
        Until(static () => Global.Data.GameScene is { MapCode: Meadow, Leader: not null });
        var (hero, task) = (Global.Data.GameScene!.Leader!, new TaskData { DoingTaskID = Drops });
        Global.Data.roleData!.TaskDataList = [task];
        QuestBook.Follow(Drops);
        Until(static () => Global.Data.Journey.Legs == null);
        Global.Data.GameScene.Fight.Stop();
        Input.FeedKey(Key.W, true);
        Until(() => hero.Action == GActions.Run);
        (hero.Action, task.DoingTaskVal1) = (GActions.Magic, 99);
        QuestBook.GoOn(new Quest(ConfigTasks.GetTaskXmlNodeByID(Drops)!, task));
        Assert.Null(Global.Data.Journey.Legs);
        Input.FeedKey(Key.W, false);
    }

    /// <summary>Its words make way for the bag, and the key did nothing then. After a talk the key rests: whoever presses on does not begin it anew.</summary>
    [Fact]
    public void Who_looks_into_his_bag_can_speak_to_whoever_stands_beside_him()
    {
        const int Bella = 202;
        LogIn("bert");
        Press(Key.B);
        Step(30);
        Order("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Targets.Beside?.ExtensionID == Bella);
        Press(Key.F);
        Assert.True(Talk.IsOpen);
        Step(90);
        Talk.End();
        Step(20);
        Press(Key.F);
        Assert.False(Talk.IsOpen);
    }

    [Fact]
    public void Whoever_has_ridden_before_mounts_by_himself_on_a_long_way()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        Order("moveto 1 3250 2450");
        Order($"setlev {role.RoleName} 5");
        Order($"additem {role.RoleName} 6001 1");
        Until(() => role.Level == 5 && GoodsKind.Find(6001) != null);
        Press(Key.H);
        Until(() => role.HorseDbID > 0);
        Press(Key.H);
        Until(() => role.HorseDbID <= 0);
        // While it stands in the store he walks, and nobody tells him so.
        var boar = GoodsKind.Find(6001)!;
        boar.Site = GoodsKind.Stored;
        Assert.False(Riding.IsForRiding);
        boar.Site = GoodsKind.Carried;
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 5750), Errand.None);
        Until(() => role.HorseDbID > 0);
    }

    [Fact]
    public void A_rider_is_looked_at_as_high_and_from_as_far_in_the_next_land()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        Order($"setlev {role.RoleName} 5");
        Order($"additem {role.RoleName} 6001 1");
        Until(() => role.Level == 5 && GoodsKind.Find(6001) != null);
        Press(Key.H);
        Until(static () => Eye is { } eye && eye.yOffset > eye.firstYOffset);
        var height = Eye!.yOffset;
        Input.FeedPointer(new(Screen.WindowWidth / 2, Screen.WindowHeight / 2));
        Step();
        Input.FeedWheel(-9);
        Until(static () => Distance > 29);
        Order("moveto 2 3850 3550");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader.OnHorse: true } && Eye is { Enabled: true });
        Step(20);
        Assert.Equal(height, Eye!.yOffset);
        Assert.InRange(Distance, 29, 31);
    }

    private static float Distance => Vector3.Distance(Global.MainCamera!.Transform.Position, Eye!.GetLeaderPos());

    private static PlayerCamera? Eye => SceneObject.Find("scene")?.GetComponent<PlayerCamera>();

    /// <summary>It lies ahead of him, where the ground may be higher than his feet.</summary>
    [Fact]
    public void The_arrow_lies_on_the_ground_all_the_way()
    {
        const int john = 208;
        LogIn("bert");
        Order("moveto 2 3850 3550");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader.CurrTrans: not null });
        Global.Data.GameScene!.AutoFindRoad(2, Global.GetNPCPointByID(2, john), Errand.None);
        var arrow = World.FindAll<SpriteLeadDeco>().Single().Transform;
        Until(() => arrow.LocalScale.X > 0);
        for (; Global.Data.AutoRoadItemsList != null; Step(10))
        {
            foreach (var along in new[] { 0.85f, 1.3f, 1.7f })
            {
                var at = arrow.Position + arrow.Forward * along;
                Assert.InRange(at.Y - Scenery.HeightAt(at.X, at.Z), 0.05f, 0.4f);
            }
            // Nor on the villager's face.
            Assert.False(arrow.LocalScale.X > 0 && Global.InCircle(Global.GetNPCPointByID(2, john), Global.Data.GameScene!.Leader!.Coordinate, 350));
        }
    }

    /// <summary>It pointed through the wall to where he wants to get, and he ran to the gate.</summary>
    [Fact]
    public void The_arrow_shows_the_way_that_he_runs()
    {
        const int rowan = 201;
        LogIn("bert");
        Order("moveto 1 4650 450");
        Until(static () => Global.Data.GameScene!.Leader!.cy < 500);
        Global.Data.GameScene!.AutoFindRoad(1, Global.GetNPCPointByID(1, rowan), Errand.None);
        var (hero, arrow) = (Global.Data.GameScene.Leader!.CurrTrans!, World.FindAll<SpriteLeadDeco>().Single().Transform);
        Until(static () => Global.Data.GameScene!.Leader!.Action == GActions.Run);
        for (var i = 0; i < 10; i++)
        {
            var before = hero.Position;
            Step(5);
            var way = hero.Position - before;
            Assert.InRange(Vector3.Dot(Vector3.Normalize(way with { Y = 0 }), arrow.Forward), 0.7f, 1.01f);
        }
    }

    /// <summary>It flashed up for the first of his quests when he stood before somebody else; seldom it did not.</summary>
    [Fact]
    public void The_arrow_is_gone_where_a_talk_begins()
    {
        LogIn("bert");
        var arrow = World.FindAll<SpriteLeadDeco>().Single().Transform;
        foreach (var villager in new[] { 206, 203, 211 })
        {
            Global.Data.GameScene!.AutoFindRoad(1, Global.GetNPCPointByID(1, villager), Errand.Meet(villager));
            Until(static () => Talk.IsOpen);
            for (var frames = 0; frames < 10; frames++, Step()) Assert.Equal(0, arrow.LocalScale.X);
            Talk.End();
        }
    }

    [Fact]
    public void Whoever_looks_at_the_options_on_his_way_speaks_afterwards()
    {
        const int bella = 202;
        LogIn("bert");
        Order("moveto 1 2650 2750");
        Until(static () => Global.Data.GameScene!.Leader!.cy < 2800);
        Global.Data.GameScene!.AutoFindRoad(1, Global.GetNPCPointByID(1, bella), Errand.Meet(bella));
        Until(static () => Global.Data.GameScene!.Leader!.Action == GActions.Run);
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        Until(static () => Global.Data.GameScene!.Leader!.Action != GActions.Run);
        Step(60);
        Assert.False(Talk.IsOpen);
        UIManager.Close(UIDefine.eSystemSettingPart);
        Until(static () => Talk.IsOpen);
    }

    [Fact]
    public void A_dungeon_s_clock_begins_anew_with_each_visit()
    {
        LogIn("anna");
        var dungeon = ConfigFuBenMap.GetFuBenMapVOByMapCode(7)!;
        Global.Data.roleData!.MapCode = 7;
        Step(60);
        // Friends have opened it, a minute and a half ago.
        DungeonStatePart.Opened = Global.GetCorrectLocalTime() - 90_000;
        Assert.InRange(Wait<DungeonStatePart>().Time.LeftSecs, dungeon.MaxTime * 60 - 91, dungeon.MaxTime * 60 - 89);
        var goal = Wait<DungeonStatePart>().Goal.text;
        // Who has fallen cannot leave.
        var leader = Global.Data.GameScene!.Leader!;
        var life = leader.VLife;
        foreach (var (left, isShown) in new[] { (0, false), (life, true) })
        {
            leader.VLife = left;
            Step(60);
            Assert.Equal(isShown, Wait<DungeonStatePart>().Piece.ActiveSelf);
        }
        DungeonStatePart.IsDone = true;
        // With a lost line the panel goes, and comes again.
        UIManager.Close(UIDefine.DungeonStatePart);
        Step(60);
        Assert.NotEqual(goal, Wait<DungeonStatePart>().Goal.text);
        UIManager.Close(UIDefine.DungeonStatePart);
        Global.Data.roleData.MapCode = 1;
        Step(60);
        Assert.False(DungeonStatePart.IsDone);
        Global.Data.roleData.MapCode = 7;
        Assert.InRange(DungeonStatePart.TimeLeft, dungeon.MaxTime * 60 - 0.5, dungeon.MaxTime * 60);
        Global.Data.roleData.MapCode = 1;
    }
}
