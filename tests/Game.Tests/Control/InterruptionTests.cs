/*
 * Checks which plans of the leader survive a teleport, a knockback, a root or a death, and which
 * are dropped. The constructor replaces the game clock with _now, and Play moves this clock, the
 * game loop, the movements and the automatic route forward together, so that no test has to wait.
 * A test starts an action, interrupts it with calls that stand for server messages, plays on, and
 * looks at the result. Roots last 2 s here, and the times passed to Play are to be read against
 * that.
 */
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What the leader resumes after an interruption by the server, and what he gives up.</summary>
public sealed class InterruptionTests : MapTestBase
{
    private const int Ore = 4001, Loot = 3;

    /// <summary>
    /// In milliseconds. Play adds 50 for each step of 0.05 s, which keeps the clock level with the
    /// simulated time.
    /// </summary>
    private double _now = 1000;

    public InterruptionTests()
    {
        SetSystemParameters(("ZBShiQuCategoriy", "0,29"));
        AddItemRows($"ID='{Ore}' Categoriy='200'");
        // Set before Init and LoadMap, so that any time they read already comes from the clock
        // that Play moves.
        MyDateTime.TickCount = () => (long)_now;
        MyDateTime.Init(Noon);
        LoadMap(1, 1, []);
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(14, false)] // an escape scroll was used
    public void Attack_after_a_long_teleport_stops(int to, bool isResumed)
    {
        var enemy = AddSprite(GSpriteTypes.Monster, 9, 2, 1);
        Scene.SelectedSprite = enemy;
        Scene.AttackController.SetAutoAttackMode(AutoAttack.AutoAttackMonster);
        // The jump to (450, 450) covers about 424 units, and the fight goes on. The one to (1450,
        // 1450) covers about 1838 units and clears both the target and the mode.
        Scene.ServerChangePos(LeaderSprite.RoleID, to * 100 + 50, to * 100 + 50, 0);
        Assert.Equal(isResumed ? (enemy, AutoAttack.AutoAttackMonster) : (null, AutoAttack.None),
            (Scene.Targets.Selected, Scene.AttackController.AutoAttack));
    }

    /// <summary>Regression: in the auto-fight the leader returned to the boss, and died.</summary>
    [Theory]
    [InlineData(MonsterTypes.Normal, true)]
    [InlineData(MonsterTypes.Boss, false)]
    public void Auto_fight_after_an_escape_from_a_boss_does_not_resume(MonsterTypes rank, bool isResumed)
    {
        var enemy = AddSprite(GSpriteTypes.Monster, 9, 2, 1);
        enemy.MonsterType = rank;
        Global.Data.AutoFightData!.Fighting = true;
        Scene.Targets.SetAutoFightTarget(enemy);
        Scene.Targets.SetAttacked(enemy);
        // Both ranks make the same long jump, so the rank of the attacked enemy alone decides
        // whether a target kind is kept for later.
        Scene.ServerChangePos(LeaderSprite.RoleID, 1450, 1450, 0);
        Assert.Equal(isResumed, Scene.AutoFight.PendingTargetKind != null);
    }

    public static TheoryData<string, string> All()
    {
        // Pairs 5 interruptions with 4 movements, which gives 20 cases. The test compares these
        // strings literally, and the default branches of its switches take "NPC" and "moved back",
        // so a misspelt name would silently run as one of those.
        var all = new TheoryData<string, string>();
        foreach (var interruption in new[] { "knocked back", "rooted", "rooted before", "moved far away", "moved back" })
            foreach (var movement in new[] { "route", "click", "loot", "NPC" })
                all.Add(interruption, movement);
        return all;
    }

