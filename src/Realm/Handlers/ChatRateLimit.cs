using System.Net;
using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Handlers;

/// <summary>Limits the chat messages and red envelopes from one IP address, so that they do not crowd out those of others. Private messages
/// are counted separately for each recipient.</summary>
internal sealed class ChatRateLimit(TimeProvider time)
{
    /// <summary>Within each <see cref="Interval"/>, separately for public messages, each private recipient, and unknown names.</summary>
    private const int MaxMessagesPerAddress = 15;

    private static readonly TimeSpan Interval = TimeSpan.FromSeconds(10);

    /// <summary>Stands for the recipient when lookups of unknown names are counted.</summary>
    private static readonly object UnknownNames = new();

    private readonly Dictionary<(IPAddress Address, object? Recipient), RateLimit> _limits = [];

    /// <summary>Counts a message. Returns false if there were too many.</summary>
    /// <param name="recipient">Null for a public message.</param>
    public bool TrySend(IPAddress address, Role? recipient = null) => GetLimit(address, recipient).TryTake();

    /// <summary>Counts a lookup of a player name. Returns false if there were too many, so that an attacker cannot find out quickly which
    /// names exist. Successful lookups are taken back with <see cref="RefundNameLookup"/>.</summary>
    public bool TryLookUpName(IPAddress address) => GetLimit(address, UnknownNames).TryTake();

    public void RefundNameLookup(IPAddress address) => GetLimit(address, UnknownNames).Refund();

    private RateLimit GetLimit(IPAddress address, object? recipient)
    {
        foreach (var (key, old) in _limits)
            if (old.TimeLeft <= TimeSpan.Zero) _limits.Remove(key);
        if (!_limits.TryGetValue((address, recipient), out var limit))
        {
            limit = new RateLimit(MaxMessagesPerAddress, Interval, time);
            _limits.Add((address, recipient), limit);
        }
        return limit;
    }
}
