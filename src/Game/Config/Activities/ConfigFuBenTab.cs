namespace Dawnmere.Game;

/// <summary>The tabs under which dungeons are listed.</summary>
public static class ConfigFuBenTab
{
    private static readonly Table<FuBenTabVO> Tabs = new();

    /// <summary>Null while the file is missing.</summary>
    public static List<FuBenTabVO>? GetFuBenTabList() => Tabs.IsThere ? Tabs.Rows : null;

    public static List<FuBenTabVO>? GetFuBenTabListByType(int type) => GetFuBenTabList()?.FindAll(row => row.FuBenType == type);

    public static FuBenTabVO? GetFuBenTabVO(int tabId) => Tabs.Rows.Find(row => row.TabID == tabId);
}
