using System.Collections;

namespace Dawnmere.Game;

/// <summary>State of the packs that are downloaded while the player plays.</summary>
public enum CkeckZipUpdateState
{
    None = 0,
    NotNeepUpdate = 1,
    LoadLocalZipIndexError = 2,
    LoadNetZipIndexError = 3,
    NeepUpdate = 4,
    Updating = 5,
    UpdateFinish = 6,
    UpdatePause = 7,
    UpdateError = 8,
    Finish_RewardsAvailable = 9,
    Finish_AwardReceived = 10,
}

/// <summary>Downloads packs of files one after the other while the player plays. Beginning with the first pack that may wait, they need
/// Wi-Fi or the player's consent. Finished packs are recorded, so the next start continues with the rest.</summary>
public sealed class UpdateZipManager : ManualUpdateBehaviour
{
    private const int Attempts = 3, AwardFlag = 1 << 5, PacksStep = 21;

    private static readonly WaitForSeconds PauseAfterFailure = new(3, realTime: true);

    private static UpdateZipManager? _instance;

    private readonly List<IZipManagerEvent> _listeners = [];
    private readonly List<UpdateIndexVo> _packs = [];
    private CkeckZipUpdateState _state;
    private FrameCoroutine? _work;
    private PackInstaller? _running;
    private bool _isWifi, _isConsented, _isPaused, _mayWait;
    private int _fetchedCount;
    private long _totalSize, _fetchedSize, _toldSize;

    /// <summary>The address of the server's files, with a slash at its end.</summary>
    public static string hostUrl = "";

    public static UpdateZipManager Instance => SingletonComponents.GetOrCreate(ref _instance);

    private static string PackFolder => hostUrl + "ZIP/";

    public CkeckZipUpdateState GetCheckZipUpdateState() => _state;

    public long GetTotalSize() => _totalSize;

    /// <summary>Whether the role has received its reward for downloading all packs.</summary>
    public bool IsAwardReceived() => ((Global.Data.roleData?.SDKAwardFlag ?? 0) & AwardFlag) != 0;

    /// <summary>A listener that is added during the download gets the progress at once.</summary>
    public void AddIZipUpdateHander(IZipManagerEvent listener)
    {
        if (_listeners.Contains(listener))
            return;
        _listeners.Add(listener);
        if (_state is CkeckZipUpdateState.Updating or CkeckZipUpdateState.UpdatePause)
            TellProgress(listener);
    }

    public void RomoveZipUpdateHander(IZipManagerEvent listener) => _listeners.Remove(listener);

    /// <summary>Looks for missing packs, and starts to download them. This ends a pause.</summary>
    public void StartCheckZipUpdateState(bool isWifi)
    {
        _isWifi = isWifi;
        _isConsented = false;
        _isPaused = false;
        Close();
        if (Global.EnableZipDownLoad() && hostUrl.Length > 0)
            _work = StartTask(Check());
        else
            Change(CkeckZipUpdateState.NotNeepUpdate);
    }

    /// <summary>Starts or resumes the download.</summary>
    /// <param name="isIgron4G">The player has agreed to use a mobile network.</param>
    public void StatrDownLoadZips(bool isIgron4G)
    {
        _isPaused = false;
        if (_packs.Count == 0)
            return;
        var isRunning = _work is { IsDone: false };
        // The consent is valid until the download stops.
        _isConsented = isIgron4G || isRunning && _isConsented;
        if (isRunning)
            Change(CkeckZipUpdateState.Updating);
        else
            _work = StartTask(Download());
    }

    /// <summary>Pauses the download. Packs with <see cref="UpdateIndexVo.isForceDown"/> continue, but without progress events.</summary>
    public void PauseUpdate()
    {
        _isPaused = true;
        if (_mayWait)
            Close();
        Change(CkeckZipUpdateState.UpdatePause);
    }

    /// <summary>Stops the download. It resumes later; a pack that is being unpacked is still installed.</summary>
    public void Close()
    {
        _work?.Stop();
        _work = null;
        _running = null;
    }

    public void ChangeToFinishAwardState()
    {
        if (_state is CkeckZipUpdateState.UpdateFinish or CkeckZipUpdateState.Finish_RewardsAvailable
            or CkeckZipUpdateState.Finish_AwardReceived)
            Change(IsAwardReceived() ? CkeckZipUpdateState.Finish_AwardReceived : CkeckZipUpdateState.Finish_RewardsAvailable);
    }

