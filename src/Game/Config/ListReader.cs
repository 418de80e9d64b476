using System.Buffers.Binary;
using System.Reflection;
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Decodes serialized tables by reflection. The serialization library would first compile a model for each row type, which takes
/// ten times as long as reading one table.</summary>
internal static class ListReader
{
    private const int Rows = 1;

    /// <summary>Wire types of the serialized format.</summary>
    private const int Varint = 0, Fixed64 = 1, LengthPrefixed = 2, Fixed32 = 5;

    /// <exception cref="FormatException">The bytes are not a valid table. Damaged bytes can also cause other exceptions.</exception>
    public static List<T> Read<T>(ArraySegment<byte> list)
    {
        var rows = new List<T>();
        var fields = new Dictionary<int, FieldInfo>();
        foreach (var column in RowColumns.Of(typeof(T)).All)
            if (column.Field.GetCustomAttribute<ProtoMemberAttribute>() is { } member)
                fields[member.Tag] = column.Field;
        var data = list.Array!;
        var at = list.Offset;
        var used = 0;
        while (used < list.Count)
        {
            int number = 0, wireType = 0;
            ProtoUtil.GetTag(data, ref at, ref number, ref wireType, ref used);
            if (number != Rows || wireType != LengthPrefixed)
            {
                Skip(data, wireType, ref at, ref used);
                continue;
            }
            var end = ProtoUtil.IntFromBytes(data, ref at, ref used) + used;
            var row = Activator.CreateInstance<T>();
            while (used < end)
            {
                ProtoUtil.GetTag(data, ref at, ref number, ref wireType, ref used);
                if (fields.TryGetValue(number, out var field))
                    field.SetValue(row, Value(field, row!, data, wireType, ref at, ref used));
                else
                    Skip(data, wireType, ref at, ref used);
            }
            if (used != end)
                throw new FormatException($"row {rows.Count + 1} does not have its declared length");
            rows.Add(row);
        }
        return used == list.Count ? rows : throw new FormatException("the last row is incomplete");
    }

    /// <summary>Reads one value. Repeated fields arrive one element at a time, so it returns the list read so far with the new
    /// element.</summary>
    private static object Value(FieldInfo field, object row, byte[] data, int wireType, ref int at, ref int used)
    {
        var type = field.FieldType;
        if (type == typeof(int))
            return ProtoUtil.IntMemberFromBytes(data, wireType, ref at, ref used);
        if (type == typeof(string))
            return ProtoUtil.StringMemberFromBytes(data, wireType, ref at, ref used);
        if (type == typeof(double))
            return ProtoUtil.DoubleMemberFromBytes(data, wireType, ref at, ref used);
        if (type == typeof(float) && wireType == Fixed32)
        {
            Skip(data, wireType, ref at, ref used);
            return BinaryPrimitives.ReadSingleLittleEndian(data.AsSpan(at - sizeof(float)));
        }
        if (type == typeof(int[]))
            return (int[])[.. (int[]?)field.GetValue(row) ?? [], ProtoUtil.IntMemberFromBytes(data, wireType, ref at, ref used)];
        if (type == typeof(HashSet<int>))
            return (HashSet<int>)[.. (HashSet<int>?)field.GetValue(row)
                ?? [], ProtoUtil.IntMemberFromBytes(data, wireType, ref at, ref used)];
        if (type == typeof(string[]))
            return (string[])[.. (string[]?)field.GetValue(row) ?? [], ProtoUtil.StringMemberFromBytes(data, wireType, ref at, ref used)];
        throw new FormatException($"{field.DeclaringType!.Name}.{field.Name} has a type that a serialized table cannot contain");
    }

    private static void Skip(byte[] data, int wireType, ref int at, ref int used)
    {
        if (wireType == Varint)
        {
            ProtoUtil.LongFromBytes(data, ref at, ref used);
            return;
        }
        var length = wireType switch
        {
            Fixed64 => sizeof(long),
            LengthPrefixed => ProtoUtil.IntFromBytes(data, ref at, ref used),
            Fixed32 => sizeof(int),
            _ => -1,
        };
        if (length < 0)
            throw new FormatException($"unknown wire type {wireType}");
        at = at + length;
        used = used + length;
    }
}
