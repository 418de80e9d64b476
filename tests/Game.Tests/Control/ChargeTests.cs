using System.Numerics;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Charges, and who is in their way.</summary>
public sealed class ChargeTests : MapStage
{
    private const float Pace = 0.5f;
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
    // Nobody is there.
    [InlineData("", 1, 5, null)]
    // A monster goes ahead, cell by cell.
    [InlineData("", 7, 5, 6)]
    // Behind it is a wall.
    [InlineData("....#", 7, 2, 3)]
    public void Whoever_is_in_the_way_is_pushed_while_there_is_room(string row, int level, int end, int? pushedTo)
    {
        Draw(2, 0, [row]);
        Leader.Level = level;
        var other = pushedTo == null ? null : WithBody(Put(GSpriteTypes.Monster, 9, 3, 0));
        Charge(5);
        Assert.Equal(Cell(end, 0), Hero.Coordinate);
        Assert.Equal((true, 0, GActions.Stand), (Hero.canMove, Hero.PushRoleId, Hero.Action));
        if (other != null) Assert.Equal((Cell(pushedTo!.Value, 0), true), (other.Coordinate, other.canMove));
    }

    [Theory]
    [InlineData(5, 2)]
    [InlineData(1, 5)]
    public void Only_weaker_roles_give_way(int level, int end)
    {
        Draw(2, 0, []);
        Leader.Level = 3;
        WithBody(Put(GSpriteTypes.Other, 9, 3, 0));
        Global.Data.OtherRoles[9] = new RoleData { RoleID = 9, Level = level };
        Charge(5);
        Assert.Equal(Cell(end, 0), Hero.Coordinate);
    }

    [Fact]
    public void A_charge_to_where_one_stands_is_over_at_once()
    {
        Draw(2, 0, []);
        Charge(2);
        Assert.True(Hero.canMove);
    }

    [Theory]
    [InlineData("charge")]
    [InlineData("rush")]
    [InlineData("push")]
    public void Whoever_is_carried_gets_evenly_to_where_the_map_has_him_by_then(string how)
    {
        Draw(1, 1, []);
        var sprite = WithBody(Put(GSpriteTypes.Monster, 9, 3, 3));
        var body = sprite.CurrTrans!;
        var steps = new List<float>();
        sprite.ChangeCoordinateProperty();
        if (how == "charge") sprite.The3DGameObject!.AddComponent<LeaderMove>().Init(sprite, 350, 950, Pace, 0, 0, isBeiTui: true);
        else if (how == "rush") GScene.CMD_MONSTER_SPRINTRespond(new MonsterPushed { RoleID = 9, X = 350, Y = 950, moveMS = (int)(Pace * 1000), skillMS = 800 });
        else sprite.The3DGameObject!.AddComponent<PushOtherMove>().Init(sprite, 350, 950, Pace, 7, isEnd: true);
        for (var i = 0; i < 20; i++)
        {
            var before = body.LocalPosition.Z;
            GameLoop.Step(0.05);
            // The server's next word.
            if (i == 4) Scene.ServerMoveEnd(9, Scene.MapCode, 0, 350, 850, 0, 0);
            sprite.OnFrameRender();
            steps.Add(MathF.Abs(body.LocalPosition.Z - before));
            Assert.Equal(i >= 9, sprite.canMove);
        }
        Assert.InRange(steps.Max(), 0, 0.7f);
        Assert.Equal((new Point(350, 850), 3.5f, 8.5f), (sprite.Coordinate, body.LocalPosition.X, body.LocalPosition.Z));
    }

    /// <summary>His client has let him step out of it. It tells the end of that, or the cell from which he strikes next.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_friend_who_strikes_a_large_foe_strikes_on_and_is_seen_to_step_aside(bool strikesAgain)
    {
        Draw(1, 1, []);
        var friend = WithBody(Put(GSpriteTypes.Other, 9, 3, 3));
        friend.ChangeCoordinateProperty();
        friend.Action = GActions.Magic;
        if (strikesAgain) Scene.ServerRunAction(9, Scene.MapCode, 0, (int)GActions.Magic, 350, 450, 350, 850, 0, -1);
        else Scene.ServerMoveEnd(9, Scene.MapCode, 0, 350, 450, 0, 0);
        Assert.Equal((new Point(350, 450), GActions.Magic), (friend.Coordinate, friend.Action));
        Assert.InRange(LongestStep(friend), 0.1f, 0.4f);
        Assert.Equal(4.5f, friend.CurrTrans!.LocalPosition.Z);
    }

