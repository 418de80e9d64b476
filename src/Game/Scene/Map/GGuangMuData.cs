using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A curtain of light: while it is shown nobody walks through.</summary>
public class GGuangMuData
{
    public int ID { get; set; }

    /// <summary>1 while it is shown.</summary>
    public int Show { get; set; }

    /// <summary>Its object in the scenery, names parted by "/".</summary>
    public string Path { get; set; } = "";

    public Vector3 Pos { get; set; }

    /// <summary>The corners of the line it bars, in cells.</summary>
    public Point[] ZuDangs { get; set; } = [];

    public string Description { get; set; } = "";
    public string? Animation { get; set; }

    /// <summary>What the barred cells held before, by x in the high and y in the low half.</summary>
    public Dictionary<long, byte> OldObsValue { get; } = [];

    /// <summary>Remembers what a cell held first, and gives what it holds now.</summary>
    public byte SetValue(int x, int y, byte value, byte oldValue)
    {
        OldObsValue.TryAdd(Key(x, y), oldValue);
        return value;
    }

    public byte ResetValue(int x, int y, byte value) => OldObsValue.GetValueOrDefault(Key(x, y), value);

    private static long Key(int x, int y) => ((long)x << 32) + y;
}
