namespace ZaVidaRideva.GameEngine.Logic;

// Dates of the server: its opening and its merge.
public static partial class Global
{
    private const string Midnight = "00:00:00";
    private const string OpeningTimeOfDay = "01:01:01";

    /// <summary>Means that there is no date.</summary>
    internal static readonly DateTime NoDate = new(2000, 1, 1);

    public static DateTime _ServerStartTime = NoDate, _ServerMergeTime = NoDate, _JieriTime = NoDate, _YueduDazhunpanTime = NoDate;

    public static int[]? HuodongIconEffectNeedRoleLevel;

    // For scripts
    public static int WangDuKaiFuDay = -1;
    public static int[]? IconsMinLevel;

    public static DateTime GetServerStartTime() => UpdateIfKnown(ref _ServerStartTime, Data.roleData?.KaiFuStartDay, OpeningTimeOfDay);

    public static DateTime GetServerKaiFuStartTimes() => UpdateIfKnown(ref _ServerStartTime, Data.roleData?.KaiFuStartDay, Midnight);

    /// <summary>Days since the server was opened, with a fraction.</summary>
    public static double GetKaiFuDay() => (GetCorrectDateTime() - GetServerStartTime()).TotalDays;

    /// <summary>Returns <see cref="NoDate"/> if the server was never merged, so that the date of the last server does not stay.</summary>
    public static DateTime GetServerMergeTime() =>
        _ServerMergeTime = Data.roleData == null ? _ServerMergeTime : ReadDate(Data.roleData.HefuStartDay);

    /// <summary>Returns the character's date, or the last known one while he has none.</summary>
    private static DateTime UpdateIfKnown(ref DateTime known, string? date, string time) =>
        string.IsNullOrEmpty(date) ? known : known = ParseServerDate(date, time);

    private static DateTime ReadDate(string? date) => string.IsNullOrEmpty(date) ? NoDate : ParseServerDate(date, Midnight);
}
