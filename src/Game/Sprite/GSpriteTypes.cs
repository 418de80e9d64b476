namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>What kind of being stands on the map.</summary>
public enum GSpriteTypes
{
    /// <summary>A place, not a being.</summary>
    TargetPos = -2,
    None = -1,

    /// <summary>The player's own role.</summary>
    Leader = 0,

    /// <summary>Another player's role.</summary>
    Other = 1,
    Monster = 2,
    NPC = 3,
    Pet = 4,

    /// <summary>An escorted cart.</summary>
    BiaoChe = 5,

    /// <summary>A banner.</summary>
    JunQi = 6,
    FakeRole = 7,
    BOSS = 8,

    /// <summary>A companion that looks like a role.</summary>
    Hero = 9,
}

/// <summary>The categories of monsters, as tables and servers number them.</summary>
public enum MonsterTypes
{
    None = 0,
    Normal = 101,
    Task = 201,
    FakePlayer = 250,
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

    /// <summary>Something to gather from.</summary>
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

/// <summary>What stands in for a role that is not there.</summary>
public enum FakeRoleTypes
{
    /// <summary>A statue.</summary>
    DiaoXiang = 0,

    /// <summary>The stall of a player who is away.</summary>
    LiXiaBaiTan = 1,

    /// <summary>A player who is away and fights on.</summary>
    LiXianGuaJi = 2,
    DiaoXiang2 = 3,
    MuBei = 4,
    DeadBody = 5,
    BaoKuang = 6,
}

/// <summary>Whom a role may attack.</summary>
public enum GPKModes
{
    Normal = 0,
    Whole = 1,
    Faction = 2,
    Team = 3,
    Kind = 4,
    TongFu_SameServer = 5,
}
