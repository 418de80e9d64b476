namespace ZaVidaRideva.GameFramework.Logic;

// Questions before an action, and messages about its end.
public static partial class Super
{
    private const int OkAndCancel = 2, Ok = 0;

    /// <summary>Asks before a map change that needs free places in the bag. Returns false if there is nothing to ask. "OK" opens the bag;
    /// any other button is passed to the callback.</summary>
    public static bool ShowBagFullTip(int mapCode, Action<int>? choice)
    {
        if (MessageBoxIsHint(MessBoxIsHintTypes.CheckBagFullOnChangeMap) || ConfigSettings.GetSettingMapVOByCode(mapCode) is not { } row ||
            Global.GetBaoGuoSpaceCount() >= row.CheckBagFull)
            return false;
        // Auto-travel must not end at the portal while the player decides.
        var autoTravel = Global.Data.AutoTravel;
        var isPending = autoTravel.AskPlayer();
        UIMessageBoxMgr.ShowMessageBox(OkAndCancel, LangVO.GetContent(230), LangVO.GetContent(427), (button, _) =>
        {
            if (!isPending())
                return;
            autoTravel.PauseFor(TravelPause.None);
            if (button == Ok)
                PlayZone.ShowUI_Proxy(SaverinUI.BackPack, false, -1, ShowUIOpenType.AutoFindNpcOpen);
            else
                choice?.Invoke(button);
        }, "", LangVO.GetContent(429), LangVO.GetContent(428));
        return true;
    }

    /// <summary>Ends the auto-fight because the player has taken over.</summary>
    public static void HintEndAutoFight(bool showHint)
    {
        Global.Data.GameScene?.AutoFight.StopRunning(0, true);
        if (showHint)
            GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.ErrAndBox,
                Global.GetLang("您的操作终止了自动挂机战斗..."));
    }

    /// <summary>Shows a message without a question. The parameters for position and size are ignored.</summary>
    public static void ShowMessageBoxEx(Canvas? root, int type, string caption, string message, int left = -1, int top = -1,
        int width = -1, int height = -1, bool refreshPage = false) =>
        UIMessageBoxMgr.ShowMessageBox(type, caption, message, null);

    /// <summary>Shows a box with a check box, such as "do not ask again".</summary>
    /// <param name="ticked">Runs if the check box is ticked.</param>
    public static void ShowMessageBoxExMiddle(string caption, string message, string message2, long delay, bool checkBox,
        DPSelectedItemEventHandler? choice, Action? ticked, params string[] buttons) =>
        UIManager.Instance.OpenUI(UIDefine.eMyMessageBoxExPart, caption, message, message2, delay, checkBox, choice, ticked, buttons);
}
