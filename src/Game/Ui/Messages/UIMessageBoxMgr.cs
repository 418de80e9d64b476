/*
 * Turns each message box call into a list of arguments for the panel eMessageBox. The message box
 * overloads differ only in the values they pass on: Open puts type, caption, message and callback
 * first and the rest behind them. MyMessageBoxPart.OnEnter reads them by position, so an order
 * changed here must change there too.
 */
namespace UI;

/// <summary>Opens message boxes. The calls do not wait for the answer: the callback gets the button (0 OK, 1 cancel, 2 close) and the
/// checked option.</summary>
public static class UIMessageBoxMgr
{
    private const int Closed = 2;
    private const int NoChoice = -1;

    public static void ShowMessageBox(int boxType, string caption, string message, Action<int, int>? callBack) =>
        Open(boxType, caption, message, callBack);

    public static void ShowMessageBox(int boxType, string caption, string message, Action<int, int>? callBack,
        string hintText1, string cancelBtnLabel, string okBtnLabel) =>
        Open(boxType, caption, message, callBack, hintText1, cancelBtnLabel, okBtnLabel);

    /// <summary>
    /// For types 11 and 12, message1 is the countdown in seconds: "10" shows (9) at the first tick
    /// and the box is cancelled at 0.
    /// </summary>
    public static void ShowMessageBox(int boxType, string caption, string message, string message1, Action<int, int>? callBack) =>
        Open(boxType, caption, message, callBack, message1);

    /// <summary>
    /// The text in des lands at index 9, where only type 9 shows it, and only if it is not empty.
    /// </summary>
    public static void ShowMessageBox(int boxType, string caption, string message, string message1, string cancelBtnLabel,
        string okBtnLabel, string moneyType, string moneyNum, Action<int, int>? callBack, string des = "") =>
        Open(boxType, caption, message, callBack, message1, cancelBtnLabel, okBtnLabel, moneyType, moneyNum, des);

    /// <summary>Shows a message box with the items that the answer costs.</summary>
    public static void ShowMessageBoxToGoodsXiaoHao(int boxType, string caption, string message, string message1, string cancelBtnLabel,
        string okBtnLabel, string moneyType, string moneyNum, int goodsID, string goodsNum, Action<int, int>? callBack) =>
        Open(boxType, caption, message, callBack, message1, cancelBtnLabel, okBtnLabel, moneyType, moneyNum, goodsID, goodsNum);

    /// <summary>
    /// Opens another panel and hands it both callbacks directly, without the guard in Open.
    /// </summary>
    public static void ShowMessageBoxToVipRecycleTips(string text1, string text2, string text3, string text4, string text5,
        Action? callBack1, Action? callBack2) =>
        UIManager.Instance.OpenUI(UIDefine.VipRecycleTips, text1, text2, text3, text4, text5, callBack1, callBack2);

    private static void Open(int boxType, string caption, string message, Action<int, int>? callBack, params object?[] more)
    {
        var isAnswered = false;
        UIManager.Instance.OpenUIByAction<IPanel>((int)UIDefine.eMessageBox, panel =>
        {
            // If the box could not be opened, report it as closed.
            if (panel == null) Answer(Closed, NoChoice);
        }, [boxType, caption, message, (Action<int, int>)Answer, .. more]);

        void Answer(int button, int choice)
        {
            if (isAnswered)
                return;
            // Set before the call, so that a callback that fails or leads back here is not called
            // again.
            isAnswered = true;
            callBack?.Invoke(button, choice);
        }
    }
}
