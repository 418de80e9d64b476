namespace UI;

/// <summary>Panel logic that communicates with the server.</summary>
public class Logic : BaseLogic
{
    private readonly Subscriptions<Action<SVSocketConnectEventArgs>> _commands =
        new(NotificationCenter.Instance.RegisterObserver, NotificationCenter.Instance.UnRegisterObserver);

    /// <summary>Subscribes to a server command until the logic exits. It can have only one handler for each command.</summary>
    public void RegisterNetwork(int cmdId, Action<SVSocketConnectEventArgs> handler)
    {
        if (!_commands.Add(cmdId, handler))
            OBDebug.LogError($"{GetType().Name}: command {cmdId} already has a handler");
    }

    /// <summary>Returns false if there is no connection or the packet is too large.</summary>
    public bool SendData(TCPOutPacket packet) => GameInstance.Game.GameClient.SendData(packet);

    public override void Exit()
    {
        _commands.Clear();
        OnExit();
    }
}
