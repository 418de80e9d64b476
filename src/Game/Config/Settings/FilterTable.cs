using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>Filters grouped by the category of goods that they stand under.</summary>
public abstract class FilterTable<T, TRow> : ListTable<T, TRow>
    where T : FilterTable<T, TRow>, new()
    where TRow : FilterOptionRow, new()
{
    protected Dictionary<int, List<TRow>> RowsByCategory => Table.ListsBy(static row => row.Option.PickUp);

    /// <summary>Those of a category that the leader may see now.</summary>
    public List<TRow> GetShowItemList(int PickUp) =>
        [.. (FindCategory(PickUp, $"Get{typeof(TRow).Name}DataById") ?? []).Where(static row => row.IsShown)];

    public List<TRow> GetStarCount(List<TRow> options) => [.. options.Where(static row => row.Option.Type == FilterOptionRow.ByStar)];

    /// <summary>The groups of the panel: all occupations, then each grade with every star.</summary>
    public List<List<TRow>> GetOccEquipShowList(int PickUp)
    {
        var shown = GetShowItemList(PickUp);
        var stars = GetStarCount(shown);
        return
        [
            [.. shown.Where(static row => row.Option.Type == FilterOptionRow.ByOccupation)],
            .. shown.Where(static row => row.Option.Type == FilterOptionRow.ByGrade).Select(grade => (List<TRow>)[grade, .. stars]),
        ];
    }

    protected List<TRow>? FindCategory(int PickUp, [CallerMemberName] string lookup = "")
    {
        if (RowsByCategory.TryGetValue(PickUp, out var category))
            return category;
        OBDebug.LogError(lookup + "() 有误! PickUp " + PickUp);
        return null;
    }
}
