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
