namespace Dawnmere.Game;

/// <summary>Base class for rows that unlock at a player level and a server age.</summary>
public abstract class UnlockableRow : XmlRow
{
    private int[]? _level;

    /// <summary>Required rebirths and level.</summary>
    public int[] LvArr => _level ??= Requirement.Level.Split(',') is { Length: 2 } parts
        ? Array.ConvertAll(parts, ConvertExt.SafeConvertToInt32)
        : [0, 0];

    public bool IsShown => Global.CompareRoleLevel(LvArr[0], LvArr[1], -1) && Global.GetKaiFuDay() >= Requirement.Day - 1;

    /// <summary>The cells with the required level and the required server age in days.</summary>
    protected abstract (string Level, int Day) Requirement { get; }
}

/// <summary>Base class for filters within an item category: by occupation, by stars or by grade.</summary>
public abstract class FilterOptionRow : UnlockableRow
{
    public const int OccupationFilter = 1, StarFilter = 2, GradeFilter = 3;

    /// <summary>The item category, the kind of filter, the value it matches, and whether it is on by default.</summary>
    public abstract (int PickUp, int Type, int CanShu, bool IsMoRen) Option { get; }

    public bool IsMoRen => Option.IsMoRen;

    /// <summary>Parses the first two numbers of a cell. Returns null if there are fewer.</summary>
    protected static int[]? ParsePair(string cell) =>
        cell.Split(',') is [var first, var second, ..] ? [LibExt.SafeToInt32(first, 0), LibExt.SafeToInt32(second, 0)] : null;
}
