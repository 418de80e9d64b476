using System.Numerics;
using Dawnmere.Scripts;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Npcs;
using KyAudio;
using Xunit;
using GameData = Dawnmere.Realms.World.GameData;
using Goal = Dawnmere.Realms.World.Goal;
using MapData = Dawnmere.Realms.World.MapData;
using Position = Dawnmere.Realms.World.Position;

namespace Dawnmere.Builder.Tests;

/// <summary>Goals of quests, and the markers and arrow that lead there.</summary>
public sealed class QuestGoalTests(GamePackage package) : EncounterTestBase(package)
{
    [Fact]
    public void Quest_list_shows_the_main_quest_first_and_then_the_newest()
    {
        LogIn("anna");
        (Global.Data.roleData!.TaskDataList ??= []).AddRange(new[] { 1101, 1116, 1106 }
            .Select(static (id, day) => new TaskData { DoingTaskID = id, AddDateTime = day / 2 }));
        var list = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<QuestList>()!;
        Until(() => list.Rows.TrueForAll(static row => row.Host.ActiveSelf));
        Assert.Equal(["Help Wanted", "A Bet", "Found"], list.Rows.Select(static row => row.Title.text));
        Assert.Equal("More quests: 1", list.MoreLabel.text);

        // A quest that is followed from the window moves up in the list.
        Press(Key.L);
        var window = Wait<QuestPart>();
        Until(() => FindCard("Whose Key?") != null);
        Assert.Equal(((Color)TextColour.Title, (Color)TextColour.Muted),
            (FindCard("Whose Key?")!.QuestSign.color, FindCard("A Bet")!.QuestSign.color)); // This quest is not complete.
        FindCard("Whose Key?")!.Button.Press();
        Step(2);
        window.GoBtn.Press();
        Until(() => list.Rows[1].Title.text == "Whose Key?");
        Assert.Equal(["Help Wanted", "Whose Key?", "A Bet"], list.Rows.Select(static row => row.Title.text));

        QuestCard? FindCard(string title) =>
            window.Cards.Host.GetComponentsInChildren<QuestCard>().FirstOrDefault(card => card.Title.text == title);
    }

    /// <summary>The tooltip of a gate has to fit on the screen, even if all side quests lead through it.</summary>
    [Fact]
    public void Tooltip_of_many_quests_names_the_first_and_counts_the_rest()
    {
        LogIn("anna");
        var markers = ConfigTasks.TaskXmlNodeDict.Values.Where(static row => row.TaskClass == 1)
            .Select(static row => new QuestMarker(new Quest(row, new TaskData { DoingTaskID = row.ID }), new Point(0, 0), 1, "!")).ToList();
        Assert.DoesNotContain("More quests", QuestMarker.Describe(markers.Take(4)));
        var text = QuestMarker.Describe(markers);
        Assert.Contains($"More quests: {markers.Count - 4}", text);
        Assert.InRange(text.Count(static character => character == '\n'), 4, 16);
    }

    [Fact]
    public void Finished_story_is_followed_by_a_dungeon_to_improve()
    {
        LogIn("anna");
        var guard = ConfigNPCs.GetNPCVOByID(205)!;
        Assert.Equal("Harbour Gate: all quiet. No lake.", Global.GetLang(guard.IdleTalk));
        (Global.Data.roleData!.Level, Global.Data.roleData.CompletedMainTaskID, Global.Data.roleData.TaskDataList) = (15, 1070,
            [new TaskData { DoingTaskID = 1110 }]);
        var list = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<QuestList>()!;
        Until(() => list.Rows[1].Title.text == "The West Road");
        Assert.Equal(("The Sunken Belfry", "Harbour Gate: all quiet. One lake."),
            (list.Rows[0].Title.text, Global.GetLang(guard.IdleTalk)));
    }

