namespace UI;

/// <summary>Carries events of the game to everybody who asked for them; sender and listeners need not know each other.</summary>
public sealed class UIEventCenter
{
    /// <summary>Messages of one function of the game go by this number and that of the function.</summary>
    internal const int FunctionMessageBase = 10000000;

    private readonly HandlerTable<EventObject> _observers = new();

    public static UIEventCenter Instance { get; } = new();

    public void RegisterObserver(int id, Action<EventObject> handler) => _observers.Add(id, handler);

    public void RegisterObserver(EventType id, Action<EventObject> handler) => RegisterObserver((int)id, handler);

    public void UnRegisterObserver(int id, Action<EventObject> handler) => _observers[id]?.Remove(handler);

    public void UnRegisterObserver(EventType id, Action<EventObject> handler) => UnRegisterObserver((int)id, handler);

    /// <summary>Whether anybody has ever listened: worth asking before an event is put together.</summary>
    public bool IsHaveObserver(int id) => _observers[id] != null;

    /// <summary>Tells every listener; one that fails does not keep the others from hearing it.</summary>
    public void Execute(int id, EventObject obj)
    {
        if (_observers[id] is not { } list)
            return;
        list.Invoke(obj, (handler, error) =>
        {
            OBDebug.LogError($"{error.Message} {error.StackTrace}ld++ +{handler.Method.Name}, obj+++{obj}");
            OBDebug.LogError($"id++ +{id}, list+++{list.Count}");
        });
    }

    public void Execute(int id, object?[] param)
    {
        if (IsHaveObserver(id))
            Execute(id, new DefaultEventObject(param));
    }

    public void Execute(EventType id, params object?[] param) => Execute((int)id, param);

    /// <summary>A message to whoever listens to one function of the game.</summary>
    public void Execute(int functionId, int messageId, object?[] param) =>
        Execute(FunctionMessageBase + functionId, new MsgEventObject { ID = messageId, Param = param });

    public void ClearObservers() => _observers.Clear();
}
