namespace Dawnmere.Engine;

/// <summary>Delayed method calls of components. They continue while the object is inactive, and end when it is destroyed.</summary>
internal static class DelayedCalls
{
    private static readonly List<ScheduledCall> Pending = [];

    public static void Add(Behaviour owner, Action method, float seconds, float? interval) =>
        Pending.Add(new ScheduledCall(owner, method, GameTime.Time + seconds, interval));

    public static bool IsPending(Behaviour owner, Action method) =>
        Pending.Exists(call => !call.IsOver && call.Owner == owner && call.Method == method);

    /// <summary>Cancels the calls of one method, or all calls of the owner with null.</summary>
    public static void Cancel(Behaviour owner, Action? method)
    {
        foreach (var call in Pending)
            if (call.Owner == owner && (method == null || call.Method == method))
                call.IsOver = true;
    }

    public static void Run()
    {
        var count = Pending.Count;
        for (var i = 0; i < count; i++)
        {
            var call = Pending[i];
            call.IsOver |= call.Owner.IsDestroyed;
            if (call.IsOver || call.Due > GameTime.Time)
                continue;
            if (call.Interval is { } interval)
                call.Due = Math.Max(call.Due + interval, GameTime.Time);
            else
                call.IsOver = true;
            try
            {
                call.Method();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, $"{call.Owner.Host?.Name}.{call.Method.Method.Name}");
            }
        }
        Pending.RemoveAll(static call => call.IsOver);
    }

    private sealed class ScheduledCall(Behaviour owner, Action method, double due, float? interval)
    {
        public readonly Behaviour Owner = owner;
        public readonly Action Method = method;
        public readonly float? Interval = interval;
        public double Due = due;
        public bool IsOver;
    }
}
