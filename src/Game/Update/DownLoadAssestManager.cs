using System.Collections;

namespace Dawnmere.Game;

/// <summary>Downloads bundles that the game lacks, when it needs them: images at once, all others one at a time.</summary>
public sealed class DownLoadAssestManager : ManualUpdateBehaviour
{
    private const string PackageList = "AllStreamingAssets.xml";

    /// <summary>How many messages about the missing network the player may answer before the game ends.</summary>
    private const int MaxNetworkMessages = 3;

    private static DownLoadAssestManager? _instance;

    /// <summary>Names of the files that the package has.</summary>
    private readonly HashSet<string> _streamAssestFiles = [];

    private readonly List<CDNDownLoadData> _waitForLoadList = [], _running = [];
    private readonly Dictionary<string, CDNAssetBundle> _assetsDic = [];

    /// <summary>Bundles that were downloaded since the last <see cref="SaveFiles"/>.</summary>
    private readonly List<string> _downLoadList = [];

    /// <summary>False while a message says that there is no network.</summary>
    private bool _downLoadOk = true;

    /// <summary>Number of messages about the missing network that were shown in a row.</summary>
    private int _connectMaxTimes;

    public static DownLoadAssestManager Instance => SingletonComponents.GetOrCreate(ref _instance);

    /// <summary>The address of the files, with a slash at its end. Empty if the server sends none: then every request fails at
    /// once.</summary>
    public string mCDNPath { get; private set; } = "";

    /// <summary>Whether the files come from a server on this machine. Then downloads need no network.</summary>
    internal bool IsServerLocal { get; private set; }

    internal bool IsBusy => _running.Count > 0 || _waitForLoadList.Count > 0;

    /// <summary>Bytes that the running downloads have received so far.</summary>
    internal long Received => _running.Sum(static data => data.Running?.Received ?? 0);

    /// <summary>Takes the address from the version file.</summary>
    public void Init()
    {
        var address = Global.ReadXmlConfigStr(Global.NetVersionXML, "", "URL");
        mCDNPath = Uri.TryCreate(address, UriKind.Absolute, out var server) ? address : "";
        IsServerLocal = server?.IsLoopback == true;
        if (mCDNPath.Length == 0 && address.Length > 0)
            OBDebug.LogError($"the version file names \"{address}\" as the address of the files, which is no address");
    }

    /// <summary>Reads the names of the files that the package has.</summary>
    public IEnumerator InitPackageFile()
    {
        using var request = WebRequest.Get(PathUtils.SteamingAssetsPath(PackageList));
        yield return request;
        if (request.Error != null)
            OBDebug.LogError(request.Error);
        else if (request.Bytes.Length == 0)
            OBDebug.LogError("读取 AllStreamingAssets.xml文件为空");
        else if (XElement.Parse(request.Bytes) is { } list)
            _streamAssestFiles.UnionWith(list.ElementsList("File").Select(static file => FileList.NameOf(file)));
        else
            OBDebug.LogError("读取 AllStreamingAssets.xml失败");
    }

    /// <summary>Whether the package has the bundle.</summary>
    public bool IsContainsInStreamAssest(string bundleID) =>
        _streamAssestFiles.Contains(bundleID) || File.Exists(PathUtils.PackagedBundlePath(bundleID));

    /// <summary>Requests a bundle. If it is open already or the server has none, the callback runs during this call.</summary>
    /// <returns>The download, or null if there is none.</returns>
    public CDNDownLoadData? RequestAsset(string bundleID, OnCDNAssetComplete? onComplete)
    {
        OBDebug.Log("请求下载资源:" + bundleID);
        if (_assetsDic.TryGetValue(bundleID, out var open))
        {
            if (open.RefCount > 0)
            {
                onComplete?.Invoke(null, open);
                return null;
            }
            _assetsDic.Remove(bundleID);
        }
        // Tables are requested before the loading screen has called Init.
        if (mCDNPath.Length == 0)
            Init();
        var refusal = mCDNPath.Length == 0 ? "this server sends no files"
            : DownloadedFiles.FingerprintOf(bundleID) == null ? "the list of files does not name it"
            : null;
        if (refusal != null)
        {
            onComplete?.Invoke(refusal, new CDNAssetBundle(null));
            return null;
        }
        var data = _waitForLoadList.Concat(_running).FirstOrDefault(data => data.assetbundleid == bundleID && !data.IsCancelled);
        if (data == null)
            _waitForLoadList.Add(data = new CDNDownLoadData(bundleID));
        if (onComplete != null)
            data.onHandle.Add(onComplete);
        return data;
    }

