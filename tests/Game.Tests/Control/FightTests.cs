using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>How the leader fights: blow after blow, with what suits the moment, and what he takes home.</summary>
public sealed class FightTests : MapStage
{
    private const int Slime = 101, Plain = 100, Cleave = 101, Heavy = 102;

    private readonly List<int> _casts = [];
    private long _now;

    public FightTests()
    {
        Parameters(("ZhuiJiFanWei_Monster", "15"), ("SheZhiMagic", "101,102"), ("TongYongSkill", "100,200,300,100"), ("GuaJiDiTu", "200"), ("TingDunTime", "200"), ("ShiQuTime", "800"),
            ("QuanDiTuShiQu", "30"), ("ZBShiQuCategoriy", "0,29"));
        Rows("Magics", $"""
            <Magic ID='{Plain}' SkillType='{Plain}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3' TargetPos='2' AttackDistance='220' AutoLockDistance='1000' PubCDTime='800'/>
            <Magic ID='{Cleave}' SkillType='{Cleave}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3' TargetPos='2' AttackDistance='220' AutoLockDistance='1000' PubCDTime='800' CDTime='4000' BaseMagic='10' AutouUseType='2'/>
            <Magic ID='{Heavy}' SkillType='{Heavy}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3' TargetPos='2' AttackDistance='220' AutoLockDistance='1000' PubCDTime='800' CDTime='4000' BaseMagic='10' AutouUseType='1'/>
            """);
        Rows("MagicsLevel", string.Concat(new[] { Plain, Cleave, Heavy }.Select(static id => $"<MagicsLevel SkillID='{id}' SkillType='{id}' ToOcuupation='1'/>")));
        ConfigMonsters.MonsterXmlNode[Slime] = new MonsterVO { ID = Slime, MonsterType = 101, Camp = 2, Select = 1 };
        Leader.SkillDataListNew = [.. new[] { Plain, Cleave, Heavy }.Select(static id => new SkillData { SkillID = id, SkillType = id, AutoUse = 1 })];
        TunnelManager.Instance.Link(Tunnels.NextSkill, _ => { Scene.AttackChosen(); return null; });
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
        Assert.Equal((GActions.Stand, 0, 0), (Hero.Action, Scene.AttackingTargetID, Scene.SkillAttackWaitingID));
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

    /// <summary>Between them is a wall from one end of the map to the other.</summary>
    [Fact]
    public void Whom_no_way_leads_to_is_given_up_and_the_next_one_fought()
    {
        Draw(1, 1, [.. Enumerable.Repeat("......#", 16)]);
        Scene.SelectedSprite = Monster(9, 8, 1);
        Scene.AttackChosen();
        Play(4);
        Assert.Equal((GActions.Stand, 0, AutoAttack.None), (Hero.Action, Scene.SkillAttackWaitingID, Scene.LeaderAutoAttack));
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
        Assert.Equal((0, 1), (Scene.SkillAttackWaitingID, Super.goodsHintDict.Values.Sum(static copies => copies.Count)));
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
    public void A_skill_in_the_queue_waits_until_it_has_rested()
    {
        Draw(1, 1, []);
        (Leader.MagicV, Scene.ExternalQueueSkillID) = (100, Heavy);
        CooldownManager.AddToSkillDic(Heavy, 1);
        Assert.Equal(Plain, Scene.GetAutoUseSkillID(false, false, false));
        Play(1.5);
        Assert.Equal(Heavy, Scene.GetAutoUseSkillID(false, false, false));
        Leader.MagicV = 0;
        Assert.Equal((Plain, -1), (Scene.GetAutoUseSkillID(false, false, false), Scene.ExternalQueueSkillID));
    }

    [Fact]
    public void Without_potions_a_hurt_leader_rests_before_he_fights_on_unless_he_is_struck()
    {
        Draw(1, 1, []);
        Monster(9, 2, 1);
        Leader.LifeV = 4;
        Assert.Equal(0, Casts());
        Hero.LastInjuredTicks = Global.GetCorrectLocalTime();
        Assert.NotEqual(0, Casts());
        Scene.ServerInjured(Leader.RoleID, 9, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);
        Monster(10, 2, 1);
        Play(4);
        Assert.Equal(0, Casts());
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

    [Theory]
    [InlineData(2, 0, 9)] // at the enemy: whom the player has chosen
    [InlineData(3, 0, 8)] // anywhere: who is fought, as long as he is not behind
    [InlineData(1, 0, 8)] // around the leader: who is fought goes on being fought
    [InlineData(2, 2, 7)] // for friends: who is named
    public void A_skill_finds_whom_it_is_for(int targetPos, int targetType, int expected)
    {
        Draw(4, 4, []);
        var (fought, chosen, friend) = (Monster(8, 5, 5), Monster(9, 4, 2), Put(GSpriteTypes.Other, 7, 4, 5));
        (Scene.AttackingSprite, Scene.SelectedSprite) = (fought, chosen);
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        (skill.TargetPos, skill.TargetType, skill.ActionType) = (targetPos, targetType, 0);
        Leader.MagicV = 100;
        Assert.Equal(0, Scene.DoMagicAttack(Heavy, Hero.Coordinate, friend.Name, forceMagic: false, hint: false));
        Assert.Equal(expected, Hero.AttackingSprite?.RoleID);
    }

    private void Note(EventObject e) => _casts.Add((int)((DefaultEventObject)e).Param![0]!);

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
