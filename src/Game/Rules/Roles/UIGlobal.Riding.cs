namespace Dawnmere.Game;

// A role that has walked for a while mounts by itself.
public static partial class UIGlobal
{
    private const float StopGracePeriod = 0.02f;

    public static DispatcherTimer? HorseUITimer;

    /// <summary>The player has taken him down: he goes on foot until he stands.</summary>
    public static bool StaysDismounted;

    /// <summary>The leader rides in a fashion, or the function of mounts is open.</summary>
    internal static bool HasMount => ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(ItemCategories.ShiZhuang_Horse) != null ||
        GongnengYugaoMgr.IsGongNengOpened(GongNengIDs.ZuoQi);

    /// <summary>The leader began to walk, or stopped; force ends the countdown at once.</summary>
    public static void OnHorseTimeTic(bool begin, bool force)
    {
        if (Global.Data.SysSetting is not { ChkAutoQiMa: true } || Global.Data.GameScene?.Leader is not { } leader)
            return;
        // In a fight no countdown runs; but his walk may end there.
        if (leader.FightState > 0 && (begin || force || !StaysDismounted))
            return;
        if (begin)
            StartMountCountdown();
        else if (force)
            StopHorseTimeTic();
        else if (HorseUITimer != null || StaysDismounted)
            // Between two steps of a way the leader stands for a moment.
            UIHelper.DelayInvoke(StopGracePeriod, static (_, _) =>
            {
                if (Global.Data.GameScene?.Leader is { Action: GActions.Walk or GActions.Run })
                    return;
                StaysDismounted = false;
                StopHorseTimeTic();
            });
    }

    /// <summary>Ends the countdown to riding.</summary>
    public static void StopHorseTimeTic()
    {
        HorseUITimer?.Stop();
        HorseUITimer?.Dispose();
        HorseUITimer = null;
    }

    private static void StartMountCountdown()
    {
        if (HorseUITimer != null || StaysDismounted || Global.Data.roleData == null || RideTime < 1 ||
            HomeUIFacade.ChatBoxMini_IsShowHorseBtnInThisMap?.Invoke() == false ||
            !HasMount)
            return;
        var mount = CommonFacade.ChatBoxMini_RefreshHorseBtnActivehandler;
        HorseUITimer = new DispatcherTimer("DelayInvoke" + DispatcherTimerDriver.UID) { Interval = TimeSpan.FromSeconds(RideTime) };
        HorseUITimer.Tick = (sender, e) =>
        {
            StopHorseTimeTic();
            mount?.Invoke(sender, e);
        };
        HorseUITimer.Start();
    }
}
