namespace UI;

/// <summary>A minimal panel with its own controller, as an example.</summary>
public class ConfirmPanel : Panel
{
    public UIButton? button;

    public override void OnEnter(object?[] args) => EngineLog.Info("OnEnter");

    public override void OnExit() => EngineLog.Info("OnExit");

    /// <summary>Called when the controller has new data.</summary>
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
