namespace Dawnmere.Game;

// Whoever leaves the game alone for long saves power, and may meditate.
public partial class MainGame
{
    private const int Meditating = 1;

    private double _touchedAt, _timeToLowPower;

    /// <summary>After so many ticks without a touch the role may meditate.</summary>
    public long MingXiangTime { get; private set; }

    private void TouchJianCe()
    {
        if (PlayZone.GlobalPlayZone == null)
            return;
        if (firstEnterGame)
        {
            _timeToLowPower = Patience("LowPowerTime");
            MingXiangTime = (long)Math.Min(Patience("LiXianTanChuCD") * TimeSpan.TicksPerMinute, long.MaxValue);
        }
        if (firstEnterGame || Input.IsButtonHeld(0) || Input.Presses.Count > 0)
            (_touchedAt, firstEnterGame) = (GameTime.RealTime, false);
        var idle = GameTime.RealTime - _touchedAt;
        if (!GlobalConst.isLowPower && idle >= _timeToLowPower)
            PlayZone.OpenLowPowerPart_Proxy();
        GlobalConst.CanOpenMingXiang = idle * TimeSpan.TicksPerSecond >= MingXiangTime;
        if (GlobalConst.CanOpenMingXiang && GlobalConst.IsHideing && Global.Data.MeditateState == Meditating && !UIManager.Instance.UIIsOpen(UIDefine.eMingXiangAward))
            PlayZone.ShowMingXiangAwardBar_Proxy(Global.Data.MeditateSecs1, Global.Data.MeditateSecs2);
    }

    /// <summary>Without the parameter there is no end to it.</summary>
    private static double Patience(string parameter) =>
        ConfigSystemParam.GetSystemParamIntByName(parameter) is > 0 and var time ? time : double.PositiveInfinity;
}