    /// <summary>Whether the bundle is requested, but its download has not begun.</summary>
    public bool IsNeedDownloadMapAsset(string bundleId) => _waitForLoadList.Exists(waiting => waiting.assetbundleid == bundleId);

    /// <summary>Closes the downloaded bundles that nothing else uses.</summary>
    public void SaveFiles()
    {
        foreach (var id in _downLoadList)
        {
            if (!_assetsDic.TryGetValue(id, out var bundle))
                continue;
            bundle.Release();
            if (bundle.RefCount == 0)
                _assetsDic.Remove(id);
        }
        _downLoadList.Clear();
    }

    public override void ManualUpdate()
    {
        for (var i = 0; i < _waitForLoadList.Count && _downLoadOk; i++)
        {
            var next = _waitForLoadList[i];
            if (HasToWait(next))
                continue;
            if (Device.Reachability == Reachability.None && !IsServerLocal)
            {
                TellNoNetwork();
                return;
            }
            _connectMaxTimes = 0;
            _waitForLoadList.RemoveAt(i--);
            _running.Add(next);
            StartTask(Download(next));
        }
    }

    private bool HasToWait(CDNDownLoadData next)
    {
        foreach (var other in _running)
            if (other.assetbundleid == next.assetbundleid || !other.IsImage && !next.IsImage)
                return true;
        return false;
    }

    private IEnumerator Download(CDNDownLoadData data)
    {
        var id = data.assetbundleid;
        string? error = "the download was interrupted";
        Bundle? bundle = null;
        try
        {
            OBDebug.Log(" CDN 加载资源 | ", mCDNPath, id);
            var fingerprint = DownloadedFiles.FingerprintOf(id)!.Value;
            var path = PathUtils.GetPersistentPath(id);
            using (data.Running = FileFetch.Start(FileFetch.Address(mCDNPath, id, $"{Context.ResVersion}"), path, fingerprint))
                yield return data.Running;
            error = data.Running.Error;
            if (error == null)
            {
                DownloadedFiles.Add([FileList.ToEntry(id, fingerprint)]);
                var opening = DownloadedFiles.OpenAsync(path);
                yield return opening;
                bundle = opening.Result;
                error = bundle == null ? $"{id} is no bundle" : null;
            }
        }
        finally
        {
            Complete(data, error, bundle);
            if (bundle == null)
                DownloadedFiles.DeleteIfDamaged(id);
        }
    }

    private void Complete(CDNDownLoadData data, string? error, Bundle? bundle)
    {
        _running.Remove(data);
        var holder = new CDNAssetBundle(bundle);
        if (bundle != null)
        {
            _assetsDic[data.assetbundleid] = holder;
            _downLoadList.Add(data.assetbundleid);
        }
        else
            OBDebug.LogError(error, " | ", mCDNPath, data.assetbundleid);
        data.InvokeCallbacks(bundle != null ? null : error, holder);
        SaveFiles();
    }

    private void TellNoNetwork()
    {
        _downLoadOk = false;
        SaveFiles();
        _connectMaxTimes++;
        UI.UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("[5a260b]勇士,您的网络已断开连接,请检查您的网络是否正常"), (button, _) =>
        {
            _downLoadOk = true;
            if (button != 0 || _connectMaxTimes <= MaxNetworkMessages)
                return;
            _connectMaxTimes = 0;
            Device.Quit();
        });
    }
}
