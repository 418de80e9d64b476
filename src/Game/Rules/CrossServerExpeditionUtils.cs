namespace Dawnmere.Game;

/// <summary>Visits to other servers.</summary>
public static class CrossServerExpeditionUtils
{
    private const int NotHere = 620017;

    private static readonly int[] MapTypes = [34, 78, 1008, 1010, 40002];

    /// <summary>Whether the role visits another server; can tell the player that something is not possible there.</summary>
    public static bool IsInCrossServerMap(bool hint)
    {
        if (KuaFuLoginManager.DirectLogin && hint)
            Super.HintMainText(LangVO.GetContent(NotHere), 10, 3);
        return KuaFuLoginManager.DirectLogin;
    }

    public static bool IsCrossServerMap(int mapID) =>
        ConfigSettings.GetSettingMapVOByCode(mapID) is { } row && Array.IndexOf(MapTypes, row.MapType) >= 0;

    public static bool IsActEnd(ushort secodType) =>
        Global.Data.ActStateData?.stateDic is { } states && states.TryGetValue(secodType, out var state) && state == 0;
}
