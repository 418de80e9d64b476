namespace Dawnmere.Game;

/// <summary>Gets what went wrong, or null, and the bundle.</summary>
public delegate void OnCDNAssetComplete(string? error, CDNAssetBundle bundle);

/// <summary>One bundle that is wanted from the content network, and all who want it.</summary>
public sealed class CDNDownLoadData(string assetbundleid)
{
    /// <summary>The path of its file, the same on the network and in the folder of downloads.</summary>
    public readonly string assetbundleid = assetbundleid;

    public readonly List<OnCDNAssetComplete> onHandle = [];

    /// <summary>Null while it waits for its turn.</summary>
    public FileFetch? Running { get; internal set; }

    /// <summary>Nothing moved on it: it is about to end, and whoever asks now wants another one.</summary>
    internal bool IsGivenUp { get; private set; }

    /// <summary>Pictures are small, and whoever shows them asks for a few at a time: they wait for no land.</summary>
    internal bool IsPicture => assetbundleid.StartsWith("NetImages/", StringComparison.Ordinal);

    /// <summary>Ends the download, so that it does not hold up others. One that has not begun keeps its turn.</summary>
    internal void GiveUp()
    {
        IsGivenUp = Running != null;
        Running?.Dispose();
    }

    /// <summary>Tells everybody, once. One failing listener must not cost the others their bundle.</summary>
    internal void Answer(string? error, CDNAssetBundle bundle)
    {
        foreach (var listener in onHandle.ToArray())
            try
            {
                listener(error, bundle);
            }
            catch (Exception failure)
            {
                OBDebug.LogException(failure);
            }
        onHandle.Clear();
    }
}
