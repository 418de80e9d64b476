namespace Dawnmere.Game;

/// <summary>What kind of place a map is.</summary>
public enum MapTypes
{
    Normal = 0,

    /// <summary>A dungeon that a gate leads into.</summary>
    NormalCopy = 1,
    DianJiangCopy = 2,
    CaiShenMiaoCopy = 3,
    TaskCopy = 4,
    FuQiPaTa = 8,
    KuaFuZhuXian = 32,

    // Maps of other servers
    ShouHuGongZhu = 34,
    KuaFuZhuYuanZheng = 78,
    ShiGeShiLian = 1008,
    HuoLongShenDian = 1010,
    HuYueShengShan = 40002,
    Max = 40003,
}
