namespace UI;

/// <summary>A logic that talks to the server.</summary>
public class Logic : BaseLogic
{
    private Dictionary<int, Action<SVSocketConnectEventArgs>>? _events;

    /// <summary>Hears a command until the logic exits. One listener for each command.</summary>
    public void RegisterNetwork(int cmdId, Action<SVSocketConnectEventArgs> handler)
    {
        if ((_events ??= new(2)).TryAdd(cmdId, handler))
            NotificationCenter.Instance.RegisterObserver(cmdId, handler);
        else
            OBDebug.LogError("can't add RegisterObserver");
    }

    /// <summary>False when there is no connection to send on.</summary>
    public bool SendData(TCPOutPacket packet) => GameInstance.Game.GameClient.SendData(packet);

    public override void Exit()
    {
        foreach (var (id, handler) in _events ?? [])
            NotificationCenter.Instance.UnRegisterObserver(id, handler);
        _events?.Clear();
        OnExit();
    }
}
