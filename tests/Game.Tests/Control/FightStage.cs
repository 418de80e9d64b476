namespace Dawnmere.Game.Tests;

/// <summary>A leader with skills, and foes, friends and walls around him.</summary>
public abstract class FightStage : MapStage
{
    protected const int Slime = 101, Wolf = 104, WolvesHunted = 3, Plain = 100, Cleave = 101, Heavy = 102, Whirl = 103,
        Sweep = 104, Mend = 105, Charge = 106, Rush = 902, Howl = 923, OutOfBreath = 3, Coin = 5001;

    protected readonly List<int> _casts = [];
    protected long _now;

    protected FightStage()
    {
        SetSystemParameters(("ZhuiJiFanWei_Monster", "15"), ("SheZhiMagic", "101,102"), ("TongYongSkill", "100,200,300,100"),
            ("GuaJiDiTu", "200"), ("TingDunTime", "200"), ("ShiQuTime", "800"),
            ("QuanDiTuShiQu", "30"), ("ZBShiQuCategoriy", "0,29"), ("WeiYiSkill", $"{Charge}"));
        AddXmlTable("Magics", $"""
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
        AddBinaryTable(new ListMagicsLevelVO(), string.Concat(new[] { Plain, Cleave, Heavy }.Select(static id => $"<MagicsLevel SkillID='{id}' SkillType='{id}' ToOcuupation='1'/>")));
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

    protected void Look(int times)
    {
        for (; times > 0; times--)
        {
            Play(0.3);
            Scene.ProcessAutoFindRoad();
        }
    }

    protected void BeStruck(GSprite attacker, int times)
    {
        for (var i = 0; i < times; i++)
        {
            Scene.ServerInjured(attacker.RoleID, Leader.RoleID, 0, 1, 9, 1, 0, 0, 0, 0, 0, 0);
            Play(0.8);
        }
    }

    protected void Fall(GSprite foe) => Scene.ServerInjured(Leader.RoleID, foe.RoleID, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0);

    protected void Note(EventObject e) => _casts.Add((int)((DefaultEventObject)e).Param![0]!);

    protected void HuntWolves(int felled = 0)
    {
        const int Quest = 7;
        ConfigMonsters.MonsterXmlNode[Wolf] = new MonsterVO { ID = Wolf, MonsterType = 101, Camp = 2, Select = 1 };
        ConfigTasks.TaskXmlNodeDict[Quest] = new TaskVO { ID = Quest, TargetType1 = 1, TargetNPC1 = Wolf, TargetNum1 = WolvesHunted };
        Leader.TaskDataList = [new TaskData { DoingTaskID = Quest, DoingTaskVal1 = felled }];
    }

    protected GSprite Monster(int id, int x, int y)
    {
        Global.Data.SystemMonsters[id] = new MonsterData { RoleID = id, ExtensionID = Slime, LifeV = 10 };
        var monster = Put(GSpriteTypes.Monster, id, x, y);
        monster.ExtensionID = Slime;
        monster.MonsterType = MonsterTypes.Normal;
        return monster;
    }

    protected void FightByItself(double seconds)
    {
        var settings = Global.Data.AutoFightData!;
        if (!settings.Fighting) (settings.Fighting, settings.FightPoint, settings.FightStartTicks) = (true, Hero.Coordinate, Global.GetCorrectLocalTime());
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
            Pass(0.05);
        }
    }
}
