using System.Buffers.Binary;
using System.Globalization;
using System.Text;

namespace Dawnmere.Game;

/// <summary>Encodes and decodes delta-encoded tables. A row is a list of entries: a tag, the column number, and the value if the tag
/// requires one.</summary>
public static class VOBinOperator
{
    internal const byte EndOfRow = 0x20;

    private const byte Unchanged = 0xF0, Zero = 0x00, MinusOne = 0xFF, Number = 0x01, EmptyText = 0x10, Text = 0x11;
    private const char packc = (char)25;

    /// <summary>Returns the rows of a delta-encoded table, or null if the file is missing.</summary>
    public static List<DeltaRow>? Load(string file, Func<DeltaRow> make) =>
        XmlTable.FindAsset(XmlManager.GetOnlyFileName(file) + "Bin", Consts.GAME_RES_NAME_VO) is { } asset ? Read(asset.Bytes, make) : null;

    /// <summary>Decodes all rows. A damaged entry ends the decoding, because the position of the next one is unknown; the rows before it
    /// are kept.</summary>
    public static List<DeltaRow> Read(byte[] bytes, Func<DeltaRow> make)
    {
        var rows = new List<DeltaRow>();
        var slots = new TrdGoodVOPairs();
        var at = 0;
        try
        {
            while (at < bytes.Length)
            {
                if (bytes[at] != EndOfRow)
                {
                    ReadMember(slots, bytes, ref at);
                    continue;
                }
                var row = make();
                row.CopyFrom(slots);
                rows.Add(row);
                at++;
            }
        }
        catch (Exception error)
        {
            OBDebug.LogError("ERROR", $"{make().GetType().Name}: the record at byte {at} is damaged: {error.Message}");
        }
        return rows;
    }

    /// <summary>Appends one entry. The type of the value determines its tag.</summary>
    public static void VOMemberToBinLst(List<byte> bytes, int index, object? previous, object current)
    {
        if (current is int number)
        {
            VOMemberToBinLst(bytes, index, true, previous is int before && before == number, number, "");
            return;
        }
        var text = Convert.ToString(current, CultureInfo.InvariantCulture) ?? "";
        VOMemberToBinLst(bytes, index, false, previous != null
            && Convert.ToString(previous, CultureInfo.InvariantCulture) == text, 0, text);
    }

    public static void VOMemberToBinLst(List<byte> bytes, int index, bool isInt, bool isSameWithPre, int nValue, string sValue)
    {
        var tag = isSameWithPre ? Unchanged
            : !isInt ? sValue.Length == 0 ? EmptyText : Text
            : nValue switch { 0 => Zero, -1 => MinusOne, _ => Number };
        bytes.Add(tag);
        bytes.Add((byte)index);
        if (tag == Number)
        {
            Span<byte> value = stackalloc byte[4];
            BinaryPrimitives.WriteInt32BigEndian(value, nValue);
            bytes.AddRange(value);
        }
        else if (tag == Text)
        {
            var value = Encoding.UTF8.GetBytes(sValue);
            bytes.AddRange([(byte)(value.Length >> 16), (byte)(value.Length >> 8), (byte)value.Length]);
            bytes.AddRange(value);
        }
    }

    /// <summary>Encodes all rows in order.</summary>
    public static byte[] Write(IEnumerable<DeltaRow> rows)
    {
        var bytes = new List<byte>();
        DeltaRow? previous = null;
        foreach (var row in rows)
        {
            bytes.AddRange(row.ToByteLst(previous, row));
            previous = row;
        }
        return [.. bytes];
    }

    /// <summary>Packs an array into a text: its length, then index and value of every element that is not 0.</summary>
    public static string PackArray(double[]? values)
    {
        if (values is not { Length: > 0 })
            return "";
        var text = new StringBuilder().Append((char)values.Length);
        for (var i = 0; i < values.Length; i++)
            if (values[i] != 0)
                text.Append(packc).Append((char)(i + 26)).Append(packc).Append(values[i].ToString("R", CultureInfo.InvariantCulture));
        return text.ToString();
    }

    public static double[] UnPackArrayDouble(string? text)
    {
        if (string.IsNullOrEmpty(text))
        {
            OBDebug.LogError("UnPackArrayDouble Error! Owesome Error!");
            return [];
        }
        // The length comes first. It is a character, too, and may equal the separator.
        var values = new double[text[0]];
        var parts = text[1..].Split(packc);
        for (var i = 1; i + 1 < parts.Length; i += 2)
            if (parts[i].Length > 0 && parts[i][0] - 26 is >= 0 and var index && index < values.Length)
                values[index] = ConvertExt.SafeConvertToDouble(parts[i + 1]);
        return values;
    }

    private static void ReadMember(TrdGoodVOPairs slots, byte[] bytes, ref int at)
    {
        var index = bytes[at + 1];
        switch (bytes[at])
        {
            case Unchanged:
                break;
            case Zero:
                slots.Numbers[index] = 0;
                break;
            case MinusOne:
                slots.Numbers[index] = -1;
                break;
            case Number:
                slots.Numbers[index] = BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(at + 2, 4));
                at += 4;
                break;
            case EmptyText:
                slots.Texts[index] = "";
                break;
            case Text:
                var length = bytes[at + 2] << 16 | bytes[at + 3] << 8 | bytes[at + 4];
                slots.Texts[index] = Encoding.UTF8.GetString(bytes, at + 5, length);
                at += 3 + length;
                break;
            default:
                throw new FormatException($"unknown tag {bytes[at]}");
        }
        at += 2;
    }
}
