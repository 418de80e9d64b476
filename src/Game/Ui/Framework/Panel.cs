namespace UI;

/// <summary>A panel that listens: to the server, to events of the game and to red dots. It stops when it exits.</summary>
public class Panel : BasePanel
{
    private Dictionary<int, Action<SVSocketConnectEventArgs>>? _events;
    private Dictionary<int, Action<EventObject>>? _uiEvents;
    private Dictionary<int, ActivityTipEventHandler>? _tips;

    /// <summary>Hears a command of the server. One listener for each command.</summary>
    public void RegisterObserver(int cmdId, Action<SVSocketConnectEventArgs> handler)
    {
        if ((_events ??= new(2)).TryAdd(cmdId, handler))
            NotificationCenter.Instance.RegisterObserver(cmdId, handler);
        else
            OBDebug.Log("can't add RegisterObserver");
    }

    /// <summary>Hears an event of the game. One listener for each event.</summary>
    public void RegisterUIEvent(int id, Action<EventObject> handler)
    {
        if ((_uiEvents ??= new(2)).TryAdd(id, handler))
            UIEventCenter.Instance.RegisterObserver(id, handler);
        else
            OBDebug.LogError("can't add RegisterObserver");
    }

    public void UnRegisterObserver(int cmdId, Action<SVSocketConnectEventArgs> handler)
    {
        if (_events?.Remove(cmdId) == true)
            NotificationCenter.Instance.UnRegisterObserver(cmdId, handler);
        else
            OBDebug.Log("can't found messageId:" + cmdId);
    }

    public void UnRegisterUIEvent(int id, Action<EventObject> handler)
    {
        if (_uiEvents?.Remove(id) == true)
            UIEventCenter.Instance.UnRegisterObserver(id, handler);
        else
            OBDebug.Log("can't found messageId: " + id);
    }

    /// <summary>Hears when a red dot begins or ends to shine, and at once how it is now.</summary>
    public void RegActivityTip(int type, ActivityTipEventHandler handler)
    {
        (_tips ??= [])[type] = handler;
        ActivityTipManager_Main.RegActivityTipItem(type, handler);
    }

    public override void Exit()
    {
        try
        {
            base.Exit();
        }
        finally
        {
            StopListening();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (_events?.Count > 0)
            OBDebug.LogError($"Panel:{Name} Events has leak");
        if (_uiEvents?.Count > 0)
            OBDebug.LogError($"Panel:{Name} UIEvents has leak");
    }

    private void StopListening()
    {
        foreach (var (id, handler) in _events ?? [])
            NotificationCenter.Instance.UnRegisterObserver(id, handler);
        foreach (var (id, handler) in _uiEvents ?? [])
            UIEventCenter.Instance.UnRegisterObserver(id, handler);
        foreach (var (type, handler) in _tips ?? [])
            ActivityTipManager_Main.UnRegActivityTipItem(type, handler);
        _events?.Clear();
        _uiEvents?.Clear();
        _tips?.Clear();
    }
}
