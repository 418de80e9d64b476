using System.Net;

namespace Dawnmere.Realms;

/// <summary>Who may connect to a realm: the players of this machine, or everybody who reaches it. Then nobody takes all the room there is.</summary>
public sealed class Door(bool isOpen = false)
{
    /// <summary>All who live in one house come from one address, each over several lines.</summary>
    private const int MostFromOne = 100;

    private readonly Dictionary<IPAddress, int> inside = [];

    /// <summary>Whoever reaches this machine may come. Who listens already has to begin anew.</summary>
    public bool IsOpen { get; set; } = isOpen;

    /// <summary>Where to listen.</summary>
    public IPAddress Address => IsOpen ? IPAddress.Any : IPAddress.Loopback;

    /// <summary>Counts whoever comes until he has left.</summary>
    /// <returns>False at once when there are too many from his address.</returns>
    public async Task<bool> Let(EndPoint from, Func<Task> enter)
    {
        var address = ((IPEndPoint)from).Address;
        lock (inside)
        {
            var others = inside.GetValueOrDefault(address);
            if (IsOpen && others == MostFromOne) return false;
            inside[address] = others + 1;
        }
        try
        {
            await enter().ConfigureAwait(false);
            return true;
        }
        finally
        {
            lock (inside)
                if (--inside[address] == 0) inside.Remove(address);
        }
    }
}
