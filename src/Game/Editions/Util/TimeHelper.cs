namespace Dawnmere.Game;

/// <summary>Rules about days and hours, by the server's time.</summary>
public static class TimeHelper
{
    /// <summary>Days from one weekday forward to another.</summary>
    public static int GetDayOfWeek(int today, int target) => (target - today + 7) % 7;

    /// <summary>Whole seconds until a moment given in ticks; negative when it has passed.</summary>
    public static int ParseBossRefreshTime(long ticks) =>
        (int)((ticks - TimeManager.GetCorrectDateTime().Ticks) / TimeSpan.TicksPerSecond);

    /// <summary>Whether the role asks for the first time today. Asking is remembered on the device.</summary>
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

    /// <summary>The same time of day on the Monday of the week, which ends with Sunday.</summary>
    public static DateTime GetMondayDateTime(DateTime time) =>
        time.AddDays(-GetDayOfWeek((int)DayOfWeek.Monday, (int)time.DayOfWeek));

    /// <summary>Reads "20:00:00-24:00:00" as a part of the given day.</summary>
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
