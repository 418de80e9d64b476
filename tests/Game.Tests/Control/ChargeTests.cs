using System.Numerics;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Charges, knockbacks and other forced movements.</summary>
public sealed class ChargeTests : MapTestBase
{
    private const float ChargeTime = 0.5f;
    private const int Skill = 102;

    private readonly Func<long> _clock = MyDateTime.TickCount;
    private double _now = 1000;

    public ChargeTests()
    {
        MyDateTime.TickCount = () => (long)_now;
        MyDateTime.Init();
    }

    public override void Dispose()
    {
        MyDateTime.TickCount = _clock;
        MyDateTime.Init();
        base.Dispose();
    }

    [Theory]
    // Nothing is in the way.
    [InlineData("", 1, 5, null)]
    // A monster is pushed ahead, cell by cell.
    [InlineData("", 7, 5, 6)]
    // Behind the monster is a wall.
    [InlineData("....#", 7, 2, 3)]
    public void Charge_with_a_monster_ahead_pushes_it_while_there_is_room(string row, int level, int end, int? pushedTo)
    {
        LoadMap(2, 0, [row]);
        Leader.Level = level;
        var other = pushedTo == null ? null : WithBody(AddSprite(GSpriteTypes.Monster, 9, 3, 0));
        Charge(5);
        Assert.Equal(Cell(end, 0), LeaderSprite.Coordinate);
        Assert.Equal((true, 0, GActions.Stand), (LeaderSprite.canMove, LeaderSprite.PushRoleId, LeaderSprite.Action));
        if (other != null) Assert.Equal((Cell(pushedTo!.Value, 0), true), (other.Coordinate, other.canMove));
    }

    [Theory]
    [InlineData(5, 2)]
    [InlineData(1, 5)]
    public void Charge_pushes_only_players_of_a_lower_level(int level, int end)
    {
        LoadMap(2, 0, []);
        Leader.Level = 3;
        WithBody(AddSprite(GSpriteTypes.Other, 9, 3, 0));
        Global.Data.OtherRoles[9] = new RoleData { RoleID = 9, Level = level };
        Charge(5);
        Assert.Equal(Cell(end, 0), LeaderSprite.Coordinate);
    }

    [Fact]
    public void Charge_to_the_current_cell_ends_at_once()
    {
        LoadMap(2, 0, []);
        Charge(2);
        Assert.True(LeaderSprite.canMove);
    }

    [Theory]
    [InlineData("charge")]
    [InlineData("rush")]
    [InlineData("push")]
    public void Forced_movement_reaches_the_servers_position_without_jumps(string how)
    {
        LoadMap(1, 1, []);
        var sprite = WithBody(AddSprite(GSpriteTypes.Monster, 9, 3, 3));
        var body = sprite.CurrTrans!;
        var steps = new List<float>();
        sprite.ChangeCoordinateProperty();
        if (how == "charge") sprite.The3DGameObject!.AddComponent<LeaderMove>().Init(sprite, 350, 950, ChargeTime, 0, 0, isBeiTui: true);
        else if (how == "rush")
            GScene.CMD_MONSTER_SPRINTRespond(new MonsterPushed
            {
                RoleID = 9,
                X = 350,
                Y = 950,
                moveMS = (int)(ChargeTime * 1000),
                skillMS = 800
            });
        else sprite.The3DGameObject!.AddComponent<PushOtherMove>().Init(sprite, 350, 950, ChargeTime, 7, isEnd: true);
        for (var i = 0; i < 20; i++)
        {
            var before = body.LocalPosition.Z;
            GameLoop.Step(0.05);
            // The server reports where the charge has ended.
            if (i == 4) Scene.ServerMoveEnd(9, Scene.MapCode, 0, 350, 850, 0, 0);
            sprite.OnFrameRender();
            steps.Add(MathF.Abs(body.LocalPosition.Z - before));
            Assert.Equal(i >= 9, sprite.canMove);
        }
        Assert.InRange(steps.Max(), 0, 0.7f);
        Assert.Equal((new Point(350, 850), 3.5f, 8.5f), (sprite.Coordinate, body.LocalPosition.X, body.LocalPosition.Z));
    }

