namespace UI;

/// <summary>A logic that talks to the server.</summary>
public class Logic : BaseLogic
{
    private readonly Subscriptions<Action<SVSocketConnectEventArgs>> _commands =
        new(NotificationCenter.Instance.RegisterObserver, NotificationCenter.Instance.UnRegisterObserver);

    /// <summary>Hears a command until the logic exits. One listener for each command.</summary>
    public void RegisterNetwork(int cmdId, Action<SVSocketConnectEventArgs> handler)
    {
        if (!_commands.Add(cmdId, handler))
            OBDebug.LogError("can't add RegisterObserver");
    }

    /// <summary>False when there is no connection to send on.</summary>
    public bool SendData(TCPOutPacket packet) => GameInstance.Game.GameClient.SendData(packet);

    public override void Exit()
    {
        _commands.Clear();
        OnExit();
    }
}
