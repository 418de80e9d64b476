using System.Collections;

namespace ZaVidaRideva.GameEngine.AssetManagement;

/// <summary>One opening of a bundle by its id: from our files, else what the content network sends.</summary>
internal sealed class BundleOpening(string bundleID)
{
    private WaitForCDNAsset? _download;

    /// <summary>Null while it is not open, or when it is nowhere to be had.</summary>
    public Bundle? Bundle { get; private set; }

    public IEnumerator Run()
    {
        var file = bundleID + ".awb";
        var opening = KyAssetBundleLoader.OpenAsync(file);
        yield return opening;
        Bundle = opening.Result;
        if (Bundle != null)
            yield break;
        _download = new WaitForCDNAsset(file);
        yield return _download;
        Bundle = _download.Bundle;
        if (Bundle == null)
            OBDebug.LogError(file + " cdnRequest error :" + _download.error);
    }

    /// <summary>Closes the archive; what was loaded from it lives on.</summary>
    public void Close()
    {
        if (_download != null)
            _download.Release();
        else
            Bundle?.Unload(withLoadedAssets: false);
    }
}
