using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using ZaVidaRideva.GameEngine.Network;

namespace Dawnmere.Builder;

/// <summary>Identifies the world of a game by the sources of its tables, maps and models, and by the protocol. Two players with the same
/// version can play together without exchanging files. It does not depend on the operating system.</summary>
/// <param name="Hash">16 hexadecimal digits.</param>
/// <param name="Time">When the sources were changed last, in seconds since 1970. Of two versions, the later one is newer.</param>
internal sealed record WorldVersion(string Hash, long Time)
{
    private static readonly string[] Folders = ["tables", "maps", "models"];

    /// <summary>Other files in these folders, such as scripts and notes, are not part of the world.</summary>
    private static readonly string[] TextExtensions = [".xml", ".txt", ".scene", ".clip"], BinaryExtensions = [".glb", ".png"];

    /// <param name="content">The folder of the sources.</param>
    public static WorldVersion Of(string content)
    {
        var files = Folders.Select(folder => Path.Combine(content, folder)).Where(Directory.Exists)
            .SelectMany(static folder => Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
            .Where(static file => TextExtensions.Concat(BinaryExtensions).Contains(Path.GetExtension(file)))
            .ToDictionary(file => Path.GetRelativePath(content, file).Replace('\\', '/'));
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes($"protocol {TCPCmdProtocolVer.VerSign}.{TCPCmdProtocolVer.Revision}\n"));
        foreach (var (name, file) in files.OrderBy(static file => file.Key, StringComparer.Ordinal))
        {
            var bytes = File.ReadAllBytes(file);
            if (TextExtensions.Contains(Path.GetExtension(file)))
                bytes = Array.FindAll(bytes, static letter => letter != '\r');
            hash.AppendData(Encoding.UTF8.GetBytes($"{name} {bytes.Length}\n"));
            hash.AppendData(bytes);
        }
        return new WorldVersion(Convert.ToHexStringLower(hash.GetHashAndReset())[..16], TimeOf(content, files.Values));
    }

    /// <summary>Returns the time of the last commit. Without one that has exactly these sources, it is the time of the newest
    /// file.</summary>
    private static long TimeOf(string content, IEnumerable<string> files)
    {
        var hasChanges = Git(content, ["status", "--porcelain", "--", .. Folders]) != "";
        var commitTime = hasChanges ? null : Git(content, ["log", "-1", "--format=%ct", "--", .. Folders, "../src/Protocol"]);
        if (long.TryParse(commitTime, CultureInfo.InvariantCulture, out var time))
            return time;
        return files.Select(static file => new DateTimeOffset(File.GetLastWriteTimeUtc(file)).ToUnixTimeSeconds()).DefaultIfEmpty().Max();
    }

    /// <summary>Returns null if there is no Git, or no repository.</summary>
    private static string? Git(string folder, string[] arguments)
    {
        try
        {
            using var git = Process.Start(new ProcessStartInfo("git", arguments)
            { WorkingDirectory = folder, RedirectStandardOutput = true, RedirectStandardError = true, CreateNoWindow = true })!;
            _ = git.StandardError.ReadToEndAsync();
            var answer = git.StandardOutput.ReadToEnd();
            git.WaitForExit();
            return git.ExitCode == 0 ? answer.Trim() : null;
        }
        catch (Win32Exception)
        {
            return null;
        }
    }
}
