/*
 * Loads the notification table and turns its rows into calls to the store SDK. SetAllPush is the
 * central step: until the table is read it starts OnLoadConfigAndSetPush, which fills Items and
 * Alerts through Read and then comes back to SetAllPush. That pass cancels what is pending, counts
 * delivered alerts, schedules the rows with fixed times and the boss reminders from Items, and
 * finally leaves experience and stamina to SetAllExpAlertPush, which works from Alerts.
 */
using System.Collections;
using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Schedules phone notifications for the time when the game is closed. On a desktop nothing is scheduled.</summary>
public sealed partial class LocalPushManager : Behaviour
{
    /// <summary>
    /// DateFormat is also the format of the stored alert records; after a change, old records no
    /// longer parse and their daily counts are lost.
    /// </summary>
    private const string FileName = "TuiSong.xml", DateFormat = "yyyy-MM-dd HH:mm:ss", NoEndDate = "2050-01-01 00:00:00";

    /// <summary>
    /// Holds alert rows too; SetAndroidPush passes over them because its switch has no case for
    /// their types.
    /// </summary>
    private static readonly List<PushItem> Items = [];

    /// <summary>Notifications about experience and stamina, by key.</summary>
    private static readonly Dictionary<string, PushItem> Alerts = [];

    private static LocalPushManager? _instance;

    /// <summary>
    /// SetAllPush and LoadConfigAndSetPush call each other depending on this flag. Read has to set
    /// it before the load returns to SetAllPush, or the load would start over.
    /// </summary>
    private bool _isRead;

    /// <summary>
    /// A replacement component starts with _isRead false, so it loads the table again even though
    /// the static collections still hold rows.
    /// </summary>
    public static LocalPushManager Instance
    {
        get
        {
            if (!_instance.Exists())
                _instance = new SceneObject(nameof(LocalPushManager))
                {
                    Layer = Layers.ByName("UI"),
                    SurvivesSceneChange = true
                }.AddComponent<LocalPushManager>();
            return _instance;
        }
    }

    /// <summary>The phone's local time.</summary>
    internal static Func<DateTime> Clock { get; set; } = static () => DateTime.Now;

    public void LoadConfigAndSetPush()
    {
        if (_isRead)
            SetAllPush();
        else
            StartTask(OnLoadConfigAndSetPush());
    }

