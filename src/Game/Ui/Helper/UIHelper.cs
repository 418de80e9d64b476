namespace Dawnmere.Game;

/// <summary>Shared functions of all panels.</summary>
public static partial class UIHelper
{
    /// <summary>Whether a call of <see cref="DelayInvokeOnlyOnce"/> is pending.</summary>
    public static bool Running { get; private set; }

    /// <summary>Calls the handler once on the main thread, after a delay in seconds.</summary>
    public static void DelayInvoke(float delay, EventHandler? handler) => CallOnce("DelayInvoke", delay, handler);

    /// <summary>Like <see cref="DelayInvoke"/>, but only one such call can be pending in the whole game. Further calls are ignored until it
    /// has run.</summary>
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

    /// <summary>Translates a text and fills in its placeholders.</summary>
    private static string FillText(string format, params object?[] values) => StringUtil.substitute(Global.GetLang(format), values);

    /// <summary>Text style of rewards.</summary>
    public sealed class TextStyle
    {
        public static TextStyle? AwardsText;

        public int FontSize = 15;

        /// <summary>0xRRGGBB.</summary>
        public uint FontColor = 0xffffff;
    }
}
