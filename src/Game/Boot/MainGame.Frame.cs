namespace Dawnmere.Game;

// The game's own step of each frame. What fails in one part keeps no other from its work.
public partial class MainGame
{
    private readonly Action[] _always, _inWorld =
    [
        static () => Super.MainGameMgr.OrNull()?.onRenderScene(), static () => Super.MainGameMgr.OrNull()?.onUIRenderFrame(),
        RenderManager.ProcessRenderObject, ThreadDebug.OutputThreadLog, NotchScreenSolution.Instance.Update,
    ];

    public MainGame() => _always =
    [
        TouchJianCe, DoQueueMainActions, PlayZone.WatchLine, Global.ExecutionMemoryProtection, StoryBoard.runStoryBoards,
        DispatcherTimerDriver.ExecuteTimers, UITimerDriver.ExecuteTimers,
    ];

    private void Frame()
    {
        // Masters have another use for F11.
        if (Input.Take(Key.FillScreen) || !GmTools.IsGameMaster && Input.Take(Key.F11)) Preferences.FillScreen = !Preferences.FillScreen;
        UIManager.Instance.ReadKeys();
        if (_wasStarted && Input.Take(Key.Escape))
            UIManager.Instance.RunForPlayer(GoBack);
        else if (InitOK)
            RenderGame();
        CursorPicker.Show();
    }

    /// <summary>Escape, when no window had a use for it.</summary>
    private void GoBack()
    {
        if (UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap))
            return;
        if (PlayZone.GlobalPlayZone != null)
        {
            exitCount = PlayZone.EscapeFunc_Proxy(exitCount);
            return;
        }
        exitCount = 0;
        if (!UIManager.Instance.UIIsOpen(UIDefine.eMessageBox)) UserLogin.AskToQuit();
    }

    public void RenderGame()
    {
        foreach (var step in _always) SafeInvoke.Run(step);
        if (Global.Data.WaitingForMapChange)
            return;
        foreach (var step in _inWorld) SafeInvoke.Run(step);
    }
}
