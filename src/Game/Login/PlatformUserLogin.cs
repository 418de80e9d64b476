using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Dawnmere.Game;

/// <summary>Page before entering the game: the selected server, the news, and the button to enter.</summary>
public partial class PlatformUserLogin : DefaultPanel
{
    internal const string DialogTextColor = "3A1D12";

    /// <summary>In characters: longer account names are shortened on buttons.</summary>
    internal const int MaxNameLength = 8;

    internal const int ServerNumberRange = 10000;
    private const int Maintenance = 7, ToBeOpened = 8;
    private const int OpeningTextId = 619457;
    private const int DeleteFilesTitleTextId = 1604, DeleteFilesTextId = 1605;
    private const string AgreementKey = "AGREEMENT_CHECK_STATUS";
    private const string NewsDayKey = "NoticeDay";

    /// <summary>Whether the app store offers to switch accounts. <see cref="s_Logout"/> is for logging out.</summary>
    public static bool IsShowSwitchAccount, s_Logout;

    /// <summary>Id of the last selected server; -1 before the first one.</summary>
    public static int RecordSelectServerID = -1;

    public SceneObject RootObj = null!, WeiHuContainer = null!, AgreementArea = null!;
    public GButton EnterGameBtn = null!, GongGaoBtn = null!, ShiLingBtn = null!, ChangeIDBtn = null!, LoginOutBtn = null!,
        ClearResBtn = null!;
    public GButton ChangeMusicBG = null!, SpriteChangeServer = null!, OptionsBtn = null!, QuitBtn = null!;
    public UISprite PINGSignSp = null!, MusicSign = null!;
    public GCheckBox AgreementCheckBox = null!;
    public GButton[] Agreements = [];
    public UILabel TextServerRegion = null!, TextServerName = null!, TextChangeServerHint = null!, TextTitle = null!,
        TextStartTime = null!, TextEndTime = null!;
    public UILabel TextTips = null!, TextPiZhunHao = null!, textBanQuan = null!, TextVersion = null!;
    public GButton? AppPublishNum;
    public ShowNetImage PlatformLogo = null!;

    /// <summary>The server that stays selected when the lists arrive, for example because the player has selected it meanwhile.</summary>
    private BuffServerInfo? _pendingServer;

    private FrameCoroutine? _newsTask;

    public bool CanShowGongGao { get; private set; }

    /// <summary>Whether the player must accept agreements before he can enter.</summary>
    public bool IsShowAgreements { get; private set; }

    /// <summary>The selected server.</summary>
    public BuffServerInfo? CurServerInfoVO { get; private set; }

    public FrameCoroutine? mAllServerDataReqeust { get; private set; }

    public FrameCoroutine? m_RequestRecommendAndLastSeverData { get; private set; }

    /// <summary>The Enter key works only while no other panel is in front of this one.</summary>
    public override bool HandlesEnter => base.HandlesEnter && UIManager.Instance.IsDepthTop(this);

    public override void OnEnter(object?[] args)
    {
        if (args.Length == 0)
        {
            OBDebug.LogError("OnEnter param.Length is 0");
            return;
        }
        RegisterUIEvent(EventType.LoginResult, OnLoginSuccessed);
        CanShowGongGao = args[0] is true;
        if (args is [_, true, ..]) StartTask(ShowAccount());
        // Keeps the selected server when a player without characters comes back. For others the server with their characters is selected.
        else if (IsLoggedIn && Global.Data.ServerData.RecordServerInfos is not { Count: > 0 })
            _pendingServer = Global.Data.ServerData.LastServer;
        RootObj.SetActive(true);
        LoadRecommendedServers();
        if (CanShowGongGao) _newsTask = StartTask(ShowNews());
        InitAgreements();
    }

    public override void OnExit() => Global.LanguageChanged -= ShowTexts;

    public void RequestRecommendAndLastSeverData()
    {
        m_RequestRecommendAndLastSeverData?.Stop();
        m_RequestRecommendAndLastSeverData = StartTask(RequestRecommendAndLastServerData(true));
    }

