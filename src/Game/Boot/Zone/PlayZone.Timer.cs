namespace Dawnmere.Game;

// What the world screen checks twice per second.
public partial class PlayZone
{
    /// <summary>In milliseconds.</summary>
    private const long DayCheckInterval = 10_000;

    /// <summary>In milliseconds.</summary>
    private const long OneSecond = 1000;

    private readonly DispatcherTimer _uiTimer = new("PlayZone_GameCtrl_UITimer") { Interval = TimeSpan.FromMilliseconds(500) };
    private long _lastSecond;

    /// <summary>When the day was last checked. <see cref="CurrentDayOfYear"/> is that day of the month; -1 before the first
    /// check.</summary>
    public long LastCurrentDayOfYearLastTick { get; private set; }

    public int CurrentDayOfYear { get; private set; } = -1;

    /// <summary>Whether the id for push messages to this device is still missing.</summary>
    public bool FirstSendPushMessageID { get; private set; } = true;

    public string PushServerClientID { get; private set; } = "";

    private void StartUITimer()
    {
        _uiTimer.Tick = (_, _) => UITimer_Tick();
        _uiTimer.Start();
    }

    private void UITimer_Tick()
    {
        var time = Global.GetFangZhiJiaSuTime();
        // An error in the scripts must not keep the player from his potions.
        SafeInvoke.Run(ProcessEquipStrongAndBagCheck_Proxy);
        SafeInvoke.Run(SVProcessLifeMagicCheckToYaoShui_Proxy);
        ProcessDailyInfo(time);
        SafeInvoke.Run(CheckDownloadHint_Proxy);
        SafeInvoke.Run(static () => UpdateFaceUI_Proxy(Global.GetCorrectLocalTime()));
        ProcessSendPushMessageID();
        if (time - _lastSecond < OneSecond)
            return;
        _lastSecond = time;
        ActivityTipManager_Main.OnTimer(Global.GetCorrectLocalTime());
        RoleJingLi.secondstick();
    }

    /// <summary>Reads the id for push messages until it is known, because some devices get it only after a while.</summary>
    private void ProcessSendPushMessageID()
    {
        if (!FirstSendPushMessageID || (PushServerClientID = ZPWXJava.GetPushServerClientID()).Length == 0)
            return;
        FirstSendPushMessageID = false;
        OBDebug.Log("GetPushServerClientID=" + PushServerClientID);
    }

    /// <summary>On a new day the character may worship again.</summary>
    private void ProcessDailyInfo(long time)
    {
        if (time - LastCurrentDayOfYearLastTick < DayCheckInterval)
            return;
        LastCurrentDayOfYearLastTick = time;
        var day = Global.GetCorrectDateTime().Day;
        if (CurrentDayOfYear >= 0 && day != CurrentDayOfYear && Global.Data.roleData is { } role)
            role.AdorationCount = 0;
        CurrentDayOfYear = day;
    }
}
