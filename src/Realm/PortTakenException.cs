using System.Globalization;
using System.Net.Sockets;

namespace Dawnmere.Realms;

/// <summary>Another program uses a port that the server needs. The message names the program if possible.</summary>
public sealed class PortTakenException(int port, Exception cause)
    : IOException(Explain(port, cause), cause)
{
    /// <summary>The state "listening" in /proc/net/tcp.</summary>
    private const string ListeningState = "0A";

    private static string Explain(int port, Exception cause) => cause is SocketException { SocketErrorCode: SocketError.AccessDenied }
        ? $"Windows has reserved port {port} until its next start. Choose another port, or restart the machine."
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
