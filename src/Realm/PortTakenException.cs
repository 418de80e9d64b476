using System.Globalization;
using System.Net.Sockets;

namespace Dawnmere.Realms;

/// <summary>A port that the server needs is used by another program, which the message names if possible, or reserved by Windows.</summary>
public sealed class PortTakenException(int port, SocketException cause) : IOException(Describe(port, cause), cause)
{
    /// <summary>The state "listening" in /proc/net/tcp.</summary>
    private const string ListeningState = "0A";

    /// <summary>Windows reserves other ports after each start, and denies access to them.</summary>
    private static string Describe(int port, SocketException cause) => cause.SocketErrorCode == SocketError.AccessDenied
        ? $"Windows has reserved port {port} for itself. Restart the computer, or choose another port."
        : $"Port {port} is taken by {FindOwner(port) ?? "another program"}. End that one, then start again.";

    /// <summary>Returns the process that listens on a port. Works only on Linux and for processes of the same user; otherwise
    /// null.</summary>
    private static string? FindOwner(int port)
    {
        try
        {
            var sockets = FindListeningSockets(port);
            if (sockets.Count == 0) return null;
            foreach (var process in Directory.GetDirectories("/proc").Where(IsProcess))
                if (HasOpenSocket(process, sockets)) return $"process {Path.GetFileName(process)} ({ReadCommandLine(process)})";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The process has just ended, or belongs to another user.
        }
        return null;

        static bool IsProcess(string folder) => int.TryParse(Path.GetFileName(folder), out _);
        static string ReadCommandLine(string process) =>
            File.ReadAllText(Path.Combine(process, "cmdline")).TrimEnd('\0').Replace('\0', ' ');
    }

    /// <summary>Returns the sockets as /proc names them: "socket:[12345]".</summary>
    private static HashSet<string> FindListeningSockets(int port)
    {
        var localEnd = ":" + port.ToString("X4", CultureInfo.InvariantCulture);
        return new[] { "/proc/net/tcp", "/proc/net/tcp6" }.Where(File.Exists).SelectMany(File.ReadLines)
            .Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .Where(fields => fields is [_, var local, _, ListeningState, ..] && local.EndsWith(localEnd, StringComparison.Ordinal))
            .Select(static fields => $"socket:[{fields[9]}]").ToHashSet();
    }

    private static bool HasOpenSocket(string process, HashSet<string> sockets)
    {
        try
        {
            return Directory.EnumerateFileSystemEntries(Path.Combine(process, "fd"))
                .Any(file => new FileInfo(file).LinkTarget is { } target && sockets.Contains(target));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
