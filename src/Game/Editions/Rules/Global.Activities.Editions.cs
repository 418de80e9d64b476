namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static string GetHuodongTimeStr(int day, int hour, int minu, int sec, bool isDays) =>
        IsUnset(day, hour, minu, sec)
            ? "-1" : GetHuodongTimeDateTime(day, hour, minu, sec).ToString(isDays ? "MM-dd HH:mm" : "yyyy-MM-dd HH:mm:ss");

    public static DateTime GetHuodongTimeDateTime(int day, int hour, int minu, int sec) =>
        AddOffset(GetServerStartTime().Date, day, hour, minu, sec);

    public static DateTime GetServerMergeHuodongTimeDateTime(int day, int hour, int minu, int sec) =>
        AddOffset(GetServerMergeTime(), day, hour, minu, sec);

    public static string GetServerMergeHuodongTimeStr(int day, int hour, int minu, int sec) =>
        IsUnset(day, hour, minu, sec) ? "-1" : GetServerMergeHuodongTimeDateTime(day, hour, minu, sec).ToString("yyyy-MM-dd HH:mm:ss");

    public static bool IsInHefuActivity() =>
        IsNowWithin(GetServerMergeTime(), TimeSpan.FromDays(ConfigHeFuHuoDongInFo.Instance.GetHeFuActivityLongDay()));

    /// <summary>Whether the event runs. It ends with the last second of this day after the merge.</summary>
    public static bool IsInHefuActivity(int day) => IsNowWithin(GetServerMergeTime(), new TimeSpan(day, 23, 59, 59));

    public static DateTime GetCYStartTime() => ReadDate(Data.roleData?.CYActivityTime);

    public static DateTime GetHYStartTime() => ReadDate(Data.roleData?.HYSActStartDay);

    public static DateTime GetSerVerMergeCYTimeDataTime(int day, int hour, int minu, int sec) =>
        AddOffset(GetCYStartTime(), day, hour, minu, sec);

    public static DateTime GetSerVerMergeHYTimeDataTime(int day, int hour, int minu, int sec) =>
        AddOffset(GetHYStartTime(), day, hour, minu, sec);

    public static DateTime GetJieriTime() => UpdateIfKnown(ref _JieriTime, Data.roleData?.JieriStartDay, Midnight);

    public static int GetJieriDaysNum() => Data.roleData?.JieriDaysNum ?? 0;

    public static DateTime GetJieriTimeDateTime(int day, int hour, int minu, int sec) => AddOffset(GetJieriTime(), day, hour, minu, sec);

    public static bool IsInJieriActivity() => IsNowWithin(GetJieriTime(), TimeSpan.FromDays(GetJieriDaysNum()));

    public static DateTime GetYueduDazhunpanTime() =>
        UpdateIfKnown(ref _YueduDazhunpanTime, Data.roleData?.YueduDazhunpanStartDay, OpeningTimeOfDay);

    /// <summary>Whether activity icons are highlighted at this level.</summary>
    public static bool IsShowEffect(int level) =>
        (HuodongIconEffectNeedRoleLevel ??= ConfigSystemParam.GetSystemParamIntArrayByName("HuodongIconEffectNeedRoleLevel")
            ?? []).Contains(level);

    private static bool IsUnset(int day, int hour, int minu, int sec) => day == -1 || hour == -1 || minu == -1 || sec == -1;

    private static DateTime AddOffset(DateTime start, int day, int hour, int minu, int sec) =>
        IsUnset(day, hour, minu, sec) ? NoDate : start + new TimeSpan(day, hour, minu, sec);

    private static bool IsNowWithin(DateTime start, TimeSpan length) =>
        GetCorrectDateTime() is var now && start <= now && now <= start + length;
}
