namespace UI;

/// <summary>An event that a listener can mark as handled.</summary>
public class BoolEventArgs() : DefaultEventObject([])
{
    public bool IsHandle;
}
