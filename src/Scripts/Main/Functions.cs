namespace Dawnmere.Scripts;

/// <summary>What of the game is open to the hero. The table of functions decides; whatever it does not name is open.</summary>
internal static class Functions
{
    private const int UnlockedByLevel = 1;

    public static bool IsOpen(int function) => LockReasonOf(function) == null;

    public static bool IsOpen(SystemOpenVO row) => LockReasonOf(row) == null;

    /// <summary>What the player reads who wants a function that is closed; null when it is open.</summary>
    public static string? LockReasonOf(int function) => LockReasonOf(FindRow(function));

    /// <summary>For tabs: whether it is open, what it looks like until then, and why it is closed.</summary>
    public static TunnelData TabStateOf(int function)
    {
        var row = FindRow(function);
        var why = LockReasonOf(function);
        return TunnelData.Make(why == null, (int)(row == null ? GongNengYuGaoIconType.None : GongNengYuGaoIconType.GrayAndLock), why ?? "");
    }

    /// <summary>Opens a window, or tells the player why he may not.</summary>
    public static void OpenWindow(UIDefine window)
    {
        var why = UIManager.Instance.Setting.TryGetUIData((int)window, out _)
            ? LockReasonOf(ConfigSystemOpen.GetSystemOpenVOList().Find(row => row.UIID == (int)window)) : Global.GetLang("暂未开启");
        if (why == null) UIManager.Instance.OpenUI(window);
        else Super.HintMainText(why);
    }

    public static void AnnounceUnlock(SystemOpenVO row) => Super.HintMainText(string.Format(Global.GetLang("新功能：{0}"), Global.GetLang(row.Name)));

    public static SystemOpenVO? FindRow(int function) => ConfigSystemOpen.GetSystemOpenVODict().GetValueOrDefault(function)?.FirstOrDefault();

    public static string? LockReasonOf(SystemOpenVO? row) => row switch
    {
        null => null,
        { TriggerCondition: not UnlockedByLevel } => Global.GetLang("暂未开启"),
        _ when Global.GetUnionLevel(-1, -1) < Global.GetUnionLevel(row.TimeParameters, row.TimeParameters2) => string.Format(Global.GetLang("{0}级起"), row.TimeParameters2),
        _ => null,
    };
}
