using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A barrier. It blocks the way while it is shown.</summary>
public class GGuangMuData
{
    public int ID { get; set; }

    /// <summary>1 while the barrier is shown.</summary>
    public int Show { get; set; }

    /// <summary>Path of its object in the scenery, separated by "/".</summary>
    public string Path { get; set; } = "";

    public Vector3 Pos { get; set; }

    /// <summary>Start and end of the blocked line, in cells.</summary>
    public Point[] ZuDangs { get; set; } = [];

    public string Description { get; set; } = "";
    public string? Animation { get; set; }

    /// <summary>Original values of the blocked cells. The key has x in its high half and y in its low half.</summary>
    public Dictionary<long, byte> OldObsValue { get; } = [];

    /// <summary>Saves the original value of a cell, and returns the new one.</summary>
    public byte SetValue(int x, int y, byte value, byte oldValue)
    {
        OldObsValue.TryAdd(Key(x, y), oldValue);
        return value;
    }

    public byte ResetValue(int x, int y, byte value) => OldObsValue.GetValueOrDefault(Key(x, y), value);

    private static long Key(int x, int y) => ((long)x << 32) + y;
}
