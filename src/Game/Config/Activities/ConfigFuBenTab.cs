namespace Dawnmere.Game;

/// <summary>The tabs under which dungeons are listed.</summary>
public static class ConfigFuBenTab
{
    /// <summary>Null until the file was read.</summary>
    public static List<FuBenTabVO>? FubenTabVOList;

    public static void InitWoXuanTaskXmlNode()
    {
        if (FubenTabVOList != null)
            return;
        XmlTable.Load("Config/FuBenTab.xml", Consts.GAME_RES_NAME, static (text, xmlName, resName) =>
        {
            var tabs = new List<FuBenTabVO>();
            XmlTable.Fill<FuBenTabVO>(text, "Copy", xmlName, resName, tabs.Add);
            FubenTabVOList = tabs;
        });
    }

    public static List<FuBenTabVO>? GetFuBenTabList()
    {
        InitWoXuanTaskXmlNode();
        return FubenTabVOList;
    }

    public static List<FuBenTabVO>? GetFuBenTabListByType(int type) => GetFuBenTabList()?.FindAll(row => row.FuBenType == type);

    public static FuBenTabVO? GetFuBenTabVO(int tabId) => GetFuBenTabList()?.Find(row => row.TabID == tabId);
}
