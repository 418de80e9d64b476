/*
 * Decides whether each experience or stamina alert is scheduled, and records the decision in the
 * settings. SetAllExpAlertPush passes the rows to SetExpAlertPush, which works out delay and text,
 * consults IfCanPush, calls the store SDK and stores the outcome with SavePushInfo. On the next
 * round SavePushInfoCount compares the stored time and delay with the clock to detect a delivery,
 * so it has to run before SavePushInfo overwrites that record. The resulting count feeds the daily
 * limit in IfCanPush.
 */
using System.Globalization;

namespace Dawnmere.Game;

// Notifications about the experience from meditation. Their number per day is limited and stored in the settings.
public sealed partial class LocalPushManager
{
    private const int DefaultMaxMinutes = 720, DefaultDelay = 36000, NearlyFullSeconds = 300, TenThousand = 10000;

    /// <summary>Stored state of a notification: when it was scheduled, how many came that day, and its delay in seconds.</summary>
    private readonly record struct NotificationState(DateTime Time, int Count, int Seconds, bool WasRefused)
    {
        /// <summary>
        /// A record reads time|count|delay|flag. An empty or unparsable time gives null, a missing
        /// count 0 and a missing delay 36000. Records written by SavePushInfoCount have no flag,
        /// which reads as not refused.
        /// </summary>
        public static NotificationState? Of(string key) => SettingsStore.GetString(key).Split('|') is [var time, ..] parts &&
            DateTime.TryParseExact(time, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var at)
                ? new NotificationState(at, Number(parts, 1, 0), Number(parts, 2, DefaultDelay), parts.Length > 3 && parts[3] == "0")
                : null;

        private static int Number(string[] parts, int index, int fallback) =>
            index < parts.Length ? LibExt.SafeToInt32(parts[index], fallback) : fallback;
    }

    public void SetAllExpAlertPush()
    {
        OBDebug.Log("SetAllExpAlertPush _hasEntergame=" + PlatSDKMgr._hasEntergame);
        if (!PlatSDKMgr._hasEntergame)
            return;
        OBDebug.Log("设置离线经验推送 _jingyan count=" + Alerts.Count);
        foreach (var (key, item) in Alerts)
            SetExpAlertPush(key, item, DefaultMaxMinutes);
    }

    /// <param name="maxTime">Maximum minutes of collecting experience, if the row does not contain them.</param>
    public void SetExpAlertPush(string key, PushItem item, int maxTime)
    {
        var lead = item.time[0];
        var cap = item.time.Count > 1 ? item.time[1] : maxTime;
        var rate = Global.GetMingXiangExpr(out _, out _);
        // With a rate of 0 the stored record stays untouched, whereas a refusal further down
        // overwrites it.
        if (rate == 0)
            return;
        var meditated = Global.Data.MeditateSecs1 + Global.Data.MeditateSecs2;
        var full = cap * 60;
        var delay = lead;
        var isDue = true;
        var text = "";
        switch (item.type)
        {
            case PushItem.ExpRate or PushItem.ExpTotal:
                if (meditated >= full - NearlyFullSeconds) OBDebug.Log("离经验积累满额不足5分钟,不做推送提醒");
                // With a cap of 720 minutes, full is 43200 seconds: nothing is due from 42900 on,
                // nor when the lead would run past full.
                isDue = meditated < full - NearlyFullSeconds && meditated + lead <= full;
                text = StringUtil.substitute(item.content, item.type == PushItem.ExpRate ? rate : Amount(rate * ((meditated + lead) / 60)));
                break;
            case PushItem.ExpFull:
                if (meditated >= lead) OBDebug.Log("积累经验已满");
                isDue = meditated < lead;
                text = lead > full ? item.content : StringUtil.substitute(item.content, Amount(rate * cap));
                // Counts from now to the larger of lead and full: a lead of 18000, a full of 43200
                // and 3600 meditated seconds give 39600.
                delay = Math.Max(lead, full) - meditated;
                break;
        }
        if (item.type != PushItem.Stamina && !(isDue && IfCanPush(key, delay, item)))
        {
            SavePushInfo(key, delay, 0);
            return;
        }
        OBDebug.Log("content=" + text);
        var time = Clock().AddSeconds(delay);
        StoreSdk.Call("SetCallUserBackPush", key, item.title, text, time.Year, time.Month, time.Day, time.Hour, time.Minute, time.Second);
        SavePushInfo(key, delay, 1);
    }

    /// <summary>Whether the notification would arrive within its allowed hours and daily limit.</summary>
    public bool IfCanPush(string key, int leftsecond, PushItem item)
    {
        var now = Clock();
        if (item.timeInterval.Split('_') is [var from, var until])
        {
            // The window is taken on the day of arrival: at 20:00 a delay of 43200 seconds is
            // tested as 8:00 tomorrow, which "8:00_22:00" still admits because both ends count.
            var time = now.AddSeconds(leftsecond);
            if (time < GetTime(time, from) || time > GetTime(time, until))
            {
                OBDebug.Log("不在推送时间段,取消推送 pushtime=" + Text(time));
                return false;
            }
        }
        // The limit applies to the day of scheduling, not of arrival. With overCount 2, a stored
        // count of 0 or 1 passes and 2 is refused.
        if (NotificationState.Of(key) is not { } past || past.Time.Date != now.Date || past.Count < item.overCount)
            return true;
        OBDebug.Log("推送次数超过上限,取消推送");
        return false;
    }

    public void SavePushInfo(string key, int leftsecond, int canpush)
    {
        var now = Clock();
        // Scheduling keeps today's count without raising it; a record from another day starts
        // again at 0.
        var today = NotificationState.Of(key) is { } past && past.Time.Date == now.Date ? past.Count : 0;
        StoreState(key, $"{Text(now)}|{today}|{leftsecond}|{canpush}");
    }

    /// <summary>Counts a notification that has been delivered since it was scheduled. Call it before cancelling it.</summary>
    public void SavePushInfoCount(string key)
    {
        if (NotificationState.Of(key) is not { } past || !Alerts.TryGetValue(key, out var item))
            return;
        if (past.WasRefused)
        {
            OBDebug.Log("上次没有推送,不进行记录");
            return;
        }
        var now = Clock();
        // Delivery is inferred from elapsed time: scheduled at 10:00 with a delay of 3600, a check
        // at 11:30 the same day finds 5400 seconds passed and adds one.
        if (past.Time.Date != now.Date)
            StoreState(key, $"{Text(now)}|0|{past.Seconds}");
        else if (past.Count >= item.overCount)
            OBDebug.Log("pushcount max key=" + key);
        else if ((now - past.Time).TotalSeconds > past.Seconds)
            StoreState(key, $"{Text(past.Time)}|{past.Count + 1}|{past.Seconds}");
    }

    /// <summary>
    /// The division drops the remainder: 25999 becomes 2 with the suffix, while 9999 is written out
    /// in full.
    /// </summary>
    private static string Amount(long value) =>
        value >= TenThousand ? value / TenThousand + Global.GetLang("万") : value.ToString(CultureInfo.InvariantCulture);

    private static void StoreState(string key, string record)
    {
        OBDebug.Log($"SetString key={key} data={record}");
        SettingsStore.SetString(key, record);
    }
}
