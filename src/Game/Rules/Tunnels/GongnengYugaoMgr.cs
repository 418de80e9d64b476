namespace Dawnmere.Game;

/// <summary>How a feature is displayed that is not unlocked yet.</summary>
public enum GongNengYuGaoIconType
{
    None = 0,
    Hidden = 1,
    GrayAndLock = 2,
}

/// <summary>Asks the scripts whether a feature is unlocked. Without an answer it is locked.</summary>
public static class GongnengYugaoMgr
{
    public static bool IsGongNengOpened(int id, bool isShowNoOpenHint = false) =>
        TunnelManager.Instance.UseSingle(TunnelIds.IsOpen, TunnelData.Make(id, isShowNoOpenHint)).Read<bool>();

    public static bool IsGongNengOpened(int id, out GongNengYuGaoIconType type, out string hintStr)
    {
        var answer = TunnelManager.Instance.UseSingle(TunnelIds.IsOpenWithHint, TunnelData.Make(id));
        type = (GongNengYuGaoIconType)answer.Read<int>(1);
        hintStr = answer.Read<string>(2) ?? "";
        return answer.Read<bool>();
    }

    public static bool IsGongNengShowByMap(int id, bool isHint) =>
        TunnelManager.Instance.UseSingle(TunnelIds.IsShownOnMap, TunnelData.Make(id, isHint)).Read<bool>();

    public static void ClearDicData() => TunnelManager.Instance.Use(TunnelIds.ClearOpenFeatures);

    public static void UpdateIcons(bool force) => TunnelManager.Instance.Use(TunnelIds.UpdateOpenFeatures);
}
