namespace Dawnmere.Game;

/// <summary>Texts and small services that all panels share.</summary>
public static partial class UIHelper
{
    /// <summary>The delayed call of <see cref="DelayInvokeOnlyOnce"/> is still to come.</summary>
    public static bool Running { get; private set; }

    /// <summary>Calls the handler once, on the main thread, after so many seconds.</summary>
    public static void DelayInvoke(float delay, EventHandler? handler) => CallOnce("DelayInvoke", delay, handler);

    /// <summary>The same, but there is one such call in the whole game: while it is to come, others are dropped.</summary>
    public static void DelayInvokeOnlyOnce(float delay, EventHandler? handler)
    {
        if (Running)
            return;
        Running = true;
        CallOnce("DelayInvokeOnlyOnce", delay, (sender, e) =>
        {
            Running = false;
            handler?.Invoke(sender, e);
        });
    }

    private static void CallOnce(string name, float delay, EventHandler? handler)
    {
        var timer = new DispatcherTimer(name + DispatcherTimerDriver.UID) { Interval = TimeSpan.FromSeconds(delay) };
        timer.Tick = (sender, e) =>
        {
            timer.Stop();
            timer.Dispose();
            handler?.Invoke(sender, e);
        };
        timer.Start();
    }

    /// <summary>Fills a text of the player's language.</summary>
    private static string FillText(string format, params object?[] values) => StringUtil.substitute(Global.GetLang(format), values);

    /// <summary>How texts of awards are written.</summary>
    public sealed class TextStyle
    {
        public static TextStyle? AwardsText;

        public int FontSize = 15;

        /// <summary>0xRRGGBB.</summary>
        public uint FontColor = 0xffffff;
    }
}
