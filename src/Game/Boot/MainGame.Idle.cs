namespace Dawnmere.Game;

// Whoever leaves the game alone for long saves power, and may meditate.
public partial class MainGame
{
    private const int Meditating = 1;

    private double _lowPowerDelay;

    /// <summary>When the player last touched anything, on the clock that nobody sets.</summary>
    public long frontTicks { get; private set; }

    /// <summary>After so many ticks without a touch the role may meditate.</summary>
    public long MingXiangTime { get; private set; }

    /// <summary>Whether the player does anything in this frame. Who only fights with the right button is there, too.</summary>
    public static bool IsPlayerActive => Input.IsBusy;

    public void TouchJianCe()
    {
        if (PlayZone.GlobalPlayZone == null)
            return;
        var now = (long)(GameTime.RealTime * TimeSpan.TicksPerSecond);
        if (firstEnterGame)
        {
            _lowPowerDelay = ReadDelay("LowPowerTime");
            MingXiangTime = (long)Math.Min(ReadDelay("LiXianTanChuCD") * TimeSpan.TicksPerMinute, long.MaxValue);
        }
        if (firstEnterGame || IsPlayerActive)
            (frontTicks, firstEnterGame) = (now, false);
        var idle = now - frontTicks;
        if (!GlobalConst.isLowPower && idle >= _lowPowerDelay * TimeSpan.TicksPerSecond)
            PlayZone.OpenLowPowerPart_Proxy();
        GlobalConst.CanOpenMingXiang = idle >= MingXiangTime;
        if (GlobalConst.CanOpenMingXiang && GlobalConst.IsHideing && Global.Data.MeditateState == Meditating && !UIManager.Instance.UIIsOpen(UIDefine.eMingXiangAward))
            PlayZone.ShowMingXiangAwardBar_Proxy(Global.Data.MeditateSecs1, Global.Data.MeditateSecs2);
    }

    /// <summary>Without the parameter there is no end to it.</summary>
    private static double ReadDelay(string parameter) =>
        ConfigSystemParam.GetSystemParamIntByName(parameter) is > 0 and var time ? time : double.PositiveInfinity;
}
