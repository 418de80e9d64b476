namespace UI;

/// <summary>A panel that can subscribe to server commands, global events and red dots. All subscriptions end when it exits.</summary>
public class Panel : BasePanel
{
    private readonly Subscriptions<Action<SVSocketConnectEventArgs>> _commands =
        new(NotificationCenter.Instance.RegisterObserver, NotificationCenter.Instance.UnRegisterObserver);

    private readonly Subscriptions<Action<EventObject>> _events =
        new(UIEventCenter.Instance.RegisterObserver, UIEventCenter.Instance.UnRegisterObserver);

    private readonly Subscriptions<ActivityTipEventHandler> _redDots =
        new(static (type, handler) => ActivityTipManager_Main.RegActivityTipItem(type, handler),
            static (type, handler) => ActivityTipManager_Main.UnRegActivityTipItem(type, handler));

    /// <summary>Subscribes to a server command. The panel can have only one handler for each command.</summary>
    public void RegisterObserver(int cmdId, Action<SVSocketConnectEventArgs> handler)
    {
        if (!_commands.Add(cmdId, handler))
            OBDebug.Log($"{GetType().Name}: command {cmdId} already has a handler");
    }

    /// <summary>Subscribes to a global event. The panel can have only one handler for each event.</summary>
    public void RegisterUIEvent(int id, Action<EventObject> handler)
    {
        if (!_events.Add(id, handler))
            OBDebug.LogError($"{GetType().Name}: event {id} already has a handler");
    }

    public void UnRegisterObserver(int cmdId, Action<SVSocketConnectEventArgs> handler)
    {
        if (!_commands.Remove(cmdId))
            OBDebug.Log($"{GetType().Name}: command {cmdId} has no handler to remove");
    }

    public void UnRegisterUIEvent(int id, Action<EventObject> handler)
    {
        if (!_events.Remove(id))
            OBDebug.Log($"{GetType().Name}: event {id} has no handler to remove");
    }

    /// <summary>Subscribes to changes of a red dot. The handler is called at once with the current state, and replaces an earlier
    /// handler.</summary>
    public void RegActivityTip(int type, ActivityTipEventHandler handler)
    {
        _redDots.Remove(type);
        _redDots.Add(type, handler);
    }

    public override void Exit()
    {
        try
        {
            base.Exit();
        }
        finally
        {
            _commands.Clear();
            _events.Clear();
            _redDots.Clear();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (_commands.Count > 0)
            OBDebug.LogError($"Panel {Name} was destroyed with {_commands.Count} command handlers");
        if (_events.Count > 0)
            OBDebug.LogError($"Panel {Name} was destroyed with {_events.Count} event handlers");
    }
}
