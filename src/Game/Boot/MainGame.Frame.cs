namespace Dawnmere.Game;

// The game's own step of each frame.
public partial class MainGame
{
    private void Frame()
    {
        UIManager.Instance.ReadKeys();
        if (_wasStarted && Input.Take(Key.Escape))
            GoBack();
        else if (InitOK)
            RenderGame();
    }

    /// <summary>Escape, when no window had a use for it.</summary>
    private void GoBack()
    {
        if (PlayZone.GlobalPlayZone != null)
        {
            exitCount = PlayZone.EscapeFunc_Proxy(exitCount);
            return;
        }
        exitCount = 0;
        if (InitOK && !Super.IsWaiting && !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox) && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap))
            UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"), Global.GetLang("确定要退出游戏吗？"), static (button, _) =>
            {
                if (button == MyMessageBoxPart.Ok) Device.Quit();
            });
    }

    public void RenderGame()
    {
        TouchJianCe();
        DoQueueMainActions();
        Global.ExecutionMemoryProtection();
        StoryBoard.runStoryBoards();
        DispatcherTimerDriver.ExecuteTimers();
        UITimerDriver.ExecuteTimers();
        if (Global.Data.WaitingForMapChange)
            return;
        if (Super.MainGameMgr.OrNull() is { } world)
        {
            world.onRenderScene();
            world.onUIRenderFrame();
        }
        RenderManager.ProcessRenderObject();
        ThreadDebug.OutputThreadLog();
        NotchScreenSolution.Instance.Update();
    }
}