    /// <summary>Others see him a little behind. When his client told that he had stopped, he was there in one frame.</summary>
    [Fact]
    public void A_friend_who_stops_does_not_leap_to_his_place()
    {
        Draw(1, 1, []);
        var friend = WithBody(Put(GSpriteTypes.Other, 9, 3, 3));
        friend.ChangeCoordinateProperty();
        Scene.ServerLinearMove(9, GActions.Run, 350, 850, 1, ExtActionTypes.EXTACTION_NONE, 0, [3, 3, 3, 8]);
        Glide(friend, 0.1);
        Assert.True(StoryBoard.ContainStoryBoard(9));
        Scene.ServerMoveEnd(9, Scene.MapCode, 0, 350, 550, 0, 0);
        Assert.Equal((new Point(350, 550), GActions.Stand), (friend.Coordinate, friend.Action));
        Assert.InRange(LongestStep(friend), 0.1f, 0.4f);
        Assert.Equal(5.5f, friend.CurrTrans!.LocalPosition.Z);
    }

    /// <summary>The realm knows only his cell, and has the charge end in the middle of it.</summary>
    [Fact]
    public void A_friend_who_charges_at_a_foe_beside_him_is_seen_to_strike_that_one()
    {
        Draw(1, 1, []);
        var friend = WithBody(Put(GSpriteTypes.Other, 9, 3, 3));
        var foe = Put(GSpriteTypes.Monster, 8, 4, 3);
        friend.Coordinate = new Point(390, 350);
        Scene.ServerRunAction(9, Scene.MapCode, 2, (int)GActions.Magic, 350, 350, 350, 350, 0, 8);
        Scene.CMD_SPR_BUMPRespond(9, 350, 350, 2, 1, Skill, 0.3f, 0);
        Assert.Equal(Global.FromToRotation(new Point(390, 350), foe.Coordinate, default), friend.Rotation);
    }

    /// <summary>The hero has stepped aside and runs.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_monster_that_hunts_on_after_its_rush_does_so_on_its_feet(bool huntsOn)
    {
        Draw(1, 1, []);
        var wolf = WithBody(Put(GSpriteTypes.Monster, 9, 3, 3));
        GScene.CMD_MONSTER_SPRINTRespond(new MonsterPushed { RoleID = 9, X = 350, Y = 550, moveMS = 300, skillMS = 900 });
        if (huntsOn) Scene.LinearMove(wolf, "3,12", 500);
        for (var frame = 0; frame < 10; frame++)
        {
            _now += 50;
            GameLoop.Step(0.05);
            Pass(0.05);
            Assert.Equal(!huntsOn || wolf.IsDisplaced, wolf.LockSpriteChangeAction);
        }
    }

    /// <summary>The server tells at once whom it rushes at next.</summary>
    [Fact]
    public void A_monster_looks_where_it_rushes_until_it_is_there()
    {
        const int back = 4;
        Draw(1, 1, []);
        var boar = WithBody(Put(GSpriteTypes.Monster, 9, 3, 3));
        GScene.CMD_MONSTER_SPRINTRespond(new MonsterPushed { RoleID = 9, X = 350, Y = 950, moveMS = 400, skillMS = 700 });
        Scene.ServerRunAction(9, Scene.MapCode, back, (int)GActions.Stand, 350, 950, 350, 350, back * 45, 7);
        for (var frame = 0; frame < 20; frame++)
        {
            GameLoop.Step(0.05);
            boar.OnFrameRender();
            Assert.Equal(boar.LockSpriteChangePosition, Vector3.Transform(Vector3.UnitZ, boar.CurrTrans!.Rotation).Z > 0.99f);
        }
        Assert.Equal(boar.Rotation, boar.CurrTrans!.Rotation);
    }

