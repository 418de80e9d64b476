/*
 * Stores references to engine objects as two-byte indexes instead of storing the objects'
 * contents. Writing passes the object to FieldStream.Add and stores the number it returns, and
 * reading takes the entry with that number from objs. The bytes therefore make sense only together
 * with a list in the same order. The array type puts a varint count first and reuses the static
 * Write and Read for its elements.
 */
namespace XIL;

/// <summary>An engine object: its index in the list of <see cref="FieldStream"/>.</summary>
public sealed class ObjectType : ITypeSerialize
{
    internal const int Size = sizeof(short);
    /// <summary>
    /// Stands for a null reference. It cannot collide with a real entry, because list indexes start
    /// at 0.
    /// </summary>
    internal const int None = -1;

    public int CalculateSize(object value) => Size;

    public void WriteTo(object value, FieldStream stream) => Write((EngineObject)value, stream);

    public void MergeFrom(ref object? value, FieldStream stream) => value = Read(stream);

    internal static void Write(EngineObject? engineObject, FieldStream stream) =>
        stream.Stream.WriteInt16((short)(engineObject == null ? None : stream.Add(engineObject)));

    internal static EngineObject? Read(FieldStream stream) => stream.Stream.ReadInt16() is var at and not None ? stream.objs[at] : null;
}

public sealed class ArrayObjectType : ITypeSerialize
{
    /// <summary>
    /// Null elements take two bytes as well, so three elements need 1 + 2 * 3 = 7 bytes whatever
    /// they hold.
    /// </summary>
    public int CalculateSize(object value) =>
        WRStream.ComputeLengthSize(((EngineObject?[])value).Length) + ObjectType.Size * ((EngineObject?[])value).Length;

    public void WriteTo(object value, FieldStream stream)
    {
        stream.Stream.WriteLength(((EngineObject?[])value).Length);
        foreach (var engineObject in (EngineObject?[])value)
            ObjectType.Write(engineObject, stream);
    }

    public void MergeFrom(ref object? value, FieldStream stream)
    {
        var count = stream.Stream.ReadLength();
        if (value is not EngineObject?[] things || things.Length != count)
            value = things = new EngineObject?[count];
        for (var i = 0; i < count; i++)
            things[i] = ObjectType.Read(stream);
    }
}
