using Dawnmere.Engine;

namespace XIL;

/// <summary>Stored values, and the things of the engine that they refer to by their places in a list.</summary>
public sealed class FieldStream(WRStream stream, List<EngineObject?> objs)
{
    public WRStream Stream { get; } = stream;

    public List<EngineObject?> objs { get; } = objs;

    /// <summary>The place of the thing, which joins the list when it is new.</summary>
    public int Add(EngineObject engineObject)
    {
        var at = objs.IndexOf(engineObject);
        if (at >= 0)
            return at;
        objs.Add(engineObject);
        return objs.Count - 1;
    }

    /// <summary>Reads a piece that tells its length. A broken one, or one that does not fit where it belongs, leaves the value as it was,
    /// and the next piece is found all the same.</summary>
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
