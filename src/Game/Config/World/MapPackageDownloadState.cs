namespace Dawnmere.Game;

/// <summary>How far a map that comes in a package of its own has got.</summary>
public sealed class MapPackageDownloadState
{
    public int mapCode;
    public string resName = "";
    public bool isDownloaded = true;
    public bool isRewarded;
}
