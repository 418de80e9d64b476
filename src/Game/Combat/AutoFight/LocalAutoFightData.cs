namespace Dawnmere.Game;

/// <summary>Settings of the auto-fight, potions, loot and recycling, and the state of the running fight. Some defaults come from the
/// configuration.</summary>
public partial class LocalAutoFightData
{
    private const int Elite = 1;

    // Running fight
    public int CancelFightingNum;
    public Point FightPoint; // in cm
    public long FightStartTicks; // server time in ms, like the next two
    public long LastCheckBufferTicks;
    public long LastCheckNormalDrugsTicks;
    public bool IsGoingBackOnOutOfRange;

    // Fighting
    public int FightRadius = 200; // in cells
    public int MaxFightSecs = 604800;
    public bool AutoGetEquips = true, AutoGetMoney = true, AutoGetDrugs;
    public bool AutoGoBack, AutoGoBackWhenNoLifeDrugs, AutoGoBackWhenNoMagicDrugs;
    public bool DontAttackBigBoss = DefaultSwitch(20);
    public bool DontAttackJingYing = DefaultSwitch(21); // spares elites
    public bool AutoRealive;
    public bool AutoUseExpCard = true, AutoUseLifeReserveDrugs = true, AutoUseMagicReserveDrugs = true;
    public bool AutoAntiAttack = DefaultSwitch(22); // attacks back at players
    public bool HeTiSkill = DefaultSwitch(38); // the combined skill of player and companion
    public bool HeroAutoFight = DefaultSwitch(44);
    public bool AutoOpenLieHuoJianQi = true, AutoOpenFSHunDun = true, AutoZhaohuanShenshou = true, AutoUseBianShen;
    public bool autoZhuZai = true, autoBaoDianSkill = true;
    public int SkillID;
    public bool IsOnlineGuaJi = true;
    public int Multi;
    public float TimeMax = 24;
    public long RemainExper, RemainExperMax, GoldUsed, GoldPerHour;

    // Below so many percent of life or mana: drink, drink in an emergency, teleport at random, return to town
    public bool LifeLessThanXDo = DefaultSwitch(30), MagicLessThanXDo = DefaultSwitch(31), LifeLessThanXDoQuick = DefaultSwitch(32);
    public bool LifeLessThanXDoSJ = DefaultSwitch(34), LifeLessThanXDoHC = DefaultSwitch(35);
    public int LifeLessThanX = 70, MagicLessThanX = 70, LifeLessThanXQuick = 30, LifeLessThanXSJ = 30, LifeLessThanXHC = 10;
    public int LifeLessThanXAutoUse = DefaultGoods(1), MagicLessThanXAutoUse = DefaultGoods(2), LifeLessThanXAutoUseQuick = DefaultGoods(3);
    public int LifeLessThanXAutoUseSJ = DefaultGoods(4), LifeLessThanXAutoUseHC = DefaultGoods(5);
    public bool AutoBuyDrug = DefaultSwitch(33), AutoBuyHGSJ = DefaultSwitch(36);

    // Loot: by colour and by kind. The names of the settings for the pet begin with "CW".
    public bool AutoPickUp = true;
    public bool Color_Zi = true, Color_Lan = true, Color_Lv = true, Color_Bai = true;
    public bool BaoShi = true, YuMao = true, MenPiaoCaiLiao = true, CaiLiao = true, YuanBao = true;
    public bool YaoPin = DefaultSwitch(25), ZhiShengDan = DefaultSwitch(46), WuPin = DefaultSwitch(50), JinBi = DefaultSwitch(26),
        TuJian = DefaultSwitch(28);
    public bool BossTuJian = DefaultSwitch(45), QiTaDaoJu = DefaultSwitch(27), ZhuangBei = DefaultSwitch(23),
        FuZhuZhuangBei = DefaultSwitch(47), ZuoQiZhuangBei = DefaultSwitch(24);
    public bool CWZhuangBei = DefaultSwitch(52), CWOtherZhuangBei = DefaultSwitch(53), CWZhiShengDan = DefaultSwitch(54),
        CWYaoPin = DefaultSwitch(55);
    public bool CWWuPin = DefaultSwitch(56), CWJinBi = DefaultSwitch(57), CWQiTaDaoJu = DefaultSwitch(58);
    public bool AutoCollectWhite, AutoCollectBlueC, AutoCollectPurpleC, AutoCollectOriginC;
    public bool HuiShouEquip = DefaultSwitch(29); // recycles equipment
    public int AutoPickThingFlags = -1;
    public int temp;

    public LocalAutoFightData()
    {
        InitYaoShuiDic((int)SettingType.YaoShui);
        InitYaoShuiDic((int)SettingType.CWYaoShui);
        InitWuPinDic((int)SettingType.WuPin);
        InitWuPinDic((int)SettingType.CWWuPin);
        InitZhiShengDanDic((int)SettingType.ZhiShengDan);
        InitZhiShengDanDic((int)SettingType.CWZhiShengDan);
        InitZiDongHuiShouDataDic();
        InitShiQuEquipDataDic();
        InitNewShiQuEquipDataDic((int)HuiShouSettingType.CWNewShiQuEquip);
    }

    /// <summary>Whether the auto-fight is on. Set when the server has answered.</summary>
    public bool Fighting
    {
        get => Global.Data.GameScene is { AutoFight.IsOn: true };
        set
        {
            Global.Data.GameScene?.AutoFight.IsOn = value;
            if (!value)
                OBDebug.Log("自动战斗被取消了……………………");
        }
    }

    /// <summary>Returns the radius of the fight in cells; in a dungeon it covers the whole map.</summary>
    public int GetFightRadius() => IsInDungeon ? Global.FightRadiu2 : FightRadius;

    /// <summary>Whether the auto-fight spares elites (1) or bosses. In a dungeon it never does.</summary>
    public bool GetDontAttack(int type) => !IsInDungeon && (type == Elite ? DontAttackJingYing : DontAttackBigBoss);

    public bool IsOpenAutoBaoHuToYaoShui => LifeLessThanXDo || MagicLessThanXDo || LifeLessThanXDoQuick;

    public bool IsOpenAutoBaoHuToHCSJ => LifeLessThanXDoSJ || LifeLessThanXDoHC;

    private static bool IsInDungeon => Global.Data.roleData is { MapCode: var map } &&
        (ConfigFuBenMap.GetFuBenMapVOByMapCode(map) != null || ConfigDungeons.GetData(map) != null);

    private static bool DefaultSwitch(int id) => ConfigSheZhiOpen.Instance.GetMoRenByID(id);

    private static int DefaultGoods(int kind) => ConfigSheZhiGoods.Instance.GetMoRenYaoID(kind);
}