    /// <summary>The server has it in the middle of its cell: from where it is seen that lay behind it. Of its foe it has told the cell alone, and who
    /// stood close to it saw it run aslant. Its next aim comes while it runs.</summary>
    [Theory]
    [InlineData(350, 350, 0)]
    [InlineData(650, 990, 26.57f)]
    public void A_monster_looks_where_it_rushes_or_without_room_at_its_foe(int x, int y, float degrees)
    {
        const int north = 0, back = 4;
        Draw(1, 1, []);
        var boar = WithBody(Put(GSpriteTypes.Monster, 9, 3, 3));
        boar.Coordinate = new Point(350, 390);
        boar.ChangeCoordinateProperty();
        Scene.ServerRunAction(9, Scene.MapCode, north, (int)GActions.Attack, 350, 350, 350, 950, 0, 7);
        GScene.CMD_MONSTER_SPRINTRespond(new MonsterPushed { RoleID = 9, Dir = north, X = x, Y = y, moveMS = 400, skillMS = 700 });
        Scene.ServerRunAction(9, Scene.MapCode, back, (int)GActions.Stand, x, y, 350, 350, back * 45, 7);
        for (var frame = 0; frame < 7; frame++)
        {
            GameLoop.Step(0.05);
            boar.OnFrameRender();
        }
        Assert.True(boar.IsDisplaced);
        Assert.InRange(Angles.Between(boar.CurrTrans!.Rotation, Angles.FromEuler(0, degrees, 0)), 0, 1);
    }

    [Fact]
    public void Who_is_held_goes_nowhere_by_himself()
    {
        Draw(1, 1, []);
        Scene.ServerRoleStatusChanged(7, (int)RoleStatusIDs.Rooted, Global.GetCorrectLocalTime(), 3, 1);
        Assert.False(Scene.LinearMove(Hero, Cell(5, 1), GActions.Run) || Scene.Telegraphs.MoveTo(Cell(5, 1)) || Scene.TryToRun(2, false, false) || Scene.TryToWalk(2, false, false));
        _now += 3000;
        Assert.True(Scene.LinearMove(Hero, Cell(5, 1), GActions.Run));
    }

