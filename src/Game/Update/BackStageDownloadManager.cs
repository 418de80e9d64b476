namespace Dawnmere.Game;

/// <summary>A file that the package left out.</summary>
/// <param name="FileSize">In kilobytes.</param>
/// <param name="Type">-1 for any.</param>
public sealed record FileData(string FileName, long FileSize, int Type);

/// <summary>Fetches in the background what the package left out, and keeps a list of what is there.</summary>
[Pending]
public partial class BackStageDownloadManager : Behaviour
{
    /// <summary>Null while nothing is fetched in the background.</summary>
    public static BackStageDownloadManager? instance;

    public bool ExistsFileName(string fileName) => false;

    public bool AddFile(List<FileData>? files) => false;
}
