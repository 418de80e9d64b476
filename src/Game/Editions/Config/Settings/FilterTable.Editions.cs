namespace Dawnmere.Game;

public abstract partial class FilterTable<T, TRow>
{
    public List<TRow> GetStarCount(List<TRow> options) => [.. options.Where(static row => row.Option.Type == FilterOptionRow.StarFilter)];

    /// <summary>Returns the filter groups for the window: all occupations, then each grade with all numbers of stars.</summary>
    public List<List<TRow>> GetOccEquipShowList(int PickUp)
    {
        var shown = GetShowItemList(PickUp);
        var stars = GetStarCount(shown);
        return
        [
            [.. shown.Where(static row => row.Option.Type == FilterOptionRow.OccupationFilter)],
            .. shown.Where(static row => row.Option.Type == FilterOptionRow.GradeFilter).Select(grade => (List<TRow>)[grade, .. stars]),
        ];
    }
}
