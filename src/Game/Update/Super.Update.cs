using System.Collections;

namespace ZaVidaRideva.GameFramework.Logic;

// The screens with which the game begins, in their order.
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

    /// <summary>Shows the update, or goes on when there is nothing to do.</summary>
    public static void ShowUpdateGameForUpdate(StageSL? root, int localAppVerCode, int remoteAppVerCode, string url, List<XElement> needToUpdateList)
    {
        OBDebug.Log("needUpdateList Count is", needToUpdateList.Count);
        if (needToUpdateList.Count > 0 || localAppVerCode < remoteAppVerCode)
            UIManager.Instance.OpenUI(UIDefine.eUpdateGame, UpdateGameType.China, localAppVerCode, remoteAppVerCode, url, needToUpdateList, (NextStepEventHandler)GoOn);
        else
            GoOn(null, new NextStepEventArgs());
    }

    public static void ShowUpdateGameForZIPUpdate(StageSL? root, string url, List<XElement> needToUpdateList, List<string> needToDeleteList)
    {
        if (needToUpdateList.Count > 0 || needToDeleteList.Count > 0)
            UIManager.Instance.OpenUI(UIDefine.eUpdateGame, UpdateGameType.HaiWai, url, needToUpdateList, needToDeleteList, (NextStepEventHandler)GoOn);
        else
            GoOn(null, new NextStepEventArgs());
    }

    public static void ShowLoadingGame(StageSL? root) => MainGame._current!.StartTask(Load());

    /// <summary>Until the player has answered: a screen that came by itself would lie before his question.</summary>
    public static IEnumerator Answers()
    {
        while (UIManager.Instance.UIIsOpen(UIDefine.eMessageBox)) yield return null;
    }

    private static IEnumerator Load()
    {
        MainGame.CancelCheckHasNetwork();
        yield return Answers();
        UIManager.Close(UIDefine.eUpdateGame);
        UIManager.Instance.OpenUI(UIDefine.eLoadingGame);
    }

    private static void GoOn(object? sender, NextStepEventArgs args)
    {
        _ = Task.Run(DownloadedFiles.Tidy);
        ShowLoadingGame(Global.MainStage);
    }
}
