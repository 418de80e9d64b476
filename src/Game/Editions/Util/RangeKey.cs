using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>
/// A range of numbers as the key of a sorted map. Ranges that overlap compare as equal, so a range of one number finds
/// the range it lies in.
/// </summary>
public class RangeKey(short left, short right) : IComparable<RangeKey>, IEqualityComparer<RangeKey>
{
    public short Left = left;
    public short Right = right;

    public int CompareTo(RangeKey? other)
    {
        if (other == null || Left > other.Right) return 1;
        return Right < other.Left ? -1 : 0;
    }

    public bool Equals(RangeKey? x, RangeKey? y) =>
        x == null || y == null ? x == y : x.Right >= y.Left && x.Left <= y.Right;

    /// <summary>Tells every key from every other: ranges cannot be hashed so that those which overlap agree.</summary>
    public int GetHashCode(RangeKey key) => RuntimeHelpers.GetHashCode(key);
}
