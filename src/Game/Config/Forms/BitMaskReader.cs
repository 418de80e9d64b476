/*
 * Converts rows of T to bytes and back through reflection over their public instance fields.
 * ReadAll calls Read until the bytes run out, and Write produces one record at a time in the
 * layout that Read expects. Both walk the same two field arrays, so mask length, names in always
 * and bit numbers must be the same for writing and reading. ReadValue chooses the format from the
 * declared field type and WriteValue from the value itself, so a new field type needs a case in
 * both.
 */
using System.Numerics;
using System.Reflection;
using Vrel.Serialize;

namespace Dawnmere.Game;

/// <summary>Reads and writes rows as bit-masked records: a mask, the required fields, then the optional fields whose bit is set.</summary>
/// <param name="maskLength">In bytes.</param>
/// <param name="always">Names of the required fields.</param>
public sealed class BitMaskReader<T>(int maskLength, params string[] always) where T : new()
{
    private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public;

    /// <summary>
    /// The order of the names is the order of the values in the record. Each name must match a
    /// public instance field exactly, including case.
    /// </summary>
    private readonly FieldInfo[] _requiredFields = [.. always.Select(static name => typeof(T).GetField(name, Members)!)];

    /// <summary>Optional fields by bit number.</summary>
    private readonly FieldInfo?[] _optionalFields = FieldsByBit(8 * maskLength);

    public void Read(T row, byte[] bytes, ref int pos)
    {
        var mask = new BitMask(bytes, pos, maskLength);
        pos += maskLength;
        foreach (var field in _requiredFields)
            field.SetValue(row, ReadValue(field.FieldType, bytes, ref pos));
        // Optional values carry no tag, so only ascending bit order links them to their fields. A
        // field whose bit is clear keeps what the row already holds, so the row should be new.
        for (var bit = 0; bit < _optionalFields.Length; bit++)
            if (_optionalFields[bit] is { } field && mask.IsMasked(bit))
                field.SetValue(row, ReadValue(field.FieldType, bytes, ref pos));
    }

    /// <summary>Reads all rows. A damaged row is logged and ends the reading; the rows before it are kept.</summary>
    public void ReadAll(byte[] bytes, Action<T> store)
    {
        try
        {
            for (var pos = 0; pos < bytes.Length;)
            {
                var row = new T();
                Read(row, bytes, ref pos);
                // A row is stored only once it is complete. An exception from store ends the
                // reading as well.
                store(row);
            }
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }

    /// <summary>Writes a row. Optional fields with their initial value are left out.</summary>
    public void Write(T row, Stream target)
    {
        // A new T supplies the initial values, the same ones a reader's new row has for fields
        // left out.
        var fresh = new T();
        var mask = new byte[maskLength];
        // The values are buffered because the mask precedes them but is known only after the last
        // comparison. If a value fails to encode, nothing has reached the target yet.
        var body = new BinaryWriter(new MemoryStream());
        foreach (var field in _requiredFields)
            WriteValue(body, field.GetValue(row));
        for (var bit = 0; bit < _optionalFields.Length; bit++)
        {
            if (_optionalFields[bit] is not { } field)
                continue;
            var value = field.GetValue(row);
            if (AreEqual(value, field.GetValue(fresh)))
                continue;
            // Bit 10, for example, sets value 4 in mask[1], which is where BitMask.IsMasked(10)
            // looks.
            mask[bit / 8] |= (byte)(1 << bit % 8);
            WriteValue(body, value);
        }
        target.Write(mask);
        target.Write(((MemoryStream)body.BaseStream).ToArray());
    }

    private static FieldInfo?[] FieldsByBit(int bits)
    {
        var fields = new FieldInfo?[bits];
        // A bit number must be below 8 times the mask length, otherwise this throws while the
        // reader is constructed.
        foreach (var field in typeof(T).GetFields(Members))
            if (field.GetCustomAttribute<BitAttribute>() is { } bit)
                fields[bit.Bit] = field;
        return fields;
    }

    /// <summary>
    /// Arrays are compared by content, since Equals would only compare references and every filled
    /// array would count as changed.
    /// </summary>
    private static bool AreEqual(object? a, object? b) => a switch
    {
        int[] numbers => b is int[] others && numbers.AsSpan().SequenceEqual(others),
        string[] texts => b is string[] others && texts.AsSpan().SequenceEqual(others),
        _ => Equals(a, b),
    };

    private static object? ReadValue(Type type, byte[] bytes, ref int pos)
    {
        if (type == typeof(int))
            return ConfigSerializer.UnmarshalInt(bytes, ref pos);
        if (type == typeof(string))
            return ConfigSerializer.UnmarshalString(bytes, ref pos);
        if (type == typeof(float))
            return ConfigSerializer.UnmarshalFloat(bytes, ref pos);
        if (type == typeof(Vector3))
            return ConfigSerializer.UnmarshalVector3(bytes, ref pos);
        if (type == typeof(int[]))
            return ConfigSerializer.UnmarshalIntArray(bytes, ref pos);
        return type == typeof(string[])
            ? ConfigSerializer.UnmarshalStringArray(bytes, ref pos)
            : throw new NotSupportedException($"a masked field cannot be {type}");
    }

    private static void WriteValue(BinaryWriter target, object? value)
    {
        switch (value)
        {
            case int number:
                target.Write(number);
                break;
            case float number:
                target.Write(number);
                break;
            case string text:
                var bytes = ConfigSerializer.UTF8NoBOM.GetBytes(text);
                // The length counts bytes, not characters. More than 65535 throws instead of
                // wrapping round and shifting all later values.
                target.Write(checked((ushort)bytes.Length));
                target.Write(bytes);
                break;
            case Vector3 vector:
                target.Write(vector.X);
                target.Write(vector.Y);
                target.Write(vector.Z);
                break;
            case Array list:
                target.Write(checked((byte)list.Length));
                foreach (var item in list)
                    WriteValue(target, item);
                break;
            default:
                // A null array becomes a count of 0, which ReadValue turns back into null.
                target.Write((byte)0);
                break;
        }
    }
}
