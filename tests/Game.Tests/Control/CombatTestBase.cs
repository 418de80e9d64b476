namespace Dawnmere.Game.Tests;

/// <summary>Base of combat tests: a leader with skills, and a map for monsters, friends and walls.</summary>
public abstract class CombatTestBase : MapTestBase
{
    protected const int Slime = 101, Wolf = 104, WolvesRequired = 3, BasicAttack = 100, AreaSkill = 101, StrongSkill = 102,
        SkillAroundLeader = 103,
        DirectionSkill = 104, FriendSkill = 105, ChargeSkill = 106, MonsterCharge = 902, MonsterSummon = 923, StunEffect = 3,
        Coins = 5001;

    protected readonly List<int> _casts = [];
    protected long _now;

    protected CombatTestBase()
    {
        SetSystemParameters(("ZhuiJiFanWei_Monster", "15"), ("SheZhiMagic", "101,102"), ("TongYongSkill", "100,200,300,100"),
            ("GuaJiDiTu", "200"), ("TingDunTime", "200"), ("ShiQuTime", "800"),
            ("QuanDiTuShiQu", "30"), ("ZBShiQuCategoriy", "0,29"), ("WeiYiSkill", $"{ChargeSkill}"));
        AddXmlTable("Magics", $"""
            <Magic ID='{BasicAttack}' SkillType='{BasicAttack}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3'
                TargetPos='2' AttackDistance='220' AutoLockDistance='1000' PubCDTime='800'/>
            <Magic ID='{AreaSkill}' SkillType='{AreaSkill}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3'
                TargetPos='2' AttackDistance='220' AutoLockDistance='1000' PubCDTime='800' CDTime='4000' BaseMagic='10' AutouUseType='2'/>
            <Magic ID='{StrongSkill}' SkillType='{StrongSkill}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='3'
                TargetPos='2' AttackDistance='220' AutoLockDistance='1000' PubCDTime='800' CDTime='4000' BaseMagic='10' AutouUseType='1'/>
            <Magic ID='{SkillAroundLeader}' SkillType='{SkillAroundLeader}' SkillAction='hit' ActionType='1' MagicType='1'
                TargetType='3' TargetPos='1' AttackDistance='300' AutoLockDistance='1000' PubCDTime='800' CDTime='4000'/>
            <Magic ID='{DirectionSkill}' SkillType='{DirectionSkill}' TouchType='1' SkillAction='hit' ActionType='1'
                MagicType='1' TargetType='3' TargetPos='2' AttackDistance='260' PubCDTime='800' CDTime='4000'/>
            <Magic ID='{FriendSkill}' SkillType='{FriendSkill}' SkillAction='hit' ActionType='1' MagicType='1' TargetType='2'
                TargetPos='2' AttackDistance='900' PubCDTime='800' CDTime='4000'/>
            <Magic ID='{ChargeSkill}' SkillType='{ChargeSkill}' TouchType='1' SkillAction='hit' ActionType='1' MagicType='1'
                TargetType='3' TargetPos='2' AttackDistance='600' AutoLockDistance='1000' PubCDTime='800' CDTime='8000'/>
            <Magic ID='{MonsterCharge}' SkillAction='' MagicScripts='Crush(0.7)'/>
            <Magic ID='{MonsterSummon}' SkillAction='' DamageDelay='3000' MagicScripts='Call(101,1)|Falter()'/>
            """);
        AddBinaryTable(new ListMagicsLevelVO(),
            string.Concat(new[] { BasicAttack, AreaSkill, StrongSkill }
                .Select(static id => $"<MagicsLevel SkillID='{id}' SkillType='{id}' ToOcuupation='1'/>")));
        ConfigMonsters.MonsterXmlNode[Slime] = new MonsterVO { ID = Slime, MonsterType = 101, Camp = 2, Select = 1 };
        Leader.SkillDataListNew = [.. new[] { BasicAttack, AreaSkill, StrongSkill }
            .Select(static id => new SkillData { SkillID = id, SkillType = id, AutoUse = 1 })];
        UIEventCenter.Instance.RegisterObserver(EventType.LeaderMagic, AddCast);
        MyDateTime.TickCount = () => _now;
        MyDateTime.Init(Noon);
    }

    public override void Dispose()
    {
        UIEventCenter.Instance.UnRegisterObserver(EventType.LeaderMagic, AddCast);
        CooldownManager.Clear();
        CooldownManager.PublicCd = 0;
        base.Dispose();
    }

    protected void PlayWithRouteChecks(int times)
    {
        for (; times > 0; times--)
        {
            Play(0.3);
            Scene.ProcessAutoFindRoad();
        }
    }

    protected void HitLeader(GSprite attacker, int times)
    {
        for (var i = 0; i < times; i++)
        {
            Scene.ServerInjured(attacker.RoleID, Leader.RoleID, 0, 1, 9, 1, 0, 0, 0, 0, 0, 0);
            Play(0.8);
        }
    }

    protected void Kill(GSprite enemy) => Scene.ServerInjured(Leader.RoleID, enemy.RoleID, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);

    protected void AddCast(EventObject e) => _casts.Add((int)((DefaultEventObject)e).Param![0]!);

    protected void StartWolfQuest(int killed = 0)
    {
        const int Quest = 7;
        ConfigMonsters.MonsterXmlNode[Wolf] = new MonsterVO { ID = Wolf, MonsterType = 101, Camp = 2, Select = 1 };
        ConfigTasks.TaskXmlNodeDict[Quest] = new TaskVO { ID = Quest, TargetType1 = 1, TargetNPC1 = Wolf, TargetNum1 = WolvesRequired };
        Leader.TaskDataList = [new TaskData { DoingTaskID = Quest, DoingTaskVal1 = killed }];
    }

    protected GSprite AddMonster(int id, int x, int y)
    {
        Global.Data.SystemMonsters[id] = new MonsterData { RoleID = id, ExtensionID = Slime, LifeV = 10 };
        var monster = AddSprite(GSpriteTypes.Monster, id, x, y);
        monster.ExtensionID = Slime;
        monster.MonsterType = MonsterTypes.Normal;
        return monster;
    }

    protected void PlayAutoFight(double seconds)
    {
        var settings = Global.Data.AutoFightData!;
        if (!settings.Fighting)
            (settings.Fighting, settings.FightPoint, settings.FightStartTicks) = (true, LeaderSprite.Coordinate,
                Global.GetCorrectLocalTime());
        for (var left = seconds; left > 0.0001; left -= 0.1)
        {
            Scene.UpdateState();
            Play(0.1);
        }
    }

    protected void Play(double seconds)
    {
        for (var left = seconds; left > 0.0001; left -= 0.05)
        {
            _now += 50;
            GameLoop.Step(0.05);
            Scene.onRenderScene();
            RenderManager.ProcessRenderObject();
            RunMovements(0.05);
        }
    }
}