    public void ZipAwardReceived() => Change(CkeckZipUpdateState.Finish_AwardReceived);

    public override void ManualUpdate()
    {
        if (_running == null || _running.Download.Received == _toldSize || _isPaused && !_mayWait)
            return;
        _toldSize = _running.Download.Received;
        NotifyListeners(TellProgress);
    }

    private IEnumerator Check()
    {
        var index = new DocumentFetch(PackInstaller.ListName);
        yield return index.Download($"{PackFolder}ZIPIndex.xml?v={Context.ResVersion}");
        if (index.Document?.ElementEx("File") == null)
        {
            Change(CkeckZipUpdateState.NotNeepUpdate);
            yield break;
        }
        _packs.Clear();
        _packs.AddRange(index.Document.ElementsList("File").Select(static file => new UpdateIndexVo(file))
            .Where(static pack => !PackInstaller.IsInstalled(pack)));
        (_fetchedCount, _fetchedSize, _totalSize) = (0, 0, _packs.Sum(static pack => Math.Max(0, pack.FileSize)));
        if (_packs.Count == 0)
        {
            Change(CkeckZipUpdateState.Finish_RewardsAvailable);
            yield break;
        }
        NotifyListeners(listener => listener.OnPrepareOkHander(_packs.Count, _totalSize));
        Change(CkeckZipUpdateState.NeepUpdate);
        yield return Download();
    }

    private IEnumerator Download()
    {
        yield return null; // a listener may call back
        _mayWait = false;
        ZPWXJava.VrelReport(PacksStep, Global.GetXapParamByName("uid", ""), new DaDianData { Percent = "1" });
        Change(CkeckZipUpdateState.Updating);
        var failures = 0;
        var mustWait = false;
        for (var i = 0; i < _packs.Count;)
        {
            var pack = _packs[i];
            _mayWait |= pack.isForceDown == 0;
            if (PackInstaller.IsInstalled(pack))
            {
                i++;
                continue;
            }
            mustWait = _mayWait && (_isPaused || !_isWifi && !_isConsented);
            if (mustWait)
                break;
            // A file that the player waits for comes first. The pack resumes afterwards.
            yield return new WaitUntil(static () => !DownLoadAssestManager.Instance.IsBusy);
            bool isLeft;
            using (_running = PackInstaller.Start(pack, PackFolder))
            {
                yield return new WaitUntil(() => _running.IsDone || DownLoadAssestManager.Instance.IsBusy);
                isLeft = !_running.IsDone;
                _running.Dispose();
                yield return _running;
            }
            var error = _running.Error;
            var isDiskFull = _running.IsDiskFull;
            _running = null;
            if (error == null)
            {
                failures = 0;
                i = i + 1;
                _fetchedCount = _fetchedCount + 1;
                _fetchedSize = Math.Min(_totalSize, _fetchedSize + Math.Max(0, pack.FileSize));
                continue;
            }
            if (isLeft)
                continue;
            OBDebug.LogError(error);
            if (isDiskFull)
                break; // the next ones would find no room either
            if (++failures == Attempts)
            {
                OBDebug.LogError("下载次数超过3次，跳过此文件", pack.FileName);
                failures = 0;
                i = i + 1;
            }
            yield return PauseAfterFailure;
        }
        Change(!mustWait && PackInstaller.IsInstalled(_packs[^1]) ? CkeckZipUpdateState.UpdateFinish : CkeckZipUpdateState.UpdatePause);
    }

    private void Change(CkeckZipUpdateState state)
    {
        _state = state;
        OBDebug.Log("packs: ", state);
        NotifyListeners(listener => listener.OnCheckZipStateHander(state));
    }

    private void TellProgress(IZipManagerEvent listener) =>
        listener.OnProgressDownloadZipHander(_packs.Count, _fetchedCount, _totalSize, _fetchedSize,
        Math.Max(0, _running?.Download.Listed.Size ?? 0), _running?.Download.Received ?? 0);

    /// <summary>Calls all listeners. Catches errors, so that one listener does not affect the others.</summary>
    private void NotifyListeners(Action<IZipManagerEvent> news)
    {
        foreach (var listener in _listeners.ToArray())
            SafeInvoke.Run(() => news(listener));
    }
}
