namespace ZaVidaRideva.GameEngine.Logic;

// Events whose time depends on a date of the server: its opening, its merge or a festival.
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

    public static DateTime GetServerMergeHuodongTimeDateTime(int day, int hour, int minu, int sec) =>
        AddOffset(GetServerMergeTime(), day, hour, minu, sec);

    public static bool IsInHefuActivity() =>
        IsNowWithin(GetServerMergeTime(), TimeSpan.FromDays(ConfigHeFuHuoDongInFo.Instance.GetHeFuActivityLongDay()));

    /// <summary>Whether the event runs. It ends with the last second of this day after the merge.</summary>
    public static bool IsInHefuActivity(int day) => IsNowWithin(GetServerMergeTime(), new TimeSpan(day, 23, 59, 59));

    /// <summary>Returns the character's date, or the last known one while he has none.</summary>
    private static DateTime UpdateIfKnown(ref DateTime known, string? date, string time) =>
        string.IsNullOrEmpty(date) ? known : known = ParseServerDate(date, time);

    private static DateTime ReadDate(string? date) => string.IsNullOrEmpty(date) ? NoDate : ParseServerDate(date, Midnight);

    private static bool IsUnset(int day, int hour, int minu, int sec) => day == -1 || hour == -1 || minu == -1 || sec == -1;

    private static DateTime AddOffset(DateTime start, int day, int hour, int minu, int sec) =>
        IsUnset(day, hour, minu, sec) ? NoDate : start + new TimeSpan(day, hour, minu, sec);

    private static bool IsNowWithin(DateTime start, TimeSpan length) =>
        GetCorrectDateTime() is var now && start <= now && now <= start + length;
}
