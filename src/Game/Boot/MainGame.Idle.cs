namespace Dawnmere.Game;

// When the player is away for a while, the game saves power, and his character may meditate.
public partial class MainGame
{
    private const int Meditating = 1;

    private double _lowPowerDelay;

    /// <summary>Time of the last input, in ticks of real time.</summary>
    public long frontTicks { get; private set; }

    /// <summary>In ticks. The character may meditate after this time without input.</summary>
    public long MingXiangTime { get; private set; }

    /// <summary>Whether the player uses the keys, the mouse buttons or the wheel in this frame.</summary>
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
        {
            frontTicks = now;
            firstEnterGame = false;
        }
        var idle = now - frontTicks;
        if (!GlobalConst.isLowPower && idle >= _lowPowerDelay * TimeSpan.TicksPerSecond)
            PlayZone.OpenLowPowerPart_Proxy();
        GlobalConst.CanOpenMingXiang = idle >= MingXiangTime;
        if (GlobalConst.CanOpenMingXiang && GlobalConst.IsHideing && Global.Data.MeditateState == Meditating
            && !UIManager.Instance.UIIsOpen(UIDefine.eMingXiangAward))
            PlayZone.ShowMingXiangAwardBar_Proxy(Global.Data.MeditateSecs1, Global.Data.MeditateSecs2);
    }

    /// <summary>Returns a delay from the parameters; infinity if the parameter is missing.</summary>
    private static double ReadDelay(string parameter) =>
        ConfigSystemParam.GetSystemParamIntByName(parameter) is > 0 and var time ? time : double.PositiveInfinity;
}
