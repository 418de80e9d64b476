using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Whatever the server does to the leader on his way, he gets where he was going, and does there what he came for.</summary>
public sealed class InterruptionTests : MapStage
{
    private const int Ore = 4001, Pack = 3;

    private double _now = 1000;

    public InterruptionTests()
    {
        SetSystemParameters(("ZBShiQuCategoriy", "0,29"));
        AddItemRows($"ID='{Ore}' Categoriy='200'");
        MyDateTime.TickCount = () => (long)_now;
        MyDateTime.Init(Noon);
        Draw(1, 1, []);
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(14, false)] // a scroll has saved him
    public void Whoever_is_taken_far_away_from_a_fight_does_not_run_back(int to, bool goesOn)
    {
        var foe = Put(GSpriteTypes.Monster, 9, 2, 1);
        Scene.SelectedSprite = foe;
        Scene.AttackController.SetAutoAttackMode(AutoAttack.AutoAttackMonster);
        Scene.ServerChangePos(Hero.RoleID, to * 100 + 50, to * 100 + 50, 0);
        Assert.Equal(goesOn ? (foe, AutoAttack.AutoAttackMonster) : (null, AutoAttack.None), (Scene.Targets.Selected, Scene.AttackController.AutoAttack));
    }

    /// <summary>For a quest, or with Z: he sought the boss again, and fell.</summary>
    [Theory]
    [InlineData(MonsterTypes.Normal, true)]
    [InlineData(MonsterTypes.Boss, false)]
    public void Who_flees_from_a_great_foe_does_not_seek_it_again_by_himself(MonsterTypes rank, bool goesOn)
    {
        var foe = Put(GSpriteTypes.Monster, 9, 2, 1);
        foe.MonsterType = rank;
        Global.Data.AutoFightData!.Fighting = true;
        Scene.Targets.SetAutoFightTarget(foe);
        Scene.Targets.SetAttacked(foe);
        Scene.ServerChangePos(Hero.RoleID, 1450, 1450, 0);
        Assert.Equal(goesOn, Scene.AutoFight.PendingTargetKind != null);
    }

    public static TheoryData<string, string> All()
    {
        var all = new TheoryData<string, string>();
        foreach (var stop in new[] { "thrown", "held", "held before", "put elsewhere", "refused" })
            foreach (var deed in new[] { "route", "click", "goods", "villager" })
                all.Add(stop, deed);
        return all;
    }

    [Theory]
    [MemberData(nameof(All))]
    public void He_goes_on(string stop, string deed)
    {
        var met = 0;
        Put(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 10, 1);
        ConfigNPCs.NPCVODict[7] = new NPCInfoVO { ID = 7 };
        Scene.LeftButtonClickOnSprite += (_, _) => met++;
        if (deed == "goods")
            Scene.ServerNewGoodsPack(new GoodsPackData_Protocal { autoID = Pack, goodsID = Ore, toX = 1050, toY = 150, productTicks = Global.GetCorrectLocalTime() });
        var isHeldBefore = stop == "held before";
        if (isHeldBefore) Scene.ServerRoleStatusChanged(Hero.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
        switch (deed)
        {
            case "route":
                Assert.True(Scene.AutoFindRoad(1, Cell(10, 1), ArrivalAction.None));
                break;
            case "click":
                Scene.GoTo(Hero, Cell(10, 1));
                break;
            case "goods":
                Assert.True(Scene.DoClickHandlerEquip());
                break;
            default:
                Scene.Approach(Hero, ObjectsManager.FindSprite(GScene.FirstNpcID + 7)!, ArrivalAction.TalkTo(7), ArrivalAction.TalkRange);
                break;
        }
        Play(0.5);
        Assert.Equal(isHeldBefore ? GActions.Stand : GActions.Run, Hero.Action);
        var x = Hero.cx;
        var id = Hero.RoleID;
        switch (stop)
        {
            case "held before":
                break;
            case "thrown":
                Scene.CMD_SPR_BUMPRespond(id, x - 200, 350, 0, 2, 0, 0.3f, 0);
                break;
            case "held":
                Scene.ServerRoleStatusChanged(id, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
                Play(1.5);
                Assert.Equal((x, GActions.Stand), (Hero.cx, Hero.Action));
                break;
            case "put elsewhere":
                Scene.ServerChangePos(id, 150, 850, 0);
                break;
            default:
                Scene.ServerChangePos(id, x - 100, 150, 0);
                break;
        }
        Play(6);
        Assert.Equal((GActions.Stand, null), (Hero.Action, Global.Data.AutoTravel.Legs));
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, Cell(10, 1)), 0, deed == "goods" ? GroundLoot.PickUpRange : ArrivalAction.TalkRange);
        if (deed == "goods") Assert.True(Scene.Goods.Find(Pack)!.IgnoredUntil > 0);
        Assert.Equal(deed == "villager" ? 1 : 0, met);
    }

