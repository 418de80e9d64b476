using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>A range of numbers as the key of a sorted dictionary. Overlapping ranges compare as equal, so a range of one number finds the
/// range that contains it.</summary>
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

    /// <summary>Compares by reference, because no hash code can be equal for all overlapping ranges.</summary>
    public int GetHashCode(RangeKey key) => RuntimeHelpers.GetHashCode(key);
}
