using System.Net;
using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Handlers;

/// <summary>How much all players hear of one house, however many play there: words and envelopes are lines of the same chat. What it whispers to somebody
/// counts only for him.</summary>
internal sealed class ChatRateLimit(TimeProvider time)
{
    /// <summary>What five who talk in one house say in ten seconds. More would leave nobody else's words to be read.</summary>
    private const int MaxMessagesPerAddress = 15;

    private static readonly TimeSpan Interval = TimeSpan.FromSeconds(10);

    private readonly Dictionary<(IPAddress House, Role? Listener), RateLimit> _limits = [];

    /// <summary>One more line.</summary>
    /// <param name="listener">Null when all may hear it.</param>
    public bool TrySend(IPAddress address, Role? listener = null)
    {
        foreach (var (key, old) in _limits)
            if (old.TimeLeft <= TimeSpan.Zero) _limits.Remove(key);
        if (!_limits.TryGetValue((address, listener), out var limit)) _limits.Add((address, listener), limit = new RateLimit(MaxMessagesPerAddress, Interval, time));
        return limit.TryTake();
    }
}
