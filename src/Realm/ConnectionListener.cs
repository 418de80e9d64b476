using System.Net;
using System.Net.Sockets;

namespace Dawnmere.Realms;

/// <summary>Opens ports, either for this machine only or for all networks. In the second case it limits the connections from each IP
/// address.</summary>
internal sealed class ConnectionListener(bool isOpen = false)
{
    private const int MaxConnectionsPerAddress = 100;

    /// <summary>CPU time charged for each new connection, so that opening connections again and again is not free.</summary>
    private static readonly TimeSpan ConnectCost = TimeSpan.FromMilliseconds(2);

    private readonly Dictionary<IPAddress, AddressBudget> _budgets = [];

    /// <summary>Whether other machines can connect. After a change, call <see cref="Listen"/> again.</summary>
    public bool IsOpen { get; set; } = isOpen;

    /// <summary>Listens on a port. Exclusive, because Windows would otherwise let another program use the same port.</summary>
    /// <param name="port">0 for any free port.</param>
    /// <exception cref="PortTakenException">Another program uses the port.</exception>
    /// <exception cref="IOException">The port cannot be used for another reason.</exception>
    public Socket Listen(int port)
    {
        var address = IsOpen ? IPAddress.Any : IPAddress.Loopback;
        var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { ExclusiveAddressUse = true };
        try
        {
            socket.Bind(new IPEndPoint(address, port));
            // If two programs bind the port at the same moment, the error comes only here.
            socket.Listen();
            return socket;
        }
        catch (SocketException error)
        {
            socket.Dispose();
            if (IsTaken(error.SocketErrorCode)) throw new PortTakenException(port, error);
            throw new IOException($"listen on port {port}: {error.Message}. Choose another port.", error);
        }
    }

    /// <summary>Windows denies access to the ports that it has reserved. They change with each start of the system.</summary>
    private static bool IsTaken(SocketError error) =>
        error is SocketError.AddressAlreadyInUse || OperatingSystem.IsWindows() && error is SocketError.AccessDenied;

    /// <summary>Runs a connection and counts it until it ends.</summary>
    /// <returns>False at once if there are too many connections from its IP address.</returns>
    public async Task<bool> TryServe(EndPoint client, Func<AddressBudget, Task> serve)
    {
        AddressBudget? budget;
        lock (_budgets)
        {
            var address = ((IPEndPoint)client).Address;
            if (!_budgets.TryGetValue(address, out budget))
            {
                budget = new AddressBudget(address, this);
                _budgets.Add(address, budget);
            }
            if (IsOpen && budget.ConnectionCount == MaxConnectionsPerAddress) return false;
            budget.ConnectionCount++;
        }
        try
        {
            // Continue on another thread, so that the caller can accept the next connection.
            await budget.PayAndWait(ConnectCost).ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
            await serve(budget).ConfigureAwait(false);
            return true;
        }
        finally
        {
            lock (_budgets)
            {
                budget.ConnectionCount--;
                foreach (var (address, other) in _budgets)
                    if (other.CanBeRemoved) _budgets.Remove(address);
            }
        }
    }
}
