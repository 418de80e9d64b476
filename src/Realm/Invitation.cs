using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Dawnmere.Realms;

/// <summary>What whoever opens a world sends his friends.</summary>
public static class Invitation
{
    /// <param name="filesAddress">Where the world serves its files.</param>
    public static string To(string filesAddress) =>
        $"./play --connect {OwnAddress()}{(new Uri(filesAddress).Port is var port and not UsualPorts.Files ? $":{port}" : "")}";

    /// <summary>Where others are likely to find this machine: a network that leads further comes before those that programs make for themselves.</summary>
    private static string OwnAddress() => NetworkInterface.GetAllNetworkInterfaces()
        .Where(static network => network is { OperationalStatus: OperationalStatus.Up, NetworkInterfaceType: not NetworkInterfaceType.Loopback })
        .Select(static network => network.GetIPProperties()).OrderByDescending(static network => network.GatewayAddresses.Count)
        .SelectMany(static network => network.UnicastAddresses).FirstOrDefault(static one => one.Address.AddressFamily == AddressFamily.InterNetwork)?.Address.ToString() ?? Dns.GetHostName();
}
