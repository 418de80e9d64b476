using System.Collections;

namespace XIL;

/// <summary>Things of any one type: how many, then each with its length. One without bytes is nobody.</summary>
public abstract class IListAnyType(Type item) : ITypeSerialize
{
    private ITypeSerialize Item => field ??= FieldSerializer.GetByType(item);

    protected abstract IList Create(int count);

    public int CalculateSize(object value)
    {
        var size = WRStream.ComputeLengthSize(((IList)value).Count);
        foreach (var thing in (IList)value)
            size += FieldStream.PieceSize(Item, thing);
        return size;
    }

    public void WriteTo(object value, FieldStream stream)
    {
        stream.Stream.WriteLength(((IList)value).Count);
        foreach (var thing in (IList)value)
            stream.WritePiece(Item, thing);
    }

    public void MergeFrom(ref object? value, FieldStream stream)
    {
        var count = stream.Stream.ReadLength();
        if (value is not IList things || things.Count != count)
            value = things = Create(count);
        for (var i = 0; i < count; i++)
        {
            var place = i;
            if (stream.Stream.ReadLength() is > 0 and var length)
                stream.ReadPiece(Item, things[i], length, read => things[place] = read);
            else if (!item.IsValueType)
                things[i] = null;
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
    protected override IList Create(int count)
    {
        var item = IL.Help.GetElementByList(list);
        var things = (IList)Activator.CreateInstance(list)!;
        for (var i = 0; i < count; i++)
            things.Add(item.IsValueType ? Activator.CreateInstance(item) : null);
        return things;
    }
}
