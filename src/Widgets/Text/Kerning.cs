using System.Buffers.Binary;
using SkiaSharp;

namespace Dawnmere.Widgets;

/// <summary>Kerning of a font: brings pairs such as "AV" closer together. Old fonts list the pairs, newer ones have them in the GPOS
/// table.</summary>
internal sealed class Kerning(SKTypeface typeface)
{
    private const uint PositioningTable = 'G' << 24 | 'P' << 16 | 'O' << 8 | 'S';
    private const uint KernFeature = 'k' << 24 | 'e' << 16 | 'r' << 8 | 'n';
    private const int PairLookup = 2, ExtensionLookup = 9;

    private readonly Dictionary<uint, float> _cache = [];
    private byte[] _table = [];
    private List<int>? _pairTables;

    /// <summary>Relative to the font size. Negative brings the letters closer.</summary>
    public float Between(ushort left, ushort right)
    {
        var pair = (uint)left << 16 | right;
        if (_cache.TryGetValue(pair, out var kern))
            return kern;
        var listed = typeface.GetKerningPairAdjustments([left, right]);
        var units = listed is { Length: > 0 } && listed[0] != 0 ? listed[0] : FindInTables(left, right);
        return _cache[pair] = (float)units / typeface.UnitsPerEm;
    }

    private int FindInTables(ushort left, ushort right)
    {
        try
        {
            foreach (var table in _pairTables ??= FindPairTables())
                if (FindInTable(table, left, right) is { } units)
                    return units;
        }
        catch (ArgumentOutOfRangeException)
        {
            // The font file is damaged. Its glyphs can still be used, without kerning.
            _pairTables = [];
        }
        return 0;
    }

    private List<int> FindPairTables()
    {
        var found = new List<int>();
        if (!typeface.TryGetTableData(PositioningTable, out _table) || _table.Length < 10)
            return found;
        var features = ReadUInt16(6);
        var lookups = ReadUInt16(8);
        var wanted = new SortedSet<int>();
        for (var i = 0; i < ReadUInt16(features); i++)
        {
            var record = features + 2 + i * 6;
            if (BinaryPrimitives.ReadUInt32BigEndian(_table.AsSpan(record)) != KernFeature)
                continue;
            var feature = features + ReadUInt16(record + 4);
            for (var j = 0; j < ReadUInt16(feature + 2); j++)
                wanted.Add(ReadUInt16(feature + 4 + j * 2));
        }
        foreach (var index in wanted)
        {
            var lookup = lookups + ReadUInt16(lookups + 2 + index * 2);
            for (var i = 0; i < ReadUInt16(lookup + 4); i++)
            {
                var kind = ReadUInt16(lookup);
                var table = lookup + ReadUInt16(lookup + 6 + i * 2);
                if (kind == ExtensionLookup)
                    (kind, table) = (ReadUInt16(table + 2), table + (int)BinaryPrimitives.ReadUInt32BigEndian(_table.AsSpan(table + 4)));
                if (kind == PairLookup)
                    found.Add(table);
            }
        }
        return found;
    }

    /// <summary>Looks a pair up in one table. Returns null if it is not there.</summary>
    private int? FindInTable(int table, ushort left, ushort right)
    {
        var coverageIndex = CoverageIndex(table + ReadUInt16(table + 2), left);
        if (coverageIndex < 0)
            return null;
        var first = ReadUInt16(table + 4);
        var second = ReadUInt16(table + 6);
        var size = BitOperations.PopCount((uint)first | (uint)second << 16) * 2;
        // The advance comes after the two placement values, if the table has these.
        var width = BitOperations.PopCount((uint)first & 3) * 2;
        if ((first & 4) == 0)
            return null;
        if (ReadUInt16(table) == 2)
        {
            var row = ClassOf(table + ReadUInt16(table + 8), left);
            var column = ClassOf(table + ReadUInt16(table + 10), right);
            return (short)ReadUInt16(table + 16 + (row * ReadUInt16(table + 14) + column) * size + width);
        }
        var pairs = table + ReadUInt16(table + 10 + coverageIndex * 2);
        for (var (low, high) = (0, ReadUInt16(pairs) - 1); low <= high;)
        {
            var middle = (low + high) / 2;
            var record = pairs + 2 + middle * (2 + size);
            if (ReadUInt16(record) == right)
                return (short)ReadUInt16(record + 2 + width);
            if (ReadUInt16(record) < right)
                low = middle + 1;
            else
                high = middle - 1;
        }
        return null;
    }

    /// <summary>Returns the index of a glyph in a coverage table, or -1.</summary>
    private int CoverageIndex(int table, ushort glyph)
    {
        if (ReadUInt16(table) == 1)
        {
            for (var i = 0; i < ReadUInt16(table + 2); i++)
                if (ReadUInt16(table + 4 + i * 2) == glyph)
                    return i;
            return -1;
        }
        for (var i = 0; i < ReadUInt16(table + 2); i++)
            if (table + 4 + i * 6 is var range && ReadUInt16(range) <= glyph && glyph <= ReadUInt16(range + 2))
                return ReadUInt16(range + 4) + glyph - ReadUInt16(range);
        return -1;
    }

    private int ClassOf(int table, ushort glyph)
    {
        if (ReadUInt16(table) == 1)
            return glyph - ReadUInt16(table + 2) is >= 0 and var place && place < ReadUInt16(table + 4)
                ? ReadUInt16(table + 6 + place * 2) : 0;
        for (var i = 0; i < ReadUInt16(table + 2); i++)
            if (table + 4 + i * 6 is var range && ReadUInt16(range) <= glyph && glyph <= ReadUInt16(range + 2))
                return ReadUInt16(range + 4);
        return 0;
    }

    private int ReadUInt16(int index) => BinaryPrimitives.ReadUInt16BigEndian(_table.AsSpan(index));
}