    /// <summary>The other client has moved its player out of the large monster. It reports the end of that step, or the cell of the next
    /// attack.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Player_who_steps_out_of_a_large_monster_continues_his_attack(bool isAttackingAgain)
    {
        LoadMap(1, 1, []);
        var friend = WithBody(AddSprite(GSpriteTypes.Other, 9, 3, 3));
        friend.ChangeCoordinateProperty();
        friend.Action = GActions.Magic;
        if (isAttackingAgain) Scene.ServerRunAction(9, Scene.MapCode, 0, (int)GActions.Magic, 350, 450, 350, 850, 0, -1);
        else Scene.ServerMoveEnd(9, Scene.MapCode, 0, 350, 450, 0, 0);
        Assert.Equal((new Point(350, 450), GActions.Magic), (friend.Coordinate, friend.Action));
        Assert.InRange(FindLongestStep(friend), 0.1f, 0.4f);
        Assert.Equal(4.5f, friend.CurrTrans!.LocalPosition.Z);
    }

    /// <summary>Other players are shown a little behind their real position. Regression: when one stopped, he jumped to his place in one
    /// frame.</summary>
    [Fact]
    public void Player_who_stops_slides_to_his_place()
    {
        LoadMap(1, 1, []);
        var friend = WithBody(AddSprite(GSpriteTypes.Other, 9, 3, 3));
        friend.ChangeCoordinateProperty();
        Scene.ServerLinearMove(9, GActions.Run, 350, 850, 1, ExtActionTypes.EXTACTION_NONE, 0, [3, 3, 3, 8]);
        CheckSmoothMovement(friend, 0.1);
        Assert.True(StoryBoard.ContainStoryBoard(9));
        Scene.ServerMoveEnd(9, Scene.MapCode, 0, 350, 550, 0, 0);
        Assert.Equal((new Point(350, 550), GActions.Stand), (friend.Coordinate, friend.Action));
        Assert.InRange(FindLongestStep(friend), 0.1f, 0.4f);
        Assert.Equal(5.5f, friend.CurrTrans!.LocalPosition.Z);
    }

    /// <summary>The server knows only the player's cell, and reports its centre as the end of the charge.</summary>
    [Fact]
    public void Player_who_charges_at_an_adjacent_enemy_looks_at_it()
    {
        LoadMap(1, 1, []);
        var friend = WithBody(AddSprite(GSpriteTypes.Other, 9, 3, 3));
        var enemy = AddSprite(GSpriteTypes.Monster, 8, 4, 3);
        friend.Coordinate = new Point(390, 350);
        Scene.ServerRunAction(9, Scene.MapCode, 2, (int)GActions.Magic, 350, 350, 350, 350, 0, 8);
        Scene.CMD_SPR_BUMPRespond(9, 350, 350, 2, 1, Skill, 0.3f, 0);
        Assert.Equal(Global.FromToRotation(new Point(390, 350), enemy.Coordinate, default), friend.Rotation);
    }

    /// <summary>After the charge the monster runs after the leader, because he has moved aside.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Monster_that_pursues_after_a_charge_plays_its_walk_animation(bool isPursuing)
    {
        LoadMap(1, 1, []);
        var wolf = WithBody(AddSprite(GSpriteTypes.Monster, 9, 3, 3));
        GScene.CMD_MONSTER_SPRINTRespond(new MonsterPushed { RoleID = 9, X = 350, Y = 550, moveMS = 300, skillMS = 900 });
        if (isPursuing) Scene.LinearMove(wolf, "3,12", 500);
        for (var frame = 0; frame < 10; frame++)
        {
            _now += 50;
            GameLoop.Step(0.05);
            RunMovements(0.05);
            Assert.Equal(!isPursuing || wolf.IsDisplaced, wolf.LockSpriteChangeAction);
        }
    }

    /// <summary>The server reports the monster's next direction while it still charges.</summary>
    [Fact]
    public void Monster_during_a_charge_looks_ahead()
    {
        const int back = 4;
        LoadMap(1, 1, []);
        var monster = WithBody(AddSprite(GSpriteTypes.Monster, 9, 3, 3));
        GScene.CMD_MONSTER_SPRINTRespond(new MonsterPushed { RoleID = 9, X = 350, Y = 950, moveMS = 400, skillMS = 700 });
        Scene.ServerRunAction(9, Scene.MapCode, back, (int)GActions.Stand, 350, 950, 350, 350, back * 45, 7);
        for (var frame = 0; frame < 20; frame++)
        {
            GameLoop.Step(0.05);
            monster.OnFrameRender();
            Assert.Equal(monster.LockSpriteChangePosition, Vector3.Transform(Vector3.UnitZ, monster.CurrTrans!.Rotation).Z > 0.99f);
        }
        Assert.Equal(monster.Rotation, monster.CurrTrans!.Rotation);
    }

