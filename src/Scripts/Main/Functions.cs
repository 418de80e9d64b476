namespace Dawnmere.Scripts;

/// <summary>What of the game is open to the hero. The table of functions decides; whatever it does not name is open.</summary>
internal static class Functions
{
    private const int ByLevel = 1;

    public static bool IsOpen(int function) => WhyNot(function) == null;

    public static bool IsOpen(SystemOpenVO row) => WhyNot(row) == null;

    /// <summary>What the player reads who wants a function that is closed; null when it is open.</summary>
    public static string? WhyNot(int function) => WhyNot(RowOf(function));

    /// <summary>For tabs: whether it is open, what it looks like until then, and why it is closed.</summary>
    public static TunnelData Describe(int function)
    {
        var row = RowOf(function);
        var why = WhyNot(function);
        return TunnelData.Make(why == null, (int)(row == null ? GongNengYuGaoIconType.None : GongNengYuGaoIconType.GrayAndLock), why ?? "");
    }

    /// <summary>Opens a window, or tells the player why he may not.</summary>
    public static void Open(UIDefine window)
    {
        var why = UIManager.Instance.Setting.TryGetUIData((int)window, out _)
            ? WhyNot(ConfigSystemOpen.GetSystemOpenVOList().Find(row => row.UIID == (int)window)) : Global.GetLang("暂未开启");
        if (why == null) UIManager.Instance.OpenUI(window);
        else Super.HintMainText(why);
    }

    public static void TellNew(SystemOpenVO row) => Super.HintMainText(string.Format(Global.GetLang("新功能：{0}"), Global.GetLang(row.Name)));

    public static SystemOpenVO? RowOf(int function) => ConfigSystemOpen.GetSystemOpenVODict().GetValueOrDefault(function)?.FirstOrDefault();

    public static string? WhyNot(SystemOpenVO? row) => row switch
    {
        null => null,
        { TriggerCondition: not ByLevel } => Global.GetLang("暂未开启"),
        _ when Global.GetUnionLevel(-1, -1) < Global.GetUnionLevel(row.TimeParameters, row.TimeParameters2) => string.Format(Global.GetLang("{0}级起"), row.TimeParameters2),
        _ => null,
    };
}
