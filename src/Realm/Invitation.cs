using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Dawnmere.Realms;

/// <summary>What whoever opens a world sends his friends.</summary>
public static class Invitation
{
    /// <param name="filesAddress">Where the world serves its files.</param>
    /// <returns>"" while this machine is in no network: then nobody finds it.</returns>
    public static string ConnectCommand(string filesAddress) => FindLocalAddress() is { } address
        ? $"./play --connect {address}{(new Uri(filesAddress).Port is var port and not DefaultPorts.Files ? $":{port}" : "")}" : "";

    /// <summary>For whoever reads a terminal.</summary>
    public static string Describe(string filesAddress) => ConnectCommand(filesAddress) is { Length: > 0 } line ? $"The world is open. Friends play in it with:  {line}"
        : "The world is open, but this machine is in no network: friends cannot come before it is in one.";

    /// <summary>Where others are likely to find this machine: a network that leads further comes before those that programs make for themselves. Some
    /// never say that they are up.</summary>
    private static string? FindLocalAddress() => NetworkInterface.GetAllNetworkInterfaces()
        .Where(static network => network is { OperationalStatus: OperationalStatus.Up or OperationalStatus.Unknown, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
        .Select(static network => network.GetIPProperties()).OrderByDescending(static network => network.GatewayAddresses.Count)
        .SelectMany(static network => network.UnicastAddresses).FirstOrDefault(static one => one.Address.AddressFamily == AddressFamily.InterNetwork)?.Address.ToString();
}