    /// <summary>Regression: the quest list led to a gate that did not let the hero in.</summary>
    [Fact]
    public void Dungeon_without_entries_left_is_replaced_by_another_one()
    {
        const int Well = 7, Belfry = 8, All = 10;
        LogIn("anna");
        var role = Global.Data.roleData!;
        role.Level = 15;
        role.CompletedMainTaskID = 1070;
        role.TaskDataList = [];
        // All other dungeons already have their best grade, so the quest list does not offer them.
        role.FuBenDataDict = ConfigFuBen.FuBenVODict.Keys.Except([Well, Belfry]).ToDictionary(static dungeon => dungeon,
            static dungeon => new FuBenData { FuBenID = dungeon, HisFinishNum = 1, ExtNumber = 100 });
        var row = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<QuestList>()!.Rows[0];
        Until(() => row.Title.text == "The Sunken Belfry");
        var today = (int)(Global.GetCorrectLocalTime() / 86_400_000);
        role.FuBenDataDict[Belfry] = new FuBenData { FuBenID = Belfry, DayID = today, EnterNum = All };
        Until(() => row.Title.text == Global.GetLang(ConfigFuBen.GetFuBenNameByID(Well)));
        role.FuBenDataDict[Well] = new FuBenData { FuBenID = Well, DayID = today, EnterNum = All };
        Until(() => (row.Title.text, row.Step.text) == ("The Sunken Belfry", "Opens again tomorrow"));
        row.Button.Press();
        Assert.Null(Global.Data.AutoTravel.Legs);
        role.FuBenDataDict[Belfry].DayID--;
        Until(() => row.Step.text != "Opens again tomorrow");
        row.Button.Press();
        Assert.NotNull(Global.Data.AutoTravel.Legs);
    }

    /// <summary>A wrong marker would stop every player at this quest.</summary>
    [Fact]
    public void Marker_of_every_quest_is_where_its_goal_is()
    {
        LogIn("anna");
        Global.Data.roleData!.Level = 15;
        var gameData = GameData.Load(PathUtils.SteamingAssetsBundlePath("realm.awb"));
        foreach (var quest in gameData.Quests.Values)
        {
            var testedQuest = new Quest(ConfigTasks.GetTaskXmlNodeByID(quest.ID)!, new TaskData { DoingTaskID = quest.ID });
            AssertMarker(testedQuest, quest.FirstGoal);
            testedQuest.Task!.DoingTaskVal1 = quest.FirstGoal.Count;
            AssertMarker(testedQuest, quest.SecondGoal);
            testedQuest.Task.DoingTaskVal2 = quest.SecondGoal.Count;
            Assert.True(testedQuest.IsDone, $"the quest {quest.ID} seems to ask for more");
            AssertMarker(testedQuest, new Goal(Goal.Talk, quest.EnderNpc, 1, 0, default, 0));
        }

        // Also check combinations of goals that no quest has yet. A place is on the map of the other goal.
        var goals = new[] { Goal.Defeat, Goal.Bring, Goal.Light, Goal.Find, Goal.Talk }
            .Select(kind => gameData.Quests.Values.First(quest => quest.FirstGoal.Kind == kind).FirstGoal).ToList();
        foreach (var first in goals.Where(static goal => goal.Kind != Goal.Talk))
            foreach (var second in goals.Where(goal => goal.Kind != Goal.Find || first.Kind != Goal.Find)
                .Select(goal => goal.Kind == Goal.Find ? goal with { MapCode = first.MapCode } : goal))
            {
                var row = ConfigTasks.TaskXmlNodeDict[-1] = new TaskVO
                {
                    ID = -1,
                    DestNPC = 201,
                    TargetType1 = first.Kind,
                    TargetNPC1 = first.TargetID,
                    TargetNum1 = first.Count,
                    TargetMapCode1 = first.MapCode,
                    TargetPos1 = FormatPosition(first),
                    TargetType2 = second.Kind,
                    TargetNPC2 = second.TargetID,
                    TargetNum2 = second.Count,
                    TargetMapCode2 = second.MapCode,
                    TargetPos2 = FormatPosition(second),
                };
                AssertMarker(new Quest(row, new TaskData { DoingTaskID = -1, DoingTaskVal1 = first.Count }), second);
            }
        ConfigTasks.TaskXmlNodeDict.Remove(-1);

        static string FormatPosition(Goal goal) => goal.Kind == Goal.Find ? $"{goal.Position.X},{goal.Position.Y}" : "";

        void AssertMarker(Quest quest, Goal goal)
        {
            var marker = QuestGoal.Find(quest);
            Assert.True(goal.Count == 0 || marker != null
                && IsGoalPosition(goal, gameData.Maps[marker.Map], new Position(marker.Position.X, marker.Position.Y)),
                $"the quest {quest.Row.ID} leads to {marker}, not to {goal}");
        }

        static bool IsGoalPosition(Goal goal, MapData mapData, Position position) => goal.Kind switch
        {
            Goal.Find => mapData.Code == goal.MapCode && position.DistanceTo(goal.Position) <= goal.Radius,
            Goal.Talk or Goal.Light => mapData.Npcs
                .Exists(one => one.ID == goal.TargetID && position.DistanceTo(one.Position) <= ArrivalAction.InteractionRange),
            _ => mapData.Spawns.Exists(spawn => spawn.MonsterID == goal.TargetID && position.DistanceTo(spawn.Position) <= spawn.Radius),
        };
    }

