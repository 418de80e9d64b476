using System.Collections;

namespace Dawnmere.Game;

/// <summary>Fetches bundles that the package lacks from the content network, and keeps their files: pictures at once, everything else one at a time.</summary>
public sealed class DownLoadAssestManager : ManualUpdateBehaviour
{
    private const int ToleratedBoxes = 3;
    private const double IndexTimeOut = 5;

    private static DownLoadAssestManager? _instance;

    private readonly List<CDNDownLoadData> _waitForLoadList = [], _running = [];
    private readonly Dictionary<string, CDNAssetBundle> _assetsDic = [];

    /// <summary>What has come since the last <see cref="SaveFiles"/>.</summary>
    private readonly List<string> _downLoadList = [];

    /// <summary>The gate: the list of files is there, and the player has not just been told that there is no network.</summary>
    private bool _downLoadOk;

    /// <summary>How often in a row the player was told that there is no network.</summary>
    private int _connectMaxTimes;

    public static DownLoadAssestManager Instance => SingletonComponents.GetOrCreate(ref _instance);

    /// <summary>The address that the files lie below; it ends with a slash. Without one every request fails at once.</summary>
    public string mCDNPath { get; private set; } = "";

    /// <summary>Somebody waits for a file.</summary>
    internal bool IsBusy => _running.Count > 0 || _waitForLoadList.Count > 0;

    /// <summary>What has come of the files on their way.</summary>
    internal long Received => _running.Sum(static data => data.Running?.Received ?? 0);

    /// <summary>Takes the address from the version file and lets downloads begin as soon as the list of files is there.</summary>
    public void Init()
    {
        var address = Global.ReadXmlConfigStr(Global.NetVersionXML, "", "URL");
        mCDNPath = Uri.TryCreate(address, UriKind.Absolute, out _) ? address : "";
        if (mCDNPath.Length > 0)
            StartTask(Begin());
        else if (address.Length > 0)
            OBDebug.LogError($"the version file names \"{address}\" as the content network, which is no address");
    }

    /// <summary>Asks for a bundle. The answer comes inside the call when it is open already or cannot be had, and then there is
    /// no download to watch.</summary>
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
        // The tables are wanted before the game has begun.
        if (mCDNPath.Length == 0)
            Init();
        var refusal = DownloadedFiles.World.IsRead && DownloadedFiles.PlaceOf(bundleID) == null ? "the server has none for this program"
            : mCDNPath.Length == 0 ? "there is no content network to fetch it from" : null;
        if (refusal != null)
        {
            onComplete?.Invoke(refusal, new CDNAssetBundle(null));
            return null;
        }
        var data = _waitForLoadList.Concat(_running).FirstOrDefault(data => data.assetbundleid == bundleID && !data.IsGivenUp);
        if (data == null)
            _waitForLoadList.Add(data = new CDNDownLoadData(bundleID));
        if (onComplete != null)
            data.onHandle.Add(onComplete);
        return data;
    }

    /// <summary>Whether the bundle waits for its turn.</summary>
    public bool IsNeedDownloadMapAsset(string bundleId) => _waitForLoadList.Exists(waiting => waiting.assetbundleid == bundleId);

    /// <summary>What a file has to be like; null when the content network does not list it.</summary>
    public FileFingerprint? FormOf(string file) => DownloadedFiles.World.Find(file);

    /// <summary>Lets go of what was downloaded; a bundle that others use stays open for them.</summary>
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
            if (Device.Reachability == Reachability.None && !new Uri(mCDNPath).IsLoopback)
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
            if (other.assetbundleid == next.assetbundleid || !other.IsPicture && !next.IsPicture)
                return true;
        return false;
    }

    /// <summary>Who has not asked yet what this world is made of does so now.</summary>
    private IEnumerator Begin()
    {
        try
        {
            if (!DownloadedFiles.World.IsRead)
                yield return ReadIndex(static world => DownloadedFiles.Enter(world));
        }
        finally
        {
            _downLoadOk = true;
        }
    }

    private IEnumerator ReadIndex(Action<FileIndex> read)
    {
        using var request = WebRequest.GetDocument($"{mCDNPath}{DownloadedFiles.IndexName}?v={Context.ResVersion}");
        var end = GameTime.RealTime + IndexTimeOut;
        yield return new WaitUntil(() => request.IsDone || GameTime.RealTime > end);
        if (request is { IsDone: true, Error: null } && TryParse(request) is { } list)
            read(new FileIndex(list, UpdateGame.OwnServer ?? mCDNPath));
        else
            OBDebug.LogWarning("the content network does not say what its files are like: ", request.Error ?? "it did not come");
    }

    private IEnumerator Download(CDNDownLoadData data)
    {
        var id = data.assetbundleid;
        string? error = "the download broke off";
        Bundle? bundle = null;
        try
        {
            OBDebug.Log(" CDN 加载资源 | ", mCDNPath, id);
            while (true)
            {
                if (DownloadedFiles.World.Find(id) is not { } form || DownloadedFiles.PlaceOf(id) is not { } path)
                {
                    error = "the server has none for this program";
                    break;
                }
                using (data.Running = FileFetch.Start(FileFetch.Address(mCDNPath, id, $"{Context.ResVersion}"), path, form))
                    yield return data.Running;
                error = data.Running.Error;
                if (error == null)
                {
                    var opening = DownloadedFiles.OpenAsync(path, id);
                    yield return opening;
                    bundle = opening.Result;
                    error = bundle == null ? $"{id} is no bundle" : null;
                }
                if (!data.Running.IsOther || ContentPolicy.BelongsToProgram(id))
                    break;
                // The server may have a newer form than when its list was read.
                FileFingerprint? newer = null;
                yield return ReadIndex(world => newer = world.Find(id));
                if (newer == null || newer == form)
                    break;
                DownloadedFiles.Enter(DownloadedFiles.World.With(id, newer.Value));
            }
        }
        finally
        {
            Complete(data, error, bundle);
            // Whoever asks could not use the file that was there.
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
        data.Answer(bundle != null ? null : error, holder);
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
            if (button != 0 || _connectMaxTimes <= ToleratedBoxes)
                return;
            _connectMaxTimes = 0;
            Device.Quit();
        });
    }

    private static XElement? TryParse(WebRequest request)
    {
        try
        {
            return XElement.Parse(request.Text);
        }
        catch (FormatException error)
        {
            OBDebug.LogException(error);
            return null;
        }
    }
}