    /// <summary>The server places the monster in the centre of its cell, which lies behind the position on the screen. The next target is
    /// reported during the charge. Regression: the monster charged sideways at a player close to it.</summary>
    [Theory]
    [InlineData(350, 350, 0)]
    [InlineData(650, 990, 26.57f)]
    public void Monster_looks_along_its_charge_or_without_room_at_its_enemy(int x, int y, float degrees)
    {
        const int north = 0, back = 4;
        LoadMap(1, 1, []);
        var monster = WithBody(AddSprite(GSpriteTypes.Monster, 9, 3, 3));
        monster.Coordinate = new Point(350, 390);
        monster.ChangeCoordinateProperty();
        Scene.ServerRunAction(9, Scene.MapCode, north, (int)GActions.Attack, 350, 350, 350, 950, 0, 7);
        GScene.CMD_MONSTER_SPRINTRespond(new MonsterPushed { RoleID = 9, Dir = north, X = x, Y = y, moveMS = 400, skillMS = 700 });
        Scene.ServerRunAction(9, Scene.MapCode, back, (int)GActions.Stand, x, y, 350, 350, back * 45, 7);
        for (var frame = 0; frame < 7; frame++)
        {
            GameLoop.Step(0.05);
            monster.OnFrameRender();
        }
        Assert.True(monster.IsDisplaced);
        Assert.InRange(Angles.Between(monster.CurrTrans!.Rotation, Angles.FromEuler(0, degrees, 0)), 0, 1);
    }

    [Fact]
    public void Rooted_leader_cannot_start_moving()
    {
        LoadMap(1, 1, []);
        Scene.ServerRoleStatusChanged(7, (int)RoleStatusIDs.Rooted, Global.GetCorrectLocalTime(), 3, 1);
        Assert.False(Scene.LinearMove(LeaderSprite, Cell(5, 1), GActions.Run) || Scene.Telegraphs.MoveTo(Cell(5, 1))
            || Scene.TryToRun(2, false, false) || Scene.TryToWalk(2, false, false));
        _now += 3000;
        Assert.True(Scene.LinearMove(LeaderSprite, Cell(5, 1), GActions.Run));
    }

