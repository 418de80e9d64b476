/*
 * Sorts entries by OnlineState from high to low, nulls first.
 */
namespace Server.Data;

public partial class FriendData : IComparable<FriendData>
{
    /// <summary>
    /// With states 1 and 0, 0.CompareTo(1) is negative, so the entry with 1 comes first.
    /// </summary>
    public int CompareTo(FriendData? other) => other == null ? 1 : other.OnlineState.CompareTo(OnlineState);
}
