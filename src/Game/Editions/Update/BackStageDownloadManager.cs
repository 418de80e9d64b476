using System.Collections;
using System.Text;

namespace Dawnmere.Game;

/// <summary>A file that the package lacks.</summary>
/// <param name="FileSize">In kilobytes.</param>
/// <param name="Type">Always -1.</param>
public sealed record FileData(string FileName, long FileSize, int Type);

/// <summary>Downloads files that the package lacks, one by one in the background, and keeps a record of them.</summary>
public partial class BackStageDownloadManager : Behaviour
{
    private const string ListName = "NotInPackage.xml", RecordName = "NotInPackageAssetsDownLoadMsg.csv", FailureName = "Error.xml";
    private const int MaxNetworkMessages = 3, Continue = 0;

    /// <summary>Null until the component is created.</summary>
    public static BackStageDownloadManager? instance;

    private readonly List<FileData> _recorded = [], _unwritten = [];
    private readonly List<CDNDownLoadData> _missing = [], _wanted = [];
    private Reachability _network = Reachability.Other;
    private bool _isOpen, _mayTakeNext, _mayUseNetwork;
    private long _listedSize;
    private int _networkMessages;

    /// <summary>Reads the list of missing files and the record of downloaded ones.</summary>
    public IEnumerator InitDownLoadInfo()
    {
        Global.DownLoadInfos.Clear();
        ConfigSettings.ResetMapDownloadedInfo();
        using var request = WebRequest.Get(PathUtils.WebPath(ListName));
        yield return request;
        var names = new List<string>();
        if (request.Error != null)
            OBDebug.LogError(request.Error);
        else if (XElement.Parse(request.Bytes) is { } list)
        {
            _isOpen = list.ElementEx("Recorder")?.GetAttributeInt("Value", -1) == 1;
            foreach (var file in _isOpen ? list.ElementsList("File") : [])
                if (FileList.NameOf(file) is var name && !names.Contains(name))
                {
                    names.Add(name);
                    _listedSize += file.GetAttributeLong("Size", -1);
                }
        }
        ReadRecord();
        if (!_isOpen)
            yield break;
        _missing.AddRange(names.Where(name => !ExistsFileName(name)).Select(static name => new CDNDownLoadData(name)));
        _mayTakeNext = true;
        _mayUseNetwork = _network == Reachability.Other;
    }

    public bool ExistsFileName(string fileName) => _recorded.Concat(_unwritten).Any(file => file.FileName == fileName);

    /// <summary>Records downloaded files.</summary>
    /// <returns>False if all of them are recorded already.</returns>
    public bool AddFile(List<FileData>? files)
    {
        if (files == null)
            return false;
        foreach (var file in files.Where(file => !ExistsFileName(file.FileName)))
            _unwritten.Add(_missing.RemoveAll(missing => missing.assetbundleid == file.FileName) > 0
                ? file : new FileData(file.FileName, 0, -1));
        return WriteRecord();
    }

    /// <summary>Downloads a missing file before all files without a request. For any other file, the callback gets an error at
    /// once.</summary>
    public FileFetch? RequestAsset(string bundleID, OnCDNAssetComplete? onComplete)
    {
        if (_missing.RemoveAll(missing => missing.assetbundleid == bundleID) == 0)
        {
            onComplete?.Invoke(bundleID + "NOT FOUND", new CDNAssetBundle(null));
            return null;
        }
        var wanted = new CDNDownLoadData(bundleID);
        if (onComplete != null)
            wanted.onHandle.Add(onComplete);
        _wanted.Add(wanted);
        return wanted.Running;
    }

    public void SaveFiles()
    {
        if (Global.DownLoadInfos.Count == 0)
        {
            WriteRecord();
            return;
        }
        AddFile([.. Global.DownLoadInfos]);
        Global.DownLoadInfos.Clear();
    }

    public bool SaveErrorXML() => new XElement("Files").Save(PathUtils.GetPersistentPath(FailureName));

    protected override void OnCreated() => instance = this;

    protected override void OnUpdate()
    {
        if (!_isOpen)
            return;
        var network = DownLoadAssestManager.Instance.IsServerLocal ? Reachability.Other : Device.Reachability;
        if (_network == Reachability.Other && network != Reachability.Other)
            AskForNetwork();
        _network = network;
        if (!_mayTakeNext || !_mayUseNetwork)
            return;
        // Without a queued file, the player needs no message about the network.
        var queue = _wanted.Count > 0 ? _wanted : _missing;
        if (queue.Count == 0)
            return;
        _mayTakeNext = false;
        if (network == Reachability.None)
        {
            TellNoNetwork();
            return;
        }
        _networkMessages = 0;
        var next = queue[0];
        queue.RemoveAt(0);
        DownLoadAssestManager.Instance.RequestAsset(next.assetbundleid, (error, bundle) =>
        {
            _mayTakeNext = true;
            if (error == null)
            {
                _unwritten.Add(new FileData(next.assetbundleid, DownloadedFiles.FingerprintOf(next.assetbundleid)!.Value.Size >> 10, -1));
                WriteRecord();
            }
            next.InvokeCallbacks(error, bundle);
        });
    }

    private void AskForNetwork()
    {
        _mayUseNetwork = false;
        var rest = (_listedSize - _recorded.Concat(_unwritten).Sum(static file => file.FileSize)) / 1024f;
        if (rest <= 0)
            return;
        Super.ShowMessageBoxExMiddle(Global.GetLang("提示"),
            StrExt.Format(Global.GetLang("您正处在非WIFI环境，进入游戏后会自动下载游戏需求资源({0}MB)。是否继续进行游戏？"), $"{rest:0.0}"), "", 0, false, (_, choice) =>
            {
                if (choice.ID == Continue)
                    _mayUseNetwork = true;
                else
                    Device.Quit();
            }, null, Global.GetLang("继续游戏"), Global.GetLang("退出游戏"));
    }

    private void TellNoNetwork()
    {
        _networkMessages++;
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("[5a260b]勇士,您的网络已断开连接,请检查您的网络是否正常"), (button, _) =>
        {
            _mayTakeNext = true;
            if (button != MyMessageBoxPart.Ok || _networkMessages <= MaxNetworkMessages)
                return;
            _networkMessages = 0;
            Device.Quit();
        });
    }

    /// <summary>The record is a text of names and sizes in turn, each followed by a comma.</summary>
    private void ReadRecord()
    {
        try
        {
            var path = PathUtils.GetPersistentPath(RecordName);
            var cells = File.Exists(path) ? File.ReadAllText(path).Split(',') : [];
            for (var i = 0; i < cells.Length; i += 2)
                if (cells[i].Trim() is { Length: > 0 } name)
                {
                    _recorded.Add(new FileData(name, Global.SafeConvertToInt64(cells.ElementAtOrDefault(i + 1) ?? ""), -1));
                    ConfigSettings.RecordMapDownloadedInfo(name[(name.LastIndexOf('/') + 1)..]);
                }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            OBDebug.LogException(error);
        }
    }

    private bool WriteRecord()
    {
        if (_unwritten.Count == 0)
            return false;
        var text = new StringBuilder();
        foreach (var file in _unwritten)
            text.Append(file.FileName).Append(',').Append(file.FileSize).Append(",\r\n");
        try
        {
            Directory.CreateDirectory(PathUtils.persistentDataPath);
            File.AppendAllText(PathUtils.GetPersistentPath(RecordName), text.ToString());
            _recorded.AddRange(_unwritten);
            _unwritten.Clear();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            OBDebug.LogError(error.Message); // they are written with the next ones
        }
        return true;
    }
}
