namespace Dawnmere.Game;

/// <summary>One picture on its way, and the controls that wait for it.</summary>
public sealed class ImageLoader(string url)
{
    public readonly string url = url;
    public FrameTask? coroutine;

    /// <summary>The download, while the picture is not on this machine.</summary>
    public FileFetch? www;

    /// <summary>Game time at which the fetch began.</summary>
    public double startTime;

    /// <summary>In the order they asked; one that asked twice is told twice.</summary>
    public readonly List<ImageAS3> waitingList = [];
}