    [Theory]
    [InlineData(13, 10, 170)]
    [InlineData(3, 9, 170)]
    [InlineData(10, 2, 170)]
    [InlineData(8, 9, 100)] // he stands there already
    public void A_charge_ends_before_its_enemy_and_not_beside_him(int x, int y, int most)
    {
        LearnToCharge();
        Draw(8, 8, []);
        var foe = Put(GSpriteTypes.Monster, 9, x, y);
        Hero.Rotation = Global.FromToRotation(Hero.Coordinate, foe.Coordinate, Hero.Rotation);
        Assert.True(Scene.FakeZhanShiChongZhuang(Hero, foe, Skill));
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, foe.Coordinate), 100, most);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0.2f)] // the pointer is near his feet
    public void A_charge_goes_where_it_is_aimed(float far)
    {
        LearnToCharge();
        Draw(4, 4, []);
        Scene.ExternalSkillAttack(Skill, true, far * 0.35f, far * 0.94f);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, new Point(450 + 205, 450 + 564)), 0, 60);
    }

    /// <summary>The pointer shows him, or the ground behind him. Whoever points past him wants to get away.</summary>
    [Theory]
    [InlineData(0.5f, 550)]
    [InlineData(0.7f, 550)]
    [InlineData(1, 1050)]
    public void A_charge_at_a_foe_ends_before_him(float far, int end)
    {
        LearnToCharge();
        Draw(4, 4, []);
        ConfigMonsters.MonsterXmlNode[101] = new MonsterVO { ID = 101, MonsterType = 101, Camp = 2, Select = 1 };
        Global.Data.SystemMonsters[8] = new MonsterData { RoleID = 8, ExtensionID = 101, LifeV = 10 };
        WithBody(Put(GSpriteTypes.Monster, 8, 4, 7)).ExtensionID = 101;
        Scene.ExternalSkillAttack(Skill, true, 0, far);
        Assert.InRange(Hero.cy, end - 50, end + 50);
    }

    /// <summary>Nobody is chosen. He ran past the foe before him, and mostly struck another one or nobody. Who stands beside him does not hold him up.</summary>
    [Theory]
    [InlineData(5, 7, true)]
    [InlineData(2, 7, true)]
    [InlineData(7, 5, false)]
    [InlineData(4, 2, false)]
    public void A_charge_is_for_the_foe_before_him(int x, int y, bool isMeant)
    {
        LearnToCharge();
        Draw(4, 4, []);
        ConfigMonsters.MonsterXmlNode[101] = new MonsterVO { ID = 101, MonsterType = 101, Camp = 2, Select = 1 };
        Global.Data.SystemMonsters[8] = new MonsterData { RoleID = 8, ExtensionID = 101, LifeV = 10 };
        var foe = WithBody(Put(GSpriteTypes.Monster, 8, x, y));
        foe.ExtensionID = 101;
        Hero.Rotation = Quaternion.Identity;
        Scene.ExternalSkillAttack(Skill, true);
        if (isMeant) Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, foe.Coordinate), 100, 170);
        else Assert.Equal(Cell(4, 10), Hero.Coordinate);
    }

    /// <summary>A click has sent him there. Nobody is near, and he ran up to 45 degrees aside.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(67)]
    public void A_charge_at_nobody_goes_where_he_looks(float degrees)
    {
        LearnToCharge();
        Draw(8, 8, []);
        var from = Hero.Coordinate;
        var way = Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, degrees, 0)) * 600;
        Hero.Direction = 1;
        Hero.Rotation = Angles.FromEuler(0, degrees, 0);
        Scene.ExternalSkillAttack(Skill, true);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, new Point(from.X + (int)way.X, from.Y + (int)way.Z)), 0, 5);
    }

    /// <summary>He presses another key and charges at once, to get out of the way. A step of the old key was not over, and he ran on that way.</summary>
    [Fact]
    public void Who_presses_another_key_charges_where_that_one_leads()
    {
        LearnToCharge();
        Draw(8, 8, []);
        var stick = Global.Joystick = new SceneObject("stick").AddComponent<UIJoystick>();
        stick.position = new Vector2(1, 0);
        Scene.UpdateLeaderDirection(false);
        Pass(0.1);
        var here = Hero.Coordinate;
        var old = Hero.Rotation;
        stick.position = new Vector2(-1, 0);
        Scene.UpdateLeaderDirection(false);
        Scene.ExternalSkillAttack(Skill, true);
        EngineObject.DestroyNow(stick.Host);
        Global.Joystick = null;
        Assert.InRange(Angles.Between(old, Global.FromToRotation(here, Hero.Coordinate, old)), 170, 180);
    }

    [Fact]
    public void A_charge_ends_before_a_wall()
    {
        LearnToCharge();
        Draw(2, 0, ["", "......#", "......#"]);
        var foe = Put(GSpriteTypes.Monster, 9, 8, 2);
        Hero.Rotation = Global.FromToRotation(Hero.Coordinate, foe.Coordinate, Hero.Rotation);
        Assert.True(Scene.FakeZhanShiChongZhuang(Hero, foe, Skill));
        Assert.Equal(Cell(5, 1), Hero.Coordinate);
    }

    /// <summary>He stopped before it, his foe was seen to be hit and was not, and the skill was spent. Whom he has not chosen he does not run after.</summary>
    [Theory]
    [InlineData("", true, 490)]
    [InlineData("#####", true, 150)]
    [InlineData("", false, 490)]
    [InlineData("#####", false, 250)]
    public void Who_charges_at_a_foe_behind_a_wall_goes_round_it_first(string wall, bool isChosen, int end)
    {
        LearnToCharge();
        Draw(2, 1, ["", "", "", wall]);
        ConfigMonsters.MonsterXmlNode[101] = new MonsterVO { ID = 101, MonsterType = 101, Camp = 2, Select = 1 };
        Global.Data.SystemMonsters[8] = new MonsterData { RoleID = 8, ExtensionID = 101, LifeV = 10 };
        var foe = WithBody(Put(GSpriteTypes.Monster, 8, 2, 6));
        foe.ExtensionID = 101;
        Hero.Rotation = Quaternion.Identity;
        if (isChosen) Scene.Targets.Select(foe);
        Scene.ExternalSkillAttack(Skill, true);
        Assert.Equal((isChosen && wall != "", new Point(250, end)), (Scene.AttackController.ApproachCast != null, Hero.Coordinate));
    }

    /// <summary>On his way he crosses its corner: he stayed there, and his skill was spent.</summary>
    [Fact]
    public void Who_passes_the_corner_of_a_stone_can_charge()
    {
        LearnToCharge();
        Draw(1, 1, ["", "", "...#"]);
        Hero.Coordinate = new Point(302, 250);
        var foe = Put(GSpriteTypes.Monster, 9, 3, 8);
        Hero.Rotation = Global.FromToRotation(Hero.Coordinate, foe.Coordinate, Hero.Rotation);
        Assert.True(Scene.FakeZhanShiChongZhuang(Hero, foe, Skill));
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, foe.Coordinate), 100, 170);
    }

    [Fact]
    public void Who_charges_on_his_way_does_not_run_back_to_where_a_click_had_sent_him()
    {
        LearnToCharge();
        Draw(8, 8, []);
        Assert.True(Scene.LinearMove(Hero, Cell(2, 8), GActions.Run));
        Pass(0.3);
        Scene.ExternalSkillAttack(Skill, true, 0, 1);
        Assert.NotEqual(8, GScene.CellOf(Hero.Coordinate).Y);
        Assert.Null(Global.Data.AutoTravel.Legs);
    }

    /// <summary>He holds the mouse button, and the line is slow.</summary>
    [Fact]
    public void Who_goes_on_in_his_charge_neither_leaps_nor_is_taken_back()
    {
        LearnToCharge();
        Draw(8, 8, []);
        Assert.True(Scene.FakeZhanShiChongZhuang(Hero, null, Skill));
        var end = Hero.Coordinate;
        Glide(Hero, 0.1);
        Assert.True(Scene.LinearMove(Hero, Cell(8, 8), GActions.Run));
        Glide(Hero, 0.5);
        Scene.CMD_SPR_BUMPRespond(Hero.RoleID, end.X, end.Y, Hero.Direction, 1, Skill, 0.3f, 0);
        Glide(Hero, 2);
        Assert.Equal(Cell(8, 8), Hero.Coordinate);
    }

    private void LearnToCharge()
    {
        SetSystemParameters(("WeiYiSkill", $"{Skill}"));
        AddXmlTable("Magics",
            $"<Magic ID='{Skill}' AttackDistance='600' SkillAction='rush' ActionType='1' TargetType='3' TargetPos='2' MagicType='1' TouchType='1' SearchDirection='0'/>");
    }

    /// <summary>Time passes, and his body makes no step that is longer than those of a charge.</summary>
    private void Glide(GSprite being, double seconds)
    {
        for (var left = seconds; left > 0.0001; left -= 0.05)
        {
            var last = PlaceOf(being);
            _now += 50;
            GameLoop.Step(0.05);
            Pass(0.05);
            being.OnFrameRender();
            Assert.InRange(Vector2.Distance(last, PlaceOf(being)), 0, 1.3f);
        }
    }

    /// <summary>How far his body gets in one of the next frames.</summary>
    private static float LongestStep(GSprite friend)
    {
        var longest = 0f;
        for (var i = 0; i < 8; i++)
        {
            var before = PlaceOf(friend);
            GameLoop.Step(0.05);
            friend.OnFrameRender();
            longest = MathF.Max(longest, Vector2.Distance(before, PlaceOf(friend)));
        }
        return longest;
    }

    private static Vector2 PlaceOf(GSprite being) => new(being.CurrTrans!.LocalPosition.X, being.CurrTrans.LocalPosition.Z);

    private static GSprite WithBody(GSprite sprite)
    {
        sprite.SetThe3DGameObjectValue(new SceneObject("body"));
        return sprite;
    }

    private void Charge(int toX)
    {
        var body = new SceneObject("charging");
        body.AddComponent<PushMagicLogic>().Init(Hero, Leader, toX * 100 + 50, 50, Pace, 0);
        for (var i = 0; i < 60; i++)
        {
            _now += 50;
            GameLoop.Step(0.05);
        }
    }
}
