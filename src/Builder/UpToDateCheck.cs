using System.Security.Cryptography;
using System.Text;

namespace Dawnmere.Builder;

/// <summary>Tells at a glance whether a package still is what was made of its sources. The build itself reads every table to
/// find that out, and each start of the game would wait for it.</summary>
internal sealed class UpToDateCheck(string content, string package, string program)
{
    private readonly string _file = Path.Combine(package, ".glance");

    public bool IsCurrent()
    {
        try
        {
            return File.Exists(_file) && File.ReadAllLines(_file) is [var seen, .. var outside] && seen == Look(outside);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Remembers how everything looks now, after a build without errors.</summary>
    public void Keep(IEnumerable<BuildItem> items)
    {
        string[] outside = [.. items.SelectMany(static item => item.Sources).Where(source => !source.StartsWith(content, StringComparison.Ordinal)).Distinct()];
        File.WriteAllLines(_file, [Look(outside), .. outside]);
    }

    public void Forget() => File.Delete(_file);

    private string Look(IEnumerable<string> outside)
    {
        var text = new StringBuilder(program);
        foreach (var source in Files(content).Concat(outside.Select(static path => new FileInfo(path))))
            text.Append('|').Append(source.FullName).Append(':').Append(source.Exists ? source.Length : -1).Append(':').Append(source.LastWriteTimeUtc.Ticks);
        foreach (var made in Files(package))
            if (!made.Name.StartsWith('.'))
                text.Append('|').Append(made.FullName).Append(':').Append(made.Length);
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }

    private static IEnumerable<FileInfo> Files(string folder) =>
        new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories).OrderBy(static file => file.FullName, StringComparer.Ordinal);
}
