namespace UI;

/// <summary>What an event of the interface carries.</summary>
public abstract class EventObject;

/// <summary>An event with arguments by their places.</summary>
public class DefaultEventObject(object?[] param) : EventObject
{
    private static DefaultEventObject? _empty;

    /// <summary>The one event without arguments, shared by all who need no more.</summary>
    public static DefaultEventObject EmptyEventObject => _empty ??= new DefaultEventObject([]);

    public object?[] Param { get; set; } = param;

    public static DefaultEventObject GetEmptyEventObject() => EmptyEventObject;

    public static DefaultEventObject Create(params object?[] param) => new(param);

    /// <summary>The argument at a place, or the default when there is none of that type.</summary>
    public T? Read<T>(int place = 0) => (uint)place < (uint)Param.Length && Param[place] is T value ? value : default;
}

/// <summary>A message of one function of the game.</summary>
public class MsgEventObject() : DefaultEventObject([])
{
    public int ID;
}

/// <summary>An event that a listener can mark as done with.</summary>
public class BoolEventArgs() : DefaultEventObject([])
{
    public bool IsHandle;
}
