using System.Globalization;

namespace Dawnmere.Realms;

/// <summary>Another program answers where a realm was to.</summary>
public sealed class PortTakenException(int port, Exception cause)
    : IOException($"Port {port} is taken by {FindOwner(port) ?? "another program"}. End that one, then start again.", cause)
{
    private const string ListeningState = "0A";

    /// <summary>Only Linux tells it without further programs, and only of one's own.</summary>
    private static string? FindOwner(int port)
    {
        try
        {
            var local = ":" + port.ToString("X4", CultureInfo.InvariantCulture);
            var sockets = new[] { "/proc/net/tcp", "/proc/net/tcp6" }.Where(File.Exists).SelectMany(File.ReadLines)
                .Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                .Where(fields => fields is [_, var at, _, ListeningState, ..] && at.EndsWith(local, StringComparison.Ordinal))
                .Select(static fields => $"socket:[{fields[9]}]").ToHashSet();
            foreach (var process in sockets.Count == 0 ? [] : Directory.GetDirectories("/proc").Where(static folder => int.TryParse(Path.GetFileName(folder), out _)))
                if (HasOpenSocket(process, sockets)) return $"process {Path.GetFileName(process)} ({File.ReadAllText(Path.Combine(process, "cmdline")).TrimEnd('\0').Replace('\0', ' ')})";
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // It has just ended, or is somebody else's.
        }
        return null;
    }

    private static bool HasOpenSocket(string process, HashSet<string> sockets)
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
