using System.Collections;

namespace Dawnmere.Game;

/// <summary>Covers the screen while a map is loading: an image and the name of the map, a tip, and the progress.</summary>
public sealed class LoadingMap : DefaultPanel
{
    /// <summary>Where the character comes from.</summary>
    public const int OtherMap = 0, RoleSelection = 2;

    private const float DownloadedProgress = 0.2f, LoadedProgress = 0.8f, CreatedProgress = 0.9f;
    private const int NetworkLostMessage = 1, CustomMessage = 2;
    private const int WarmupFrames = 5;
    private const int MaxNameplates = 15, MaxNameplatesInStory = 50;
    private const int SiegeBonusValue = 2000819;
    private const int MissingMapReportStep = 23;

    /// <summary>In seconds. If this screen is still open so long after the end of loading, the game returns to the login.</summary>
    private const double CloseTimeout = 5;

    private const string NetworkLostText = "[5a260b]勇士,您的网络已断开连接,请检查您的网络是否正常！";

    /// <summary>Bundles with the settings of the current map and of all maps.</summary>
    private static LoadTask<Bundle>? _config, _settings;

    /// <summary>{0} is the progress in percent.</summary>
    public string ProgressFormatText = "{0}%";

    public UILabel MapName = null!, HintUser1 = null!, progressText = null!;
    public GImgProgressBar ProgressCenter = null!;
    public ShowNetImage MapPic = null!;

    /// <summary>From 0 to 1. The thread that reads the map also changes it.</summary>
    private volatile float _progress;

    /// <summary>Download of the map; null if none was necessary.</summary>
    private WaitForCDNAsset? _download;

    /// <summary>Called as soon as the map is loaded.</summary>
    [NotSerialized] public EventHandler? WorkFinished;

    private FrameCoroutine? _loadingTask;
    private double _lastProgressTime;

    public int MapCode { get; private set; }

    public int LoadType { get; private set; }

    /// <summary>An impatient Enter before the world appears must not open the chat.</summary>
    public override bool HandlesEnter => LoadType == RoleSelection;

    /// <summary>From 0 to 1.</summary>
    public double ProgressPercent
    {
        get => ProgressCenter.Percent;
        set
        {
            ProgressCenter.Percent = (float)value;
            progressText.text = StrExt.Format(ProgressFormatText, (int)(value * 100));
        }
    }

    /// <summary>Size of the files that must be downloaded for this map, in bytes. A damaged file counts as soon as that is known.</summary>
    private long MissingBytes => DownLoadUtils.GetNeedLoadResList(MapCode).Sum(static file => Math.Max(0, file.Size));

    /// <summary>Whether the server has sent the character to another map meanwhile.</summary>
    private static bool IsRedirected => Global.Data.GameScene is { MapCode: < 0 };

    public override void OnEnter(object?[] args)
    {
        LoadingMapTime.Clear();
        LoadingMapTime.SetTime(LoadingMapTime.Total);
        LoadingMapTime.SetTime(LoadingMapTime.Opening);
        base.OnEnter(args);
        PlatSDKMgr.hideFloatWindow();
        MapCode = Global.Data.roleData!.MapCode;
        Global.SetMapSceneUIClass();
        // If the image is missing, show the default one. Otherwise the icon of an unknown item would fill the screen.
        MapPic.ImageDownloadedErr = _ =>
        {
            MapPic.ImageDownloadedErr = null;
            MapPic.URL = ConfigSettings.DefaultLoadingImage;
        };
        var picture = ConfigSettings.GetLoadingImage(MapCode);
        NetImageManager.instance.LoadNow(picture); // otherwise the screen is dark for a moment
        MapPic.URL = picture;
        MapName.text = Global.GetLang(ConfigSettings.GetMapNameByCode(MapCode));
        PlayZone.InitAutoSystemChat();
        HintUser1.text = Super.AutoSystemChatItemsArray is { } tips ? Global.GetLang(tips[Random.Shared.Next(tips.Length)]) : "";
        _progress = 0;
        _download = null;
        ProgressPercent = 0;
        UIEventCenter.Instance.Execute(EventType.LoadingMapStart);
        if (args is [int from, ..]) LoadType = from;
        LoadingMapTime.SetTime(LoadingMapTime.Opening);
        WorkFinished = args is [.., LoadingType.ChangMap]
            ? static (_, _) => PlayZone.CompleteMapConversion_Proxy()
            : static (_, _) => Super.ShowGameManager(Super.MainWindowRoot);
        _loadingTask = StartTask(Load());
    }

