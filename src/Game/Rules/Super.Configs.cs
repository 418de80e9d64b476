namespace ZaVidaRideva.GameFramework.Logic;

// Tables that are read once, before the world is entered.
public static partial class Super
{
    public static bool ConfigHasParsed;

    /// <summary>Loading-screen tips for the leader's level, chosen at the first map.</summary>
    public static string[]? AutoSystemChatItemsArray
    {
        get => Global.Data.AutoSystemChatItemsArray;
        set => Global.Data.AutoSystemChatItemsArray = value;
    }

    public static void PreParseConfigs()
    {
        if (ConfigHasParsed)
            return;
        ConfigHasParsed = true;
        if (ReadRecords(Consts.GAME_RES_NAME_VO) is { } monsters)
            ConfigMonsters.LoadRecords(monsters);
        ConfigNPCs.PreCacheNPCVOs();
        ConfigChengJiu.PreCacheChengJiuXmlNodes();
        ConfigFuBen.PreCacheFuBenXmlNodes();
        ConfigFuBenMap.PreCacheFuBenMapXmlNodes();
        ConfigJieriFanbei.InitData();
        ConfigJieriFanbei.InitTypeData();
        ConfigChengJiu.PreCacheChengJiuTabXmlNodes();
        ConfigUpLevelGifts.PreloadConfigData();
        ConfigGift.PreParseXml();
        if (ReadRecords(Consts.ISOLATE_RES_NAME_VO) is { } tasks)
            ConfigTasks.LoadRecords(tasks);
        TunnelManager.Instance.Use(TunnelIds.RoleDataCleared);
        AssetBundleManager.RemoveAssetBundle(Consts.GAME_RES_NAME_VO);
        AssetBundleManager.RemoveAssetBundle(Consts.ISOLATE_RES_NAME_VO);
        Global.InitFilterFields();
    }

    private static byte[]? ReadRecords(string bundle) => AssetBundleManager.GetAssetBundle(bundle)?.Load<TextAsset>("config")?.Bytes;
}