    /// <summary>Cancels all notifications and schedules them again for the current state.</summary>
    public void SetAllPush()
    {
        if (!_isRead)
        {
            OBDebug.Log("SetAllPush-LoadConfigAndSetPush");
            LoadConfigAndSetPush();
            return;
        }
        OBDebug.Log("SetAllPush");
        // A failure while cancelling or setting fixed reminders is logged, and the experience
        // alerts are still scheduled afterwards.
        try
        {
            // Cancelling comes first because it would otherwise remove the new reminders too, and
            // the delivery count needs the old records before SetAllExpAlertPush replaces them.
            CleanNotification();
            SetAndroidPush();
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
        SetAllExpAlertPush();
    }

    public void CleanNotification()
    {
        OBDebug.Log("------------CleanNotification---------");
        StoreSdk.Call("CancelAllPush");
        foreach (var key in Alerts.Keys)
            SavePushInfoCount(key);
    }

    /// <summary>Schedules the notifications with a fixed time.</summary>
    public void SetAndroidPush()
    {
        var today = Clock().Date;
        foreach (var item in Items)
            switch (item.type)
            {
                case PushItem.Daily:
                    StoreSdk.Call("SetDailyPush", IdOf(item), item.title, item.content, item.time[0], item.time[1], 0, EndOf(item, 1));
                    break;
                case PushItem.Weekly:
                    StoreSdk.Call("SetWeakPush", IdOf(item), item.title, item.content, item.weekday, item.time[0], item.time[1], 0,
                        EndOf(item, 7));
                    break;
                case PushItem.CallBack:
                    // Counted from today on each pass, so every new scheduling moves the reminder
                    // further away; it arrives only after callbackDay days without one.
                    var day = today.AddDays(item.callbackDay);
                    StoreSdk.Call("SetCallUserBackPush", IdOf(item), item.title, item.content, day.Year, day.Month, day.Day, item.time[0],
                        item.time[1], 0);
                    break;
                case PushItem.Boss:
                    SetBossAlertPush(item);
                    break;
            }

        // Ends at the last second of a day: a weekly row with overCount 2 gives 2 * 7 + 1 = 15
        // days minus one second, which is 23:59:59 fourteen days from today.
        string EndOf(PushItem item, int days) =>
            item.overCount < 1 ? NoEndDate : Text(today.AddDays(item.overCount * days + 1).AddSeconds(-1));
    }

    /// <summary>Schedules a notification shortly before the monsters that the player has marked respawn.</summary>
    public void SetBossAlertPush(PushItem item)
    {
        if (Global.Data.SysSetting is { IsUseBossTip: true })
        {
            OBDebug.Log("设置里屏蔽了boss推送");
            return;
        }
        // Unlike in IfCanPush, where a malformed interval only skips the hour check, here it
        // prevents scheduling altogether.
        if (item.timeInterval.Split('_') is not [var from, var until])
        {
            OBDebug.Log("SetBossAlertPush-timeSplits.Length != 2");
            return;
        }
        var now = Clock();
        var start = GetTime(now, from);
        var end = GetTime(now, until);
        foreach (var mark in SettingsStore.GetString($"BOSS_APPOINT_{Global.Data.roleData?.RoleID}").Split(',',
            StringSplitOptions.RemoveEmptyEntries))
        {
            if (ConfigMonsters.GetMonstersVOByMap(LibExt.SafeToInt32(mark, 0), out var boss) is not { } spawn || boss == null)
                continue;
            // With a lead of 300 seconds, a respawn at 20:00 is announced at 19:55 if that lies in
            // the window. A respawn at 0:02 would fall on yesterday, before start, and is dropped.
            foreach (var back in Global.GetXElementAttributeStr(spawn, "TimePoints").Split('|', StringSplitOptions.RemoveEmptyEntries))
                if (GetTime(now, back).AddSeconds(-item.time[0]) is var time && time >= start && time <= end)
                    StoreSdk.Call("SetDailyPush", boss.SName + time.ToString("yyMMddhhmmss", CultureInfo.InvariantCulture), item.title,
                        StringUtil.substitute(item.content, Global.GetLang(boss.SName)), time.Hour, time.Minute, 0, NoEndDate);
        }
    }

    // Only needed on phones.
    public void LoadLocalPushConfigForIOS()
    {
    }

    public void Init()
    {
    }

    public void Initnetpush()
    {
    }

    public void RegistLocalNotification()
    {
    }

    public void LoadConfigAndRegist()
    {
    }

    public void SetJingliAlerPush()
    {
    }

    public void CancelExpAlertPush()
    {
    }

    /// <summary>Returns "hour:minute" on the given day.</summary>
    public static DateTime GetTime(DateTime day, string time)
    {
        var parts = time.Split(':');
        // "8" means 8:00 and unreadable numbers count as 0. "24:00" becomes midnight of the
        // following day, so it can close a window.
        return day.Date.AddHours(LibExt.SafeToInt32(parts[0], 0)).AddMinutes(parts.Length > 1 ? LibExt.SafeToInt32(parts[1], 0) : 0);
    }

    /// <summary>Parses the rows. A row that cannot be parsed is skipped.</summary>
    internal void Read(XElement root)
    {
        _isRead = true;
        Items.Clear();
        Alerts.Clear();
        foreach (var row in Global.GetXElementList(root, "TuiSong"))
            try
            {
                var item = PushItem.Read(row);
                Items.Add(item);
                // For equal keys the last row wins; stamina rows share one key, so a single one of
                // them remains here.
                if (item.AlertKey is { } key) Alerts[key] = item;
            }
            catch (Exception error) when (error is FormatException or OverflowException)
            {
                OBDebug.LogError($"{FileName}: {row}: {error.Message}");
            }
    }

    private static string IdOf(PushItem item) => item.id.ToString(CultureInfo.InvariantCulture);

    private static string Text(DateTime time) => time.ToString(DateFormat, CultureInfo.InvariantCulture);

    private IEnumerator OnLoadConfigAndSetPush()
    {
        using var request = WebRequest.Get(Global.WebPath(FileName));
        yield return request;
        // Leaving here keeps _isRead false, so the next SetAllPush tries the download again.
        if (request.Error != null || XElement.Parse(Global.GetUTF8StringFromBytes(request.Bytes)) is not { } root)
            yield break;
        Read(root);
        SetAllPush();
    }
}