    [Fact]
    public void Click_on_an_outdated_quest_row_follows_the_current_step()
    {
        LogIn("anna");
        var row = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<QuestList>()!.Rows[0];
        Until(() => row.Host.ActiveSelf);
        (Global.Data.roleData!.TaskDataList ??= []).Add(new TaskData { DoingTaskID = 1001 });
        row.Button.Press();
        Assert.Equal(202, Global.Data.AutoTravel.ArrivalAction.TargetID);
    }

    [Fact]
    public void Following_a_quest_again_does_not_interrupt_its_auto_fight()
    {
        const int slimeQuest = 1005, slime = 101;
        LogIn("bert");
        SendGmCommand("moveto 2 3300 3600");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null });
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = slimeQuest }];
        var scene = Global.Data.GameScene!;
        foreach (var (kind, continues) in new[] { (-1, false), (slime, true) })
        {
            scene.StartAutoFight(kind, false);
            Assert.Equal(kind, scene.AutoFight.ActiveTargetKind);
            QuestLog.Follow(slimeQuest);
            Assert.Equal((continues, continues), (scene.AutoFight.ActiveTargetKind == slime, Global.Data.AutoTravel.Legs == null));
        }
    }

    /// <summary>Regression: coming from the farm, the slimes appeared below the chat and could not be clicked.</summary>
    [Fact]
    public void First_monster_of_a_beginner_is_not_covered_by_the_interface()
    {
        const int slimeQuest = 1005;
        LogIn("bert");
        SendGmCommand("moveto 2 4100 4400");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null });
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = slimeQuest }];
        QuestLog.Follow(slimeQuest);
        Until(static () => CombatTutorial.IsWaitingForAttack);
        Step(60);
        var target = Global.Data.GameScene!.SelectedSprite!.CurrTrans!;
        Assert.Null(UIPointer.ObjectAt(Global.MainCamera!.WorldToScreen(target.Position).AsVector2()));
    }

    /// <summary>Regression: after an evasion, or with an enemy behind him, the hero stopped again as if he had never attacked. He then
    /// chose another enemy each time, and so pulled more and more of them.</summary>
    [Fact]
    public void Following_a_quest_during_its_fight_keeps_the_same_enemy()
    {
        const int slimeQuest = 1005, slime = 101;
        LogIn("bert");
        SendGmCommand("moveto 2 1600 2600");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null } && FindNearbySlimes().Count > 2);
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = slimeQuest }];
        var scene = Global.Data.GameScene!;
        var enemy = FindNearbySlimes()[2];
        scene.Leader!.FightState = 1;
        enemy.VLife--;
        QuestLog.Follow(slimeQuest);
        Until(() => scene.AutoFight.ActiveTargetKind == slime);
        Assert.Equal(enemy, scene.SelectedSprite);

        static List<GSprite> FindNearbySlimes() => [.. ObjectsManager.SpriteList.Values.Where(static one => one.ExtensionID == slime
            && Global.GetTwoPointDistance(one.Coordinate, Global.Data.GameScene!.Leader!.Coordinate) < 900)
            .OrderBy(static one => Global.GetTwoPointDistance(one.Coordinate, Global.Data.GameScene!.Leader!.Coordinate))];
    }

    /// <summary>Regression: each click on the quest ended the hero's self-defence, and a golden boarlet attacked him meanwhile.</summary>
    [Fact]
    public void Hero_defends_himself_on_the_way_to_his_first_hunt()
    {
        const int boarletQuest = 1009, goldenBoarlet = 126;
        LogIn("bert");
        SendGmCommand("moveto 2 4250 2750");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader: not null }
            && ObjectsManager.FindSpriteByExtensionID(goldenBoarlet) != null);
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = boarletQuest }];
        var scene = Global.Data.GameScene!;
        scene.Leader!.FightState = 1;
        scene.Targets.LastAttacker = ObjectsManager.FindSpriteByExtensionID(goldenBoarlet);
        QuestLog.Follow(boarletQuest);
        Assert.False(scene.AutoRetaliation.IsActive);
        Until(() => scene.AutoRetaliation.IsActive);
    }

    /// <summary>Rowan takes back a side quest, and gives one of the last main quests.</summary>
    [Fact]
    public void NPC_offers_the_main_quest_before_side_quests()
    {
        const int Rowan = 201, Geese = 1108, LastButTwo = 1068;
        LogIn("anna");
        var role = Global.Data.roleData!;
        role.Level = 25;
        role.CompletedMainTaskID = LastButTwo - 1;
        role.TaskDataList = [new TaskData { DoingTaskID = Geese }];
        Assert.Equal([LastButTwo, Geese], QuestLog.QuestsAt(Rowan).Select(static quest => quest.Row.ID));
    }

    /// <summary>Without auto-travel players depend on the markers and the arrow.</summary>
    [Fact]
    public void Maps_and_arrow_show_every_step_of_a_quest()
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        var minimap = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<Minimap>()!;
        // The main story is finished, so that no new quest is offered.
        (role.Level, role.CompletedMainTaskID) = (25, ConfigTasks.TaskXmlNodeDict.Values.Where(static row => row.TaskClass == 0)
            .Max(static row => row.ID));
        var errors = new List<string>();
        foreach (var row in ConfigTasks.TaskXmlNodeDict.Values)
            foreach (var (first, second) in new[] { (0, 0), (row.TargetNum1, 0), (row.TargetNum1, row.TargetNum2) }.Distinct())
            {
                role.TaskDataList = [new TaskData { DoingTaskID = row.ID, DoingTaskVal1 = first, DoingTaskVal2 = second }];
                QuestLog.Follow(row.ID);
                var routeEnd = Global.Data.AutoTravel.Legs?[0].ToPos;
                Global.Data.GameScene!.CancelAutoFindRoad(true);
                Step(8); // Maps are updated ten times a second.
                var markedPlaces = MapPlace.FindAll(role.MapCode).FindAll(static place => place.QuestMark.IsReady);
                var lead = Super.GData.LeadInfo;
                if (routeEnd is not { } goal || markedPlaces.Count != 1 || !Global.InCircle(markedPlaces[0].Position, goal, 200)
                    || !minimap.QuestMarks.Template.ActiveSelf
                    || !Global.InCircle(goal, Global.Data.GameScene.Leader!.Coordinate, 700) && lead.MapCode != role.MapCode)
                    errors.Add($"{row.ID} after {first}, {second}");
            }
        Assert.Empty(errors);
    }

    /// <summary>Regression: in a dungeon the marker moves to the nearest living monster, and the hero went to its old position.</summary>
    [Fact]
    public void Quest_followed_on_the_map_leads_to_its_current_position()
    {
        const int PourQuest = 1007;
        LogIn("anna");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = PourQuest }];
        Step(8); // Maps are updated ten times a second.
        var place = MapPlace.FindAll(1).Find(static place => place is { Kind: MapPlaceKind.Quest, ID: PourQuest })!;
        (place with { Position = new Point(2650, 3650) }).Travel();
        Assert.True(Global.Data.AutoTravel.Goal is { ToPos: var goal } && Global.InCircle(place.Position, goal, 100));
    }

    /// <summary>Regression: the arrow pointed across the water to the NPC instead of to the bridge.</summary>
    [Fact]
    public void Arrow_leads_around_obstacles_to_the_goal()
    {
        const int Vero = 210;
        LogIn("bert");
        SendGmCommand("moveto 3 3150 3150");
        Until(static () => Global.Data.GameScene is { MapCode: 3, Leader: not null });
        var scene = Global.Data.GameScene!;
        var goal = Global.GetNPCPointByID(3, Vero);
        var turns = 0;
        for (var leader = scene.Leader!; !Global.InCircle(goal, leader.Coordinate, 500); turns++)
        {
            Assert.InRange(turns, 0, 30);
            var turn = scene.FindFirstTurn(goal);
            GScene.FindLinearNoObsMaxPoint(leader, turn, out var end);
            Assert.Equal((turn.X / 100, turn.Y / 100), (end.X, end.Y));
            leader.Coordinate = turn;
        }
        Assert.InRange(turns, 2, 30);
    }

    [Fact]
    public void Arrow_points_to_the_chest_and_skill_effect_closes_by_itself()
    {
        LogIn("anna");
        var leader = Global.Data.GameScene!.Leader!;
        Assert.Equal(90, GetArrowAngle(-60), 45f);
        Assert.Equal(270, GetArrowAngle(60), 45f);
        Assert.Equal(180, GetArrowAngle(0), 1f);

        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(100)!;
        skill.UIDecoration = 1104;
        skill.UIDecorationPos = "120,-40";
        leader.CurrentMagic = 100;
        leader.DoMagicDecoration(-1);
        skill.UIDecoration = 0;
        var effectPart = Wait<SkillEffectPart>();
        Assert.Equal((120, -40), (effectPart.Effect.Transform.LocalPosition.X, effectPart.Effect.Transform.LocalPosition.Y));
        Until(() =>
        {
            // The panel closes after some seconds of game time, so the effect needs time to load before.
            Thread.Sleep(16);
            return effectPart.Effect.Transform.ChildCount > 0;
        });
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.SkillDecorationPart));
        Assert.Empty(_problems);

        float GetArrowAngle(int offset)
        {
            var chest = new Protocol_DuoBao_BestBox { Point_X = leader.cx + offset * 100, Point_Y = leader.cy };
            RaidersLostVaultLogic.Instance.CMD_SPR_DUOBAO_BESTBOX_POINT_Respond(new SocketConnectEventArgs { objectData = chest });
            return (Wait<ArrowPart>().Arrow.Transform.LocalEulerAngles.Z + 360) % 360;
        }
    }

    /// <summary>Regression: the last attack for the first goal started auto-travel to the second one, and the keys that the player held had
    /// no effect.</summary>
    [Fact]
    public void Quest_progress_does_not_take_the_control_from_the_player()
    {
        const int Drops = 1010, Meadow = 2;
        LogIn("bert");
        SendGmCommand($"moveto {Meadow} 2050 4550");
        Until(static () => Global.Data.GameScene is { MapCode: Meadow, Leader: not null });
        var hero = Global.Data.GameScene!.Leader!;
        var task = new TaskData { DoingTaskID = Drops };
        Global.Data.roleData!.TaskDataList = [task];
        QuestLog.Follow(Drops);
        Until(static () => Global.Data.AutoTravel.Legs == null);
        Global.Data.GameScene.AutoFight.Stop();
        Input.FeedKey(Key.W, true);
        Until(() => hero.Action == GActions.Run);
        hero.Action = GActions.Magic;
        task.DoingTaskVal1 = 99;
        QuestLog.ContinueWithSecondGoal(new Quest(ConfigTasks.GetTaskXmlNodeByID(Drops)!, task));
        Assert.Null(Global.Data.AutoTravel.Legs);
        Input.FeedKey(Key.W, false);
    }

    /// <summary>Regression: the boss died while the player stepped aside. The auto-fight resumed with other monsters, and the hero never
    /// went to the second goal.</summary>
    [Theory]
    [InlineData(109)]
    [InlineData(-1)]
    public void Second_goal_comes_next_after_a_sidestep(int autoFightTarget)
    {
        const int CrownedSpider = 1038, Cave = 4;
        LogIn("anna");
        var scene = Global.Data.GameScene!;
        var task = new TaskData { DoingTaskID = CrownedSpider };
        Global.Data.roleData!.TaskDataList = [task];
        QuestLog.Follow(CrownedSpider);
        scene.StartAutoFight(autoFightTarget, true);
        Until(Global.IsAutoFighting);
        Input.FeedKey(Key.W, true);
        Until(() => scene.MovementControl.InterruptedFightKind != null);
        task.DoingTaskVal1 = 1;
        QuestLog.ContinueWithSecondGoal(new Quest(ConfigTasks.GetTaskXmlNodeByID(CrownedSpider)!, task));
        Assert.Null(Global.Data.AutoTravel.Legs);
        Input.FeedKey(Key.W, false);
        Until(static () => Global.Data.AutoTravel.Goal is { MapID: Cave, ToPos: var goal }
            && Global.InCircle(goal, new Point(1250, 4150), 100));
    }

    /// <summary>Regression: a click just after the arrival ended the last view of the story before the player saw it.</summary>
    [Fact]
    public void Click_on_arrival_does_not_end_a_view()
    {
        const int Mere = 6;
        LogIn("bert");
        SendGmCommand($"setlev {Global.Data.RoleName} 16");
        SendGmCommand($"moveto {Mere} 6450 6050");
        Until(static () => Global.Data.GameScene is { MapCode: Mere } && UIManager.Instance.HidesPanels);
        foreach (var isShown in new[] { true, false })
        {
            Input.FeedButton(0, true);
            Step(2);
            Input.FeedButton(0, false);
            Step(2);
            Assert.Equal(isShown, UIManager.Instance.HidesPanels);
            Step(130);
        }
    }

    /// <summary>The arrow is ahead of the hero, where the ground may be higher.</summary>
    [Fact]
    public void Arrow_stays_on_the_ground_along_the_route()
    {
        const int john = 208;
        LogIn("bert");
        SendGmCommand("moveto 2 3850 3550");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader.CurrTrans: not null });
        Global.Data.GameScene!.AutoFindRoad(2, Global.GetNPCPointByID(2, john), ArrivalAction.None);
        var arrow = World.FindAll<SpriteLeadDeco>().Single().Transform;
        Until(() => arrow.LocalScale.X > 0);
        for (; Global.Data.AutoRoadItemsList != null; Step(10))
        {
            foreach (var distance in new[] { 0.85f, 1.3f, 1.7f })
            {
                var at = arrow.Position + arrow.Forward * distance;
                Assert.InRange(at.Y - LoadedMap.GetGroundHeight(at.X, at.Z), 0.05f, 0.4f);
            }
            // The arrow must not cover the NPC's face.
            Assert.False(arrow.LocalScale.X > 0
                && Global.InCircle(Global.GetNPCPointByID(2, john), Global.Data.GameScene!.Leader!.Coordinate, 350));
        }
    }

    /// <summary>Regression: the arrow pointed through a wall to the goal, while the hero ran to the gate.</summary>
    [Fact]
    public void Arrow_points_in_the_running_direction()
    {
        const int rowan = 201;
        LogIn("bert");
        SendGmCommand("moveto 1 4650 450");
        Until(static () => Global.Data.GameScene!.Leader!.cy < 500);
        Global.Data.GameScene!.AutoFindRoad(1, Global.GetNPCPointByID(1, rowan), ArrivalAction.None);
        var hero = Global.Data.GameScene.Leader!.CurrTrans!;
        var arrow = World.FindAll<SpriteLeadDeco>().Single().Transform;
        Until(static () => Global.Data.GameScene!.Leader!.Action == GActions.Run);
        for (var i = 0; i < 10; i++)
        {
            var before = hero.Position;
            Step(5);
            var movement = hero.Position - before;
            Assert.InRange(Vector3.Dot(Vector3.Normalize(movement with { Y = 0 }), arrow.Forward), 0.7f, 1.01f);
        }
    }

    /// <summary>Regression: the arrow pointed to another quest for a moment when a dialog began.</summary>
    [Fact]
    public void Arrow_disappears_when_a_dialog_begins()
    {
        LogIn("bert");
        var arrow = World.FindAll<SpriteLeadDeco>().Single().Transform;
        foreach (var npcID in new[] { 206, 203, 211 })
        {
            Global.Data.GameScene!.AutoFindRoad(1, Global.GetNPCPointByID(1, npcID), ArrivalAction.TalkTo(npcID));
            Until(static () => NpcDialog.IsOpen);
            for (var frames = 0; frames < 10; frames++, Step()) Assert.Equal(0, arrow.LocalScale.X);
            NpcDialog.Close();
        }
    }

    [Fact]
    public void Dungeon_timer_follows_the_time_of_opening()
    {
        LogIn("anna");
        var dungeon = ConfigFuBenMap.GetFuBenMapVOByMapCode(7)!;
        Global.Data.roleData!.MapCode = 7;
        Step(60);
        // Team mates opened the dungeon a minute and a half ago.
        DungeonStatePart.OpenedAt = Global.GetCorrectLocalTime() - 90_000;
        Assert.InRange(Wait<DungeonStatePart>().TimeBar.LeftSecs, dungeon.MaxTime * 60 - 91, dungeon.MaxTime * 60 - 89);
        var goal = Wait<DungeonStatePart>().GoalText.text;
        // A dead hero cannot leave, so the panel is hidden.
        var leader = Global.Data.GameScene!.Leader!;
        var fullHealth = leader.VLife;
        foreach (var (health, isShown) in new[] { (0, false), (fullHealth, true) })
        {
            leader.VLife = health;
            Step(60);
            Assert.Equal(isShown, Wait<DungeonStatePart>().Content.ActiveSelf);
        }
        DungeonStatePart.IsCleared = true;
        // The panel closes with a lost connection and opens again.
        UIManager.Close(UIDefine.DungeonStatePart);
        Step(60);
        Assert.NotEqual(goal, Wait<DungeonStatePart>().GoalText.text);
        UIManager.Close(UIDefine.DungeonStatePart);
        Global.Data.roleData.MapCode = 1;
        Step(60);
        Assert.False(DungeonStatePart.IsCleared);
        Global.Data.roleData.MapCode = 7;
        Assert.InRange(DungeonStatePart.TimeLeft, dungeon.MaxTime * 60 - 0.5, dungeon.MaxTime * 60);
        Global.Data.roleData.MapCode = 1;
    }
}
