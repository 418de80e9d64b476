using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>How the leader fights: blow after blow, with what suits the moment, and what he takes home.</summary>
public sealed class FightTests : MapStage
{
    private const int Slime = 101, Wolf = 104, WolvesHunted = 3, Plain = 100, Cleave = 101, Heavy = 102, Whirl = 103, Sweep = 104, Mend = 105, Charge = 106, Rush = 902, Howl = 923, OutOfBreath = 3, Coin = 5001;

    private readonly List<int> _casts = [];
    private long _now;

    public FightTests()
    {
        Parameters(("ZhuiJiFanWei_Monster", "15"), ("SheZhiMagic", "101,102"), ("TongYongSkill", "100,200,300,100"), ("GuaJiDiTu", "200"), ("TingDunTime", "200"), ("ShiQuTime", "800"),
            ("QuanDiTuShiQu", "30"), ("ZBShiQuCategoriy", "0,29"), ("WeiYiSkill", $"{Charge}"));
        Rows("Magics", $"""
            <Magic ID='{Plain}' SkillType='{Plain}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3' TargetPos='2' AttackDistance='220' AutoLockDistance='1000' PubCDTime='800'/>
            <Magic ID='{Cleave}' SkillType='{Cleave}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3' TargetPos='2' AttackDistance='220' AutoLockDistance='1000' PubCDTime='800' CDTime='4000' BaseMagic='10' AutouUseType='2'/>
            <Magic ID='{Heavy}' SkillType='{Heavy}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3' TargetPos='2' AttackDistance='220' AutoLockDistance='1000' PubCDTime='800' CDTime='4000' BaseMagic='10' AutouUseType='1'/>
            <Magic ID='{Whirl}' SkillType='{Whirl}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3' TargetPos='1' AttackDistance='300' AutoLockDistance='1000' PubCDTime='800' CDTime='4000'/>
            <Magic ID='{Sweep}' SkillType='{Sweep}' TouchType='1' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3' TargetPos='2' AttackDistance='260' PubCDTime='800' CDTime='4000'/>
            <Magic ID='{Mend}' SkillType='{Mend}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='2' TargetPos='2' AttackDistance='900' PubCDTime='800' CDTime='4000'/>
            <Magic ID='{Charge}' SkillType='{Charge}' TouchType='1' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3' TargetPos='2' AttackDistance='600' AutoLockDistance='1000' PubCDTime='800' CDTime='8000'/>
            <Magic ID='{Rush}' SkillAction='' MagicScripts='Crush(0.7)'/>
            <Magic ID='{Howl}' SkillAction='' DamageDelay='3000' MagicScripts='Call(101,1)|Falter()'/>
            """);
        List(new ListMagicsLevelVO(), string.Concat(new[] { Plain, Cleave, Heavy }.Select(static id => $"<MagicsLevel SkillID='{id}' SkillType='{id}' ToOcuupation='1'/>")));
        ConfigMonsters.MonsterXmlNode[Slime] = new MonsterVO { ID = Slime, MonsterType = 101, Camp = 2, Select = 1 };
        Leader.SkillDataListNew = [.. new[] { Plain, Cleave, Heavy }.Select(static id => new SkillData { SkillID = id, SkillType = id, AutoUse = 1 })];
        UIEventCenter.Instance.RegisterObserver(EventType.LeaderMagic, Note);
        MyDateTime.TickCount = () => _now;
        MyDateTime.Init(Noon);
    }

    public override void Dispose()
    {
        UIEventCenter.Instance.UnRegisterObserver(EventType.LeaderMagic, Note);
        CooldownManager.Clear();
        CooldownManager.PublicCd = 0;
        base.Dispose();
    }

