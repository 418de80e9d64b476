namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Actions of sprites. The server uses the same numbers.</summary>
public enum GActions
{
    Stand = 0,
    Walk = 1,
    Run = 2,
    Attack = 3,
    Injured = 4,
    Magic = 6,
    Bow = 9,
    Death = 12,
    HorseStand = 14,
    HorseRun = 16,
    HorseDead = 20,
    Sit = 23,
    PreAttack = 24,
    IdleStand = 25,
    Italic = 26,
    Wenhao = 28,
    Genwolai = 29,
    Guzhang = 30,
    Huanhu = 31,
    Jushang = 32,
    Xingli = 33,
    Chongfeng = 34,
    Mobai = 35,
    Tiaoxin = 36,
    Zuoxia = 37,
    Shuijiao = 38,

    /// <summary>Appears on the map.</summary>
    ChuSheng = 39,
    SoulTransmit = 40,
    SoulTransmit1 = 41,
    Collect = 42,
    CollectDig = 43,
    CollectDead = 44,
    Sleep = 45,
    WakeUp = 46,
    Fishing = 47,
    MonsterStandUp = 48,
    MonsterSitDown = 49,
    CollectChuTou = 50,

    /// <summary>Also means that there is no action.</summary>
    MaxAction = 51,
}
