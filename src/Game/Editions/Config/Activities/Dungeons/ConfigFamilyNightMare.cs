namespace Dawnmere.Game;

/// <summary>State of the guild's nightmare event while it is active.</summary>
public sealed class ConfigFamilyNightMare : Configbase<ConfigFamilyNightMare>
{
    private static readonly Table<IncubusSkVo> Nightmares = new();
    private static readonly Table<InspireVo> Levels = new();

    // Set by scripts.
    public bool IsStartNightSpace;
    public int StartState;
    public DateTime TimeLeft = Global.GetCorrectDateTime();

    public IncubusSkVo? IncubusSkVo => Nightmares.Rows.FirstOrDefault();

    /// <summary>Inspiration levels by their position, starting at 1.</summary>
    public Dictionary<int, InspireVo> DicInspireVo =>
        Levels.Rows.Index().ToDictionary(static level => level.Index + 1, static level => level.Item);

    public int GetInspireLevelMax() => Levels.Rows.Count;

    public InspireVo? GetInspire(int iLevel) => Levels.Rows.ElementAtOrDefault(iLevel - 1);

    public int GetBuffGoodsID(int iLevel) => GetInspire(iLevel)?.Inspire ?? 0;

    /// <summary>End of the event.</summary>
    public DateTime TimeRight => IncubusSkVo is { } row ? TimeLeft.AddSeconds(row.StartTime + row.ActivityTime) : TimeLeft;
}
