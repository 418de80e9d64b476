using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Whom a press of a key means, with whom his blows stay, and whether he is in a fight.</summary>
public sealed class TargetTests : FightStage
{
    /// <summary>While several bit him it flashed up whenever one of them fell.</summary>
    [Fact]
    public void The_arrow_to_the_quest_is_hidden_until_nobody_strikes_at_him()
    {
        Draw(1, 1, []);
        Super.GData.LeadInfo.MapCode = 1;
        Super.GData.LeadInfo.TaskTargetPos = new Vector3(12, 0, 1);
        var arrow = new SceneObject("arrow").AddComponent<SpriteLeadDeco>().Transform;
        Assert.True(IsShown());
        var slime = Monster(9, 2, 1);
        (slime.AttackingSprite, slime.LastAttackTicks) = (Hero, Global.GetCorrectLocalTime());
        Assert.False(IsShown());
        Hero.Action = GActions.Run;
        Assert.True(IsShown());
        Hero.Action = GActions.Stand;
        slime.VLife = 0;
        Assert.True(IsShown());
        Super.GData.LeadInfo.MapCode = 0;

        bool IsShown()
        {
            GameLoop.Step(0.05);
            return arrow.LocalScale.X > 0;
        }
    }

    /// <summary>The player holds the key to strike whoever comes, and the friend whom his hero follows goes on.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_key_that_is_held_stops_nobody_on_his_way_but_before_a_foe(bool hasFoe)
    {
        Draw(1, 1, []);
        Put(GSpriteTypes.Other, 5, 12, 1);
        Scene.StartFollowTarget(5, 1, 1250, 150);
        Look(1);
        Scene.AttackController.IsKeyHeld = true;
        if (hasFoe) Monster(9, 5, 2).SetThe3DGameObjectValue(new SceneObject("foe"));
        Scene.ReStartFollowTarget(5, 1, 1250, 650);
        Look(12);
        Assert.Equal(hasFoe, _casts.Count > 0);
        if (hasFoe) Fall(ObjectsManager.FindSprite(9)!);
        Hero.Action = GActions.Stand;
        Look(12);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, Cell(12, 6)), 0, 300);
    }

    /// <summary>A blow that is aimed at nobody. The quest asks for wolves.</summary>
    [Theory]
    [InlineData(4, 0, 12)]
    [InlineData(7, 0, 11)]
    [InlineData(4, 11, 11)]
    public void A_hunt_stays_with_its_kind_unless_another_one_is_much_nearer_or_bites(int wolf, int biter, int expected)
    {
        HuntWolves();
        Draw(1, 1, []);
        Monster(11, 3, 1);
        Monster(12, wolf, 1).ExtensionID = Wolf;
        foreach (var id in new[] { 11, 12 }) ObjectsManager.FindSprite(id)!.SetThe3DGameObjectValue(new SceneObject($"{id}"));
        Scene.Targets.LastAttacker = ObjectsManager.FindSprite(biter);
        Assert.Equal(expected, Scene.FindEnemyForAttack(1000)?.RoleID);
    }

    /// <summary>A river east of him, with a bridge in some row. One foe is across it, the other one a little farther away on this side.</summary>
    [Theory]
    [InlineData(14, 9, 12)]
    [InlineData(2, 9, 11)]
    [InlineData(14, 15, 11)] // out of reach
    public void A_blow_aimed_at_nobody_leads_nobody_around_a_river(int bridge, int other, int expected)
    {
        Draw(4, 1, [.. Enumerable.Range(0, 16).Select(row => row == bridge ? "" : "......#")]);
        foreach (var foe in new[] { Monster(11, 8, 1), Monster(12, 4, other) }) foe.SetThe3DGameObjectValue(new SceneObject("foe"));
        Assert.Equal(expected, Scene.FindEnemyForAttack(1000)?.RoleID);
    }

    /// <summary>The eye looks east from where he stands. One foe is seen nine metres ahead, the other one is behind it.</summary>
    [Theory]
    [InlineData(5, true, 11)]
    [InlineData(2, true, 12)] // close by
    [InlineData(5, false, 12)]
    public void A_blow_aimed_at_nobody_is_for_whom_the_player_sees(int behind, bool isOneSeen, int expected)
    {
        Draw(6, 1, []);
        if (isOneSeen) Stand(11, 15);
        Stand(12, 6 - behind);
        Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        Global.MainCamera.Transform.Position = Place(Hero);
        Global.MainCamera.Transform.Rotation = Angles.LookAlong(Vector3.UnitX);
        var found = Scene.FindEnemyForAttack(1000)?.RoleID;
        Global.MainCamera = null;
        Assert.Equal(expected, found);

        void Stand(int id, int x)
        {
            var foe = Monster(id, x, 1);
            var body = new SceneObject($"{id}");
            foe.SetThe3DGameObjectValue(body);
            body.Transform.Position = Place(foe);
        }

        static Vector3 Place(GSprite sprite) => new(sprite.cx / 100f, 0, sprite.cy / 100f);
    }

    /// <summary>Whoever stands by while others fight is left in peace.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(9, false)]
    public void Only_whom_a_great_foe_threatens_is_asked_to_step_aside(int x, bool isAsked)
    {
        Draw(1, 1, []);
        GreatFoe(x);
        Scene.Telegraphs.Add(new DecorationData
        {
            DecoID = 9200,
            MapCode = Scene.MapCode,
            PosX = x * 100 + 50,
            PosY = 150,
            OwnerID = 9,
            StartTicks = Global.GetCorrectLocalTime(),
            MaxLiveTicks = 60_000
        });
        Super.goodsHintDict.Clear();
        Scene.ServerMagicCode(9, Scene.MapCode, Rush);
        Assert.Equal(isAsked, Super.goodsHintDict.Count > 0);
        Super.goodsHintDict.Clear();
    }

    [Fact]
    public void Whoever_has_fallen_hears_again_that_the_great_foe_is_his()
    {
        Draw(1, 1, []);
        var boss = GreatFoe(3);
        Assert.Equal((1, 0), (Told(), Told()));
        Scene.ServerRealive(Leader.RoleID, Cell(7, 1).X, Cell(7, 1).Y, 0, Scene.MapCode);
        Assert.Equal(1, Told());

        int Told()
        {
            Super.goodsHintDict.Clear();
            Scene.WarnOfBossAttacks(boss);
            var told = Super.goodsHintDict.Count;
            Super.goodsHintDict.Clear();
            return told;
        }
    }

    /// <summary>Each step is whom the player chooses, 0 for a click on the ground, and whom he strikes then.</summary>
    [Fact]
    public void Blows_stay_with_a_great_foe_though_small_ones_stand_nearer()
    {
        Draw(3, 1, []);
        Seen(9, 5, 1).MonsterType = MonsterTypes.Boss;
        Seen(8, 4, 1);
        Seen(10, 3, 3);
        // Who is chosen instead is struck until he falls.
        foreach (var (chosen, struck) in new[] { (0, 8), (9, 9), (0, 9), (10, 10), (0, 10) }) Assert.Equal((chosen, struck), (chosen, Strike(chosen)));
        Scene.ServerInjured(Leader.RoleID, 10, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        Assert.Equal(9, Strike(0));
        // Who falls and lives again has not changed his mind.
        Scene.ProcessLeaderDead(null, EventArgs.Empty);
        Assert.Equal(9, Strike(0));
        // He is left behind, and forgotten with the next fight.
        Hero.Coordinate = Cell(14, 14);
        Seen(11, 13, 14);
        Assert.Equal(11, Strike(0));
        Hero.Coordinate = Cell(3, 1);
        Assert.Equal(8, Strike(0));

        GSprite Seen(int id, int x, int y)
        {
            var monster = Monster(id, x, y);
            monster.SetThe3DGameObjectValue(new SceneObject($"{id}"));
            return monster;
        }

        int Strike(int chosen)
        {
            Scene.SelectedTargetID = chosen;
            Scene.AttackController.Cancel();
            Scene.AttackSelected();
            Play(1);
            return Scene.AttackingTargetID;
        }
    }

    /// <summary>He strikes, or is struck by a friend's foe as well.</summary>
    [Theory]
    [InlineData(7, 9)]
    [InlineData(9, 7)]
    public void Wounds_begin_a_fight_that_ends_some_seconds_after_the_last(int attacker, int victim)
    {
        SetSystemParameters(("TongYongSkill", "100,200,300,100"), ("TurnZhanDou", "5"));
        Draw(1, 1, []);
        var wolf = Monster(9, 3, 1);
        wolf.Start();
        Leader.LastHorseID = 1;
        Assert.True(Global.CanAutoUseHorse());
        foreach (var pause in new[] { 3, 4 })
        {
            Scene.ServerInjured(attacker, victim, 0, 1, 9, 1, 0, 0, 0, 0, 0, 0);
            Play(pause);
            Hero.OnFrameRender();
            Assert.Equal((true, false, true), (Hero.FightState > 0, Global.CanAutoUseHorse(), Leader.BufferDataList!.Count == 1));
        }
        Play(2);
        Hero.OnFrameRender();
        Assert.Equal((0L, true), (Hero.FightState, Global.CanAutoUseHorse()));
        // On its way it does not wince, or it would glide.
        Scene.ServerLinearMove(9, GActions.Walk, 950, 150, 0.2, 0, 0, [3, 1, 9, 1]);
        Play(0.2);
        Scene.ServerInjured(7, 9, 0, 1, 8, 1, 0, 0, 0, 0, 0, 0);
        Assert.Equal(GActions.Walk, wolf.Action);
    }

    /// <summary>A click on the ground ends the blows. The camera asks whom to show.</summary>
    [Theory]
    [InlineData(true, 6, 3, true)]
    [InlineData(true, 10, 3, false)]    // whole again
    [InlineData(true, 6, 14, false)]    // left
    [InlineData(false, 6, 3, false)]
    public void Whoever_steps_aside_by_a_click_sees_the_great_foe_whom_he_fights(bool isGreat, int life, int place, bool isSeen)
    {
        Draw(3, 1, []);
        var foe = Monster(9, 5, 1);
        foe.SetThe3DGameObjectValue(new SceneObject("foe"));
        if (isGreat) foe.MonsterType = MonsterTypes.Boss;
        foe.VLife = life;
        foe.VLifeMax = 10;
        Scene.SelectedSprite = foe;
        Scene.AttackSelected();
        Play(1);
        Assert.Equal(foe, Scene.Targets.Opponent);
        Scene.SelectedSprite = null;
        Scene.AttackController.Cancel();
        Hero.Coordinate = Cell(place, place);
        Assert.Equal(isSeen ? foe : null, Scene.Targets.Opponent);
    }

    [Fact]
    public void Who_has_fled_into_safety_is_told_of_once()
    {
        SetSystemParameters(("TongYongSkill", "100,200,300,100"), ("ConstPKNeedLevel", "1"));
        Draw(1, 1, ["", "........SSS"]);
        (Leader.Level, Hero.PKMode) = (5, GPKModes.Whole);
        Global.Data.OtherRoles[9] = new RoleData { RoleID = 9, Level = 5 };
        var foe = Scene.SelectedSprite = Put(GSpriteTypes.Other, 9, 7, 1);
        Scene.AttackSelected();
        Play(0.3);
        foe.Coordinate = Cell(9, 1);
        Play(5);
        Assert.Equal((null, 1), (Scene.AttackController.ApproachCast, Super.goodsHintDict.Values.Sum(static copies => copies.Count)));
    }

    /// <summary>Both stand in a ring of light; two of them would tell nothing.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    public void Whoever_chooses_anew_lets_go_of_whom_he_fought(int next)
    {
        Draw(1, 1, []);
        Monster(10, 1, 5);
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.AttackSelected();
        Assert.Equal((9, 9), (Scene.SelectedTargetID, Scene.AttackingTargetID));
        Scene.SelectedTargetID = next;
        Assert.Equal((next, 0), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    /// <summary>He fights one foe, chosen by a click before the sign, after it or not at all. Another one howls, or has struck in vain. The next press, or
    /// none, is for whom?</summary>
    [Theory]
    [InlineData("gasps", Plain, 10)]
    [InlineData("gasps", Heavy, 10)]
    [InlineData("gasps", 0, 9)] // what follows by itself stays with its foe
    [InlineData("gasps", Plain, 10, "before")]
    [InlineData("gasps", Plain, 9, "after")]
    [InlineData("gasps twice", Plain, 10)] // its second part falls elsewhere
    [InlineData("gasps afar", Plain, 9)] // it was for somebody else
    [InlineData("gasps", Plain, 9, "", MonsterTypes.Boss)]
    [InlineData("gasps", Heavy, 9, "", MonsterTypes.Boss)]
    [InlineData("howls", Plain, 9)] // no blow puts that out
    [InlineData("howls", Heavy, 10)]
    [InlineData("howls", Heavy, 10, "", MonsterTypes.Boss)]
    [InlineData("howls", 0, 9)]
    [InlineData("howls", Heavy, 10, "before")]
    [InlineData("howls", Heavy, 9, "after")]
    [InlineData("howls", Heavy, 10, "friend")] // whom he watches
    [InlineData("howls at another", Heavy, 9)]
    public void A_press_of_a_key_says_once_whom_it_is_for(string sign, int key, int expected, string clicked = "", MonsterTypes first = MonsterTypes.Normal)
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        var foe = Monster(9, 2, 1);
        foe.MonsterType = first;
        foe.Start();
        var friend = Put(GSpriteTypes.Other, 12, 1, 4);
        var other = Monster(10, 1, 3);
        other.AttackingSprite = sign.EndsWith("another") ? friend : Hero;
        if (clicked == "before") Scene.SelectedTargetID = 9;
        Scene.AttackSelected();
        Play(1);
        if (sign.StartsWith("howls")) Scene.ServerMagicCode(10, Scene.MapCode, Howl);
        else
        {
            Scene.Telegraphs.Add(new DecorationData
            {
                DecoID = 9100,
                MapCode = Scene.MapCode,
                PosX = sign.EndsWith("afar")
                ? 850 : 150,
                PosY = 150,
                OwnerID = 10,
                StartTicks = Global.GetCorrectLocalTime(),
                MaxLiveTicks = 500
            });
            for (var parts = sign.EndsWith("twice") ? 2 : 1; parts > 0; parts--)
            {
                Scene.ServerMagicCode(10, Scene.MapCode, Rush);
                Play(0.8);
            }
            other.AddBuff(OutOfBreath, StatusEffects.Endless);
        }
        Play(0.1);
        if (clicked == "after") Scene.SelectedTargetID = 9;
        if (clicked == "friend") Scene.SelectedTargetID = 12;
        if (key == Plain) Scene.AttackSelected();
        else if (key != 0) Scene.ExternalSkillAttack(key, true);
        Assert.Equal(expected, Scene.SelectedTargetID);
        Play(2);
        Assert.Equal(expected, Scene.AttackingTargetID);
    }

    /// <summary>Two have struck in vain, and the nearer one is not he whom the leader fights.</summary>
    [Fact]
    public void Of_two_out_of_breath_he_stays_with_whom_he_fights()
    {
        Draw(1, 1, []);
        GSprite[] foes = [Monster(9, 1, 3), Monster(10, 2, 1)];
        Scene.SelectedTargetID = 9;
        Scene.AttackSelected();
        Play(1);
        foreach (var foe in foes)
        {
            Scene.Telegraphs.Add(new DecorationData
            {
                AutoID = foe.RoleID,
                DecoID = 9100,
                MapCode = Scene.MapCode,
                PosX = 150,
                PosY = 150,
                OwnerID = foe.RoleID,
                StartTicks = Global.GetCorrectLocalTime(),
                MaxLiveTicks = 500
            });
            Scene.ServerMagicCode(foe.RoleID, Scene.MapCode, Rush);
        }
        Play(0.8);
        foreach (var foe in foes) foe.AddBuff(OutOfBreath, StatusEffects.Endless);
        Play(0.1);
        Scene.AttackSelected();
        Assert.Equal(9, Scene.SelectedTargetID);
    }

    /// <summary>Others come before a common foe who has run home and is whole again, but a boss is not left for his neighbours, nor who drinks in the
    /// middle of the fight.</summary>
    [Theory]
    [InlineData(MonsterTypes.Boss, true, 9)]
    [InlineData(MonsterTypes.Normal, true, 10)]
    [InlineData(MonsterTypes.Normal, false, 9)]
    public void Who_has_run_home_is_followed_if_he_is_great(MonsterTypes rank, bool rests, int expected)
    {
        const int Boss = 102;
        Draw(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Boss] = new MonsterVO { ID = Boss, MonsterType = (int)rank, Camp = 2, Select = 1 };
        var foe = Scene.SelectedSprite = Monster(9, 2, 1);
        (foe.ExtensionID, foe.MonsterType, foe.VLifeMax, Global.Data.AutoFightData!.DontAttackBigBoss) = (Boss, rank, 20, false);
        FightByItself(1);
        Monster(10, 1, 2);
        if (rests)
        {
            foe.Coordinate = Cell(8, 1);
            foe.AddBuff(MonsterStates.Resting, StatusEffects.Endless);
        }
        Scene.ServerRealife(9, 0, 0, 0, 20, 0, 0);
        FightByItself(4);
        Assert.Equal((expected, expected), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    [Fact]
    public void Who_strikes_back_still_means_whom_the_player_has_chosen()
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 7, 1);
        Scene.AutoRetaliation.Start(Monster(10, 2, 1));
        Play(1);
        Assert.Equal((9, 10), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    /// <summary>Number 9, who rushes.</summary>
    private GSprite GreatFoe(int x)
    {
        const int Great = 111;
        ConfigMonsters.MonsterXmlNode[Great] = new MonsterVO { ID = Great, MonsterType = 301, SkillIDs = [Rush] };
        var foe = Monster(9, x, 3);
        foe.ExtensionID = Great;
        foe.MonsterType = MonsterTypes.Rarity;
        return foe;
    }
}
