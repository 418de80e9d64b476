namespace XIL;

/// <summary>Stored values, and a list of the engine objects to which they refer.</summary>
public sealed class FieldStream(WRStream stream, List<EngineObject?> objs)
{
    public WRStream Stream { get; } = stream;

    public List<EngineObject?> objs { get; } = objs;

    /// <summary>Returns the index of an object in the list. A new object is added.</summary>
    public int Add(EngineObject engineObject)
    {
        var at = objs.IndexOf(engineObject);
        if (at >= 0)
            return at;
        objs.Add(engineObject);
        return objs.Count - 1;
    }

    /// <summary>Reads a value of <paramref name="length"/> bytes. If it is invalid or has the wrong type, the old value stays. In any case,
    /// the stream continues behind it.</summary>
    internal void ReadSizedValue(ITypeSerialize type, object? value, int length, Action<object?> keep)
    {
        var end = Stream.WritePos;
        var next = Stream.WritePos = Stream.ReadPos + length;
        try
        {
            type.MergeFrom(ref value, this);
            keep(value);
        }
        catch (Exception error)
        {
            EngineLog.Exception(error);
        }
        finally
        {
            Stream.ReadPos = next;
            Stream.WritePos = end;
        }
    }

    internal void WriteSizedValue(ITypeSerialize type, object? value)
    {
        var length = value == null ? 0 : type.CalculateSize(value);
        Stream.WriteLength(length);
        if (length > 0)
            type.WriteTo(value!, this);
    }

    internal static int ComputeSizedValueSize(ITypeSerialize type, object? value)
    {
        var length = value == null ? 0 : type.CalculateSize(value);
        return WRStream.ComputeLengthSize(length) + length;
    }
}
