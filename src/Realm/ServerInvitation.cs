using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Dawnmere.Realms;

/// <summary>The command with which friends connect to this server.</summary>
public static class ServerInvitation
{
    /// <summary>Returns the command; empty if this machine is not in a network.</summary>
    /// <param name="filesAddress">The HTTP address of the server's files.</param>
    public static string ConnectCommand(string filesAddress)
    {
        if (FindLocalAddress() is not { } address) return "";
        var port = new Uri(filesAddress).Port;
        return $"./play --connect {address}{(port == DefaultPorts.Files ? "" : $":{port}")}";
    }

    /// <summary>Returns the text for the terminal.</summary>
    /// <param name="filesAddress">The HTTP address of the server's files.</param>
    public static string Describe(string filesAddress) => ConnectCommand(filesAddress) is { Length: > 0 } command
        ? $"The world is open. Friends in the same network play in it with:  {command}"
        : "The world is open, but this machine is in no network: friends cannot come before it is in one.";

    /// <summary>Returns the address at which other machines most likely reach this one. Networks with a gateway come first, because
    /// programs create virtual ones without.</summary>
    private static string? FindLocalAddress()
    {
        return NetworkInterface.GetAllNetworkInterfaces().Where(MayBeUsable).Select(static network => network.GetIPProperties())
            .OrderByDescending(static network => network.GatewayAddresses.Count)
            .SelectMany(static network => network.UnicastAddresses)
            .FirstOrDefault(static unicast => unicast.Address.AddressFamily == AddressFamily.InterNetwork)?.Address.ToString();

        // Some networks are up but report an unknown status.
        static bool MayBeUsable(NetworkInterface network) =>
            network.NetworkInterfaceType != NetworkInterfaceType.Loopback
                && network.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown;
    }
}
