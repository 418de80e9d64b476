namespace Dawnmere.Game;

/// <summary>Finds the previous and next step of an upgrade path with ten stars per level. Of equal steps the first row counts.</summary>
/// <param name="getStep">Returns level and star of a row.</param>
internal sealed class UpgradePath<T>(Func<T, (int Level, int Star)> getStep) where T : class
{
    public const int FullStar = 10;

    public T? Previous(IEnumerable<T> rows, T? row) =>
        row == null ? null : rows.Where(other => getStep(other).CompareTo(getStep(row)) < 0).MaxBy(getStep);

    public T? Next(IEnumerable<T> rows, T? row) =>
        row == null ? null : rows.Where(other => getStep(other).CompareTo(getStep(row)) > 0).MinBy(getStep);

    /// <summary>Returns the full-star step of the next level, or null.</summary>
    public T? NextWithFullStar(IEnumerable<T> rows, T? row) =>
        row == null ? null : rows.Where(other => getStep(other).Level > getStep(row).Level && getStep(other).Star == FullStar)
            .MinBy(getStep);
}
