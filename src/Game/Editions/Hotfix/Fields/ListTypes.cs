/*
 * Serializes arrays and lists whose elements are handled by whatever serializer FieldSerializer
 * returns for the element type. The abstract base class does the counting, writing and reading
 * through the non-generic IList, and FieldStream puts a size before each element. The two
 * subclasses differ only in how they create a collection that already has its final number of
 * elements.
 */
using System.Collections;

namespace XIL;

/// <summary>A list with elements of any type: their count, then each one with its size. An element with size 0 is null.</summary>
public abstract class IListAnyType(Type item) : ITypeSerialize
{
    /// <summary>
    /// Looked up on first use and then kept for later calls.
    /// </summary>
    private ITypeSerialize Item => field ??= FieldSerializer.GetByType(item);

    protected abstract IList Create(int count);

    public int CalculateSize(object value)
    {
        var size = WRStream.ComputeLengthSize(((IList)value).Count);
        foreach (var element in (IList)value)
            size += FieldStream.ComputeSizedValueSize(Item, element);
        return size;
    }

    public void WriteTo(object value, FieldStream stream)
    {
        stream.Stream.WriteLength(((IList)value).Count);
        foreach (var element in (IList)value)
            stream.WriteSizedValue(Item, element);
    }

    public void MergeFrom(ref object? value, FieldStream stream)
    {
        var count = stream.Stream.ReadLength();
        if (value is not IList elements || elements.Count != count)
            value = elements = Create(count);
        for (var i = 0; i < count; i++)
        {
            // A lambda that captured i would share the single loop variable, so a callback run
            // later would see a changed index. This copy belongs to one iteration.
            var index = i;
            // With size 0, a reference element becomes null, while a value-type element keeps what
            // it had, since it cannot hold null.
            if (stream.Stream.ReadLength() is > 0 and var length)
                stream.ReadSizedValue(Item, elements[i], length, read => elements[index] = read);
            else if (!item.IsValueType)
                elements[i] = null;
        }
    }
}

public sealed class ArrayAnyType(Type item) : IListAnyType(item)
{
    private readonly Type _item = item;

    protected override IList Create(int count) => Array.CreateInstance(_item, count);
}

public sealed class ListAnyType(Type list) : IListAnyType(IL.Help.GetElementByList(list))
{
    /// <summary>
    /// Fills the list up to count, because MergeFrom assigns by index and a List rejects an index
    /// at or beyond its Count. Value types need a default instance, as null cannot be added for
    /// them.
    /// </summary>
    protected override IList Create(int count)
    {
        var item = IL.Help.GetElementByList(list);
        var elements = (IList)Activator.CreateInstance(list)!;
        for (var i = 0; i < count; i++)
            elements.Add(item.IsValueType ? Activator.CreateInstance(item) : null);
        return elements;
    }
}
