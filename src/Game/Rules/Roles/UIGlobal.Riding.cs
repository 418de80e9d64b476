namespace Dawnmere.Game;

// A character mounts automatically after walking for a while.
public static partial class UIGlobal
{
    private const float StopGracePeriod = 0.02f;

    public static DispatcherTimer? HorseUITimer;

    /// <summary>Whether the player has dismounted. Then the leader does not mount again until he has stopped.</summary>
    public static bool StaysDismounted;

    /// <summary>Whether the leader wears a mount as a fashion, or mounts are unlocked.</summary>
    internal static bool HasMount => ConfigShiZhuang.GetUsingShiZhuangVOByFashionDataList(ItemCategories.ShiZhuang_Horse) != null ||
        GongnengYugaoMgr.IsGongNengOpened(GongNengIDs.ZuoQi);

    /// <summary>Starts the countdown for mounting, or ends it.</summary>
    /// <param name="force">Ends it at once instead of a moment later.</param>
    public static void OnHorseTimeTic(bool begin, bool force)
    {
        if (Global.Data.SysSetting is not { ChkAutoQiMa: true } || Global.Data.GameScene?.Leader is not { } leader)
            return;
        // In combat ignore all calls except one: the end of a walk after the player has dismounted.
        if (leader.FightState > 0 && (begin || force || !StaysDismounted))
            return;
        if (begin)
            StartMountCountdown();
        else if (force)
            StopHorseTimeTic();
        else if (HorseUITimer != null || StaysDismounted)
            // Check again after a moment, because the leader also stands briefly between two steps of a route.
            UIHelper.DelayInvoke(StopGracePeriod, static (_, _) =>
            {
                if (Global.Data.GameScene?.Leader is { Action: GActions.Walk or GActions.Run })
                    return;
                StaysDismounted = false;
                StopHorseTimeTic();
            });
    }

    /// <summary>Ends the countdown for mounting.</summary>
    public static void StopHorseTimeTic()
    {
        HorseUITimer?.Stop();
        HorseUITimer?.Dispose();
        HorseUITimer = null;
    }

    private static void StartMountCountdown()
    {
        if (HorseUITimer != null || StaysDismounted || Global.Data.roleData == null || RideTime < 1)
            return;
        if (HomeUIFacade.ChatBoxMini_IsShowHorseBtnInThisMap?.Invoke() == false || !HasMount)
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
