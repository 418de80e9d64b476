namespace ZaVidaRideva.GameEngine.Logic;

// Who may enter a map, what is forbidden there, and what is asked of those who leave.
public static partial class Global
{
    private const int LeaveForMapTextId = 619414, LeaveMapTextId = 619453;

    /// <summary>What the gates of a map ask for; both are 0 where everybody may enter.</summary>
    public static void GetMapMinLevelAndZhuanSheng(int mapCode, out int minLevel, out int minZhuanSheng) =>
        (minZhuanSheng, minLevel) = ConfigSettings.GetSettingMapVOByCode(mapCode)?.LevelLimit is [var least, _] ? least : (0, 0);

    /// <summary>Rebirths count only where no level is asked for.</summary>
    public static bool CompareRoleLevel(int roleZhuanSheng, int roleLevel, int zhuanSheng, int level) =>
        level < 0 ? roleZhuanSheng >= zhuanSheng : roleLevel >= level;

    public static bool CanMapUseMagic(GMapData? mapData, int magicCode) => mapData?.LimitMagicIDs?.Contains(magicCode) != true;

    public static bool CanMapUseGoods(GMapData? mapData, int goodsID) => mapData?.LimitGoodsIDs?.Contains(goodsID) != true;

    /// <summary>Whether leaving the map the role is on has a price, so that the player is asked first.</summary>
    public static bool IsShowTipByExitMap()
    {
        if (ConfigSystemParam.GetSystemParamByName("MapLiKaiQueRen") is not { } kinds)
        {
            OBDebug.LogError("SystemParam表MapLiKaiQueRen字段为null");
            return false;
        }
        return ConfigSettings.GetSettingMapVOByCode(CurrentMapCode) is { } map && kinds.Split(',').Contains(map.MapType.ToString());
    }

    /// <summary>The same for a certain map, -1 for any: ways within a group of maps are free.</summary>
    public static bool IsShowTipByExitMapEx(int toMapCode) =>
        (toMapCode == -1 || toMapCode != CurrentMapCode && !ConfigSettings.IsOneGroupByMapCode(CurrentMapCode, toMapCode)) && IsShowTipByExitMap();

    /// <summary>Asks before the role leaves for a map when leaving has a price. False when there is nothing to ask;
    /// else the action runs with a yes.</summary>
    public static bool CheckShowTipByExitMap(int mapCode, Action? action)
    {
        if (!IsShowTipByExitMapEx(mapCode))
            return false;
        var name = ConfigSettings.GetMapNameByCode(mapCode);
        if (name.Length == 0) OBDebug.LogError($"地图名字为null，地图ID ：{mapCode}或者请不要传入 -1");
        var question = name.Length == 0 ? LangVO.GetContent(LeaveMapTextId) : LangVO.GetContent(LeaveForMapTextId, name);
        UIMessageBoxMgr.ShowMessageBox(1, GetLang("提示"), "[5A260B]" + question, (answer, _) =>
        {
            if (answer == 0) action?.Invoke();
        });
        return true;
    }
}
