namespace Dawnmere.Game;

/// <summary>The values of the row that is being read from a delta-coded table. They stay from row to row until a record changes them.</summary>
public sealed class TrdGoodVOPairs
{
    public const int MAX_PAIR = 110;

    internal readonly int[] Numbers = new int[MAX_PAIR];
    internal readonly string[] Texts = [.. Enumerable.Repeat("", MAX_PAIR)];
}
