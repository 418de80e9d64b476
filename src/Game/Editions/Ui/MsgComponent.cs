namespace UI;

/// <summary>A component that hears the messages of one function of the game for as long as it lives.</summary>
public class MsgComponent : BaseComponent
{
    /// <summary>The function's number; -1 hears nothing. Set before the component wakes.</summary>
    [field: Serialized] public virtual int ID { get; set; } = -1;

    /// <summary>A message has come.</summary>
    public virtual void OnMsg(int msgId, object?[] param)
    {
    }

    public void OnMsg(EventObject obj)
    {
        if (obj is MsgEventObject message)
            OnMsg(message.ID, message.Param);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (ID != -1)
            UIEventCenter.Instance.RegisterObserver(UIEventCenter.FunctionMessageBase + ID, OnMsg);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ID != -1)
            UIEventCenter.Instance.UnRegisterObserver(UIEventCenter.FunctionMessageBase + ID, OnMsg);
    }
}
