using System.Security.Cryptography;
using System.Text;

namespace Dawnmere.Builder;

/// <summary>Checks quickly whether any source has changed since the last build, so that the game starts without a build. Compares sizes and
/// times of all files with the saved ones, whereas the build itself parses every table.</summary>
internal sealed class UpToDateCheck(string content, string package, string builderVersion)
{
    /// <summary>The first line is the stamp, the others are the sources outside the folder of sources.</summary>
    private readonly string _file = Path.Combine(package, ".glance");

    public bool IsUpToDate()
    {
        try
        {
            return File.Exists(_file) && File.ReadAllLines(_file) is [var stamp, .. var outsideFiles]
                && stamp == ComputeStamp(outsideFiles);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Saves the current state after a build without errors.</summary>
    public void Save(IEnumerable<BuildItem> items)
    {
        string[] outsideFiles =
        [
            .. items.SelectMany(static item => item.Sources).Where(source => !source.StartsWith(content, StringComparison.Ordinal))
                .Distinct(),
        ];
        File.WriteAllLines(_file, [ComputeStamp(outsideFiles), .. outsideFiles]);
    }

    /// <summary>Makes the next start build again.</summary>
    public void Reset() => File.Delete(_file);

    private string ComputeStamp(IEnumerable<string> outsideFiles)
    {
        var text = new StringBuilder(builderVersion);
        foreach (var source in GetFiles(content).Concat(outsideFiles.Select(static path => new FileInfo(path))))
            text.Append('|').Append(source.FullName).Append(':').Append(source.Exists ? source.Length : -1)
                .Append(':').Append(source.LastWriteTimeUtc.Ticks);
        foreach (var file in GetFiles(package).Where(static file => !file.Name.StartsWith('.')))
            text.Append('|').Append(file.FullName).Append(':').Append(file.Length);
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }

    private static IEnumerable<FileInfo> GetFiles(string folder) =>
        new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories)
            .OrderBy(static file => file.FullName, StringComparer.Ordinal);
}
