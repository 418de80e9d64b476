namespace Dawnmere.Game;

/// <summary>How the role fights, drinks, picks up and recycles by itself, and the automatic fight that is running.
/// A new record stands as the tables of settings have it.</summary>
public partial class LocalAutoFightData
{
    private const int Elite = 1;

    // The running fight
    public int CancelFightingNum;
    public Point FightPoint; // where it began, in centimetres
    public long FightStartTicks; // server's clock, as the next two
    public long LastCheckBufferTicks;
    public long LastCheckNormalDrugsTicks;
    public bool IsGoingBackOnOutOfRange;

    // Fighting
    public int FightRadius = 200; // cells
    public int MaxFightSecs = 604800;
    public bool AutoGetEquips = true, AutoGetMoney = true, AutoGetDrugs;
    public bool AutoGoBack, AutoGoBackWhenNoLifeDrugs, AutoGoBackWhenNoMagicDrugs;
    public bool DontAttackBigBoss = Switch(20);
    public bool DontAttackJingYing = Switch(21); // elite monsters
    public bool AutoRealive;
    public bool AutoUseExpCard = true, AutoUseLifeReserveDrugs = true, AutoUseMagicReserveDrugs = true;
    public bool AutoAntiAttack = Switch(22); // strikes back at players
    public bool HeTiSkill = Switch(38); // the skill cast together with the hero
    public bool HeroAutoFight = Switch(44);
    public bool AutoOpenLieHuoJianQi = true, AutoOpenFSHunDun = true, AutoZhaohuanShenshou = true, AutoUseBianShen;
    public bool autoZhuZai = true, autoBaoDianSkill = true;
    public int SkillID;
    public bool IsOnlineGuaJi = true;
    public int Multi;
    public float TimeMax = 24;
    public long RemainExper, RemainExperMax, GoldUsed, GoldPerHour;

    // Below so many percent of life or magic: drink, drink quickly, teleport at random, return to town
    public bool LifeLessThanXDo = Switch(30), MagicLessThanXDo = Switch(31), LifeLessThanXDoQuick = Switch(32);
    public bool LifeLessThanXDoSJ = Switch(34), LifeLessThanXDoHC = Switch(35);
    public int LifeLessThanX = 70, MagicLessThanX = 70, LifeLessThanXQuick = 30, LifeLessThanXSJ = 30, LifeLessThanXHC = 10;
    public int LifeLessThanXAutoUse = Goods(1), MagicLessThanXAutoUse = Goods(2), LifeLessThanXAutoUseQuick = Goods(3);
    public int LifeLessThanXAutoUseSJ = Goods(4), LifeLessThanXAutoUseHC = Goods(5);
    public bool AutoBuyDrug = Switch(33), AutoBuyHGSJ = Switch(36);

    // Picking up: by colour, by kind, and the same for the pet
    public bool AutoPickUp = true;
    public bool Color_Zi = true, Color_Lan = true, Color_Lv = true, Color_Bai = true;
    public bool BaoShi = true, YuMao = true, MenPiaoCaiLiao = true, CaiLiao = true, YuanBao = true;
    public bool YaoPin = Switch(25), ZhiShengDan = Switch(46), WuPin = Switch(50), JinBi = Switch(26), TuJian = Switch(28);
    public bool BossTuJian = Switch(45), QiTaDaoJu = Switch(27), ZhuangBei = Switch(23), FuZhuZhuangBei = Switch(47), ZuoQiZhuangBei = Switch(24);
    public bool CWZhuangBei = Switch(52), CWOtherZhuangBei = Switch(53), CWZhiShengDan = Switch(54), CWYaoPin = Switch(55);
    public bool CWWuPin = Switch(56), CWJinBi = Switch(57), CWQiTaDaoJu = Switch(58);
    public bool AutoCollectWhite, AutoCollectBlueC, AutoCollectPurpleC, AutoCollectOriginC;
    public bool HuiShouEquip = Switch(29); // recycles equipment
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

    /// <summary>The automatic fight is on. The scripts switch it on once the server has agreed.</summary>
    public bool Fighting
    {
        get => Global.Data.GameScene is { Fight.IsOn: true };
        set
        {
            Global.Data.GameScene?.Fight.IsOn = value;
            if (!value)
                OBDebug.Log("自动战斗被取消了……………………");
        }
    }

    /// <summary>In cells around the place where the fight began; in a dungeon all of its map.</summary>
    public int GetFightRadius() => IsInDungeon ? Global.FightRadiu2 : FightRadius;

    /// <summary>Whether elite monsters (1) or bosses are spared; in a dungeon nobody is.</summary>
    public bool GetDontAttack(int type) => !IsInDungeon && (type == Elite ? DontAttackJingYing : DontAttackBigBoss);

    public bool IsOpenAutoBaoHuToYaoShui => LifeLessThanXDo || MagicLessThanXDo || LifeLessThanXDoQuick;

    public bool IsOpenAutoBaoHuToHCSJ => LifeLessThanXDoSJ || LifeLessThanXDoHC;

    private static bool IsInDungeon => Global.Data.roleData is { MapCode: var map } &&
        (ConfigFuBenMap.GetFuBenMapVOByMapCode(map) != null || ConfigDungeons.GetData(map) != null);

    private static bool Switch(int id) => ConfigSheZhiOpen.Instance.GetMoRenByID(id);

    private static int Goods(int kind) => ConfigSheZhiGoods.Instance.GetMoRenYaoID(kind);
}
