using System.Net;

namespace Dawnmere.Realms.Desks;

/// <summary>How much all players hear of one house, however many play there: words and envelopes are lines of the same chat.</summary>
internal sealed class Voices(TimeProvider time)
{
    /// <summary>What five who talk in one house say in ten seconds. More would leave nobody else's words to be read.</summary>
    private const int LinesOfAHouse = 15;

    private static readonly TimeSpan WhileAHouseSpeaks = TimeSpan.FromSeconds(10);

    private readonly Dictionary<IPAddress, RateLimit> houses = [];

    /// <summary>One more line.</summary>
    public bool MayBeHeard(IPAddress house)
    {
        if (!houses.TryGetValue(house, out var limit)) houses.Add(house, limit = new RateLimit(LinesOfAHouse, WhileAHouseSpeaks, time));
        return limit.Take();
    }
}
