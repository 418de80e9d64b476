namespace Dawnmere.Game;

/// <summary>Visits to other servers.</summary>
public static class CrossServerExpeditionUtils
{
    private const int UnavailableTextId = 620017;

    /// <summary>Whether the character visits another server.</summary>
    /// <param name="hint">Whether to tell the player that this is not possible on another server.</param>
    public static bool IsInCrossServerMap(bool hint)
    {
        var isAway = KuaFuLoginManager.DirectLogin();
        if (isAway && hint)
            Super.HintMainText(LangVO.GetContent(UnavailableTextId));
        return isAway;
    }

    public static bool IsCrossServerMap(int mapID) =>
        (MapTypes?)ConfigSettings.GetSettingMapVOByCode(mapID)?.MapType is
            MapTypes.ShouHuGongZhu or MapTypes.KuaFuZhuYuanZheng or MapTypes.ShiGeShiLian
            or MapTypes.HuoLongShenDian or MapTypes.HuYueShengShan;

    public static bool IsActEnd(ushort secodType) =>
        Global.Data.ActStateData?.stateDic is { } states && states.TryGetValue(secodType, out var state) && state == 0;
}
