namespace Dawnmere.Engine;

/// <summary>Calls that components asked for at a later time; they go on while the object is hidden and end with it.</summary>
internal static class DelayedCalls
{
    private static readonly List<ScheduledCall> Waiting = [];

    public static void Add(Behaviour owner, Action method, float seconds, float? interval) =>
        Waiting.Add(new ScheduledCall(owner, method, GameTime.Time + seconds, interval));

    public static bool IsPending(Behaviour owner, Action method) =>
        Waiting.Exists(call => !call.Over && call.Owner == owner && call.Method == method);

    /// <summary>Ends the calls of one method, or of all.</summary>
    public static void Cancel(Behaviour owner, Action? method)
    {
        foreach (var call in Waiting)
            if (call.Owner == owner && (method == null || call.Method == method))
                call.Over = true;
    }

    public static void Run()
    {
        var count = Waiting.Count;
        for (var i = 0; i < count; i++)
        {
            var call = Waiting[i];
            call.Over |= call.Owner.IsDead;
            if (call.Over || call.Due > GameTime.Time)
                continue;
            if (call.Interval is { } interval)
                call.Due = Math.Max(call.Due + interval, GameTime.Time);
            else
                call.Over = true;
            try
            {
                call.Method();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, $"{call.Owner.Host?.Name}.{call.Method.Method.Name}");
            }
        }
        Waiting.RemoveAll(static call => call.Over);
    }

    private sealed class ScheduledCall(Behaviour owner, Action method, double due, float? interval)
    {
        public readonly Behaviour Owner = owner;
        public readonly Action Method = method;
        public readonly float? Interval = interval;
        public double Due = due;
        public bool Over;
    }
}