    [Fact]
    public void One_press_brings_the_leader_to_his_enemy_and_lets_him_strike_until_it_falls()
    {
        Draw(1, 1, []);
        var slime = Monster(9, 7, 1);
        Scene.SelectedSprite = slime;
        Scene.AttackChosen();
        Play(1.5);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, slime.Coordinate), 0, 260);
        Play(3);
        Assert.InRange(_casts.Count(static skill => skill == Plain), 4, 8);
        Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        _casts.Clear();
        Play(2);
        Assert.Empty(_casts);
        Assert.Equal((AutoAttack.None, 0), (Scene.LeaderAutoAttack, Scene.AttackingTargetID));
    }

    /// <summary>While several bit him it flashed up whenever one of them fell.</summary>
    [Fact]
    public void The_arrow_to_the_quest_is_hidden_until_nobody_strikes_at_him()
    {
        Draw(1, 1, []);
        (Super.GData.LeadInfo.MapCode, Super.GData.LeadInfo.TaskTargetPos) = (1, new Vector3(12, 0, 1));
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

    /// <summary>A mage whom wolves bit ran out from among them, up to the foe in the frame, before he froze those around him.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_strikes_all_around_is_for_those_who_bite_him_there(bool isBitten)
    {
        Draw(1, 1, []);
        var wolf = Monster(10, 2, 1);
        if (isBitten) (wolf.AttackingSprite, wolf.LastAttackTicks) = (Hero, Global.GetCorrectLocalTime());
        var chosen = Scene.SelectedSprite = Monster(9, 9, 1);
        Scene.ExternalSkillAttack(Whirl, true);
        Assert.Equal((isBitten, chosen), (Scene.Attack.Pursued == null, Scene.SelectedSprite));
    }

    /// <summary>His skill strikes along eight directions only. Whether a stone could stop him hung on where he began and when he looked.</summary>
    [Fact]
    public void A_stone_beside_his_way_keeps_nobody_from_his_foe()
    {
        for (var start = 500; start < 600; start += 5)
        {
            Scene.Close();
            Draw(12, 5, ["", "", "", "", "", "...........#"]);
            Hero.Coordinate = new Point(1250, start);
            Scene.SelectedSprite = Monster(9, 6 + start / 5 % 3, 7);
            Scene.AttackChosen();
            Play(4 + start % 10 * 0.01);
            Assert.Null(Scene.Attack.Pursued);
        }
    }

    /// <summary>A click has sent him a few steps away. Whoever strikes then wants to fight, also when a foe has stopped him on his way, and does not run there after the fight.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_press_takes_the_place_of_a_walk(bool isThrown)
    {
        Draw(1, 1, []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = Monster(9, 1, 7);
        Scene.GoTo(Hero, Cell(10, 1));
        Play(0.3);
        if (isThrown) Scene.CMD_SPR_BUMPRespond(Hero.RoleID, 150, 150, 0, 2, 0, 0.1f, 0);
        Play(0.2);
        Scene.ExternalSkillAttack(Heavy, true);
        Look(12);
        // He has gone nearer for it, and has not forgotten it there.
        Assert.Equal([Heavy, Heavy], _casts.Take(2));
        Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        Hero.Action = GActions.Stand;
        Look(8);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, Cell(1, 7)), 0, 350);
    }

    /// <summary>He is on a route. Whom the player wants struck comes first, as far as he can be had; then the hero goes on.</summary>
    [Theory]
    [InlineData("falls", true)]
    [InlineData("stands in reach", true)]
    [InlineData("goes", false)]
    [InlineData("stands behind water", false)]
    public void A_route_waits_for_a_fight_and_goes_on_after_it(string foe, bool isStruck)
    {
        Draw(1, 1, foe == "stands behind water" ? [.. Enumerable.Repeat("", 5), new string('#', 16)] : []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = foe == "stands in reach" ? Monster(9, 5, 2) : Monster(9, 4, 8);
        Assert.True(Scene.AutoFindRoad(1, Cell(13, 1), Errand.None));
        Look(2);
        Scene.ExternalSkillAttack(Heavy, true);
        Look(2);
        if (foe == "goes") Scene.ServerRoleLeave(9);
        Look(14);
        Assert.Equal(isStruck, Scene.SelectedSprite is { } struck && Global.InCircle(Hero.Coordinate, struck.Coordinate, 350) && _casts.Count > 2);
        // He has gone nearer for it, and has not forgotten it there.
        if (foe == "falls") Assert.Equal([Heavy, Heavy], _casts.Take(2));
        if (isStruck) Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        Hero.Action = GActions.Stand;
        Look(16);
        Assert.False(Global.HasRoute);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, Cell(13, 1)), 0, 200);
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
        Scene.Attack.IsHeld = true;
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
        Scene.Targets.Attacker = ObjectsManager.FindSprite(biter);
        Assert.Equal(expected, Scene.SeekPrey(1000)?.RoleID);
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
        Assert.Equal(expected, Scene.SeekPrey(1000)?.RoleID);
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
        Global.MainCamera.Transform.Rotation = Angles.Look(Vector3.UnitX);
        var found = Scene.SeekPrey(1000)?.RoleID;
        Global.MainCamera = null;
        Assert.Equal(expected, found);

        void Stand(int id, int x)
        {
            var (foe, body) = (Monster(id, x, 1), new SceneObject($"{id}"));
            foe.SetThe3DGameObjectValue(body);
            body.Transform.Position = Place(foe);
        }

        static Vector3 Place(GSprite sprite) => new(sprite.cx / 100f, 0, sprite.cy / 100f);
    }

    private void Look(int times)
    {
        for (; times > 0; times--)
        {
            Play(0.3);
            Scene.ProcessAutoFindRoad();
        }
    }

    /// <summary>Whoever was caught by a web and struck back at once stood idle before the spider when he was free.</summary>
    [Theory]
    [InlineData(Plain)]
    [InlineData(Heavy)]
    public void What_is_asked_for_in_a_web_is_done_by_whoever_is_free(int skill)
    {
        Draw(1, 1, []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.ServerRoleStatusChanged(Hero.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), 1, 0);
        if (skill == Plain) Scene.AttackChosen();
        else Scene.ExternalSkillAttack(skill, true);
        Assert.Empty(_casts);
        Play(1.3);
        Assert.Equal(skill, _casts.FirstOrDefault());
    }

    /// <summary>Over a long line he would strike a quarter less often.</summary>
    [Fact]
    public void A_blow_rests_from_its_beginning_however_late_the_answer_comes()
    {
        Draw(1, 1, []);
        Leader.MagicV = 10;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.ExternalSkillAttack(Heavy, true);
        Play(0.5);
        Scene.ServerMagicCode(Leader.RoleID, Scene.MapCode, Heavy);
        Assert.InRange(CooldownManager.PublicCd, 0, 0.35);
        Assert.InRange(CooldownManager.GetSkillCoolDownTimes(Heavy), 3.4, 3.6);
        // The next hero has struck nobody.
        CooldownManager.BeginAnew();
        Assert.Equal((false, 0), (CooldownManager.IsInPublicCD(), CooldownManager.GetSkillCoolDownTimes(Heavy)));
    }

    /// <summary>The second press came before the answer, was kept, and done by itself as soon as the skill had rested.</summary>
    [Fact]
    public void A_key_pressed_twice_over_a_long_line_casts_once()
    {
        Draw(1, 1, []);
        Leader.MagicV = 1000;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.ExternalSkillAttack(Heavy, true);
        Play(0.12);
        Scene.ExternalSkillAttack(Heavy, true);
        Play(0.1);
        Scene.ServerMagicCode(Leader.RoleID, Scene.MapCode, Heavy);
        Play(5);
        Assert.Single(_casts, Heavy);
    }

    /// <summary>A sweep ahead waited for its moment while he ran on: by then its end lay behind him, and he struck there.</summary>
    [Fact]
    public void A_way_that_is_aimed_goes_along_with_who_runs_on()
    {
        Draw(1, 1, []);
        CooldownManager.PublicCd = 0.5f;
        Scene.ExternalSkillAttack(Sweep, true, 0.7f, 0.7f);
        var (aimed, from) = (Scene.Attack.Wish!.Place, Hero.Coordinate);
        Hero.Coordinate = Cell(9, 9);
        Play(0.8);
        Assert.Equal([Sweep], _casts);
        Assert.Equal((aimed.X - from.X, aimed.Y - from.Y), (Hero.EnemyTarget.X - Hero.cx, Hero.EnemyTarget.Y - Hero.cy));
    }

    /// <summary>What waited for its moment made him forget the foe whom he had struck on the run. Whoever let go of one key before he pressed the next lost what he had asked for.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_asked_for_on_the_run_comes_when_he_turns_and_when_he_stops(bool turns)
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 2, 1);
        var stick = Global.Joystick = new SceneObject("stick").AddComponent<UIJoystick>();
        Pull(new Vector2(28, 28));
        Scene.AttackChosen();
        Pull(new Vector2(28, 28));
        Scene.ExternalSkillAttack(Mend, true);
        Pull(Vector2.Zero);
        if (turns) Pull(new Vector2(-28, 28));
        Play(3);
        EngineObject.DestroyNow(stick.Host);
        Global.Joystick = null;
        Assert.Equal(turns ? [Plain, Mend] : [Plain, Mend, Plain], _casts.Take(3));

        void Pull(Vector2 way)
        {
            stick.position = way;
            Scene.UpdateLeaderDirection(false);
        }
    }

    /// <summary>He still stood after his last blow when he asked for it, and ran a moment later: the skill was lost. Who strikes and then runs from a danger is not held up by one more blow, nor taken back by a charge, or by a skill that reaches his foe no more.</summary>
    [Theory]
    [InlineData(Mend, 28, 28, new[] { Plain, Mend })]
    [InlineData(Plain, 28, 28, new[] { Plain })]
    [InlineData(Charge, 28, 28, new[] { Plain, Charge })]
    [InlineData(Charge, -28, -28, new[] { Plain })]
    [InlineData(Charge, -28, 28, new[] { Plain, Charge })]
    [InlineData(Charge, 28, -28, new[] { Plain })]
    [InlineData(Whirl, -28, -28, new[] { Plain })]
    [InlineData(Whirl, -28, -28, new[] { Plain, Whirl }, true)]
    public void A_skill_that_is_asked_for_just_before_he_runs_comes_on_the_run(int skill, int way, int then, int[] casts, bool isFollowed = false)
    {
        Draw(7, 4, []);
        var slime = Scene.SelectedSprite = Monster(9, 8, 4);
        var wolf = isFollowed ? Monster(10, 7, 5) : null;
        Scene.AttackChosen();
        slime.Coordinate = Cell(14, 4);
        Scene.ExternalSkillAttack(skill, true);
        var stick = Global.Joystick = new SceneObject("stick").AddComponent<UIJoystick>();
        stick.position = new Vector2(way, way);
        for (var i = 0; i < 20; i++)
        {
            if (i == 3) stick.position = new Vector2(then, then);
            if (wolf != null) (wolf.Coordinate, wolf.AttackingSprite, wolf.LastAttackTicks) = (Hero.Coordinate, Hero, Global.GetCorrectLocalTime());
            Scene.UpdateLeaderDirection(false);
            Play(0.1);
        }
        EngineObject.DestroyNow(stick.Host);
        Global.Joystick = null;
        Assert.Equal(casts, _casts);
    }

    /// <summary>Whoever stands by while others fight is left in peace.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(9, false)]
    public void Only_whom_a_great_foe_threatens_is_asked_to_step_aside(int x, bool isAsked)
    {
        Draw(1, 1, []);
        GreatFoe(x);
        Scene.Dangers.Add(new DecorationData { DecoID = 9200, MapCode = Scene.MapCode, PosX = x * 100 + 50, PosY = 150, OwnerID = 9, StartTicks = Global.GetCorrectLocalTime(), MaxLiveTicks = 60_000 });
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
            Scene.LeaveStepsToPlayer(boss);
            var told = Super.goodsHintDict.Count;
            Super.goodsHintDict.Clear();
            return told;
        }
    }

    /// <summary>Number 9, who rushes.</summary>
    private GSprite GreatFoe(int x)
    {
        const int Great = 111;
        ConfigMonsters.MonsterXmlNode[Great] = new MonsterVO { ID = Great, MonsterType = 301, SkillIDs = [Rush] };
        var foe = Monster(9, x, 3);
        (foe.ExtensionID, foe.MonsterType) = (Great, MonsterTypes.Rarity);
        return foe;
    }

    [Fact]
    public void Who_walks_on_while_the_leader_comes_is_struck_where_he_is()
    {
        Draw(1, 1, []);
        var slime = Scene.SelectedSprite = Monster(9, 8, 1);
        Scene.ExternalSkillAttack(Plain, true);
        Play(0.5);
        slime.Coordinate = Cell(5, 3);
        Play(3);
        Assert.Equal((null, slime.Coordinate), (Scene.Attack.Pursued, Hero.EnemyTarget));
    }

    [Fact]
    public void An_enemy_who_has_gone_is_not_fought()
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 12, 1);
        Scene.AttackChosen();
        Play(0.5);
        Assert.Equal(GActions.Run, Hero.Action);
        _casts.Clear();
        Scene.ServerRoleLeave(9);
        Play(2);
        Assert.Equal((GActions.Stand, 0, null), (Hero.Action, Scene.AttackingTargetID, Scene.Attack.Pursued));
        Assert.Empty(_casts);
    }

    [Fact]
    public void Nobody_runs_back_to_a_fight_that_he_has_left()
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.AttackChosen();
        Play(0.5);
        (Scene.SelectedSprite, Scene.LeaderAutoAttack) = (null, AutoAttack.None);
        Hero.Coordinate = Cell(13, 13);
        Play(2);
        Scene.AttackChosen();
        Play(1);
        Assert.Equal((0, Cell(13, 13)), (Scene.AttackingTargetID, Hero.Coordinate));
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
            Scene.Attack.End();
            Scene.AttackChosen();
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
        Parameters(("TongYongSkill", "100,200,300,100"), ("TurnZhanDou", "5"));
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

    /// <summary>By the bits of the blow.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    [InlineData(32, false)]
    public void The_picture_is_still_while_common_and_double_blows_fall(int kind, bool shakes)
    {
        Draw(1, 1, []);
        Monster(9, 2, 1);
        var eye = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>();
        Scene.ServerInjured(Leader.RoleID, 9, kind, 3, 7, 1, 0, 0, 0, 0, 0, 0);
        var isShaken = eye.GetComponent<CameraShake>() is { Enabled: true };
        EngineObject.DestroyNow(eye.Host);
        Assert.Equal(shakes, isShaken);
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
        (foe.VLife, foe.VLifeMax) = (life, 10);
        Scene.SelectedSprite = foe;
        Scene.AttackChosen();
        Play(1);
        Assert.Equal(foe, Scene.Targets.Opponent);
        Scene.SelectedSprite = null;
        Scene.Attack.End();
        Hero.Coordinate = Cell(place, place);
        Assert.Equal(isSeen ? foe : null, Scene.Targets.Opponent);
    }

    /// <summary>Between them is a wall from one end of the map to the other.</summary>
    [Fact]
    public void Whom_no_way_leads_to_is_given_up_and_the_next_one_fought()
    {
        Draw(1, 1, [.. Enumerable.Repeat("......#", 16)]);
        Scene.SelectedSprite = Monster(9, 8, 1);
        Scene.AttackChosen();
        Play(4);
        Assert.Equal((GActions.Stand, null, AutoAttack.None), (Hero.Action, Scene.Attack.Pursued, Scene.LeaderAutoAttack));
        Play(30);
        Scene.SelectedSprite = null;
        Monster(10, 1, 11);
        FightByItself(4);
        Assert.Equal(10, Scene.AttackingTargetID);
    }

    [Fact]
    public void Who_has_fled_into_safety_is_told_of_once()
    {
        Parameters(("TongYongSkill", "100,200,300,100"), ("ConstPKNeedLevel", "1"));
        Draw(1, 1, ["", "........SSS"]);
        (Leader.Level, Hero.PKMode) = (5, GPKModes.Whole);
        Global.Data.OtherRoles[9] = new RoleData { RoleID = 9, Level = 5 };
        var foe = Scene.SelectedSprite = Put(GSpriteTypes.Other, 9, 7, 1);
        Scene.AttackChosen();
        Play(0.3);
        foe.Coordinate = Cell(9, 1);
        Play(5);
        Assert.Equal((null, 1), (Scene.Attack.Pursued, Super.goodsHintDict.Values.Sum(static copies => copies.Count)));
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
        Scene.AttackChosen();
        Assert.Equal((9, 9), (Scene.SelectedTargetID, Scene.AttackingTargetID));
        Scene.SelectedTargetID = next;
        Assert.Equal((next, 0), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    /// <summary>In the midst of a blow the next one has to wait.</summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(1.2)]
    public void Whom_the_player_strikes_instead_is_fought_to_the_end(double after)
    {
        Draw(1, 1, []);
        Monster(10, 1, 2);
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.AttackChosen();
        Play(after);
        Scene.SelectedTargetID = 10;
        Scene.AttackChosen();
        Play(1);
        _casts.Clear();
        Play(3);
        Assert.Equal((10, 10), (Scene.SelectedTargetID, Scene.AttackingTargetID));
        Assert.InRange(_casts.Count, 2, 5);
    }

    /// <summary>A chase is measured from where it was begun, not from where the one before it was.</summary>
    [Fact]
    public void The_way_to_the_first_foe_does_not_shorten_the_fight_with_the_next()
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 9, 9);
        Monster(10, 14, 14);
        Scene.AttackChosen();
        for (var steps = 0; Hero.Action != GActions.Magic && steps < 100; steps++) Play(0.05);
        Scene.SelectedTargetID = 10;
        Scene.AttackChosen();
        Play(3);
        _casts.Clear();
        Play(3);
        Assert.InRange(_casts.Count, 2, 5);
    }

    /// <summary>He holds the key, or chooses somebody before or just after the first one falls.</summary>
    [Theory]
    [InlineData(false, 0, 0)]
    [InlineData(true, 0, 10)]
    [InlineData(false, 9, 10)]
    [InlineData(false, 10, 10)]
    public void After_one_foe_comes_the_next_one_only_if_the_player_wants_it(bool isHeld, int chosenWith, int expected)
    {
        Draw(1, 1, []);
        Monster(10, 1, 3).Start();
        var first = Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.AttackChosen();
        Scene.Attack.IsHeld = isHeld;
        Play(1);
        if (chosenWith == 9) Scene.SelectedTargetID = 10;
        Fall(first!);
        if (chosenWith != 9) Scene.SelectedSprite = first; // a click on the fallen comes too late
        Assert.NotEqual(9, Scene.SelectedTargetID);
        if (chosenWith == 10) Scene.SelectedTargetID = 10;
        _casts.Clear();
        Play(2);
        Assert.Equal((expected, expected != 0), (Scene.AttackingTargetID, _casts.Count > 0));
    }

    [Fact]
    public void Whom_the_player_chooses_instead_is_fought_by_himself_too()
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 2, 1);
        Monster(10, 1, 2);
        FightByItself(1);
        Assert.Equal(9, Scene.AttackingTargetID);
        Scene.SelectedTargetID = 10;
        FightByItself(3);
        Assert.Equal((10, 10), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    /// <summary>He fights one foe, chosen by a click before the sign, after it or not at all. Another one howls, or has struck in vain. The next press, or none, is for whom?</summary>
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
        Scene.AttackChosen();
        Play(1);
        if (sign.StartsWith("howls")) Scene.ServerMagicCode(10, Scene.MapCode, Howl);
        else
        {
            Scene.Dangers.Add(new DecorationData { DecoID = 9100, MapCode = Scene.MapCode, PosX = sign.EndsWith("afar") ? 850 : 150, PosY = 150, OwnerID = 10, StartTicks = Global.GetCorrectLocalTime(), MaxLiveTicks = 500 });
            for (var parts = sign.EndsWith("twice") ? 2 : 1; parts > 0; parts--)
            {
                Scene.ServerMagicCode(10, Scene.MapCode, Rush);
                Play(0.8);
            }
            other.AddBuff(OutOfBreath, Glows.Always);
        }
        Play(0.1);
        if (clicked == "after") Scene.SelectedTargetID = 9;
        if (clicked == "friend") Scene.SelectedTargetID = 12;
        if (key == Plain) Scene.AttackChosen();
        else if (key != 0) Scene.ExternalSkillAttack(key, true);
        Assert.Equal(expected, Scene.SelectedTargetID);
        Play(2);
        Assert.Equal(expected, Scene.AttackingTargetID);
    }

    [Fact]
    public void A_blow_takes_no_skill_s_place_on_the_way_to_a_foe()
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        Scene.SelectedSprite = Monster(9, 9, 1);
        Scene.ExternalSkillAttack(Heavy, true);
        Play(0.3);
        Scene.AttackChosen();
        Play(3);
        Assert.Equal([Heavy, Plain], _casts.Distinct());
    }

    /// <summary>Two have struck in vain, and the nearer one is not he whom the leader fights.</summary>
    [Fact]
    public void Of_two_out_of_breath_he_stays_with_whom_he_fights()
    {
        Draw(1, 1, []);
        GSprite[] foes = [Monster(9, 1, 3), Monster(10, 2, 1)];
        Scene.SelectedTargetID = 9;
        Scene.AttackChosen();
        Play(1);
        foreach (var foe in foes)
        {
            Scene.Dangers.Add(new DecorationData { AutoID = foe.RoleID, DecoID = 9100, MapCode = Scene.MapCode, PosX = 150, PosY = 150, OwnerID = foe.RoleID, StartTicks = Global.GetCorrectLocalTime(), MaxLiveTicks = 500 });
            Scene.ServerMagicCode(foe.RoleID, Scene.MapCode, Rush);
        }
        Play(0.8);
        foreach (var foe in foes) foe.AddBuff(OutOfBreath, Glows.Always);
        Play(0.1);
        Scene.AttackChosen();
        Assert.Equal(9, Scene.SelectedTargetID);
    }

    /// <summary>What the automatic fight walks for is nothing that the player waits for.</summary>
    [Fact]
    public void A_blow_that_the_player_asks_for_comes_before_the_skill_of_the_automatic_fight()
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        Scene.SelectedSprite = Monster(9, 9, 1);
        Scene.ExternalSkillAttack(Heavy, false);
        Assert.Equal(Heavy, Scene.Attack.Pursued?.Skill.ID);
        Scene.AttackChosen();
        Assert.Equal(Plain, Scene.Attack.Pursued?.Skill.ID);
    }

    /// <summary>It has to rest a little longer, and a blow for somebody else comes first.</summary>
    [Fact]
    public void A_skill_that_waits_is_still_for_whom_it_puts_out()
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        var breathless = Monster(9, 2, 1);
        breathless.Start();
        Scene.Dangers.Add(new DecorationData { DecoID = 9100, MapCode = Scene.MapCode, PosX = 150, PosY = 150, OwnerID = 9, StartTicks = Global.GetCorrectLocalTime(), MaxLiveTicks = 500 });
        Scene.ServerMagicCode(9, Scene.MapCode, Rush);
        Play(0.8);
        breathless.AddBuff(OutOfBreath, Glows.Always);
        Monster(10, 1, 3).AttackingSprite = Hero;
        Scene.ServerMagicCode(10, Scene.MapCode, Howl);
        CooldownManager.AddToSkillDic(Heavy, 0.9);
        Scene.ExternalSkillAttack(Heavy, true);
        Scene.AttackChosen();
        Assert.Equal((9, 10), (Scene.AttackingTargetID, Scene.Attack.Wish?.At?.RoleID));
    }

    /// <summary>Others come before a common foe who has run home and is whole again, but a boss is not left for his neighbours, nor who drinks in the middle of the fight.</summary>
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
            foe.AddBuff(MonsterStates.Resting, Glows.Always);
        }
        Scene.ServerRealife(9, 0, 0, 0, 20, 0, 0);
        FightByItself(4);
        Assert.Equal((expected, expected), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    [Fact]
    public void Where_monsters_are_moves_nobody_who_has_stopped_fighting()
    {
        Draw(1, 1, []);
        Scene.ServerFindMonster(Leader.RoleID, 550, 150, 1, Slime, (int)ExtActionTypes.EXTACTION_KILLMONSTER);
        Play(1);
        Assert.Equal(Cell(1, 1), Hero.Coordinate);
    }

    [Fact]
    public void Who_strikes_back_still_means_whom_the_player_has_chosen()
    {
        Draw(1, 1, []);
        Scene.SelectedSprite = Monster(9, 7, 1);
        Scene.Defence.Begin(Monster(10, 2, 1));
        Play(1);
        Assert.Equal((9, 10), (Scene.SelectedTargetID, Scene.AttackingTargetID));
    }

    /// <summary>He may have run home, behind others who are nearer.</summary>
    [Theory]
    [InlineData(Slime, 1, Slime)]
    [InlineData(Slime, 0, -1)]
    [InlineData(0, 1, -1)]
    public void Out_of_sight_his_foe_is_looked_for_until_none_is_left(int kind, int left, int expected)
    {
        Draw(1, 1, []);
        Scene.StartAutoFight(kind, true);
        Global.Data.AutoFightData!.Fighting = true;
        Scene.ServerFindMonster(Leader.RoleID, 550, 150, left, kind, 0);
        Assert.Equal(expected, Scene.AutoFightTargetMonsterID);
    }

    [Fact]
    public void A_blow_at_an_area_is_seen_on_all_whom_it_reaches_and_only_once()
    {
        Draw(1, 1, []);
        var row = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        (row.DamageTime, row.ScanType, row.ScanPara, row.MaxNum, Leader.MagicV) = ([0], ScanType.ROUNDSCAN, [350], 2, 100);
        // The third stands in the area, but the server hits no more than two.
        GSprite[] all = [Monster(9, 2, 1), Monster(10, 2, 2), Monster(12, 3, 3), Monster(11, 9, 9)];
        Scene.SelectedSprite = all[0];
        Scene.ExternalSkillAttack(Heavy, true);
        Assert.Single(GScene.HitTime);
        Play(0.5);
        Assert.Empty(GScene.HitTime);
        Assert.Equal([true, true, false, false], all.Select(foe => Scene.Landing.HasLanded(foe, Heavy)));
        Assert.False(Scene.Landing.HasLanded(all[0], Heavy));
    }

    /// <summary>The server has forgotten his blow: his foe was seen to be hit, and lost nothing. A meteor strikes the ground.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_fallen_is_not_seen_to_strike(bool fromSky)
    {
        Draw(1, 1, []);
        var (blow, foe) = (ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!, Monster(9, 2, 1));
        (blow.DamageDelay, blow.ScanType, blow.ScanPara, blow.MagicType) = (500, ScanType.ROUNDSCAN, [350], 1);
        if (fromSky) blow.DamageTime = [0];
        Scene.Landing.Begin(blow, fromSky ? null : foe, new Vector2(foe.cx, foe.cy));
        Scene.Leader!.Action = GActions.Death;
        Play(0.6);
        Assert.Equal((0, false, fromSky), (GScene.HitTime.Count, Scene.Landing.HasLanded(foe, Plain), Scene.Landing.HasLanded(null, Plain)));
    }

    /// <summary>A meteor falls for longer than he waits with his next blow.</summary>
    [Fact]
    public void What_still_falls_when_he_strikes_again_is_seen_to_land()
    {
        Draw(1, 1, []);
        var (stone, blow, foe) = (ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!, ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!, Monster(9, 2, 1));
        (stone.DamageTime, stone.ScanType, stone.ScanPara, stone.DamageDelay, blow.DamageDelay) = ([0], ScanType.ROUNDSCAN, [350], 1200, 500);
        Scene.Landing.Begin(stone, null, new Vector2(foe.cx, foe.cy));
        Play(0.9);
        Scene.Landing.Begin(blow, foe, default);
        Play(0.4);
        Assert.Equal((true, false), (Scene.Landing.HasLanded(foe, Heavy), Scene.Landing.HasLanded(foe, Heavy)));
        Assert.Single(GScene.HitTime);
        Play(0.2);
        Assert.Equal((0, true), (GScene.HitTime.Count, Scene.Landing.HasLanded(foe, Plain)));
    }

    [Fact]
    public void A_blessing_ends_no_fight()
    {
        Draw(1, 1, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!.TargetType = 2;
        Leader.MagicV = 100;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.AttackChosen();
        Play(1);
        Scene.ExternalSkillAttack(Heavy, true, 3, 3);
        Play(1);
        Assert.Contains(Heavy, _casts);
        _casts.Clear();
        Play(2);
        Assert.Contains(Plain, _casts);
    }

    [Fact]
    public void A_chosen_friend_in_safety_keeps_nobody_from_fighting()
    {
        Draw(1, 1, ["", "...S"]);
        Monster(9, 5, 1).Start();
        Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 3, 1);
        Scene.AttackChosen();
        Assert.Equal(9, Scene.AttackingTargetID);
    }

    [Fact]
    public void Friends_are_healed_where_nobody_is_fought()
    {
        Draw(1, 1, ["", "SSSSSS"]);
        ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!.TargetType = 2;
        Leader.MagicV = 100;
        var friend = Scene.SelectedSprite = Put(GSpriteTypes.Other, 9, 3, 1);
        Play(1);
        Scene.ExternalSkillAttack(Heavy, true, 3, 3);
        Assert.Equal(friend, Hero.AttackingSprite);
    }

    /// <summary>Who is healed: the friend who is chosen, unless he is whole. Healing frees him, too.</summary>
    [Theory]
    [InlineData(5, false, true)]
    [InlineData(10, true, true)]
    [InlineData(10, false, false)]
    public void Whoever_has_healed_his_friend_can_heal_himself(int life, bool isHeld, bool isForFriend)
    {
        Draw(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        (skill.TargetType, skill.SkillType) = (Cast.ForFriends, Cast.Healing);
        (Leader.MaxLifeV, Leader.LifeV) = (100, 20);
        var friend = Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 4, 1);
        (friend.VLifeMax, friend.VLife, friend.DingShenEndTime) = (10, life, isHeld ? Global.GetCorrectLocalTime() + 3000 : 0);
        Assert.Equal(isForFriend ? friend : Hero, Cast.Choose(Scene, skill, Wants.Now).At);
        Assert.Equal(friend, Scene.SelectedSprite);
    }

    /// <summary>A sign tells who is held that a friend's healing frees him. The friend had lost more, and healed himself. But whoever is about to fall comes first.</summary>
    [Theory]
    [InlineData(50, true, true)]
    [InlineData(50, false, false)]
    [InlineData(20, true, false)]
    public void Who_heals_frees_a_friend_who_is_held(int life, bool isMate, bool isForMate)
    {
        Draw(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        (skill.TargetType, skill.SkillType) = (Cast.ForFriends, Cast.Healing);
        (Leader.MaxLifeV, Leader.LifeV, Hero.VLifeMax, Hero.VLife) = (100, life, 100, life);
        var friend = Put(GSpriteTypes.Other, 12, 4, 1);
        (friend.VLifeMax, friend.DingShenEndTime) = (11, Global.GetCorrectLocalTime() + 3000);
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = isMate ? [new() { RoleID = 12 }] : [] };
        Assert.Equal(isForMate ? friend : Hero, Cast.Choose(Scene, skill, Wants.Now).At);
        Assert.Equal(Hero, Cast.Choose(Scene, skill, Wants.ByHimself).At);
        Global.Data.CurrentTeamData = null;
    }

    /// <summary>He would run to a stranger who is hurt at the other end of the meadow.</summary>
    [Fact]
    public void Who_heals_looks_no_farther_than_who_fights()
    {
        Draw(1, 1, []);
        var (near, far) = (Put(GSpriteTypes.Other, 12, 9, 1), Put(GSpriteTypes.Other, 13, 13, 1));
        (near.VLifeMax, far.VLifeMax) = (20, 100);
        Assert.Equal(near, UIGlobal.GetLeastBloodSpriteFromAround(Heavy));
    }

    [Fact]
    public void A_skill_may_bring_the_next_one_with_it()
    {
        Draw(1, 1, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!.NextMagicID = Heavy;
        Leader.MagicV = 100;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.ExternalSkillAttack(Plain, true, 3, 3);
        Hero.Action = GActions.Stand;
        Scene.ProcessLeaderChangeAction(Hero, new SpriteChangeActionEventArgs { Action = (int)GActions.Magic });
        Play(1);
        Assert.Equal([Plain, Heavy], _casts);
    }

    [Fact]
    public void Who_asks_for_a_skill_between_two_blows_gets_it_though_he_presses_on()
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.AttackChosen();
        Play(0.2);
        Scene.ExternalSkillAttack(Heavy, true);
        Scene.AttackChosen();
        Play(1);
        Assert.Equal([Plain, Heavy], _casts);
    }

    /// <summary>By hand and in the automatic fight, which would use something else.</summary>
    [Theory]
    [InlineData(0.8, false, true)]
    [InlineData(0.8, true, true)]
    [InlineData(1.5, false, false)]
    public void A_skill_that_is_asked_for_a_little_too_early_comes_as_soon_as_it_has_rested(double rest, bool byItself, bool comes)
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        Leader.SkillDataListNew!.RemoveAll(static skill => skill.SkillID == Cleave);
        foreach (var skill in Leader.SkillDataListNew) skill.AutoUse = 0;
        Scene.SelectedSprite = Monster(9, 2, 1);
        CooldownManager.AddToSkillDic(Heavy, rest);
        Scene.ExternalSkillAttack(Heavy, true);
        if (byItself) FightByItself(2.5);
        else Play(2.5);
        Assert.Equal(comes, _casts.Contains(Heavy));
    }

    [Fact]
    public void A_skill_without_a_foe_is_spared_but_not_one_that_is_aimed()
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        Scene.ExternalSkillAttack(Heavy, true);
        Assert.Empty(_casts);
        Scene.ExternalSkillAttack(Heavy, true, 0, 1);
        Assert.Equal([Heavy], _casts);
    }

    [Theory]
    [InlineData(1, Heavy)]
    [InlineData(2, Cleave)]
    public void By_himself_he_strikes_many_at_once_and_one_the_harder(int foes, int expected)
    {
        Draw(1, 1, []);
        Leader.MagicV = 100;
        for (var i = 0; i < foes; i++) Monster(9 + i, 2, 1 + i);
        FightByItself(0.5);
        Assert.Equal([expected], _casts);
    }

    [Fact]
    public void Without_potions_a_hurt_leader_rests_before_he_fights_on_unless_he_is_struck()
    {
        Draw(1, 1, []);
        var foe = Monster(9, 2, 1);
        Leader.LifeV = 4;
        Assert.Equal(0, Casts());
        (Scene.Targets.Attacker, Hero.FightState) = (foe, 1);
        Assert.NotEqual(0, Casts());
        Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        var next = Monster(10, 2, 1);
        Play(4);
        Assert.Equal((0, true), (Casts(), Scene.IsResting));
        // He would fall in the next fight if he had only just enough.
        Leader.LifeV = 8;
        Assert.Equal(0, Casts());
        // Nobody rests before whom he fights already.
        Scene.SelectedSprite = next;
        Assert.NotEqual(0, Casts());
        Assert.False(Scene.IsResting);
        Scene.SelectedSprite = Scene.AttackingSprite = null;
        Leader.LifeV = 9;
        Assert.NotEqual(0, Casts());
        Scene.CancelAutoFight(0, true);
        Play(1);

        int Casts()
        {
            Scene.ProcessAutoDrugUse();
            _casts.Clear();
            FightByItself(2);
            return _casts.Count;
        }
    }

    /// <summary>His blessing lasts for a fight. Once it had run out he sat there with his wounds.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_rests_heals_himself_blessed_or_not(bool isBlessed)
    {
        Parameters(("BuffMagic", isBlessed ? "" : "102,77|102,77|102,77"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var (healing, blessing) = (ConfigMagicInfos.GetMaigcInfoVOByCode(Cleave)!, ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!);
        (healing.TargetType, healing.SkillType, blessing.TargetType) = (Cast.ForFriends, Cast.Healing, Cast.ForFriends);
        (Leader.MagicV, Leader.LifeV, Hero.VLife, Hero.VLifeMax) = (100, 4, 4, 10);
        Monster(9, 2, 1);
        Scene.ProcessAutoDrugUse();
        FightByItself(2);
        Assert.Equal((true, Cleave), (Scene.IsResting, _casts.FirstOrDefault()));
    }

    /// <summary>He stopped on his way and healed himself, and nothing came of what the player wanted.</summary>
    [Fact]
    public void Who_rests_goes_to_the_friend_whom_the_player_wants_blessed()
    {
        Parameters(("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var (healing, blessing) = (ConfigMagicInfos.GetMaigcInfoVOByCode(Cleave)!, ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!);
        (healing.TargetType, healing.SkillType, blessing.TargetType, blessing.SearchDirection) = (Cast.ForFriends, Cast.Healing, Cast.ForFriends, 0);
        (Leader.MagicV, Leader.LifeV, Hero.VLife, Hero.VLifeMax) = (100, 4, 4, 10);
        Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 8, 1);
        Scene.ProcessAutoDrugUse();
        Scene.ExternalSkillAttack(Heavy, true);
        FightByItself(3);
        Assert.Equal([Heavy, Heavy, Cleave], _casts.Take(3));
    }

    /// <summary>His foe fled out of the range of the fight: he ran after it with his wounds, to strike it.</summary>
    [Theory]
    [InlineData(0, Cleave)]
    [InlineData(9, null)]
    public void Who_rests_heals_himself_if_he_can_and_follows_no_foe_that_the_player_has_not_chosen(double rest, int? expected)
    {
        Parameters(("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var healing = ConfigMagicInfos.GetMaigcInfoVOByCode(Cleave)!;
        (healing.TargetType, healing.SkillType) = (Cast.ForFriends, Cast.Healing);
        (Leader.MagicV, Hero.VLife, Hero.VLifeMax) = (100, 10, 10);
        var (foe, settings) = (Monster(9, 12, 1), Global.Data.AutoFightData!);
        FightByItself(0.5);
        (Leader.LifeV, Hero.VLife, foe.Coordinate) = (4, 4, Cell(14, 14));
        settings.FightPoint = new Point(Hero.cx - (settings.GetFightRadius() - 1) * 100, Hero.cy);
        CooldownManager.AddToSkillDic(Cleave, rest);
        _casts.Clear();
        Scene.ProcessAutoDrugUse();
        FightByItself(4);
        Assert.Equal((true, expected), (Scene.IsResting, _casts.Count == 0 ? null : _casts[0]));
    }

    [Theory]
    [InlineData(2, 0, 9)] // at the enemy
    [InlineData(3, 0, 9)] // anywhere
    [InlineData(1, 0, 9)] // around the leader
    [InlineData(2, 2, 12)] // for friends
    public void A_skill_is_for_whom_the_player_has_chosen_whoever_bites_him(int targetPos, int targetType, int expected)
    {
        Draw(4, 4, []);
        var (fought, chosen, friend) = (Monster(8, 5, 5), Monster(9, 4, 2), Put(GSpriteTypes.Other, 12, 4, 5));
        (Scene.SelectedSprite, Scene.AttackingSprite) = (targetType == Cast.ForFriends ? friend : chosen, fought);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        (skill.TargetPos, skill.TargetType) = (targetPos, targetType);
        Assert.Equal(expected, Cast.Choose(Scene, skill, Wants.Now).At?.RoleID);
    }

    /// <summary>Whoever reads or talks does not want to be led away, and another foe who only looks on is none of his business.</summary>
    [Theory]
    [InlineData("1", 2, 9)]
    [InlineData("1", 8, 0)] // out of reach: he does not leave his place
    [InlineData("0", 2, 0)]
    [InlineData("", 2, 0)]
    public void Who_is_struck_while_he_stands_strikes_back_and_then_stands_again(string patience, int x, int foe)
    {
        Parameters(("AutoGuaJi", patience), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var attacker = Monster(9, x, 1);
        Monster(10, 1, 2);
        BeStruck(attacker, 4);
        Assert.Equal((foe, Cell(1, 1), foe > 0), (Scene.AttackingTargetID, Hero.Coordinate, _casts.Count > 0));
        Assert.Null(Scene.Targets.Chosen);
        Fall(attacker);
        _casts.Clear();
        Play(3);
        Assert.Equal((Cell(1, 1), false, 0), (Hero.Coordinate, Global.IsAutoFighting(), _casts.Count));
    }

    /// <summary>Also who was told to sit twice, or sat down out of a bow.</summary>
    [Theory]
    [InlineData("zuoxia", "zuoxia")]
    [InlineData("xingli", "zuoxia")]
    public void Who_is_struck_while_he_sits_gets_up_and_strikes_back(params string[] deeds)
    {
        Parameters(("AutoGuaJi", "1"), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        foreach (var deed in deeds) Scene.DoInteractionAction(deed);
        Assert.Equal(GActions.Zuoxia, Hero.Action);
        BeStruck(Monster(9, 2, 1), 4);
        Assert.Equal((9, true), (Scene.AttackingTargetID, _casts.Count > 0));
    }

    [Fact]
    public void Who_heals_a_friend_keeps_him_in_sight_while_he_defends_himself()
    {
        Parameters(("AutoGuaJi", "1"), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var friend = Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 4, 5);
        BeStruck(Monster(9, 2, 1), 4);
        Assert.Equal((9, friend), (Scene.AttackingTargetID, Scene.Targets.Chosen));
    }

    /// <summary>And what puts out the trick of his foe stays ready.</summary>
    [Fact]
    public void Who_watches_a_friend_keeps_him_in_sight_while_he_fights_by_himself()
    {
        Draw(1, 1, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(Rush)!.MagicScripts = "Falter()";
        (ConfigMonsters.MonsterXmlNode[Slime].SkillIDs, Leader.MagicV) = ([Rush], 100);
        var friend = Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 4, 5);
        Monster(9, 2, 1);
        FightByItself(2);
        Assert.Equal((9, friend), (Scene.AttackingTargetID, Scene.Targets.Chosen));
        Assert.Equal([Plain], _casts.Distinct());
    }

    /// <summary>What lies in reach comes to him. He ran there all the same, now and then, and stood in the body of a boss. For what fell across a river he ran over the bridge, into the pack: he waits until no foe is near.</summary>
    [Theory]
    [InlineData(9, -1, false, 9)]
    [InlineData(4, -1, false, 1)]
    [InlineData(9, 2, false, 9)]
    [InlineData(9, 15, true, 1)]
    [InlineData(9, 15, false, 9)]
    public void Who_watches_a_friend_picks_up_what_falls(int x, int bridge, bool isFoeThere, int expected)
    {
        Draw(1, 1, [.. Enumerable.Range(0, 16).Select(row => bridge < 0 || row == bridge ? "" : "......#")]);
        ConfigGoods.GoodsXmlNodeDict[Coin] = new GoodVO { ID = Coin, PickUpType = 3 };
        Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 4, 5);
        Scene.ServerNewGoodsPack(new GoodsPackData_Protocal { autoID = 5, toX = Cell(x, 1).X, toY = Cell(x, 1).Y, goodsID = Coin });
        if (isFoeThere) Monster(9, 2, 1).Start();
        FightByItself(15);
        Assert.Equal(Cell(expected, 1), Hero.Coordinate);
    }

    [Fact]
    public void Who_blesses_by_himself_does_not_run_to_a_friend_for_it()
    {
        Parameters(("BuffMagic", "102,77|102,77|102,77"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        (skill.TargetType, Leader.MagicV) = (Cast.ForFriends, 100);
        Scene.SelectedSprite = Put(GSpriteTypes.Other, 12, 14, 14);
        Monster(9, 2, 1);
        FightByItself(4);
        Assert.Contains(Heavy, _casts);
        Assert.Equal(Cell(1, 1), Hero.Coordinate);
    }

    /// <summary>With it comes the whole pack. Who had nothing left to drink fell within seconds.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void Who_fights_by_himself_calls_his_foes_while_he_has_enough_to_drink(int bottles, bool calls)
    {
        const int potion = 1001;
        Parameters(("BuffMagic", "102,77|102,77|102,77"), ("TongYongSkill", "100,200,300,100"), ("AutoAddLifeVGoodsIDs", $"{potion}"));
        Draw(1, 1, []);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        (skill.TargetType, skill.MagicScripts, Leader.MagicV) = (Cast.ForFriends, "Buff(0.2,30,77)|Provoke(6)", 100);
        Leader.GoodsDataList = [new GoodsData { GoodsID = potion, GCount = bottles }];
        Monster(9, 2, 1);
        FightByItself(4);
        Assert.Equal([calls ? Heavy : Plain], _casts.Distinct());
    }

    /// <summary>A charge may end within a monster, and it may come to him. What glows on the ground strikes his place: it has to be where he is seen.</summary>
    [Theory]
    [InlineData(4, 4, 4.9f, 3, 280)]
    [InlineData(5, 4, 4.9f, 3, 280)]
    [InlineData(4, 3, 4.9f, 3, 280)] // before a wall: round it
    [InlineData(7, 4, 4.9f, 3, 300)] // beside it already
    [InlineData(4, 4, 0.9f, 2.4f, 80)] // tall and slim
    [InlineData(4, 4, 1.44f, 1.44f, 107)] // up to his chest
    [InlineData(4, 4, 1.44f, 0.9f, 0)] // up to his knees
    [InlineData(4, 4, 0.9f, 2, 0)] // no taller than he
    [InlineData(4, 4, 4.9f, 3, 0, 9)] // it holds him
    public void Whom_a_great_body_would_hide_stands_at_its_edge(int x, int y, float wide, float high, int far, int held = 0)
    {
        Draw(x, y, ["################", "################"]);
        Scene.ServerRoleStatusChanged(Leader.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), held, 0);
        var great = Monster(9, 4, 4);
        great.MeasureReach(new Vector3(wide, high, wide));
        Play(1);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, great.Coordinate), far - 2, far + 2);
    }

    /// <summary>A word of where he stands, sent after his way, would end that for the server.</summary>
    [Fact]
    public void Who_sets_out_while_he_comes_out_of_a_great_body_steps_aside_no_more()
    {
        Draw(4, 4, []);
        Monster(9, 4, 4).MeasureReach(new Vector3(4.9f, 3, 4.9f));
        Play(0.1);
        Assert.NotEqual(Cell(4, 4), Hero.Coordinate);
        Assert.True(Scene.LinearMove(Hero, Cell(12, 4), GActions.Run));
        var place = Hero.Coordinate;
        Hero.OnFrameRender();
        Assert.Equal(place, Hero.Coordinate);
    }

    /// <summary>The way out of each leads into the other.</summary>
    [Fact]
    public void Between_two_great_bodies_he_finds_one_place_beside_both()
    {
        Draw(7, 7, []);
        GSprite[] greats = [Monster(9, 6, 7), Monster(10, 9, 7)];
        foreach (var great in greats) great.MeasureReach(new Vector3(4.9f, 3, 4.9f));
        Play(2);
        var place = Hero.Coordinate;
        Assert.All(greats, great => Assert.InRange(Global.GetTwoPointDistance(place, great.Coordinate), 278, 400));
        Play(1);
        Assert.Equal(place, Hero.Coordinate);
    }

    [Fact]
    public void Who_is_bitten_from_a_step_away_takes_that_step()
    {
        Parameters(("AutoGuaJi", "1"), ("TurnZhanDou", "5"), ("TongYongSkill", "100,200,300,100"));
        Draw(1, 1, []);
        BeStruck(Monster(9, 4, 1), 4);
        Assert.Equal((9, true), (Scene.AttackingTargetID, _casts.Count > 0));
    }

    [Theory]
    [InlineData(true, 2, 1, true)]
    [InlineData(true, 7, 1, false)] // he wakes at the gate
    [InlineData(true, 2, 3, false)] // he wakes in another land
    [InlineData(false, 2, 1, false)]
    public void Who_falls_while_he_fights_by_himself_goes_on_if_he_rises_on_the_spot(bool byItself, int x, int map, bool goesOn)
    {
        Draw(1, 1, []);
        if (byItself)
        {
            Scene.StartAutoFight(Slime, false);
            FightByItself(0.5);
        }
        // Where none of the kind was left all others were looked for.
        Scene.AutoFightTargetMonsterID = -1;
        Scene.ProcessLeaderDead(Hero, EventArgs.Empty);
        Assert.False(Global.IsAutoFighting());
        Scene.ServerRealive(Leader.RoleID, Cell(x, 1).X, Cell(x, 1).Y, 0, map);
        Assert.Equal(goesOn, Scene.AutoFightTargetMonsterID == Slime);
    }

    /// <summary>Else he fights on his way, and stands in the town for ever.</summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("sent elsewhere", false)]
    [InlineData("put elsewhere", true)]
    [InlineData("done", false)] // by his last arrow
    public void A_fight_that_the_server_grants_late_begins_only_if_it_is_still_wanted(string meanwhile, bool begins)
    {
        Draw(1, 1, []);
        Scene.StartAutoFight(Slime, false);
        if (meanwhile == "sent elsewhere") Scene.AutoFindRoad(1, Cell(7, 1), Errand.None);
        if (meanwhile == "put elsewhere") Scene.ServerChangePos(Leader.RoleID, Cell(7, 7).X, Cell(7, 7).Y, 0);
        if (meanwhile == "done") Scene.Fight.Finish();
        Scene.Fight.Hear(true);
        Assert.Equal(begins, Global.IsAutoFighting());
    }

    [Theory]
    [InlineData(true, 7, 1)]
    [InlineData(false, 7, 7)] // the server has put him elsewhere
    [InlineData(false, 2, 1)] // it has only put him right
    public void A_fight_that_was_interrupted_goes_on_against_the_same_kind(bool byFrost, int x, int begun)
    {
        Draw(1, 1, []);
        Monster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        FightByItself(0.2);
        if (byFrost)
        {
            Scene.AddDongJieStatus(Hero, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
            Hero.Coordinate = Cell(x, x);
            Scene.IsMabiOver(Leader);
        }
        else Scene.ServerChangePos(Leader.RoleID, Cell(x, x).X, Cell(x, x).Y, 0);
        Assert.Equal((Cell(begun, begun), Slime), (Global.Data.AutoFightData!.FightPoint, Scene.AutoFightTargetMonsterID));
    }

    /// <summary>Else the boss of a film would count as the one before whom he was told to begin.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the server takes him elsewhere
    public void A_fight_that_waits_for_a_film_goes_on_where_it_began_or_not_at_all(bool isGone)
    {
        Draw(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Slime].ComeAnimation = 1;
        var boss = Monster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        FightByItself(0.2);
        boss.Start();
        Scene.ServerLinearMove(9, GActions.Walk, 750, 950, 0.2, 0, 0, [7, 1, 7, 9]);
        Assert.Equal((GActions.Run, GActions.Walk), (Hero.Action, boss.Action));
        Scene.PlayBossAnimation(Slime, 1, 0, 0, 350, 150, 0, 0);
        Assert.False(Global.IsAutoFighting());
        // Nobody runs through the film.
        Assert.Equal(GActions.Stand, Hero.Action);
        // Nor does its hero walk on, or turn away from who looks.
        Assert.Equal((0, null), (boss.Direction, StoryBoard.FindStoryBoard(9)));
        Global.Data.AutoFightData!.FightPoint = default;
        if (isGone) Scene.ClearScene();
        else ObjectsManager.ObjectDict.Values.OfType<GDecoration>().Single().Destroy();
        Assert.Equal(isGone ? default : Cell(1, 1), Global.Data.AutoFightData.FightPoint);
    }

    /// <summary>A film is seen from farther away than his way to a boss ends.</summary>
    [Fact]
    public void Who_is_sent_to_a_boss_stands_while_its_film_plays_and_then_fights_it()
    {
        Draw(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Slime].ComeAnimation = 1;
        Monster(9, 12, 1);
        Assert.True(Scene.AutoFindRoad(1, Cell(12, 1), new Errand(ExtActionTypes.EXTACTION_KILLMONSTER, Slime)));
        Scene.ProcessAutoFindRoad();
        Play(0.2);
        Assert.Equal(GActions.Run, Hero.Action);
        Scene.PlayBossAnimation(Slime, 1, 0, 0, 350, 150, 0, 0);
        Assert.Equal((GActions.Stand, null), (Hero.Action, Scene.Fight.Ongoing));
        ObjectsManager.ObjectDict.Values.OfType<GDecoration>().Single().Destroy();
        Assert.Equal(Slime, Scene.Fight.Ongoing);
    }

    /// <summary>Whoever thaws while a film is shown does not fight behind it.</summary>
    [Fact]
    public void Of_two_things_that_come_between_a_fight_the_longer_one_counts()
    {
        Draw(1, 1, []);
        Monster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        FightByItself(0.2);
        Scene.AddDongJieStatus(Hero, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
        Scene.Fight.Rest();
        Global.Data.AutoFightData!.FightPoint = default;
        for (var i = 0; i < 10; i++)
        {
            Play(0.1);
            DispatcherTimerDriver.ExecuteTimers();
        }
        Assert.Equal(default, Global.Data.AutoFightData.FightPoint);
        Scene.Fight.GoOn();
        Assert.Equal(Cell(1, 1), Global.Data.AutoFightData.FightPoint);
    }

    [Theory]
    [InlineData("frost", false)]
    [InlineData("frost", true)] // he thaws in another land
    [InlineData("frost before the end", false)] // his last arrow is on its way
    [InlineData("frost before the end and again", false)]
    [InlineData("film", false)]
    [InlineData("blow", false)]
    public void A_fight_that_was_over_or_left_behind_does_not_begin_again(string interruption, bool isElsewhere)
    {
        Draw(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Slime].ComeAnimation = 1;
        Monster(9, 7, 1);
        Scene.StartAutoFight(Slime, false);
        FightByItself(0.2);
        if (!isElsewhere && !interruption.StartsWith("frost before the end")) Scene.Fight.Finish();
        Global.Data.AutoFightData!.FightPoint = default;
        if (interruption.StartsWith("frost")) Scene.AddDongJieStatus(Hero, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
        else if (interruption == "blow") Scene.ServerChangePos(Leader.RoleID, Cell(7, 7).X, Cell(7, 7).Y, 0);
        else
        {
            Scene.PlayBossAnimation(Slime, 1, 0, 0, 350, 150, 0, 0);
            ObjectsManager.ObjectDict.Values.OfType<GDecoration>().Single().Destroy();
        }
        if (interruption.StartsWith("frost before the end")) Scene.Fight.Finish();
        if (interruption.EndsWith("again")) Scene.AddDongJieStatus(Hero, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
        if (isElsewhere)
        {
            Scene.ClearScene();
            Draw(3, 3, []);
            Scene.LoadScene(3);
        }
        for (var i = 0; i < 10; i++)
        {
            Play(0.1);
            DispatcherTimerDriver.ExecuteTimers();
        }
        Assert.Equal(default, Global.Data.AutoFightData!.FightPoint);
    }

    [Fact]
    public void Frost_stops_whoever_runs_to_his_foe_by_himself()
    {
        Draw(1, 1, []);
        Monster(9, 9, 1);
        FightByItself(0.4);
        var place = Hero.Coordinate;
        Assert.NotEqual(Cell(1, 1), place);
        Scene.AddDongJieStatus(Hero, new RoleData { DongJieStart = 1, DongJieSeconds = 1 });
        Play(0.5);
        Assert.Equal(place, Hero.Coordinate);
    }

    [Theory]
    [InlineData(7)]
    [InlineData(1)] // there is no room for him
    public void Friends_who_stand_make_no_garbage(int x)
    {
        Draw(1, 1, ["###", "#.#", "###"]);
        var friend = Put(GSpriteTypes.Other, 5, x, 1);
        friend.Action = Hero.Action = GActions.Stand;
        Scene.LeaveRoom(friend);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 20; i++) Scene.LeaveRoom(friend);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>Who has come later gives way, so that not both do.</summary>
    [Theory]
    [InlineData(5, true)]
    [InlineData(8, false)]
    public void Two_who_fight_by_themselves_do_not_stand_in_one_another(int friend, bool givesWay)
    {
        Draw(3, 1, []);
        var foe = Monster(9, 4, 1);
        Put(GSpriteTypes.Other, friend, 3, 1);
        FightByItself(3);
        Assert.Equal(givesWay, Hero.Coordinate != Cell(3, 1));
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, foe.Coordinate), 80, 220);
        Assert.NotEmpty(_casts);
    }

    [Theory]
    [InlineData(9)]
    [InlineData(-1)] // somebody else has felled him just before, and only the ground was hit
    public void The_leader_s_own_blow_is_seen_to_land_once_however_long_the_server_thinks(int told)
    {
        var file = $"{Device.StreamingAssetsPath}/Decoration/burst.awb";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, BundleWriter.Write([("burst.prefab", "<Object name='burst'/>"u8.ToArray())]));
        Rows("Decorations", "<Deco Code='3' ResName='burst' HangPos='0'/>");
        Draw(1, 1, []);
        var blow = ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!;
        (blow.DamageDelay, blow.TargetDecoration) = (500, 3);
        var foe = Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.ExternalSkillAttack(Plain, true);
        Play(0.7);
        Assert.True(IsSeen());
        Assert.All(World.RootObjects.SelectMany(static root => root.GetComponentsInChildren<FxPlayController>()), static player => Assert.True(player.isLeader));
        foe!.Glows.Hide();
        // Nor is the next one seen too early, which has begun by then.
        Scene.Landing.Begin(blow, foe, default);
        Scene.ServerHited(Leader.RoleID, told, 0, 0, Plain);
        Assert.False(IsSeen());
        Scene.ServerHited(Leader.RoleID, told, 0, 0, Plain);
        Assert.True(IsSeen());

        bool IsSeen() => SpinWait.SpinUntil(() =>
        {
            GameLoop.Step(0.001);
            return World.RootObjects.Any(static root => root.GetComponent<ManagedObject>() is { IsActive: true, fxCtl: not null });
        }, 300);
    }

    /// <summary>The server's word may come a frame before its moment on the screen.</summary>
    [Fact]
    public void A_blow_at_bare_ground_is_seen_once_whatever_the_one_before_it_was_seen_to_hit()
    {
        Draw(1, 1, []);
        Monster(9, 2, 1);
        var blow = ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!;
        (blow.ScanType, blow.ScanPara, blow.DamageTime) = (ScanType.ROUNDSCAN, [100], [0]);
        var (here, elsewhere) = (new Vector2(250, 150), new Vector2(850, 850));
        Scene.Landing.Begin(blow, null, here);
        // Somebody else has felled him, or he has just left.
        Assert.True(Scene.Landing.HasLanded(null, Plain));
        Scene.Landing.Begin(blow, null, here);
        Scene.Landing.Step();
        // The server has spared him, and says nothing of him.
        blow.MagicType = 0;
        Scene.Landing.Begin(blow, null, elsewhere);
        Assert.False(Scene.Landing.HasLanded(null, Plain));
        Assert.Empty(GScene.HitTime);
        // What falls from the sky does not wait for that word.
        (blow.MagicType, blow.TargetPos) = (1, GScene.OnEnemy);
        Scene.Landing.Begin(blow, null, elsewhere);
        Scene.Landing.Step();
        Assert.Equal((true, false), (Scene.Landing.HasLanded(null, Plain), Scene.Landing.HasLanded(null, Plain)));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)] // he has better things to do now
    public void Who_is_struck_at_his_work_goes_after_that_one_and_then_works_on(bool turnsAway, int expected)
    {
        Draw(1, 1, []);
        var (attacker, worksOn) = (Monster(9, 7, 1), 0);
        Scene.Defence.Begin(attacker, () => worksOn++);
        Play(3);
        Assert.Equal((9, 0), (Scene.AttackingTargetID, worksOn));
        if (turnsAway) Scene.StartAutoFight(-1, true);
        if (turnsAway) Global.Data.AutoFightData!.Fighting = true;
        Play(0.5);
        Fall(attacker);
        Play(2);
        Assert.Equal(expected, worksOn);
    }

    /// <summary>A question keeps him from his talk, not from defending himself.</summary>
    [Fact]
    public void Who_waits_for_his_talk_strikes_back()
    {
        Draw(1, 1, []);
        var foe = Monster(9, 2, 1);
        WindowManage.AddWindows(new SceneObject("question").AddComponent<UIPanel>(), isModel: true);
        Scene.AutoFindRoad(1, Cell(7, 1), Errand.Meet(5));
        Scene.Defence.Begin(foe);
        Play(1);
        WindowManage.ClearAll();
        Assert.Equal((9, true), (Scene.AttackingTargetID, Global.HasRoute));
    }

    /// <summary>Two wolves came upon him, and he left the arrows in their stumps.</summary>
    [Fact]
    public void Who_is_struck_by_two_at_his_work_works_on_too()
    {
        Draw(1, 1, []);
        var (one, other, worksOn) = (Monster(9, 2, 1), Monster(10, 3, 1), 0);
        Scene.Defence.Begin(one, () => worksOn++);
        Play(1);
        Scene.Defence.Begin(other);
        Fall(one);
        Fall(other);
        Play(1);
        Assert.Equal(1, worksOn);
    }

    /// <summary>Turning to whoever had bitten last, he left a pack of wounded wolves about him and fell.</summary>
    [Fact]
    public void Who_is_bitten_by_two_strikes_one_until_he_falls_and_then_the_other()
    {
        Draw(1, 1, []);
        var (one, other) = (Monster(9, 2, 1), Monster(10, 1, 2));
        Scene.Defence.Begin(one);
        for (var bites = 0; bites < 3; bites++)
        {
            Play(1);
            Assert.Equal(9, Scene.AttackingTargetID);
            Scene.Defence.Begin(other);
        }
        Fall(one);
        Play(1);
        Assert.Equal(10, Scene.AttackingTargetID);
        Fall(other);
        Play(1);
        Assert.False(Scene.Defence.IsOn);
    }

    /// <summary>He has run off, or rests where nobody harms him.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_is_bitten_by_another_leaves_a_foe_whom_he_cannot_strike(bool rests)
    {
        Draw(1, 1, []);
        var (one, other) = (Monster(9, rests ? 2 : 7, 1), Monster(10, 1, 2));
        if (rests) one.Glows.Show(MonsterStates.Resting, long.MaxValue);
        Scene.Defence.Begin(one);
        Scene.Defence.Begin(other);
        Play(1);
        Assert.Equal(10, Scene.AttackingTargetID);
    }

    /// <summary>He ran after the one who had left him, with the other one at his heels, or struck in vain at one who rests.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Whose_foe_leaves_or_rests_turns_to_the_other_one_who_bites(bool rests, bool works)
    {
        Draw(1, 1, []);
        var (one, other, worksOn) = (Monster(9, 2, 1), Monster(10, 1, 2), 0);
        Scene.Defence.Begin(one, works ? () => worksOn++ : null);
        Play(1);
        Scene.Defence.Begin(other);
        if (rests) one.Glows.Show(MonsterStates.Resting, long.MaxValue);
        else one.Coordinate = Cell(9, 1);
        Play(2);
        Assert.Equal(10, Scene.AttackingTargetID);
        Fall(other);
        Play(1);
        Assert.Equal(works ? 1 : 0, worksOn);
    }

    /// <summary>What the last foe leaves falls a moment after him, and comes by itself once he is near.</summary>
    [Fact]
    public void A_fight_that_is_over_looks_for_nobody_else_and_ends_when_nothing_lies_out_of_reach()
    {
        Draw(1, 1, []);
        ConfigGoods.GoodsXmlNodeDict[Coin] = new GoodVO { ID = Coin, PickUpType = 3 };
        var foe = Monster(9, 2, 1);
        FightByItself(1);
        Monster(10, 1, 7);
        Fall(foe);
        Scene.Fight.Finish();
        FightByItself(0.5);
        Scene.ServerNewGoodsPack(new GoodsPackData_Protocal { autoID = 5, toX = Cell(12, 1).X, toY = Cell(12, 1).Y, goodsID = Coin });
        FightByItself(0.8);
        Assert.Equal((true, 0, true), (Hero.cx > Cell(2, 1).X, Scene.AttackingTargetID, Global.IsAutoFighting()));
        FightByItself(3);
        Assert.Equal((true, 0, false), (Global.InCircle(Hero.Coordinate, Cell(12, 1), GroundGoods.Reach), Scene.AttackingTargetID, Global.IsAutoFighting()));
    }

    /// <summary>Where he looks from decides which side comes first.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Nobody_goes_round_a_fence_to_make_room(int direction)
    {
        Draw(2, 2, ["...#", "..#.", ".#..#", "#..#"]);
        var friend = Put(GSpriteTypes.Other, 5, 2, 2);
        (friend.Action, friend.Direction) = (GActions.Stand, direction);
        Scene.LeaveRoom(friend);
        Pass(2);
        Assert.Contains(friend.Coordinate, new[] { Cell(3, 1), Cell(3, 2), Cell(1, 3), Cell(2, 3) });
    }

    /// <summary>Each would run from one foe to the next, away from the other.</summary>
    [Theory]
    [InlineData("friend", 10)]
    [InlineData("stranger", 9)]
    [InlineData("friend far away", 9)]
    [InlineData("friend whose foe has fallen", 9)]
    [InlineData("friend who has let him go", 9)]
    [InlineData("friend, and he is struck himself", 10)] // else each blow would lead them apart
    [InlineData("stranger, and he is struck himself", 11)]
    public void Whoever_fights_by_himself_strikes_first_whom_his_friend_fights(string company, int expected)
    {
        const int Friend = 5;
        Parameters(("ZhuiJiFanWei_Monster", "15"), ("TongYongSkill", "100,200,300,100"), ("GuaJiDiTu", "200"), ("JiNengFanWei", "1200"));
        Draw(1, 1, []);
        Monster(9, 4, 1);
        var (friend, foe, attacker) = (Put(GSpriteTypes.Other, Friend, 7, 2), Monster(10, company == "friend far away" ? 14 : 7, 1), Monster(11, 1, 9));
        Scene.ServerRunAction(Friend, Scene.MapCode, 0, (int)GActions.Magic, -1, -1, -1, -1, -1, foe.RoleID);
        if (company.EndsWith("go")) friend.LastAttackTicks -= 6000;
        Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new() { RoleID = company.StartsWith("stranger") ? 6 : Friend }] };
        if (company.EndsWith("fallen")) Fall(foe);
        if (company.EndsWith("himself")) Scene.Targets.Attacker = attacker;
        FightByItself(0.3);
        Assert.Equal(expected, Scene.Targets.ChosenID);
    }

    /// <summary>Sent out for five slimes he fought one boar after another, because they stood before the slimes.</summary>
    [Theory]
    [InlineData(0, 0, 10)]
    [InlineData(0, WolvesHunted, 9)]
    [InlineData(9, 0, 9)] // who bites comes first
    public void Whoever_fights_by_himself_looks_first_for_whom_a_quest_wants(int biter, int felled, int expected)
    {
        HuntWolves(felled);
        Draw(1, 1, []);
        Monster(9, 4, 1);
        Monster(10, 14, 1).ExtensionID = Wolf;
        Scene.Targets.Attacker = ObjectsManager.FindSprite(biter);
        FightByItself(0.3);
        Assert.Equal(expected, Scene.Targets.ChosenID);
    }

    /// <summary>He would drink all his potions before it and fall.</summary>
    [Theory]
    [InlineData(13, -1, 10)]
    [InlineData(8, -1, 9)] // the player has let him begin before it
    [InlineData(13, Slime, 9)] // he was sent to it
    public void Whoever_fights_by_himself_goes_to_no_boss_whom_nobody_means(int x, int kind, int expected)
    {
        Draw(1, 1, []);
        Monster(9, x, 1).MonsterType = MonsterTypes.Boss;
        Monster(10, 14, 5);
        (Global.Data.AutoFightData!.FightPoint, Global.Data.AutoFightData.DontAttackBigBoss) = (Hero.Coordinate, false);
        Assert.Equal(expected, Scene.SeekingMonsterToLock(true, kind)?.RoleID);
    }

    /// <summary>Those before him have run home and are left alone for a moment: he ran past them through the whole cave.</summary>
    [Theory]
    [InlineData(13, null)]
    [InlineData(8, 9)]
    public void Whoever_fights_by_himself_fights_an_elite_that_he_comes_across_and_runs_to_none(int x, int? expected)
    {
        Draw(1, 1, []);
        Monster(9, x, 1).MonsterType = MonsterTypes.Rarity;
        Scene.Attack.GiveUp(Monster(10, 4, 1));
        (Global.Data.AutoFightData!.FightPoint, Global.Data.AutoFightData.DontAttackJingYing) = (Cell(1, 30), false);
        Assert.Equal(expected, Scene.SeekingMonsterToLock(true, -1)?.RoleID);
    }

    /// <summary>The settings spare elites. One that had noticed him struck him down while he fought others, and who was sent to one, or had chosen it, stood before it.</summary>
    [Theory]
    [InlineData("nothing", 10)]
    [InlineData("bites", 9)]
    [InlineData("is chosen", 9)]
    [InlineData("is wanted", 9)]
    [InlineData("has bitten and gone home", 10)]
    public void Who_leaves_elites_alone_strikes_back_and_fights_whom_he_is_sent_to(string what, int expected)
    {
        const int Elite = 102;
        Draw(1, 1, []);
        ConfigMonsters.MonsterXmlNode[Elite] = new MonsterVO { ID = Elite, MonsterType = (int)MonsterTypes.Rarity, Camp = 2, Select = 1 };
        var elite = Monster(9, 2, 1);
        (elite.ExtensionID, elite.MonsterType, elite.VLifeMax, Global.Data.AutoFightData!.DontAttackJingYing) = (Elite, MonsterTypes.Rarity, 20, true);
        if (what.Contains("bit")) (elite.AttackingSprite, elite.LastAttackTicks) = (Hero, Global.GetCorrectLocalTime());
        if (what == "is chosen") Scene.SelectedSprite = elite;
        if (what == "is wanted") Scene.StartAutoFight(Elite, false);
        FightByItself(1);
        Monster(10, 1, 3);
        if (what.EndsWith("home"))
        {
            elite.Coordinate = Cell(8, 1);
            elite.AddBuff(MonsterStates.Resting, Glows.Always);
            Scene.ServerRealife(9, 0, 0, 0, 20, 0, 0);
        }
        FightByItself(4);
        Assert.Equal(expected, Scene.AttackingTargetID);
    }

    /// <summary>The other one finds the same.</summary>
    [Theory]
    [InlineData(false, 11, 9)]
    [InlineData(true, 11, 10)]
    [InlineData(true, 18, 9)] // he fights alone there
    public void Two_who_look_for_a_foe_at_the_same_time_choose_one_between_them(bool isFriend, int x, int expected)
    {
        Parameters(("JiNengFanWei", "1200"));
        Draw(5, 1, []);
        Monster(9, 3, 1);
        Monster(12, 6, 3);
        Monster(10, 8, 1);
        Monster(11, 10, 1);
        Put(GSpriteTypes.Other, 5, x, 1);
        if (isFriend) Global.Data.CurrentTeamData = new TeamData { TeamRoles = [new() { RoleID = 5 }] };
        Assert.Equal(expected, Scene.SeekingMonsterToLock(true, -1)?.RoleID);
    }

    /// <summary>One step apart two boars are still in one another.</summary>
    [Theory]
    [InlineData(false, 2, 100)]
    [InlineData(true, 2, 200)]
    [InlineData(true, 3, 200)]
    [InlineData(false, 2, 100, GActions.Collect)] // two at the same herb
    [InlineData(false, 2, 100, GActions.Zuoxia)] // he sat there before
    public void Whoever_rides_needs_more_room(bool rides, int x, int expected, GActions deed = GActions.Stand)
    {
        Draw(2, 2, []);
        var friend = Put(GSpriteTypes.Other, 5, x, 2);
        (friend.Action, friend.Direction) = (deed, 0);
        if (rides) friend.mHorseObject = new SceneObject("boar");
        Scene.LeaveRoom(friend);
        Pass(2);
        Assert.Equal(expected, Global.GetTwoPointDistance(friend.Coordinate, Hero.Coordinate), 1.0);
        Assert.Equal((0, deed), (friend.Direction, friend.Action));
    }

    /// <summary>Who comes there finds him sitting. He was moved before his body was there, and stood up for good.</summary>
    [Fact]
    public void Who_sits_where_the_hero_arrives_still_sits_when_he_is_seen()
    {
        Draw(2, 2, []);
        var friend = Put(GSpriteTypes.Other, 5, 2, 2);
        (friend.Action, friend.currAction) = (GActions.Stand, GActions.Zuoxia);
        Scene.LeaveRoom(friend);
        Pass(2);
        Assert.Equal(GActions.Zuoxia, friend.currAction);
    }

    /// <summary>On the other's screen it is the other way round.</summary>
    [Theory]
    [InlineData(5, 1)]
    [InlineData(8, 3)]
    public void Two_who_would_stand_in_one_another_agree_who_stands_on_the_right(int number, int expected)
    {
        Draw(2, 2, []);
        var friend = Put(GSpriteTypes.Other, number, 2, 2);
        (friend.Action, friend.Direction, Hero.Direction) = (GActions.Stand, 0, 0);
        Scene.LeaveRoom(friend);
        Pass(2);
        Assert.Equal(Cell(expected, 2), friend.Coordinate);
    }

    /// <summary>They come to one villager, and the hero, who may be there or look on from afar, sees each of them.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(9)]
    public void Three_friends_do_not_stand_in_one_another(int x)
    {
        Draw(2, 2, []);
        var friends = new[] { 5, 8, 9 }.Select(number => Put(GSpriteTypes.Other, number, x, 2)).ToList();
        foreach (var friend in friends) (friend.Action, friend.Direction) = (GActions.Stand, 0);
        for (var i = 0; i < 4; i++)
        {
            friends.ForEach(Scene.LeaveRoom);
            Pass(1);
        }
        var places = friends.Append(Hero).Select(static one => one.Coordinate).ToList();
        Assert.Equal(4, places.Distinct().Count());
        Assert.All(places.SkipLast(1), place => Assert.InRange(Global.GetTwoPointDistance(place, Cell(x, 2)), 0, 150));
        friends.ForEach(Scene.LeaveRoom);
        Pass(1);
        Assert.Equal(places, friends.Append(Hero).Select(static one => one.Coordinate));
    }

    /// <summary>A villager may live beside a camp.</summary>
    [Fact]
    public void Who_shoots_steps_back_into_nobody()
    {
        Draw(8, 8, []);
        ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!.AttackDistance = 900;
        var (foe, villager) = (Monster(9, 8, 9), Put(GSpriteTypes.NPC, 6, 12, 4));
        Global.Data.AutoFightData!.FightPoint = Hero.Coordinate;
        Assert.True(Scene.KeepDistance(Hero, foe));
        Pass(3);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, foe.Coordinate), 400, 900);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, villager.Coordinate), 150, 900);
    }

    /// <summary>There was no room on the right of the one, but on the left of the other: each saw his friend on his own left.</summary>
    [Theory]
    [InlineData(8, 4, 3, 2)]
    [InlineData(5, 3, 4, 5)]
    public void Two_riders_agree_on_a_side_where_both_have_room(int number, int x, int other, int expected)
    {
        Draw(x, 2, ["", "", "......#"]);
        var friend = Put(GSpriteTypes.Other, number, other, 2);
        (friend.Action, friend.Direction, Hero.Direction, friend.mHorseObject) = (GActions.Stand, 0, 0, new SceneObject("boar"));
        Scene.LeaveRoom(friend);
        Pass(2);
        Assert.Equal(Cell(expected, 2), friend.Coordinate);
    }

    /// <summary>Each time he stopped there, or his friend got on his boar, he rode round him to the other side. Nobody stops in the very middle of a cell.</summary>
    [Theory]
    [InlineData(5, 100, 0, 6, 2)]
    [InlineData(8, 100, 0, 6, 2)]
    [InlineData(5, -100, 0, 2, 2)]
    [InlineData(8, -100, 0, 2, 2)]
    [InlineData(8, 110, 15, 6, 2)]
    [InlineData(8, -110, -15, 2, 2)]
    [InlineData(5, 145, 3, 6, 2, 40)] // two cells away already
    [InlineData(5, 5, -120, 4, 0)]
    [InlineData(5, 5, -120, 2, 2, 0, true)] // a boar behind another one stood in it
    public void Who_stops_beside_a_rider_stays_on_that_side(int number, int right, int ahead, int x, int y, int heroRight = 0, bool bothRide = false)
    {
        Draw(4, 2, []);
        Hero.Coordinate = new Point(Hero.cx + heroRight, Hero.cy);
        var friend = Put(GSpriteTypes.Other, number, 5, 2);
        friend.Coordinate = new Point(Hero.cx + right, Hero.cy + ahead);
        friend.MoveOnGrid();
        (friend.Action, friend.Direction, Hero.Direction, friend.mHorseObject) = (GActions.Stand, 0, 0, new SceneObject("boar"));
        if (bothRide) Hero.mHorseObject = new SceneObject("boar");
        Scene.LeaveRoom(friend);
        Pass(2);
        Assert.Equal(new Point(x, y), GScene.CellOf(friend.Coordinate));
    }

    [Fact]
    public void Nobody_rides_into_a_villager_to_make_room()
    {
        Draw(3, 3, []);
        var (friend, villager) = (Put(GSpriteTypes.Other, 8, 3, 3), Put(GSpriteTypes.NPC, 6, 6, 3));
        (friend.Action, friend.Direction, friend.mHorseObject) = (GActions.Stand, 0, new SceneObject("boar"));
        Scene.LeaveRoom(friend);
        Pass(2);
        Assert.Equal(Cell(5, 1), friend.Coordinate);
        Assert.True(Global.GetTwoPointDistance(friend.Coordinate, villager.Coordinate) > 200);
    }

    private void BeStruck(GSprite attacker, int times)
    {
        for (var i = 0; i < times; i++)
        {
            Scene.ServerInjured(attacker.RoleID, Leader.RoleID, 0, 1, 9, 1, 0, 0, 0, 0, 0, 0);
            Play(0.8);
        }
    }

    private void Fall(GSprite foe) => Scene.ServerInjured(Leader.RoleID, foe.RoleID, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);

    private void Note(EventObject e) => _casts.Add((int)((DefaultEventObject)e).Param![0]!);

    private void HuntWolves(int felled = 0)
    {
        const int Quest = 7;
        ConfigMonsters.MonsterXmlNode[Wolf] = new MonsterVO { ID = Wolf, MonsterType = 101, Camp = 2, Select = 1 };
        ConfigTasks.TaskXmlNodeDict[Quest] = new TaskVO { ID = Quest, TargetType1 = 1, TargetNPC1 = Wolf, TargetNum1 = WolvesHunted };
        Leader.TaskDataList = [new TaskData { DoingTaskID = Quest, DoingTaskVal1 = felled }];
    }

    private GSprite Monster(int id, int x, int y)
    {
        Global.Data.SystemMonsters[id] = new MonsterData { RoleID = id, ExtensionID = Slime, LifeV = 10 };
        var monster = Put(GSpriteTypes.Monster, id, x, y);
        (monster.ExtensionID, monster.MonsterType) = (Slime, MonsterTypes.Normal);
        return monster;
    }

    private void FightByItself(double seconds)
    {
        var settings = Global.Data.AutoFightData!;
        if (!settings.Fighting) (settings.Fighting, settings.FightPoint, settings.FightStartTicks) = (true, Hero.Coordinate, Global.GetCorrectLocalTime());
        for (var left = seconds; left > 0.0001; left -= 0.1)
        {
            Scene.UpdateState();
            Play(0.1);
        }
    }

    private void Play(double seconds)
    {
        for (var left = seconds; left > 0.0001; left -= 0.05)
        {
            _now += 50;
            GameLoop.Step(0.05);
            Scene.onRenderScene();
            RenderManager.ProcessRenderObject();
            Pass(0.05);
        }
    }
}
