namespace UI;

/// <summary>A component that receives the messages of one game function while it exists.</summary>
public class MsgComponent : BaseComponent
{
    /// <summary>Number of the game function, or -1 for none. Must be set before <see cref="OnCreated"/>.</summary>
    [field: Serialized] public virtual int ID { get; set; } = -1;

    /// <summary>Called for each message.</summary>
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
