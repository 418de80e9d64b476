namespace Dawnmere.Game;

/// <summary>Date and time calculations with the server's time.</summary>
public static class TimeHelper
{
    /// <summary>Number of days from one weekday to the next occurrence of another.</summary>
    public static int GetDayOfWeek(int today, int target) => (target - today + 7) % 7;

    /// <summary>Returns the whole seconds until a time in ticks. Negative if it has passed.</summary>
    public static int ParseBossRefreshTime(long ticks) =>
        (int)((ticks - TimeManager.GetCorrectDateTime().Ticks) / TimeSpan.TicksPerSecond);

    /// <summary>Returns true on the first call for the character each day. The date is stored on the device.</summary>
    public static bool IsKuaTian()
    {
        var key = StrExt.Format("{0}+NowDayFlag", Global.Data.roleData?.RoleID ?? 0);
        var today = Global.GetOffsetDayNow2();
        if (SettingsStore.GetInt(key) == today)
            return false;
        SettingsStore.SetInt(key, today);
        SettingsStore.Save();
        return true;
    }

    /// <summary>Returns the same time of day on the Monday of that week. Weeks end with Sunday.</summary>
    public static DateTime GetMondayDateTime(DateTime time) =>
        time.AddDays(-GetDayOfWeek((int)DayOfWeek.Monday, (int)time.DayOfWeek));

    /// <summary>Parses "20:00:00-24:00:00" as a period on the given day.</summary>
    public static void GetStartTimeAndEndTime(DateTime day, string text, out DateTime start, out DateTime end)
    {
        var sides = text.Split('-');
        start = At(sides[0]);
        end = At(sides[1]);

        DateTime At(string side)
        {
            var parts = Array.ConvertAll(side.Split(':'), ConvertExt.SafeConvertToInt32);
            return day.Date.AddHours(parts[0]).AddMinutes(parts[1]).AddSeconds(parts[2]);
        }
    }
}
