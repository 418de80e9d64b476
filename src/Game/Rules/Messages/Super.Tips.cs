namespace ZaVidaRideva.GameFramework.Logic;

// Questions that come before something is done, and messages about what has ended.
public static partial class Super
{
    private const int OkAndCancel = 2, Ok = 0;

    /// <summary>Asks before the role goes to a map that wants free places in the bag. False when there is nothing to ask.
    /// Yes opens the bag; any other button is handed on.</summary>
    public static bool ShowBagFullTip(int mapCode, Action<int>? choice)
    {
        if (MessageBoxIsHint(MessBoxIsHintTypes.CheckBagFullOnChangeMap) || ConfigSettings.GetSettingMapVOByCode(mapCode) is not { } row ||
            Global.GetBaoGuoSpaceCount() >= row.CheckBagFull)
            return false;
        // His way does not end before the gate while he thinks about it.
        var autoTravel = Global.Data.AutoTravel;
        var isAwaited = autoTravel.AskPlayer();
        UIMessageBoxMgr.ShowMessageBox(OkAndCancel, LangVO.GetContent(230), LangVO.GetContent(427), (button, _) =>
        {
            if (!isAwaited())
                return;
            autoTravel.PauseFor(TravelPause.None);
            if (button == Ok)
                PlayZone.ShowUI_Proxy(SaverinUI.BackPack, false, -1, ShowUIOpenType.AutoFindNpcOpen);
            else
                choice?.Invoke(button);
        }, "", LangVO.GetContent(429), LangVO.GetContent(428));
        return true;
    }

    /// <summary>The player has taken over from the automatic fight.</summary>
    public static void HintEndAutoFight(bool showHint)
    {
        Global.Data.GameScene?.AutoFight.StopRunning(0, true);
        if (showHint)
            GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.ErrAndBox,
                Global.GetLang("您的操作终止了自动挂机战斗..."));
    }

    /// <summary>Tells something and asks nothing. The box has its own place, whatever is said of one.</summary>
    public static void ShowMessageBoxEx(Canvas? root, int type, string caption, string message, int left = -1, int top = -1,
        int width = -1, int height = -1, bool refreshPage = false) =>
        UIMessageBoxMgr.ShowMessageBox(type, caption, message, null);

    /// <summary>A box with a tick for "not again" and an action of its own for that.</summary>
    public static void ShowMessageBoxExMiddle(string caption, string message, string message2, long delay, bool checkBox,
        DPSelectedItemEventHandler? choice, Action? ticked, params string[] buttons) =>
        UIManager.Instance.OpenUI(UIDefine.eMyMessageBoxExPart, caption, message, message2, delay, checkBox, choice, ticked, buttons);
}
