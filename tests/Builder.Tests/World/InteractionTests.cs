using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Npcs;
using Xunit;
using GameData = Dawnmere.Realms.World.GameData;
using Goal = Dawnmere.Realms.World.Goal;

namespace Dawnmere.Builder.Tests;

/// <summary>The interaction key F: lamps, plants, corpses and NPCs.</summary>
public sealed class InteractionTests(GamePackage package) : EncounterTestBase(package)
{
    /// <summary>Regression: a lit lamp is replaced before the server's answer arrives, so the hero looked for another target with the ID 0.
    /// A quest for a place has that ID too, and he ran there.</summary>
    [Fact]
    public void Hero_stays_at_a_lamp_that_he_has_lit()
    {
        LogIn("anna");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = 1116 }];
        QuestLog.GatherNext(0);
        Assert.Null(Global.Data.AutoTravel.Legs);
    }

    [Fact]
    public void Lit_lamp_replaces_the_dark_one_in_the_same_frame()
    {
        const int Lamp = 301, Lit = 1002;
        LogIn("bert");
        SendGmCommand("moveto 1 2850 3850");
        Until(static () => FindLamp() is { BodyObject: not null });
        var npc = Global.CurrentMapData!.CurrMapNpcs[Lamp];
        foreach (var completedQuest in new[] { 0, Lit })
        {
            Global.Data.roleData!.CompletedMainTaskID = completedQuest;
            NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_DELNPC,
                new SVSocketConnectEventArgs { SVFields = [$"{Lamp}"] });
            NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_NEWNPC, new SVSocketConnectEventArgs { objectData = npc });
            Assert.Equal((true, completedQuest == Lit), (FindLamp()?.BodyObject.Exists(), FindLamp()?.IsGatherStateModel));
        }

        static GSprite? FindLamp() => ObjectsManager.FindSprite(GScene.FirstNpcID + Lamp);
    }

    /// <summary>Another player has taken the last plant nearby. The hero waits for the next one, unless the player sends him elsewhere or
    /// stops him.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("turns away")]
    [InlineData("is stopped")]
    [InlineData("is another character now")]
    public void Hero_waits_for_the_next_plant_unless_sent_elsewhere(string interruption)
    {
        const int Plant = 510, DropQuest = 1010;
        LogIn("bert");
        SendGmCommand("moveto 2 2050 4550");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = DropQuest, DoingTaskVal1 = 1, DoingTaskVal2 = 2 }];
        Until(static () => Global.Data.GameScene!.MapCode == 2 && FindPlants().Count == 5);
        FindPlants().ForEach(static drop => Global.Data.GameScene!.ServerRoleLeave(drop));
        QuestLog.Follow(DropQuest);
        var scene = Global.Data.GameScene!;
        if (interruption == "is stopped")
        {
            Until(() => Global.Data.AutoTravel.Goal is { } goal && Global.InCircle(goal.ToPos, scene.Leader!.Coordinate, 400));
            Wait<RouteHintPart>().StopBtn.Press();
        }
        // A second click on the quest changes nothing.
        else
            for (var click = 0; click < 2; click++)
            {
                Until(static () => Global.Data.AutoTravel.Legs == null);
                QuestLog.Follow(DropQuest);
            }
        Until(static () => Global.Data.AutoTravel.Legs == null);
        Step(60);
        if (interruption == "is another character now") QuestLog.ForgetTravel();
        if (interruption == "turns away")
            Assert.True(scene.LinearMove(scene.Leader!, new Point(scene.Leader!.cx - 200, scene.Leader.cy), GActions.Run));
        Step(60);
        SendGmCommand($"summon {Plant} 1");
        Until(static () => FindPlants().Count > 0);
        for (var end = GameTime.RealTime + 1; GameTime.RealTime < end && !IsGathering();) Step();
        Assert.Equal(interruption == "", IsGathering());

        static bool IsGathering() => Gathering.IsBusy || Global.Data.AutoTravel.ArrivalAction.Action == ExtActionTypes.EXTACTION_CAIJI;
        static List<int> FindPlants() => [.. ObjectsManager.SpriteList.Values.Where(static sprite => sprite.ExtensionID == Plant)
            .Select(static sprite => sprite.RoleID)];
    }

    /// <summary>The hero does not take plants that he does not need.</summary>
    [Fact]
    public void Plant_is_a_target_only_while_its_quest_needs_more()
    {
        LogIn("anna");
        const int Herb = 501, HerbQuest = 1006;
        Global.Data.roleData!.TaskDataList = [];
        Assert.False(Global.IsQuestTarget(Herb));
        var quest = new TaskData { DoingTaskID = HerbQuest, DoingTaskVal1 = 2 };
        Global.Data.roleData.TaskDataList.Add(quest);
        Assert.True(Global.IsQuestTarget(Herb));
        quest.DoingTaskVal1 = 3;
        Assert.False(Global.IsQuestTarget(Herb));
    }

    /// <summary>Regression: bosses attack from a distance of their own length. From there the hero could not reach the corpse.</summary>
    [Fact]
    public void Corpse_of_a_boss_is_in_reach_from_the_attack_distance()
    {
        LogIn("anna");
        var hero = Global.Data.GameScene!.Leader!;
        foreach (var boss in GameData.Load(PathUtils.SteamingAssetsBundlePath("realm.awb")).Monsters.Values
            .Where(static monster => monster.CorpseModel > 0))
        {
            var corpse = new FakeRoleData
            {
                FakeRoleID = boss.ID,
                FakeRoleType = (int)FakeRoleTypes.DeadBody,
                ToExtensionID = boss.CorpseModel,
                BossID = boss.ID,
                isFirst = 1,
                MyRoleDataMini = new RoleDataMini
                {
                    RoleID = boss.ID,
                    PosX = hero.cx + boss.AttackRange,
                    PosY = hero.cy,
                    LifeV = 1,
                    MaxLifeV = 1
                },
            };
            NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_NEWFAKEROLE,
                new SVSocketConnectEventArgs { objectData = corpse });
            Assert.True(Gathering.IsInReach(ObjectsManager.FindSprite(boss.ID)!, hero.Coordinate), $"{boss.ID}");
        }

        // Regression: another player stands in front of the corpse. From the next free position the hero could not reach it and did not
        // move closer.
        var x = hero.cx / 100 * 100;
        var y = hero.cy / 100 * 100;
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_OTHER_ROLE, new SVSocketConnectEventArgs
        {
            objectData = new RoleDataMini
            {
                RoleID = 8,
                RoleName = "Mira",
                MapCode = 1,
                PosX = x - 50,
                PosY = y - 50,
                LifeV = 1,
                MaxLifeV = 1
            }
        });
        var golem = ObjectsManager.FindSprite(110)!;
        (golem.Coordinate, hero.Coordinate) = (new Point(x - 255, y - 255), new Point(x + 95, y + 95));
        Gathering.Begin(golem);
        Assert.False(Gathering.IsBusy);
        Until(static () => Gathering.IsBusy);
    }

    /// <summary>Regression: the hero gathered plants from three metres away.</summary>
    [Theory]
    [InlineData("a click")]
    [InlineData("a quest")]
    [InlineData("a quest, from afar")]
    public void Hero_stands_next_to_the_plant_that_he_gathers(string sentBy)
    {
        const int Herb = 501, HerbQuest = 1006;
        LogIn("anna");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = HerbQuest }];
        var hero = Global.Data.GameScene!.Leader!;
        var herb = PlaceMonster(9001, Herb, 2.9f);
        if (sentBy == "a click") Click(Left, herb);
        else if (sentBy == "a quest") Gathering.Begin(herb);
        else new ArrivalAction(ExtActionTypes.EXTACTION_CAIJIMonster, Herb).TryRun(Global.Data.GameScene!);
        Until(static () => Gathering.IsBusy);
        Assert.InRange(Global.GetTwoPointDistance(hero.Coordinate, herb.Coordinate), 50, 200);
    }

    /// <summary>Another player takes the plant while the hero walks up to it.</summary>
    [Fact]
    public void Hero_goes_to_the_next_plant_if_another_player_takes_his()
    {
        const int Herb = 501, HerbQuest = 1006;
        LogIn("anna");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = HerbQuest }];
        var first = PlaceMonster(9001, Herb, 2.9f);
        PlaceMonster(9002, Herb, -2.5f);
        Gathering.Begin(first);
        Step(5);
        Assert.False(Gathering.IsBusy);
        Global.Data.GameScene!.ServerRoleLeave(first.RoleID);
        Until(static () => Gathering.IsBusy);
    }

    /// <summary>Bella is closer than Rowan, and John is closer than the lamp of the quest.</summary>
    [Fact]
    public void Interaction_key_prefers_the_target_of_a_quest()
    {
        const int rowan = 201, firstQuest = 1001, john = 208, lampQuest = 1027, lamp = 303;
        LogIn("bert");
        SendGmCommand($"quest {Global.Data.RoleName} {firstQuest}");
        SendGmCommand("moveto 1 2850 3750");
        Until(static () => InteractionTargetID == rowan);
        SendGmCommand($"quest {Global.Data.RoleName} {lampQuest}");
        SendGmCommand("moveto 2 4250 4550");
        Until(static () => InteractionTargetID == john);
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = lampQuest }];
        Until(static () => InteractionTargetID == lamp);
    }

    /// <summary>Regression: the key did nothing if the NPC had two services and no quest.</summary>
    [Fact]
    public void Interaction_key_chooses_the_first_option_of_an_NPC()
    {
        const int Smith = 203;
        LogIn("anna");
        NpcDialog.Open(Smith);
        Wait<NPCDialogPart>();
        Press(Key.F);
        Wait<ShopPart>();
    }

    /// <summary>Regression: the prompt is hidden beside the bag, and the key did nothing. After a dialog the key is ignored for a moment,
    /// so that pressing it once more does not start the next one.</summary>
    [Fact]
    public void Interaction_key_works_beside_the_open_bag()
    {
        const int Bella = 202;
        LogIn("bert");
        Press(Key.B);
        Step(30);
        SendGmCommand("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Targets.InteractionTarget?.ExtensionID == Bella);
        Press(Key.F);
        Assert.True(NpcDialog.IsOpen);
        Step(90);
        NpcDialog.Close();
        Step(20);
        Press(Key.F);
        Assert.False(NpcDialog.IsOpen);
    }
}
