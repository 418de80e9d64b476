namespace Dawnmere.Game;

/// <summary>The tabs of the dungeon window.</summary>
public static class ConfigFuBenTab
{
    private static readonly Table<FuBenTabVO> Tabs = new();

    /// <summary>Returns null if the table is missing.</summary>
    public static List<FuBenTabVO>? GetFuBenTabList() => Tabs.IsLoaded ? Tabs.Rows : null;

    public static List<FuBenTabVO>? GetFuBenTabListByType(int type) => GetFuBenTabList()?.FindAll(row => row.FuBenType == type);

    public static FuBenTabVO? GetFuBenTabVO(int tabId) => Tabs.Rows.Find(row => row.TabID == tabId);
}
