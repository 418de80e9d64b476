namespace ZaVidaRideva.GameEngine.Logic;

// Requirements for entering a map, restrictions on it, and the question before leaving it.
public static partial class Global
{
    private const int LeaveForMapTextId = 619414, LeaveMapTextId = 619453;

    /// <summary>Returns the level and rebirths that a map requires; both are 0 without a requirement.</summary>
    public static void GetMapMinLevelAndZhuanSheng(int mapCode, out int minLevel, out int minZhuanSheng) =>
        (minZhuanSheng, minLevel) = ConfigSettings.GetSettingMapVOByCode(mapCode)?.LevelLimit is [var least, _] ? least : (0, 0);

    /// <summary>Whether a character meets a requirement. Rebirths only count if no level is required.</summary>
    public static bool CompareRoleLevel(int roleZhuanSheng, int roleLevel, int zhuanSheng, int level) =>
        level < 0 ? roleZhuanSheng >= zhuanSheng : roleLevel >= level;

    public static bool CanMapUseMagic(GMapData? mapData, int magicCode) => mapData?.LimitMagicIDs?.Contains(magicCode) != true;

    public static bool CanMapUseGoods(GMapData? mapData, int goodsID) => mapData?.LimitGoodsIDs?.Contains(goodsID) != true;

    /// <summary>Whether the player must confirm that he leaves the current map.</summary>
    public static bool IsShowTipByExitMap()
    {
        if (ConfigSystemParam.GetSystemParamByName("MapLiKaiQueRen") is not { } kinds)
        {
            OBDebug.LogError("SystemParam表MapLiKaiQueRen字段为null");
            return false;
        }
        return ConfigSettings.GetSettingMapVOByCode(CurrentMapCode) is { } map && kinds.Split(',').Contains(map.MapType.ToString());
    }

    /// <summary>Whether the player must be asked before leaving for a map; -1 stands for any map. Within a group of maps he need not be
    /// asked.</summary>
    public static bool IsShowTipByExitMapEx(int toMapCode) =>
        (toMapCode == -1 || toMapCode != CurrentMapCode && !ConfigSettings.IsOneGroupByMapCode(CurrentMapCode, toMapCode))
            && IsShowTipByExitMap();

    /// <summary>Asks the player before he leaves for a map, if he must confirm it. Returns false if there is nothing to ask. Otherwise the
    /// action runs after a yes.</summary>
    public static bool CheckShowTipByExitMap(int mapCode, Action? action)
    {
        if (!IsShowTipByExitMapEx(mapCode))
            return false;
        var name = GetLang(ConfigSettings.GetMapNameByCode(mapCode));
        if (name.Length == 0) OBDebug.LogError($"地图名字为null，地图ID ：{mapCode}或者请不要传入 -1");
        var question = name.Length == 0 ? LangVO.GetContent(LeaveMapTextId) : LangVO.GetContent(LeaveForMapTextId, name);
        UIMessageBoxMgr.ShowMessageBox(1, GetLang("提示"), "[5A260B]" + question, (answer, _) =>
        {
            if (answer == 0) action?.Invoke();
        });
        return true;
    }
}
