namespace Dawnmere.Game;

/// <summary>Download state of a map that has its own package.</summary>
public sealed class MapPackageDownloadState
{
    public int mapCode;
    public string resName = "";
    public bool isDownloaded = true;
    public bool isRewarded;
}
