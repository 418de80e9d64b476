using System.Net;
using System.Net.Sockets;

namespace Dawnmere.Realms;

/// <summary>Who may connect to a realm: the players of this machine, or everybody who reaches it. Then nobody takes all the room there is.</summary>
internal sealed class ConnectionListener(bool isOpen = false)
{
    /// <summary>Five who play in one house and fetch pictures need half of them.</summary>
    private const int MostFromOne = 100;

    /// <summary>What it costs to greet somebody, who may leave at once and come again.</summary>
    private static readonly TimeSpan Price = TimeSpan.FromMilliseconds(2);

    private readonly Dictionary<IPAddress, AddressBudget> _houses = [];

    /// <summary>Whoever reaches this machine may come. Who listens already has to begin anew.</summary>
    public bool IsOpen { get; set; } = isOpen;

    /// <summary>Begins to listen on a port of this machine alone, or of all its networks. Nobody else can do so as well, which Windows
    /// would allow him at another address.</summary>
    /// <param name="port">0 takes any free one.</param>
    /// <exception cref="PortTakenException">Another program has it.</exception>
    /// <exception cref="IOException">It is refused for another reason.</exception>
    public Socket Listen(int port)
    {
        var address = IsOpen ? IPAddress.Any : IPAddress.Loopback;
        var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { ExclusiveAddressUse = true };
        try
        {
            socket.Bind(new IPEndPoint(address, port));
            // Only here the system says that somebody else was faster.
            socket.Listen();
            return socket;
        }
        catch (SocketException problem)
        {
            socket.Dispose();
            var isTaken = problem.SocketErrorCode is SocketError.AddressAlreadyInUse || OperatingSystem.IsWindows() && problem.SocketErrorCode is SocketError.AccessDenied;
            if (isTaken) throw new PortTakenException(port, problem);
            throw new IOException($"Nobody can be answered on port {port}: {problem.Message}. Choose another one.", problem);
        }
    }

    /// <summary>Counts whoever comes until he has left.</summary>
    /// <returns>False at once when there are too many from his address.</returns>
    public async Task<bool> Let(EndPoint from, Func<AddressBudget, Task> enter)
    {
        AddressBudget? house;
        lock (_houses)
        {
            var address = ((IPEndPoint)from).Address;
            if (!_houses.TryGetValue(address, out house)) _houses.Add(address, house = new AddressBudget(address, this));
            if (IsOpen && house.Lines == MostFromOne) return false;
            house.Lines++;
        }
        try
        {
            // Whoever greets at the door does nothing else: the next one waits there already.
            await house.Ask(Price).ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
            await enter(house).ConfigureAwait(false);
            return true;
        }
        finally
        {
            lock (_houses)
            {
                house.Lines--;
                foreach (var (address, one) in _houses)
                    if (one.IsForgotten) _houses.Remove(address);
            }
        }
    }
}
