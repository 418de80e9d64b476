using System.Globalization;
using System.Text;

namespace Dawnmere.Game;

public static partial class UIHelper
{
    private const int Weekly = 7;

    /// <summary>Returns the weekday name; 0 is Sunday.</summary>
    public static string FormatDayOfWeek(int dayOfWeek) => dayOfWeek switch
    {
        0 => Global.GetLang("周日"),
        1 => Global.GetLang("周一"),
        2 => Global.GetLang("周二"),
        3 => Global.GetLang("周三"),
        4 => Global.GetLang("周四"),
        5 => Global.GetLang("周五"),
        6 => Global.GetLang("周六"),
        _ => "",
    };

    /// <summary>Formats the times when a monster appears. Weekly times are written as "day,time|day,time". <paramref name="row"/> is the
    /// number of times per line.</summary>
    public static string FormatBirthTimes(int birthType, string? timePoints, int row)
    {
        if (string.IsNullOrEmpty(timePoints) || birthType != Weekly)
            return timePoints ?? "";
        var text = new StringBuilder();
        var count = 0;
        foreach (var entry in timePoints.Split('|'))
        {
            if (entry.Split(',') is [var day, var time])
                text.Append(FormatDayOfWeek(ConvertExt.SafeConvertToInt32(day) % 7)).Append(' ').Append(time).Append(" |");
            if (row != 0 && ++count % row == 0)
                text.Append("\r\n");
        }
        return text.ToString().TrimEnd('|');
    }

    public static string FormatDate(DateTime date) => date.ToString("MM/dd", CultureInfo.InvariantCulture);

    public static string FormatDateLong(DateTime date) => date.ToString("yyyy/MM/dd", CultureInfo.InvariantCulture);
}
