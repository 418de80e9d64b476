namespace UI;

/// <summary>Hands each command of the server to those who asked for it, on the main thread.</summary>
public sealed class NotificationCenter
{
    private readonly HandlerTable<SVSocketConnectEventArgs> _observers = new();
    private readonly HandlerTable<SVSocketConnectEventArgs> _permanentObservers = new();

    /// <summary>Each is told once: some come every few seconds. This one only says that the server is there, which the line has heard.</summary>
    private readonly HashSet<int> _loggedCommands = [(int)TCPGameServerCmds.CMD_SPR_CLIENTHEART];

    public static NotificationCenter Instance { get; } = new();

    public void RegisterObserver(int id, Action<SVSocketConnectEventArgs> handler) => _observers.Add(id, handler);

    /// <summary>For listeners that stay when the player returns to the login.</summary>
    public void RegisterObserverByUnclear(int id, Action<SVSocketConnectEventArgs> handler) => _permanentObservers.Add(id, handler);

    public void UnRegisterObserver(int id, Action<SVSocketConnectEventArgs> handler)
    {
        _observers[id]?.Remove(handler);
        _permanentObservers[id]?.Remove(handler);
    }

    /// <summary>A listener that throws ends the round: whoever passes the command on reports it with its number.</summary>
    public void Execute(int id, SVSocketConnectEventArgs args)
    {
        _observers[id]?.Invoke(args);
        _permanentObservers[id]?.Invoke(args);
    }

    /// <summary>Takes a command from the socket's thread to the listeners. One that fails loses its command, and only that.</summary>
    public void Post(SVSocketConnectEventArgs args) => MainGame.QueueOnMainThread(() =>
    {
        if (!GameInstance.Game.ConnectionMonitor.AcceptsFrom(args.Client))
            return;
        if (_observers[args.CmdID] == null && _permanentObservers[args.CmdID] == null && _loggedCommands.Add(args.CmdID))
            OBDebug.Log($"nobody hears the command {(TCPGameServerCmds)args.CmdID} ({args.CmdID})");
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
