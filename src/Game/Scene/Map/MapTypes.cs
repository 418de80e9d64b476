namespace Dawnmere.Game;

/// <summary>Type of a map.</summary>
public enum MapTypes
{
    Normal = 0,

    /// <summary>Dungeon that is entered through a gate.</summary>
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
