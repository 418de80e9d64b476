namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Categories of monsters, as in the monster table.</summary>
public enum MonsterTypes
{
    None = 0,
    Normal = 101,
    Task = 201,
    FakePlayer = 250,

    /// <summary>An elite.</summary>
    Rarity = 301,
    ShuiJing = 392,
    Boss = 401,
    DaDao = 501,
    ShenLongZhu = 550,
    QiBao = 601,
    NoAttack = 701,
    BiaoChe = 801,
    ShengXiaoYunCheng = 901,
    DSPetMonster = 1001,
    SV_ShenShou = 1003,
    SV_KuLou = 1004,

    /// <summary>A plant or another object that can be gathered.</summary>
    CaiJi = 1101,
    CityGuard = 1201,
    XianFactionGuard = 1301,
    MoFactionGuard = 1302,
    SV_HuaChe = 1314,
    CivilianMonster = 1401,
    JUSTMOVE = 1501,
    CaiJiByTime = 1601,
    CrimsonKeepGateAndCrystal = 1701,
    JingJiChangRobot = 1801,
    EscortTarget = 1888,
    EscortClubTarget = 1889,
    GoldCopyMapCat = 1901,
    GoldCopyMapBomb = 1902,
    GoldCopyMapGeBuLin = 1911,
    GoldCopyMapNewBomb = 1912,
    GongZhu = 2000,
    XueLingJiaoZhu_XueQiu = 2101,
    HJWangDuFlag = 2102,
}

public static class MonsterTypeExtensions
{
    /// <summary>Whether the monster is an elite or a boss.</summary>
    public static bool IsEliteOrBoss(this MonsterTypes type) => type is MonsterTypes.Rarity or MonsterTypes.Boss;
}

public static class MonsterBuffs
{
    /// <summary>The monster returns to its spawn area and heals until an opponent comes close. There is no visual effect with this
    /// ID.</summary>
    public const int Resting = 60;
}
