namespace Dawnmere.Game;

// What the game does in each frame. An error in one step does not stop the others.
public partial class MainGame
{
    private readonly Action[] _frameSteps, _worldSteps =
    [
        static () => Super.MainGameMgr.OrNull()?.onRenderScene(), static () => Super.MainGameMgr.OrNull()?.onUIRenderFrame(),
        RenderManager.ProcessRenderObject, ThreadDebug.OutputThreadLog, NotchScreenSolution.Instance.Update,
    ];

    public MainGame() => _frameSteps =
    [
        TouchJianCe, DoQueueMainActions, PlayZone.UpdateConnection, Global.ExecutionMemoryProtection, StoryBoard.runStoryBoards,
        DispatcherTimerDriver.ExecuteTimers, UITimerDriver.ExecuteTimers,
    ];

    private void UpdateFrame()
    {
        // Game masters use F11 for something else.
        if (Input.ConsumePress(Key.ToggleFullscreen) || !GmTools.IsGameMaster && Input.ConsumePress(Key.F11))
            Preferences.IsFullScreen = !Preferences.IsFullScreen;
        UIManager.Instance.ReadKeys();
        if (_isFullGame && Input.ConsumePress(Key.Escape))
            UIManager.Instance.RunForPlayer(OnEscape);
        else if (InitOK)
            RenderGame();
        CursorPicker.Update();
    }

    /// <summary>Handles the Escape key if no window has used it.</summary>
    private void OnEscape()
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
        foreach (var step in _frameSteps) SafeInvoke.Run(step);
        if (Global.Data.WaitingForMapChange)
            return;
        foreach (var step in _worldSteps) SafeInvoke.Run(step);
    }
}