    [Theory]
    [InlineData(13, 10, 170)]
    [InlineData(3, 9, 170)]
    [InlineData(10, 2, 170)]
    [InlineData(8, 9, 100)] // already next to the enemy
    public void Charge_at_an_enemy_ends_in_front_of_it(int x, int y, int maxDistance)
    {
        AddChargeSkill();
        LoadMap(8, 8, []);
        var enemy = AddSprite(GSpriteTypes.Monster, 9, x, y);
        LeaderSprite.Rotation = Global.FromToRotation(LeaderSprite.Coordinate, enemy.Coordinate, LeaderSprite.Rotation);
        Assert.True(Scene.FakeZhanShiChongZhuang(LeaderSprite, enemy, Skill));
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, enemy.Coordinate), 100, maxDistance);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0.2f)] // aimed close to the leader's feet
    public void Aimed_charge_moves_to_the_aimed_position(float aim)
    {
        AddChargeSkill();
        LoadMap(4, 4, []);
        Scene.ExternalSkillAttack(Skill, true, aim * 0.35f, aim * 0.94f);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, new Point(450 + 205, 450 + 564)), 0, 60);
    }

    /// <summary>The player aims at the enemy or at the ground behind it. Aiming farther away is an escape.</summary>
    [Theory]
    [InlineData(0.5f, 550)]
    [InlineData(0.7f, 550)]
    [InlineData(1, 1050)]
    public void Charge_aimed_at_an_enemy_ends_in_front_of_it(float aim, int end)
    {
        AddChargeSkill();
        LoadMap(4, 4, []);
        ConfigMonsters.MonsterXmlNode[101] = new MonsterVO { ID = 101, MonsterType = 101, Camp = 2, Select = 1 };
        Global.Data.SystemMonsters[8] = new MonsterData { RoleID = 8, ExtensionID = 101, LifeV = 10 };
        WithBody(AddSprite(GSpriteTypes.Monster, 8, 4, 7)).ExtensionID = 101;
        Scene.ExternalSkillAttack(Skill, true, 0, aim);
        Assert.InRange(LeaderSprite.cy, end - 50, end + 50);
    }

    /// <summary>Nothing is selected. An enemy beside the leader does not stop him. Regression: he ran past the enemy ahead of
    /// him.</summary>
    [Theory]
    [InlineData(5, 7, true)]
    [InlineData(2, 7, true)]
    [InlineData(7, 5, false)]
    [InlineData(4, 2, false)]
    public void Charge_without_target_attacks_the_enemy_ahead(int x, int y, bool isTarget)
    {
        AddChargeSkill();
        LoadMap(4, 4, []);
        ConfigMonsters.MonsterXmlNode[101] = new MonsterVO { ID = 101, MonsterType = 101, Camp = 2, Select = 1 };
        Global.Data.SystemMonsters[8] = new MonsterData { RoleID = 8, ExtensionID = 101, LifeV = 10 };
        var enemy = WithBody(AddSprite(GSpriteTypes.Monster, 8, x, y));
        enemy.ExtensionID = 101;
        LeaderSprite.Rotation = Quaternion.Identity;
        Scene.ExternalSkillAttack(Skill, true);
        if (isTarget) Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, enemy.Coordinate), 100, 170);
        else Assert.Equal(Cell(4, 10), LeaderSprite.Coordinate);
    }

    /// <summary>A click has turned the leader to any angle. Regression: his charge deviated by up to 45 degrees.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(67)]
    public void Charge_without_enemy_moves_straight_ahead(float degrees)
    {
        AddChargeSkill();
        LoadMap(8, 8, []);
        var from = LeaderSprite.Coordinate;
        var way = Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, degrees, 0)) * 600;
        LeaderSprite.Direction = 1;
        LeaderSprite.Rotation = Angles.FromEuler(0, degrees, 0);
        Scene.ExternalSkillAttack(Skill, true);
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, new Point(from.X + (int)way.X, from.Y + (int)way.Z)), 0, 5);
    }

    /// <summary>The player presses another key and charges at once. Regression: the step of the old key was not over, and the leader
    /// charged in its direction.</summary>
    [Fact]
    public void Charge_after_a_new_direction_key_moves_in_that_direction()
    {
        AddChargeSkill();
        LoadMap(8, 8, []);
        var joystick = Global.Joystick = new SceneObject("stick").AddComponent<UIJoystick>();
        joystick.position = new Vector2(1, 0);
        Scene.UpdateLeaderDirection(false);
        RunMovements(0.1);
        var here = LeaderSprite.Coordinate;
        var old = LeaderSprite.Rotation;
        joystick.position = new Vector2(-1, 0);
        Scene.UpdateLeaderDirection(false);
        Scene.ExternalSkillAttack(Skill, true);
        EngineObject.DestroyNow(joystick.Host);
        Global.Joystick = null;
        Assert.InRange(Angles.Between(old, Global.FromToRotation(here, LeaderSprite.Coordinate, old)), 170, 180);
    }

    [Fact]
    public void Charge_towards_a_wall_ends_in_front_of_it()
    {
        AddChargeSkill();
        LoadMap(2, 0, ["", "......#", "......#"]);
        var enemy = AddSprite(GSpriteTypes.Monster, 9, 8, 2);
        LeaderSprite.Rotation = Global.FromToRotation(LeaderSprite.Coordinate, enemy.Coordinate, LeaderSprite.Rotation);
        Assert.True(Scene.FakeZhanShiChongZhuang(LeaderSprite, enemy, Skill));
        Assert.Equal(Cell(5, 1), LeaderSprite.Coordinate);
    }

    /// <summary>The leader walks around a wall only to a selected enemy. Regression: he charged up to the wall, the enemy seemed to be hit
    /// but was not, and the skill was on cooldown.</summary>
    [Theory]
    [InlineData("", true, 490)]
    [InlineData("#####", true, 150)]
    [InlineData("", false, 490)]
    [InlineData("#####", false, 250)]
    public void Charge_at_a_selected_enemy_behind_a_wall_walks_around_it_first(string wall, bool isChosen, int end)
    {
        AddChargeSkill();
        LoadMap(2, 1, ["", "", "", wall]);
        ConfigMonsters.MonsterXmlNode[101] = new MonsterVO { ID = 101, MonsterType = 101, Camp = 2, Select = 1 };
        Global.Data.SystemMonsters[8] = new MonsterData { RoleID = 8, ExtensionID = 101, LifeV = 10 };
        var enemy = WithBody(AddSprite(GSpriteTypes.Monster, 8, 2, 6));
        enemy.ExtensionID = 101;
        LeaderSprite.Rotation = Quaternion.Identity;
        if (isChosen) Scene.Targets.Select(enemy);
        Scene.ExternalSkillAttack(Skill, true);
        Assert.Equal((isChosen && wall != "", new Point(250, end)), (Scene.AttackController.ApproachCast != null, LeaderSprite.Coordinate));
    }

    /// <summary>The leader crosses the corner of the rock. Regression: his charge ended there.</summary>
    [Fact]
    public void Charge_from_the_corner_of_a_rock_reaches_the_enemy()
    {
        AddChargeSkill();
        LoadMap(1, 1, ["", "", "...#"]);
        LeaderSprite.Coordinate = new Point(302, 250);
        var enemy = AddSprite(GSpriteTypes.Monster, 9, 3, 8);
        LeaderSprite.Rotation = Global.FromToRotation(LeaderSprite.Coordinate, enemy.Coordinate, LeaderSprite.Rotation);
        Assert.True(Scene.FakeZhanShiChongZhuang(LeaderSprite, enemy, Skill));
        Assert.InRange(Global.GetTwoPointDistance(LeaderSprite.Coordinate, enemy.Coordinate), 100, 170);
    }

    [Fact]
    public void Charge_during_a_walk_cancels_the_walk()
    {
        AddChargeSkill();
        LoadMap(8, 8, []);
        Assert.True(Scene.LinearMove(LeaderSprite, Cell(2, 8), GActions.Run));
        RunMovements(0.3);
        Scene.ExternalSkillAttack(Skill, true, 0, 1);
        Assert.NotEqual(8, GScene.CellOf(LeaderSprite.Coordinate).Y);
        Assert.Null(Global.Data.AutoTravel.Legs);
    }

    /// <summary>The player holds the mouse button, and the latency is high.</summary>
    [Fact]
    public void Movement_during_a_charge_continues_without_a_jump()
    {
        AddChargeSkill();
        LoadMap(8, 8, []);
        Assert.True(Scene.FakeZhanShiChongZhuang(LeaderSprite, null, Skill));
        var end = LeaderSprite.Coordinate;
        CheckSmoothMovement(LeaderSprite, 0.1);
        Assert.True(Scene.LinearMove(LeaderSprite, Cell(8, 8), GActions.Run));
        CheckSmoothMovement(LeaderSprite, 0.5);
        Scene.CMD_SPR_BUMPRespond(LeaderSprite.RoleID, end.X, end.Y, LeaderSprite.Direction, 1, Skill, 0.3f, 0);
        CheckSmoothMovement(LeaderSprite, 2);
        Assert.Equal(Cell(8, 8), LeaderSprite.Coordinate);
    }

    private void AddChargeSkill()
    {
        SetSystemParameters(("WeiYiSkill", $"{Skill}"));
        AddXmlTable("Magics",
            $"<Magic ID='{Skill}' AttackDistance='600' SkillAction='rush' ActionType='1' TargetType='3' TargetPos='2' "
            + "MagicType='1' TouchType='1' SearchDirection='0'/>");
    }

    /// <summary>Lets time pass, and checks that the body never moves faster than in a charge.</summary>
    private void CheckSmoothMovement(GSprite sprite, double seconds)
    {
        for (var left = seconds; left > 0.0001; left -= 0.05)
        {
            var last = BodyPositionOf(sprite);
            _now += 50;
            GameLoop.Step(0.05);
            RunMovements(0.05);
            sprite.OnFrameRender();
            Assert.InRange(Vector2.Distance(last, BodyPositionOf(sprite)), 0, 1.3f);
        }
    }

    /// <summary>Returns the longest distance in m that the body moves within one frame.</summary>
    private static float FindLongestStep(GSprite friend)
    {
        var longest = 0f;
        for (var i = 0; i < 8; i++)
        {
            var before = BodyPositionOf(friend);
            GameLoop.Step(0.05);
            friend.OnFrameRender();
            longest = MathF.Max(longest, Vector2.Distance(before, BodyPositionOf(friend)));
        }
        return longest;
    }

    private static Vector2 BodyPositionOf(GSprite sprite) => new(sprite.CurrTrans!.LocalPosition.X, sprite.CurrTrans.LocalPosition.Z);

    private static GSprite WithBody(GSprite sprite)
    {
        sprite.SetThe3DGameObjectValue(new SceneObject("body"));
        return sprite;
    }

    private void Charge(int toX)
    {
        var body = new SceneObject("charging");
        body.AddComponent<PushMagicLogic>().Init(LeaderSprite, Leader, toX * 100 + 50, 50, ChargeTime, 0);
        for (var i = 0; i < 60; i++)
        {
            _now += 50;
            GameLoop.Step(0.05);
        }
    }
}
