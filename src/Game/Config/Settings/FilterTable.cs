using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>Base class for filters that are grouped by item category.</summary>
public abstract partial class FilterTable<T, TRow> : ListTable<T, TRow>
    where T : FilterTable<T, TRow>, new()
    where TRow : FilterOptionRow, new()
{
    protected Dictionary<int, List<TRow>> RowsByCategory => Table.GroupBy(static row => row.Option.PickUp);

    /// <summary>Returns the filters of a category that are unlocked for the player.</summary>
    public List<TRow> GetShowItemList(int PickUp) =>
        [.. (FindCategory(PickUp, $"Get{typeof(TRow).Name}DataById") ?? []).Where(static row => row.IsShown)];

    protected List<TRow>? FindCategory(int PickUp, [CallerMemberName] string lookup = "")
    {
        if (RowsByCategory.TryGetValue(PickUp, out var category))
            return category;
        OBDebug.LogError(lookup + "() 有误! PickUp " + PickUp);
        return null;
    }
}