    /// <summary>Loads the servers again after a failed login, because the selected one may have moved or closed.</summary>
    internal void ReloadServers()
    {
        // Not after a logout, because another account may log in next.
        if (!IsLoggedIn)
            return;
        _pendingServer = CurServerInfoVO;
        LoadRecommendedServers();
    }

    /// <summary>Loads the lists without an overlay, because the player may have a message to read first.</summary>
    private void LoadRecommendedServers()
    {
        RequestRecommendAndLastSeverData();
        Super.HideNetWaiting();
    }

    public void InitAllServersData() => mAllServerDataReqeust = StartTask(RequestAllServersData());

    /// <summary>Selects a server. Null selects the last one, or else the recommended one.</summary>
    public void UpdateSelectedServerInfo(BuffServerInfo? serverVO)
    {
        if (m_RequestRecommendAndLastSeverData is { IsDone: false }) _pendingServer = serverVO;
        CurServerInfoVO = serverVO ?? Global.Data.ServerData.LastServer ?? Global.Data.ServerData.RecommendServer ?? CurServerInfoVO;
        ShowServer();
    }

    public void UpdateSelectedServerStateIcon(int state) => ShowStatusLamp(PINGSignSp, state);

    /// <summary>Shows that all servers are closed for maintenance.</summary>
    public void ShowWeiHuWindows(BuffServerListData data)
    {
        WeiHuContainer.SetActive(true);
        ShowMaintenance(data.strMaintainTxt, data.strMaintainStarTime, data.strMaintainTerminalTime);
    }

    public void ShowSelectServerWindow()
    {
        if (UIManager.Instance.Execute<XuanFuPart>(null) || mAllServerDataReqeust is { IsDone: false })
            return;
        InitAllServersData();
        StartTask(ShowServerListWhenLoaded());
    }

    /// <summary>Waits for the new list, because a server may have opened since the last one was loaded.</summary>
    private IEnumerator ShowServerListWhenLoaded()
    {
        yield return new WaitUntil(() => _failedRequests == null && mAllServerDataReqeust is null or { IsDone: true });
        UIManager.Instance.OpenUI(UIDefine.eXuanFuPart, Global.Data.ServerData);
    }

    public void HandleSelectServerBtnClick()
    {
        if (IsLoggedIn) ShowSelectServerWindow();
        else PlatSDKMgr.Login();
    }

    public void OnLoginSuccessed(EventObject result)
    {
        if (result is DefaultEventObject { Param: [true, ..] }) Close();
        else RootObj.SetActive(true);
    }

    /// <summary>Shows the status of a server: green if it has room, amber if it is busy, red if it is closed. Unknown values change
    /// nothing.</summary>
    internal static void ShowStatusLamp(UISprite lamp, int state)
    {
        if (state is >= 1 and <= 8) lamp.spriteName = state switch { <= 4 => "xf_deng_03", <= 6 => "xf_deng_02", _ => "xf_deng_01" };
    }

    /// <summary>Returns the server's name without the colours that the service may have added.</summary>
    internal static string GetPlainName(BuffServerInfo server) => Global.GetLang(ColourTagRegex().Replace(server.strServerName, ""));

    internal static string GetOpeningText(BuffServerInfo server) =>
        string.Format(LangVO.GetContent(OpeningTextId), server.strStartTime.Replace('-', '.'));

