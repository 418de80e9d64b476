namespace Dawnmere.Game;

/// <summary>The column values of the row that is being decoded. A value stays until a later row changes it.</summary>
public sealed class TrdGoodVOPairs
{
    public const int MAX_PAIR = 110;

    internal readonly int[] Numbers = new int[MAX_PAIR];
    internal readonly string[] Texts = [.. Enumerable.Repeat("", MAX_PAIR)];
}
