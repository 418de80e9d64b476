using System.Collections;

namespace ZaVidaRideva.GameFramework.Logic;

// The first screens of the game, in their order.
public static partial class Super
{
    public static void ShowCheckingUpdateGame(StageSL? root)
    {
        if (UIManager.Instance.GetIPanelByUIDefine(UIDefine.eCheckingUpdateGame) == null)
            UIManager.Instance.OpenUI(UIDefine.eCheckingUpdateGame);
    }

    public static void DestroyCheckingUpdateGame()
    {
        if (UIManager.Instance.TryGetUI<CheckingUpdateGame>(out var screen))
            screen.Leave();
    }

    /// <summary>Shows the update, or loads the game if there is nothing to do.</summary>
    public static void ShowUpdateGameForUpdate(StageSL? root, int localAppVerCode, int remoteAppVerCode, string url,
        byte[]? remoteVersionBytes, List<XElement> needToUpdateList, List<string> needToDeleteList)
    {
        OBDebug.Log("needDeleteList Count is", needToDeleteList.Count);
        OBDebug.Log("needUpdateList Count is", needToUpdateList.Count);
        if (needToUpdateList.Count > 0 || needToDeleteList.Count > 0 || localAppVerCode < remoteAppVerCode)
        {
            UIManager.Instance.OpenUI(UIDefine.eUpdateGame, UpdateGameType.China, localAppVerCode, remoteAppVerCode, url,
                remoteVersionBytes, needToUpdateList, needToDeleteList, (NextStepEventHandler)Continue);
            return;
        }
        UpdateGame.SaveInstalledVersion(remoteVersionBytes);
        ShowLoadingGame(root);
    }

    public static void ShowUpdateGameForZIPUpdate(StageSL? root, string url, List<XElement> needToUpdateList, List<string> needToDeleteList)
    {
        if (needToUpdateList.Count > 0 || needToDeleteList.Count > 0)
            UIManager.Instance.OpenUI(UIDefine.eUpdateGame, UpdateGameType.HaiWai, url, needToUpdateList, needToDeleteList,
                (NextStepEventHandler)Continue);
        else
            ShowLoadingGame(root);
    }

    public static void ShowLoadingGame(StageSL? root) => MainGame._current!.StartTask(Load());

    /// <summary>Waits until the player has answered the open message box: a new screen would cover it.</summary>
    public static IEnumerator WaitForAnswer()
    {
        while (UIManager.Instance.UIIsOpen(UIDefine.eMessageBox)) yield return null;
    }

    private static IEnumerator Load()
    {
        MainGame.CancelCheckHasNetwork();
        yield return WaitForAnswer();
        UIManager.Close(UIDefine.eUpdateGame);
        UIManager.Instance.OpenUI(UIDefine.eLoadingGame);
    }

    private static void Continue(object? sender, NextStepEventArgs args) => ShowLoadingGame(Global.MainStage);
}
