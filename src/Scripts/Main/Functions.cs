namespace Dawnmere.Scripts;

/// <summary>Functions of the game that unlock with the hero's level, such as windows. Functions that are not in the table are always
/// unlocked.</summary>
internal static class Functions
{
    private const int UnlockedByLevel = 1;

    public static bool IsOpen(int function) => LockReasonOf(function) == null;

    public static bool IsOpen(SystemOpenVO row) => LockReasonOf(row) == null;

    /// <summary>Why the function is locked, as a text for the player; null if it is unlocked.</summary>
    public static string? LockReasonOf(int function) => LockReasonOf(FindRow(function));

    /// <summary>The state of a tab: whether it is unlocked, how it looks if not, and why.</summary>
    public static TunnelData TabStateOf(int function)
    {
        var row = FindRow(function);
        var lockReason = LockReasonOf(function);
        return TunnelData.Make(lockReason == null, (int)(row == null ? GongNengYuGaoIconType.None : GongNengYuGaoIconType.GrayAndLock),
            lockReason ?? "");
    }

    /// <summary>Opens a window, or tells the player why it is locked.</summary>
    public static void OpenWindow(UIDefine window)
    {
        var lockReason = UIManager.Instance.Setting.TryGetUIData((int)window, out _)
            ? LockReasonOf(ConfigSystemOpen.GetSystemOpenVOList().Find(row => row.UIID == (int)window)) : Global.GetLang("暂未开启");
        if (lockReason == null) UIManager.Instance.OpenUI(window);
        else Super.HintMainText(lockReason);
    }

    public static void AnnounceUnlock(SystemOpenVO row) =>
        Super.HintMainText(string.Format(Global.GetLang("新功能：{0}"), Global.GetLang(row.Name)));

    public static SystemOpenVO? FindRow(int function) =>
        ConfigSystemOpen.GetSystemOpenVODict().GetValueOrDefault(function)?.FirstOrDefault();

    public static string? LockReasonOf(SystemOpenVO? row) => row switch
    {
        null => null,
        { TriggerCondition: not UnlockedByLevel } => Global.GetLang("暂未开启"),
        _ when Global.GetUnionLevel(-1, -1) < Global.GetUnionLevel(row.TimeParameters, row.TimeParameters2) =>
            string.Format(Global.GetLang("{0}级起"), row.TimeParameters2),
        _ => null,
    };
}
