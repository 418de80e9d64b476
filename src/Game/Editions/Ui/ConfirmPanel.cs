namespace UI;

/// <summary>The smallest panel with a logic of its own: a pattern for others.</summary>
public class ConfirmPanel : Panel
{
    public UIButton? button;

    public override void OnEnter(object?[] args) => EngineLog.Info("OnEnter");

    public override void OnExit() => EngineLog.Info("OnExit");

    /// <summary>The logic has news.</summary>
    public void UpdateUI() => EngineLog.Info("UpdateUI");

    protected override void OnStarted()
    {
        EngineLog.Info("Start");
        button?.onClick.Add(new TemplateCall(Close));
    }
}

public class ConfirmLogic : Logic
{
    public override void OnEnter() => RegisterNetwork((int)TCPGameServerCmds.CMD_SPR_GET_WORLDTREE_INFO, static _ => { });

    public void SendMessage()
    {
        EngineLog.Info("SendMessage in logic");
        (CurrentPanel as ConfirmPanel)?.UpdateUI();
    }
}