    public override void OnExit()
    {
        base.OnExit();
        // Release the image, or the next loading screen would begin with it.
        MapPic.ReleaseImage();
        PlatSDKMgr.showFloatWindow();
    }

    public override void OpenSound()
    {
    }

    protected override void OnUpdate()
    {
        ProgressPercent = Math.Max(_progress, DownloadedProgress * (_download?.Progress ?? 0));
        if (_loadingTask is not { IsDone: true })
            _lastProgressTime = GameTime.Time;
        else if (GameTime.Time - _lastProgressTime > CloseTimeout)
        {
            _loadingTask = null;
            BackToLogin(NetworkLostMessage, "");
        }
    }

    private IEnumerator Load()
    {
        yield return null; // shows this screen before the work begins
        if (LoadType == OtherMap) PlayZone.ShowPickUpHanderBtn_Proxy(false);
        KyAudioManager.Instance.OnLoadingMap(ViceOccUtils.GetRoleOcc());
        var isHere = DownLoadUtils.GetNeedLoadResList(MapCode).Count == 0;
        if (isHere) PlayMusic();
        UnloadLastMap();
        yield return LoadSettings();
        if (Global.CurrentMapLoader == null || Global.CurrentMapSettingsLoader == null)
        {
            BackToLogin(CustomMessage, Global.GetLang("因为网络原因加载地图配置文件失败..."));
            yield break;
        }
        if (DownLoadUtils.IsMapNeedDownload(MapCode))
            ZPWXJava.VrelReport(MissingMapReportStep, Global.GetXapParamByName("uid", ""),
                new DaDianData { MapCode = $"{MapCode}", IsSuccess = "0" });
        var hasRoom = Device.FreeStorageMegabytes is var free && (free < 0 || MissingBytes <= free << 20);
        yield return LoadTerrain(hasRoom);
        if (Global.CurrentTerrainLoader == null)
        {
            BackToLogin(_download is { IsAway: true } ? NetworkLostMessage : CustomMessage, GetFailureText(hasRoom));
            yield break;
        }
        // Downloaded after the map, because the player waits for that.
        if (!isHere) PlayMusic();
        _progress = LoadedProgress;
        yield return new WaitForEndOfPreload(Global.CurrentMapSettingsLoader, MapCode);
        LoadingMapTime.SetTime(LoadingMapTime.Initialization);
        if (!TryEnterMap())
        {
            BackToLogin(CustomMessage, Global.GetLang("因为网络原因加载地图场景失败..."));
            yield break;
        }
        LoadingMapTime.SetTime(LoadingMapTime.Initialization);
        // Load the skeletons now, so that the first characters that appear can move at once.
        StartTask(SkeletonManaged.PreLoadSkeleton());
        PreLoadManage.LoadSkills();
        yield return DrawFirstFrames();
        if (IsRedirected)
            OnEnter([OtherMap, Super.MainWindowRoot, LoadingType.ChangMap]);
        else
            FinishLoading();
    }

    private IEnumerator LoadSettings()
    {
        LoadingMapTime.SetTime(LoadingMapTime.Settings);
        _config = KyAssetBundleLoader.OpenAsync($"MapConfig/MapConfig{ConfigSettings.GetMapPicCodeByCode(MapCode)}.awb");
        _settings = KyAssetBundleLoader.OpenAsync($"GameSite/{Global.Data.GamePingTaiID}/Map.awb");
        yield return _config;
        yield return _settings;
        LoadingMapTime.SetTime(LoadingMapTime.Settings);
        Global.CurrentMapLoader = _config.Result;
        Global.CurrentMapSettingsLoader = _settings.Result;
    }

    private IEnumerator LoadTerrain(bool hasRoom)
    {
        LoadingMapTime.SetTime(LoadingMapTime.MapBundle);
        if (hasRoom)
            yield return LoadScene();
        // The connection may only have been interrupted. The part that was downloaded is kept.
        if (Global.CurrentTerrainLoader == null && _download is { IsAway: true })
            yield return LoadScene();
        LoadingMapTime.SetTime(LoadingMapTime.MapBundle);
    }

    /// <summary>Draws the first frames behind this screen, with all characters nearby, because they take the longest.</summary>
    private IEnumerator DrawFirstFrames()
    {
        for (var i = 0; i < WarmupFrames && !IsRedirected; i += PlayZone.MapTransition.IsReady ? 1 : 0)
        {
            _progress = CreatedProgress + (1 - CreatedProgress) * i / WarmupFrames;
            yield return null;
        }
    }