    [Theory]
    [MemberData(nameof(All))]
    public void Interrupted_movement_reaches_its_destination(string interruption, string movement)
    {
        var talks = 0;
        AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + 7, 10, 1);
        ConfigNPCs.NPCVODict[7] = new NPCInfoVO { ID = 7 };
        Scene.LeftButtonClickOnSprite += (_, _) => talks++;
        if (movement == "loot")
            Scene.ServerNewGoodsPack(new GoodsPackData_Protocal
            {
                autoID = Loot,
                goodsID = Ore,
                toX = 1050,
                toY = 150,
                productTicks = Global.GetCorrectLocalTime()
            });
        var isRootedBefore = interruption == "rooted before";
        // This root comes before the order to move, so the order reaches a leader who cannot obey
        // yet. After the first 0.5 s he still stands, with 1.5 s to go.
        if (isRootedBefore)
            Scene.ServerRoleStatusChanged(LeaderSprite.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
        // The four movements share the destination (10, 1), 900 units from the start, so one
        // distance check at the end serves them all.
        switch (movement)
        {
            case "route":
                Assert.True(Scene.AutoFindRoad(1, Cell(10, 1), ArrivalAction.None));
                break;
            case "click":
                Scene.GoTo(LeaderSprite, Cell(10, 1));
                break;
            case "loot":
                Assert.True(Scene.DoClickHandlerEquip());
                break;
            default:
                Scene.Approach(LeaderSprite, ObjectsManager.FindSprite(GScene.FirstNpcID + 7)!, ArrivalAction.TalkTo(7),
                    ArrivalAction.TalkRange);
                break;
        }
        Play(0.5);
        Assert.Equal(isRootedBefore ? GActions.Stand : GActions.Run, LeaderSprite.Action);
        // Taken while he is on his way. The push and the short teleport are measured from here,
        // and a root must hold him at exactly this place.
        var x = LeaderSprite.cx;
        var id = LeaderSprite.RoleID;
        switch (interruption)
        {
            case "rooted before":
                break;
            case "knocked back":
                Scene.CMD_SPR_BUMPRespond(id, x - 200, 350, 0, 2, 0, 0.3f, 0);
                break;
            case "rooted":
                Scene.ServerRoleStatusChanged(id, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
                // Shorter than the root, so he must not have moved on yet.
                Play(1.5);
                Assert.Equal((x, GActions.Stand), (LeaderSprite.cx, LeaderSprite.Action));
                break;
            case "moved far away":
                Scene.ServerChangePos(id, 150, 850, 0);
                break;
            default:
                Scene.ServerChangePos(id, x - 100, 150, 0);
                break;
        }
        // Long enough for the rest of a root and for the whole way from the farthest place.
        Play(6);
        Assert.Equal((GActions.Stand, null), (LeaderSprite.Action, Global.Data.AutoTravel.Legs));
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, Cell(10, 1)), 0, movement == "loot"
            ? GroundLoot.PickUpRange : ArrivalAction.TalkRange);
        if (movement == "loot") Assert.True(Scene.Goods.Find(Loot)!.IgnoredUntil > 0);
        // The click event stands for the talk. Resuming the approach must not raise it a second
        // time, and the other movements must not raise it at all.
        Assert.Equal(movement == "NPC" ? 1 : 0, talks);
    }

    /// <summary>A web roots the leader during a fight. The player holds the mouse button to run as soon as possible, or only
    /// clicks.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, true)]
    [InlineData(true, false)]
    public void Mouse_press_while_rooted_ends_the_fight(bool isAutoFight, bool isHeld)
    {
        Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        if (isAutoFight)
        {
            Scene.StartAutoFight(-1, false);
            // The auto-fight waits for the server's consent, which the test supplies itself.
            Scene.AutoFight.OnServerReply(true);
        }
        else Scene.AttackController.SetAutoAttackMode(AutoAttack.AutoAttackMonster);
        Scene.ServerRoleStatusChanged(LeaderSprite.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
        Look(true);
        // After this second the root has one more to go. The loop below plays 2 s and so runs past
        // its end, the moment at which the fight could come back.
        Play(1);
        Look(isHeld);
        for (var i = 0; i < 40; i++)
        {
            Play(0.05);
            Look(isHeld);
            Scene.AutoFight.Update();
        }
        Assert.Equal((AutoAttack.None, null), (Scene.AttackController.AutoAttack, Scene.AutoFight.ActiveTargetKind));
        // The button and the camera are static state, and are reset so that later tests do not
        // start with them.
        Look(false);
        Global.MainCamera = null;

        // Feeds one frame of input and lets the scene react. The same value in two frames is a
        // held or a free button; a change is a press or a release.
        void Look(bool isPressed)
        {
            Input.BeginFrame();
            Input.FeedButton(0, isPressed);
            Scene.UpdateSelectedObject();
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // a click replaces the request
    public void Auto_fight_requested_while_rooted_starts_when_the_leader_is_free(bool isCancelled)
    {
        Scene.ServerRoleStatusChanged(LeaderSprite.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
        Play(0.5);
        Scene.StartAutoFight(-1, true);
        // With 1.5 s of the root left, the request has to wait. Play(2) passes the end of the
        // root, and the next Update takes the request up unless it was cancelled.
        Scene.AutoFight.Update();
        Assert.Null(Scene.AutoFight.ActiveTargetKind);
        if (isCancelled) Scene.StopAutomaticActions();
        Play(2);
        Scene.AutoFight.Update();
        Assert.Equal(isCancelled ? null : -1, Scene.AutoFight.ActiveTargetKind);
    }

    /// <summary>Regression: the leader stood still, or stopped almost 2 m before the place, inside the telegraph that he had to
    /// leave.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void Click_while_rooted_moves_to_the_exact_place_afterwards(int distance)
    {
        Scene.ServerRoleStatusChanged(LeaderSprite.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 2, 0);
        Scene.GoTo(LeaderSprite, Cell(1 + distance, 1));
        // The position is compared without tolerance: for a distance of 6 he must stand at (750,
        // 150) itself.
        Play(6);
        Assert.Equal((Cell(1 + distance, 1), null), (LeaderSprite.Coordinate, Global.Data.AutoTravel.Legs));
    }

    /// <summary>The server has moved the leader so far away that the clicked place no longer matters.</summary>
    [Fact]
    public void Walk_after_a_long_teleport_is_cancelled()
    {
        Scene.GoTo(LeaderSprite, Cell(10, 1));
        Play(0.3);
        Scene.ServerChangePos(LeaderSprite.RoleID, 1450, 1450, 0);
        // Gives a walk that was wrongly resumed time to show itself.
        Play(2);
        Assert.Equal(Cell(14, 14), LeaderSprite.Coordinate);
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(2)] // after the death was reported
    public void Sprite_revived_by_force_is_alive(double after)
    {
        var enemy = AddSprite(GSpriteTypes.Other, 9, 3, 1);
        enemy.SpriteDead += (_, _) => { };
        Global.Data.OtherRoles[9] = new RoleData { RoleID = 9, LifeV = 10, MaxLifeV = 10 };
        foreach (var victim in new[] { enemy, LeaderSprite })
        {
            Scene.ServerInjured(LeaderSprite.RoleID, victim.RoleID, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
            Play(after);
            Assert.Equal(GActions.Death, victim.Action);
            // The revival leaves 8 life. The 4 s after it let anything still pending from the
            // death take effect, and setting Run then shows whether the sprite accepts actions
            // again.
            Scene.ServerRealife(victim.RoleID, 0, 0, 0, 8, 5, 1);
            Play(4);
            victim.Action = GActions.Run;
            Assert.Equal((8, GActions.Run, false), (victim.VLife, victim.Action, victim.IsDeath));
        }
    }

    /// <summary>
    /// The clock goes first, so that the rest of the step sees the new time. The automatic route
    /// goes last, so that it decides from the positions just reached.
    /// </summary>
    private void Play(double seconds)
    {
        // Repeated subtraction of 0.05 leaves a rounding error. Compared with 0, it could cause
        // one step too many.
        for (var left = seconds; left > 0.0001; left -= 0.05)
        {
            _now += 50;
            GameLoop.Step(0.05);
            RunMovements(0.05);
            // The loop runs over a copy, so that a sprite added during OnFrameRender cannot break
            // the enumeration.
            foreach (var sprite in ObjectsManager.SpriteList.Values.ToArray()) sprite.OnFrameRender();
            Scene.ProcessAutoFindRoad();
        }
    }
}
