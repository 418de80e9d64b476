namespace UI;

/// <summary>Base class for data of global UI events.</summary>
public abstract class EventObject;

/// <summary>Event data as an array of arguments.</summary>
public class DefaultEventObject(object?[] param) : EventObject
{
    private static DefaultEventObject? _empty;

    /// <summary>A shared instance without arguments.</summary>
    public static DefaultEventObject EmptyEventObject => _empty ??= new DefaultEventObject([]);

    public object?[] Param { get; set; } = param;

    public static DefaultEventObject GetEmptyEventObject() => EmptyEventObject;

    public static DefaultEventObject Create(params object?[] param) => new(param);

    /// <summary>Returns the argument at this index, or the default value if it is missing or of another type.</summary>
    public T? Read<T>(int index = 0) => (uint)index < (uint)Param.Length && Param[index] is T value ? value : default;
}

/// <summary>A message that only listeners of one game function receive.</summary>
public class MsgEventObject() : DefaultEventObject([])
{
    public int ID;
}
