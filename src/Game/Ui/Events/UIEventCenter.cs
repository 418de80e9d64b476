namespace UI;

/// <summary>Event bus for global UI events.</summary>
public sealed class UIEventCenter
{
    /// <summary>Added to the number of a game function to get the event number of its messages.</summary>
    internal const int FunctionMessageBase = 10000000;

    private readonly HandlerTable<EventObject> _observers = new();

    public static UIEventCenter Instance { get; } = new();

    public void RegisterObserver(int id, Action<EventObject> handler) => _observers.Add(id, handler);

    public void RegisterObserver(EventType id, Action<EventObject> handler) => RegisterObserver((int)id, handler);

    public void UnRegisterObserver(int id, Action<EventObject> handler) => _observers[id]?.Remove(handler);

    public void UnRegisterObserver(EventType id, Action<EventObject> handler) => UnRegisterObserver((int)id, handler);

    /// <summary>Whether an event has had a listener since the last <see cref="ClearObservers"/>. Ask this before building expensive event
    /// data.</summary>
    public bool IsHaveObserver(int id) => _observers[id] != null;

    /// <summary>Calls all listeners. If one throws, the exception is logged and the next listener is called.</summary>
    public void Execute(int id, EventObject obj)
    {
        if (_observers[id] is not { } list)
            return;
        list.Invoke(obj, (handler, error) =>
        {
            OBDebug.LogError($"Handler {handler.Method.Name} of event {id} failed with argument {obj}: {error}");
        });
    }

    public void Execute(int id, object?[] param)
    {
        if (IsHaveObserver(id))
            Execute(id, new DefaultEventObject(param));
    }

    public void Execute(EventType id, params object?[] param) => Execute((int)id, param);

    /// <summary>Sends a message to the listeners of one game function.</summary>
    public void Execute(int functionId, int messageId, object?[] param) =>
        Execute(FunctionMessageBase + functionId, new MsgEventObject { ID = messageId, Param = param });

    public void ClearObservers() => _observers.Clear();
}