    /// <summary>Shows a message.</summary>
    /// <param name="read">Runs when the player has closed it.</param>
    internal static void ShowMessage(string text, Action? read = null) =>
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Colors.Bracket(DialogTextColor, text), (_, _) => read?.Invoke());

    [GeneratedRegex(@"\[[^\]]*\]")]
    private static partial Regex ColourTagRegex();

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        ChangeMusicBG.OnClick = static _ => Preferences.SwitchMusic(Preferences.MusicVolume == 0);
        ChangeMusicBG.Host.AddComponent<KeepsTextFocus>();
        UpdateAccountButton();
        ChangeIDBtn.OnClick = _ =>
        {
            PlatSDKMgr.ReLogin();
            // Focus the name, because the page still shows that of the last player.
            UIManager.Instance.Execute<UserLogin>(static page => page?.UserName.Focus());
            UpdateAccountButton();
        };
        LoginOutBtn.Host.SetActive(s_Logout);
        LoginOutBtn.OnClick = static _ => PlatSDKMgr.LoginOut("");
        EnterGameBtn.OnClick = _ => HandleEnterGameBtnClick();
        GongGaoBtn.OnClick = static _ =>
        {
            if (UIGlobal.GongGaoOpen) UIManager.Instance.OpenUI(UIDefine.eGonggaoPart);
            else Super.HintMainText(Global.GetLang("暂未开启"));
        };
        ShiLingBtn.OnClick = static _ =>
            UIManager.Instance.OpenUI(UIDefine.AgeTip, Global.GetLang("适龄提示"),
                Global.ReadXmlConfigStr(Global.NetVersionXML, "Info", "AgeTipUrl"));
        ClearResBtn.OnClick = static _ => AskToDeleteDownloads();
        SpriteChangeServer.OnClick = _ => HandleSelectServerBtnClick();
        OptionsBtn.OnClick = static _ => UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        QuitBtn.OnClick = static _ => UserLogin.AskToQuit();
        ShowTexts();
        Global.LanguageChanged += ShowTexts;
    }

    /// <summary>Leaves the voice chat, because the player is in no scene here.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        UIEventCenter.Instance.Execute(EventType.OBVoice_ExitRealTimeScene);
    }

    /// <summary>Updates the icon of the music, because the options can also switch it.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        MusicSign.spriteName = Preferences.MusicVolume > 0 ? "ty_shengyin_kai" : "ty_shengyin_guan";
    }

    private void ShowServer()
    {
        if (_globalMaintenance != null) ShowWeiHuWindows(_globalMaintenance);
        if (CurServerInfoVO is not { } server)
            return;
        UpdateAccountButton();
        TextServerRegion.text = string.Format(Global.GetLang("{0}区"), server.nServerID % ServerNumberRange);
        TextServerName.text = GetPlainName(server);
        UpdateSelectedServerStateIcon(server.nStatus);
        if (_globalMaintenance != null)
            return;
        WeiHuContainer.SetActive(server.nStatus == Maintenance);
        if (server.nStatus == Maintenance)
            ShowMaintenance(server.strMaintainTxt, server.strMaintainStarTime, server.strMaintainTerminalTime);
    }

    /// <summary>Hides the button for switching accounts until the player has logged in.</summary>
    private void UpdateAccountButton()
    {
        // Editions of other countries always have the button, except at one group of channels.
        var isAllowed = IsShowSwitchAccount || Global.VersionCode > 0 && !PlatSDKMgr.Has(ChannelFeature.OverseasGroup);
        ChangeIDBtn.Host.SetActive(isAllowed && IsLoggedIn);
        ChangeIDBtn.Text = string.Format(Global.GetLang("不是{0}？"),
            TextSanitizer.ForShortLabel(Global.GetXapParamByName("n", ""), MaxNameLength));
    }

    private void ShowTexts()
    {
        TextChangeServerHint.text = Global.GetLang("换区");
        // Empty until the lists arrive, shortly after the login.
        TextServerRegion.text = TextServerName.text = "";
        textBanQuan.text = Global.GetLang(UIGlobalPlat.GetKyBanQuan());
        TextPiZhunHao.text = Global.GetLang(UIGlobalPlat.GetKyBanHao());
        var platData = UIGlobalPlat.GetPlatData();
        foreach (var (link, title) in Agreements.Zip([platData.AgreementTxt1, platData.AgreementTxt2])) link.Text = Global.GetLang(title);
        if (AppPublishNum.Exists()) AppPublishNum.Text = Global.GetLang(platData.AppPublishInfo);
        TextTips.text = Global.GetLang("抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活。");
        if (PlatSDKMgr.Has(ChannelFeature.OverseasGroup)) textBanQuan.text = TextPiZhunHao.text = TextTips.text = "";
        TextVersion.text = string.Format(CultureInfo.InvariantCulture, GetVersionFormat(), PlatSDKMgr.Version, Context.MainExeVer,
            Context.ResSwfVer);
        ShowServer();
    }

    private static string GetVersionFormat()
    {
        var isAbroad = Global.VersionCode > 0;
        if (isAbroad && PlatSDKMgr.Has(ChannelFeature.VersionTextEndsWithGW))
            return "version:{0}_{1}_{2}_GW";
        return isAbroad && PlatSDKMgr.Has(ChannelFeature.VersionTextEndsWithGG)
            ? "version:{0}_{1}_{2}_GG" : Global.GetLang("Version:{0}_{1}_{2}");
    }

    private void ShowMaintenance(string? text, string? start, string? end)
    {
        TextTitle.text = Global.GetLang(text ?? "");
        TextStartTime.text = Line("{1}维护开始时间:[-]{2}   {0}[-]", start);
        TextEndTime.text = Line("{1}维护结束时间:[-]{2}   {0}[-]", end);

        static string Line(string format, string? time) => string.Format(Global.GetLang(format), time, "[C5A688]", "[FFE19F]");
    }

    private IEnumerator ShowAccount()
    {
        yield return new WaitForSeconds(1);
        Global.RootParams["uid"] = PlatSDKMgr.NoAccount;
        PlatSDKMgr.Login();
    }

    /// <summary>Opens the news after the first login of the day, if the control file asks for it.</summary>
    private static IEnumerator ShowNews()
    {
        yield return new WaitUntil(static () => IsLoggedIn);
        var today = Global.GetCorrectDateTime().ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
        if (LocalStorage.GetString(NewsDayKey) == today)
            yield break;
        var path = PathUtils.WebPath("GongGaoControl.xml");
        using var request = WebRequest.Get(path);
        yield return request;
        if (request.Error != null)
            OBDebug.Log("公告显示配置不存在! 路径:", path, request.Error);
        else if (XElement.Parse(request.Bytes)?.ElementEx("GongGao")?.GetAttributeInt("GongGaoPush", -1) == 1)
        {
            LocalStorage.SetString(NewsDayKey, today);
            UIManager.Instance.OpenUI(UIDefine.eGonggaoPart);
        }
    }

    private void InitAgreements()
    {
        var platData = UIGlobalPlat.GetPlatData();
        AgreementArea.SetActive(platData.AgreementShow);
        if (AppPublishNum.Exists())
        {
            AppPublishNum.Host.SetActive(platData.AppPublishInfo.Length > 0);
            AppPublishNum.OnClick = _ => Device.OpenLink(platData.AppPublishUrl);
        }
        UIGlobalPlat.ShowLogo(PlatformLogo, UIGlobalPlat.GetPlatPathData().Login);
        IsShowAgreements = platData.AgreementShow;
        if (!IsShowAgreements)
            return;
        AgreementCheckBox.Check = SettingsStore.GetInt(AgreementKey, platData.AgreementCheckDefault) == 1;
        AgreementCheckBox.CheckChanged = (_, _) =>
        {
            SettingsStore.SetInt(AgreementKey, AgreementCheckBox.Check ? 1 : 0);
            SettingsStore.Save();
        };
        Link(Agreements[0], platData.AgreementTxt1, platData.AgreementUrl1);
        Link(Agreements[1], platData.AgreementTxt2, platData.AgreementUrl2);

        static void Link(GButton link, string title, string page) =>
            link.OnClick = _ => UIManager.Instance.OpenUI(UIDefine.AgeTip, Global.GetLang(title), page);
    }

    /// <summary>Deletes all downloaded files if the player agrees. Settings and orders are stored elsewhere.</summary>
    private static void AskToDeleteDownloads() =>
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"),
            Colors.Bracket(DialogTextColor, $"{LangVO.GetContent(DeleteFilesTitleTextId)}\n\n{LangVO.GetContent(DeleteFilesTextId)}"),
            static (answer, _) =>
        {
            if (answer != MyMessageBoxPart.Ok)
                return;
            DownloadedFiles.DeleteAll();
            UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Colors.Bracket(DialogTextColor, Global.GetLang("请退出游戏重新进入下载资源")),
                static (_, _) => Device.Quit());
        });
}
