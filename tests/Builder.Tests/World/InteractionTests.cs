using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Npcs;
using Xunit;
using GameData = Dawnmere.Realms.World.GameData;
using Goal = Dawnmere.Realms.World.Goal;

namespace Dawnmere.Builder.Tests;

/// <summary>What F does here, and for whom: lamps, herbs, the fallen, and whoever has something to say.</summary>
public sealed class InteractionTests(GamePackage package) : EncounterTestBase(package)
{
    /// <summary>The dark lamp has gone when the answer comes; a quest for a place is about nobody, too.</summary>
    [Fact]
    public void Whoever_has_lit_a_lamp_stays_there()
    {
        LogIn("anna");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = 1116 }];
        QuestLog.GatherNext(0);
        Assert.Null(Global.Data.AutoTravel.Legs);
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

        static GSprite? There() => ObjectsManager.FindSprite(GScene.FirstNpcID + Lamp);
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
        QuestLog.Follow(Drops);
        var scene = Global.Data.GameScene!;
        if (what == "is stopped")
        {
            Until(() => Global.Data.AutoTravel.Goal is { } goal && Global.InCircle(goal.ToPos, scene.Leader!.Coordinate, 400));
            Wait<RouteHintPart>().StopBtn.Press();
        }
        // A second click changes nothing.
        else
            for (var click = 0; click < 2; click++)
            {
                Until(static () => Global.Data.AutoTravel.Legs == null);
                QuestLog.Follow(Drops);
            }
        Until(static () => Global.Data.AutoTravel.Legs == null);
        Step(60);
        if (what == "is another one now") QuestLog.ForgetTravel();
        if (what == "turns away") Assert.True(scene.LinearMove(scene.Leader!, new Point(scene.Leader!.cx - 200, scene.Leader.cy), GActions.Run));
        Step(60);
        Order($"summon {Drop} 1");
        Until(static () => There().Count > 0);
        for (var end = GameTime.RealTime + 1; GameTime.RealTime < end && !IsAtWork();) Step();
        Assert.Equal(what == "", IsAtWork());

        static bool IsAtWork() => Gathering.IsBusy || Global.Data.AutoTravel.ArrivalAction.Action == ExtActionTypes.EXTACTION_CAIJI;
        static List<int> There() => [.. ObjectsManager.SpriteList.Values.Where(static sprite => sprite.ExtensionID == Drop).Select(static sprite => sprite.RoleID)];
    }

    /// <summary>Whoever needs no herbs, or has enough, would only take them from others.</summary>
    [Fact]
    public void Only_what_a_quest_asks_for_is_gathered()
    {
        LogIn("anna");
        const int Herb = 501, Herbs = 1006;
        Global.Data.roleData!.TaskDataList = [];
        Assert.False(Global.IsQuestTarget(Herb));
        var quest = new TaskData { DoingTaskID = Herbs, DoingTaskVal1 = 2 };
        Global.Data.roleData.TaskDataList.Add(quest);
        Assert.True(Global.IsQuestTarget(Herb));
        quest.DoingTaskVal1 = 3;
        Assert.False(Global.IsQuestTarget(Herb));
    }

    /// <summary>A great foe strikes from its own length: where the hero had felled one, nothing told him to search it.</summary>
    [Fact]
    public void Whoever_has_felled_a_boss_can_search_it_from_where_he_stands()
    {
        LogIn("anna");
        var hero = Global.Data.GameScene!.Leader!;
        foreach (var boss in GameData.Load(PathUtils.SteamingAssetsBundlePath("realm.awb")).Monsters.Values.Where(static kind => kind.CorpseLook > 0))
        {
            var body = new FakeRoleData
            {
                FakeRoleID = boss.ID,
                FakeRoleType = (int)FakeRoleTypes.DeadBody,
                ToExtensionID = boss.CorpseLook,
                BossID = boss.ID,
                isFirst = 1,
                MyRoleDataMini = new RoleDataMini { RoleID = boss.ID, PosX = hero.cx + boss.AttackRange, PosY = hero.cy, LifeV = 1, MaxLifeV = 1 },
            };
            NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_NEWFAKEROLE, new SVSocketConnectEventArgs { objectData = body });
            Assert.True(Gathering.IsInReach(ObjectsManager.FindSprite(boss.ID)!, hero.Coordinate), $"{boss.ID}");
        }

        // A friend has the place before it, and he the next one: he reached nothing from there, and went no nearer.
        var x = hero.cx / 100 * 100;
        var y = hero.cy / 100 * 100;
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
        var hero = Global.Data.GameScene!.Leader!;
        var herb = Put(9001, Herb, 2.9f);
        if (sentBy == "a click") Click(Left, herb);
        else if (sentBy == "a quest") Gathering.Begin(herb);
        else new ArrivalAction(ExtActionTypes.EXTACTION_CAIJIMonster, Herb).TryRun(Global.Data.GameScene!);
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

    /// <summary>With two wares and no quest it did nothing.</summary>
    [Fact]
    public void The_key_takes_the_first_of_what_a_villager_offers()
    {
        const int Smith = 203;
        LogIn("anna");
        NpcDialog.Open(Smith);
        Wait<NPCDialogPart>();
        Press(Key.F);
        Wait<ShopPart>();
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
