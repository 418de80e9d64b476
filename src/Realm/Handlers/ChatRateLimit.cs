using System.Net;
using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Handlers;

/// <summary>How much all players hear of one house, however many play there: words and envelopes are lines of the same chat. What it whispers to somebody
/// counts only for him.</summary>
internal sealed class ChatRateLimit(TimeProvider time)
{
    /// <summary>What five who talk in one house say in ten seconds. More would leave nobody else's words to be read.</summary>
    private const int LinesOfAHouse = 15;

    private static readonly TimeSpan WhileAHouseSpeaks = TimeSpan.FromSeconds(10);

    /// <summary>Takes the place of a listener for names that no player has.</summary>
    private static readonly object UnknownNames = new();

    private readonly Dictionary<(IPAddress House, object? Listener), RateLimit> _limits = [];

    /// <summary>One more line.</summary>
    /// <param name="listener">Null when all may hear it.</param>
    public bool MayBeHeard(IPAddress address, Role? listener = null) => LimitOf(address, listener).Take();

    /// <summary>Ask before you look up a name for a player. Only unknown names count, so that an attacker cannot find out which names exist.</summary>
    public bool MayTryName(IPAddress address) => LimitOf(address, UnknownNames).Take();

    public void CountNameAsFound(IPAddress address) => LimitOf(address, UnknownNames).GiveBack();

    private RateLimit LimitOf(IPAddress address, object? listener)
    {
        foreach (var (key, old) in _limits)
            if (old.Left <= TimeSpan.Zero) _limits.Remove(key);
        if (!_limits.TryGetValue((address, listener), out var limit)) _limits.Add((address, listener), limit = new RateLimit(LinesOfAHouse, WhileAHouseSpeaks, time));
        return limit;
    }
}