    /// <summary>A web holds him in his fight, and the player presses the mouse to run as soon as he can, or only clicks.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, true)]
    [InlineData(true, false)]
    public void Who_waits_to_flee_does_not_fight_on(bool byItself, bool isHeld)
    {
        Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        if (byItself)
        {
            Scene.StartAutoFight(-1, false);
            Scene.AutoFight.OnServerReply(true);
        }
        else Scene.AttackController.SetAutoAttackMode(AutoAttack.AutoAttackMonster);
        Scene.ServerRoleStatusChanged(Hero.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
        Look(true);
        Play(1);
        Look(isHeld);
        for (var i = 0; i < 40; i++)
        {
            Play(0.05);
            Look(isHeld);
            Scene.AutoFight.Update();
        }
        Assert.Equal((AutoAttack.None, null), (Scene.AttackController.AutoAttack, Scene.AutoFight.ActiveTargetKind));
        Look(false);
        Global.MainCamera = null;

        void Look(bool isPressed)
        {
            Input.BeginFrame();
            Input.FeedButton(0, isPressed);
            Scene.UpdateSelectedObject();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // a click leads him elsewhere meanwhile
    public void Who_is_told_in_a_web_to_fight_by_himself_does_so_once_he_is_free(bool isSentOn)
    {
        Scene.ServerRoleStatusChanged(Hero.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
        Play(0.5);
        Scene.StartAutoFight(-1, true);
        Scene.AutoFight.Update();
        Assert.Null(Scene.AutoFight.ActiveTargetKind);
        if (isSentOn) Scene.StopAutomaticActions();
        Play(2);
        Scene.AutoFight.Update();
        Assert.Equal(isSentOn ? null : -1, Scene.AutoFight.ActiveTargetKind);
    }

    /// <summary>He stood still, or stopped nearly two metres before: in the glow that he wanted to leave.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void Who_has_clicked_the_ground_in_a_web_gets_to_that_very_place(int far)
    {
        Scene.ServerRoleStatusChanged(Hero.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
        Scene.GoTo(Hero, Cell(1 + far, 1));
        Play(6);
        Assert.Equal((Cell(1 + far, 1), null), (Hero.Coordinate, Global.Data.AutoTravel.Legs));
    }

    /// <summary>He has been carried through half the land: what he had clicked there is no goal any more.</summary>
    [Fact]
    public void Who_is_carried_far_away_stays_there()
    {
        Scene.GoTo(Hero, Cell(10, 1));
        Play(0.3);
        Scene.ServerChangePos(Hero.RoleID, 1450, 1450, 0);
        Play(2);
        Assert.Equal(Cell(14, 14), Hero.Coordinate);
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(2)] // his death was told
    public void Whoever_is_given_life_by_force_lives(double after)
    {
        var foe = Put(GSpriteTypes.Other, 9, 3, 1);
        foe.SpriteDead += (_, _) => { };
        Global.Data.OtherRoles[9] = new RoleData { RoleID = 9, LifeV = 10, MaxLifeV = 10 };
        foreach (var fallen in new[] { foe, Hero })
        {
            Scene.ServerInjured(Hero.RoleID, fallen.RoleID, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
            Play(after);
            Assert.Equal(GActions.Death, fallen.Action);
            Scene.ServerRealife(fallen.RoleID, 0, 0, 0, 8, 5, 1);
            Play(4);
            fallen.Action = GActions.Run;
            Assert.Equal((8, GActions.Run, false), (fallen.VLife, fallen.Action, fallen.IsDeath));
        }
    }

    private void Play(double seconds)
    {
        for (var left = seconds; left > 0.0001; left -= 0.05)
        {
            _now += 50;
            GameLoop.Step(0.05);
            Pass(0.05);
            foreach (var being in ObjectsManager.SpriteList.Values.ToArray()) being.OnFrameRender();
            Scene.ProcessAutoFindRoad();
        }
    }
}
