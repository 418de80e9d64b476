namespace Dawnmere.Game;

/// <summary>A row that shows from a level of the leader and a day of the server on.</summary>
public abstract class GatedRow : XmlRow
{
    private int[]? _level;

    /// <summary>Rebirths and level.</summary>
    public int[] LvArr => _level ??= Gate.Level.Split(',') is { Length: 2 } parts ? Array.ConvertAll(parts, ConvertExt.SafeConvertToInt32) : [0, 0];

    public bool IsShown => Global.CompareRoleLevel(LvArr[0], LvArr[1], -1) && Global.GetKaiFuDay() >= Gate.Day - 1;

    /// <summary>The cells that hold the two.</summary>
    protected abstract (string Level, int Day) Gate { get; }
}

/// <summary>A filter under a category of goods: by occupation, star or grade.</summary>
public abstract class FilterOptionRow : GatedRow
{
    public const int ByOccupation = 1, ByStar = 2, ByGrade = 3;

    /// <summary>The category it stands under, what it looks at, the value it wants there, and whether it is on at the start.</summary>
    public abstract (int PickUp, int Type, int CanShu, bool IsMoRen) Option { get; }

    public bool IsMoRen => Option.IsMoRen;

    /// <summary>The first two numbers of a cell, or null when it has fewer.</summary>
    protected static int[]? PairOf(string cell) =>
        cell.Split(',') is [var first, var second, ..] ? [LibExt.SafeToInt32(first, 0), LibExt.SafeToInt32(second, 0)] : null;
}