    private void FinishLoading()
    {
        LoadingMapTime.SetTime(LoadingMapTime.Notification);
        UIEventCenter.Instance.Execute(EventType.LoadingMapEnd);
        LoadingMapTime.SetTime(LoadingMapTime.Notification);
        LoadingMapTime.SetTime(LoadingMapTime.Total);
        OBDebug.Log(LoadingMapTime.DebugLog());
        // Closes before the next frame. In the middle of this one, the home screen would appear for a frame as it was on the last map.
        GameLoop.Post(() =>
        {
            if (this.Exists()) Close();
        });
    }

    private void PlayMusic() => KyAudioManager.Instance.PlayBackgroundSound(ConfigSettings.GetMapMusicFileByCode(MapCode));

    private IEnumerator LoadScene() =>
        LoadedMap.Load(MapCode, part => _progress = DownloadedProgress + part * (LoadedProgress - DownloadedProgress),
            download => _download = download);

    /// <summary>Unloads the last map. The settings of all maps are loaded again, because they may have been updated.</summary>
    private static void UnloadLastMap()
    {
        LoadingMapTime.SetTime(LoadingMapTime.LastMapUnload);
        LoadedMap.Clear();
        _config.Close();
        _settings.Close();
        Global.CurrentMapLoader = null;
        Global.CurrentMapSettingsLoader = null;
        LoadingMapTime.SetTime(LoadingMapTime.LastMapUnload);
        LoadingMapTime.SetTime(LoadingMapTime.Caches);
        XmlManager.ClearPartXml();
        GeneralCacheManager.ClearSpecialMaterialCache();
        QdResourceManager.Instance?.UnloadUnusedResources();
        LoadingMapTime.SetTime(LoadingMapTime.Caches);
    }

    private string GetFailureText(bool hadRoom)
    {
        if (hadRoom && _download is not { IsDiskFull: true })
            return Global.GetLang("因为网络原因加载地图场景失败...");
        var text = (LoadType == RoleSelection, hadRoom) switch
        {
            (true, false) => "本次更新至少需{0}的可用{1}空间,您的内存不足(1)",
            (true, true) => "本次更新至少需{0}的可用{1}空间,您的内存不足(2)",
            (false, false) => "本次更新至少需{0}的可用{1}空间,您的内存不足(3)",
            (false, true) => "本次更新至少需{0}的可用{1}空间,您的内存不足(4)",
        };
        return StrExt.Format(Global.GetLang(text), Colors.Bracket("FF882D", $"{(MissingBytes >> 10) + 1}KB"),
            Colors.Bracket("DAD4C1", Global.GetLang("内部机身存储")));
    }

    private bool TryEnterMap()
    {
        try
        {
            TunnelManager.Instance.UseSingle(TunnelIds.MapLoaded);
            TunnelManager.Instance.Use(TunnelIds.MapPreload);
            WorkFinished?.Invoke(this, EventArgs.Empty);
            UpdateSiegeBuff();
            MonsterInfoManager.Instance.SetHUDMonsterInfoCount(
                Global.CurrentSceneUIClass is SceneUIClasses.WangDuJuQingCopy1 or SceneUIClasses.WangDuJuQingCopy2
                    ? MaxNameplatesInStory : MaxNameplates);
            return true;
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
            return false;
        }
    }

    /// <summary>Shows a buff while the leader is in a city siege, because he gains more there.</summary>
    private static void UpdateSiegeBuff()
    {
        if (Global.Data.roleData is not { } role)
            return;
        if (Global.CurrentSceneUIClass is not (SceneUIClasses.WangDuChengZhan or SceneUIClasses.LinHaiChengZhan))
            role.RemoveBufferDataByBufferId((int)BufferItemTypes.SV_WangDuExpBuff);
        else if (!Global.IsBufferExist((int)BufferItemTypes.SV_WangDuExpBuff))
            role.UpdateBufferData(new BufferData { BufferID = (int)BufferItemTypes.SV_WangDuExpBuff, BufferVal = SiegeBonusValue }, true);
    }

    /// <summary>Returns to the login and tells the player why.</summary>
    /// <param name="type">1 for a lost network. Otherwise the text is shown.</param>
    public static void BackToLogin(int type, string info)
    {
        Super.BackToLogin();
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), type == NetworkLostMessage ? Global.GetLang(NetworkLostText) : info, null);
    }
}
