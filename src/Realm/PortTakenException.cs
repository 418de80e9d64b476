using System.Globalization;
using System.Net.Sockets;

namespace Dawnmere.Realms;

/// <summary>The port of a server is used by another program, or reserved by Windows.</summary>
public sealed class PortTakenException(int port, SocketException cause) : IOException(Describe(port, cause), cause)
{
    private const string Listening = "0A";

    /// <summary>Windows reserves other ports after each start, and denies access to them.</summary>
    private static string Describe(int port, SocketException cause) => cause.SocketErrorCode == SocketError.AccessDenied
        ? $"Windows has reserved port {port} for itself. Restart the computer, or choose another port."
        : $"Port {port} is taken by {OwnerOf(port) ?? "another program"}. End that one, then start again.";

    /// <summary>Only Linux tells it without further programs, and only of one's own.</summary>
    private static string? OwnerOf(int port)
    {
        try
        {
            var local = ":" + port.ToString("X4", CultureInfo.InvariantCulture);
            var sockets = new[] { "/proc/net/tcp", "/proc/net/tcp6" }.Where(File.Exists).SelectMany(File.ReadLines)
                .Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                .Where(fields => fields is [_, var at, _, Listening, ..] && at.EndsWith(local, StringComparison.Ordinal))
                .Select(static fields => $"socket:[{fields[9]}]").ToHashSet();
            foreach (var process in sockets.Count == 0 ? [] : Directory.GetDirectories("/proc").Where(static folder => int.TryParse(Path.GetFileName(folder), out _)))
                if (Holds(process, sockets)) return $"process {Path.GetFileName(process)} ({File.ReadAllText(Path.Combine(process, "cmdline")).TrimEnd('\0').Replace('\0', ' ')})";
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // It has just ended, or is somebody else's.
        }
        return null;
    }

    private static bool Holds(string process, HashSet<string> sockets)
    {
        try
        {
            return Directory.EnumerateFileSystemEntries(Path.Combine(process, "fd")).Any(one => new FileInfo(one).LinkTarget is { } target && sockets.Contains(target));
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
