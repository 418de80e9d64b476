namespace UI;

/// <summary>Hands each command of the server to those who asked for it, on the main thread.</summary>
public sealed class NotificationCenter
{
    private readonly Dictionary<int, HandlerList<SVSocketConnectEventArgs>> _observers = [], _lasting = [];

    public static NotificationCenter Instance { get; } = new();

    public void RegisterObserver(int id, Action<SVSocketConnectEventArgs> handler) => Add(_observers, id, handler);

    /// <summary>For listeners that stay when the player returns to the login.</summary>
    public void RegisterObserverByUnclear(int id, Action<SVSocketConnectEventArgs> handler) => Add(_lasting, id, handler);

    public void UnRegisterObserver(int id, Action<SVSocketConnectEventArgs> handler)
    {
        _observers.GetValueOrDefault(id)?.Remove(handler);
        _lasting.GetValueOrDefault(id)?.Remove(handler);
    }

    /// <summary>A listener that throws ends the round: whoever passes the command on reports it with its number.</summary>
    public void Execute(int id, SVSocketConnectEventArgs args)
    {
        _observers.GetValueOrDefault(id)?.Tell(args);
        _lasting.GetValueOrDefault(id)?.Tell(args);
    }

    public void ClearObservers() => _observers.Clear();

    private static void Add(Dictionary<int, HandlerList<SVSocketConnectEventArgs>> table, int id, Action<SVSocketConnectEventArgs> handler)
    {
        if (!table.TryGetValue(id, out var list))
            table[id] = list = new HandlerList<SVSocketConnectEventArgs>();
        list.Add(handler);
    }
}
