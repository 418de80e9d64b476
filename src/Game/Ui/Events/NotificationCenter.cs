namespace UI;

/// <summary>Passes commands from the server to their listeners, on the main thread.</summary>
public sealed class NotificationCenter
{
    private readonly HandlerTable<SVSocketConnectEventArgs> _observers = new();
    private readonly HandlerTable<SVSocketConnectEventArgs> _permanentObservers = new();

    /// <summary>Commands without a listener that were already logged, because some arrive every few seconds. The heartbeat needs no
    /// listener and is never logged.</summary>
    private readonly HashSet<int> _loggedCommands = [(int)TCPGameServerCmds.CMD_SPR_CLIENTHEART];

    public static NotificationCenter Instance { get; } = new();

    public void RegisterObserver(int id, Action<SVSocketConnectEventArgs> handler) => _observers.Add(id, handler);

    /// <summary>Adds a listener that is kept when the player returns to the login screen.</summary>
    public void RegisterObserverByUnclear(int id, Action<SVSocketConnectEventArgs> handler) => _permanentObservers.Add(id, handler);

    public void UnRegisterObserver(int id, Action<SVSocketConnectEventArgs> handler)
    {
        _observers[id]?.Remove(handler);
        _permanentObservers[id]?.Remove(handler);
    }

    /// <summary>Calls the listeners of a command. If one throws, the rest are skipped; the caller logs the exception together with the
    /// command.</summary>
    public void Execute(int id, SVSocketConnectEventArgs args)
    {
        _observers[id]?.Invoke(args);
        _permanentObservers[id]?.Invoke(args);
    }

    /// <summary>Queues a command from the network thread for the main thread. An exception in a listener is logged and does not affect
    /// later commands.</summary>
    public void Post(SVSocketConnectEventArgs args) => MainGame.QueueOnMainThread(() =>
    {
        if (!GameInstance.Game.ConnectionMonitor.AcceptsFrom(args.Client))
            return;
        if (_observers[args.CmdID] == null && _permanentObservers[args.CmdID] == null && _loggedCommands.Add(args.CmdID))
            OBDebug.Log($"No handler for command {(TCPGameServerCmds)args.CmdID} ({args.CmdID})");
        try
        {
            Execute(args.CmdID, args);
        }
        catch (Exception error)
        {
            error.Data["CmdID"] ??= args.CmdID;
            OBDebug.LogException(error);
        }
    });

    public void ClearObservers() => _observers.Clear();
}
