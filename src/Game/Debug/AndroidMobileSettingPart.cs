using System.Collections;
using System.Globalization;
using Korvel;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Game;

/// <summary>Panel for testers: quick checks of a build, and its log.</summary>
public sealed class AndroidMobileSettingPart : DefaultPanel
{
    private const int MaxMessages = 255;
    private const int TestFrameRate = 40;
    private const int PingCount = 3;

    /// <summary>In milliseconds.</summary>
    private const int PingInterval = 200;

    private const string RefreshLogKey = "RemberLog";

    private static readonly List<ErrorLog> _logList = [];

    /// <summary>The open panel, which shows new messages at once. Without it they are only stored.</summary>
    private static AndroidMobileSettingPart? _openPanel;

    public GButton close = null!, BtnPause = null!, BtnClearLog = null!;
    public List<GButton> btnGrid = [];
    public UILabel labelContent = null!;
    public XWrapContent mLogWrap = null!;
    public SceneObject LogPanel = null!;

    private bool _isRefreshLog, _isOpenLogPanel;

    /// <summary>Opens the log, and starts to store new messages, except warnings and failed assertions. This continues after the panel was
    /// closed.</summary>
    public void InitDebugHandler()
    {
        _openPanel = this;
        OBDebug.LogCallBack -= OnLogged;
        OBDebug.LogCallBack += OnLogged;
        LogPanel.SetActive(true);
        _isRefreshLog = SettingsStore.GetInt(RefreshLogKey) == 1;
        ShowPause();
        _isOpenLogPanel = true;
        OnRefreshLog();
    }

    /// <summary>Can be called on any thread.</summary>
    private static void OnLogged(string text, string stack, LogType type) => GameLoop.Post(() => HandleLog(text, stack, type));

    public static void HandleLog(string condition, string stackTrace, LogType type)
    {
        if (type is LogType.Assert or LogType.Warning)
            return;
        _logList.Add(new ErrorLog { Condition = condition, StackTrace = stackTrace, SVLogType = type });
        if (_logList.Count > MaxMessages) _logList.RemoveAt(0);
        if (_openPanel.Exists()) _openPanel.OnRefreshLog();
    }

    public void OnRefreshLog()
    {
        if (!mLogWrap.IsActiveAndEnabled || !_isOpenLogPanel || !_isRefreshLog)
            return;
        ShowMessages();
        mLogWrap.RespositonScrollview();
    }

    public void ClearLog(object? o)
    {
        _logList.Clear();
        if (mLogWrap.IsActiveAndEnabled) ShowMessages();
    }

    public void SetContent(string content) => labelContent.text = content;

    public void CpuCheck() => SetContent(ProfilerUtils.CountDown().ToString(CultureInfo.InvariantCulture));

    public void OnTabBtnClick(SceneObject? button)
    {
        if (!button.Exists())
            return;
        SetContent("");
        switch (button.GetComponent<GButton>()!.TagIndex)
        {
            case 0:
                CpuCheck();
                break;
            case 1:
                ProfilerUtils.BeginRecord();
                break;
            case 2:
                GameTime.TargetFrameRate = TestFrameRate;
                break;
            case 3:
                SetContent($"{GC.GetTotalMemory(true) >> 20} MB");
                break;
            case 4:
                var console = GmTools.GetOrCreate<Matrix.GameConsole>("Console");
                console.IsGameConsole = !console.IsGameConsole;
                break;
            case 5:
                OBDebug.IsOpenDebug = !OBDebug.IsOpenDebug;
                ShowDebugState();
                break;
            case 6:
                StartTask(CheckFiles());
                break;
            case 7:
                AddReport(SystemInformation.GetSystemInfo());
                break;
            case 8:
                PingUtils.Ping(Global.GetXapParamByName("serverip", ""), line => GameLoop.Post(() => AddReport(line)),
                    isAnswered => GameLoop.Post(() => SetContent(Global.GetLang(isAnswered ? "服务器回答了" : "没有回答，或系统不允许这样问"))),
                    PingCount, PingInterval);
                break;
        }
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Host.GetOrAddComponent<UIPanelContain>().AddUIPanel(mLogWrap.GetComponentInParent<UIPanel>()!);
        close.OnClick = static _ => UIManager.Instance.CloseUIById((int)UIDefine.AndroidMobileSetting);
        SetContent("");
        foreach (var (i, button) in btnGrid.Index())
        {
            button.TagIndex = i;
            button.OnClick = OnTabBtnClick;
        }
        ShowDebugState();
        BtnPause.OnClick = _ =>
        {
            _isRefreshLog = !_isRefreshLog;
            SettingsStore.SetInt(RefreshLogKey, _isRefreshLog ? 1 : 0);
            ShowPause();
            OnRefreshLog();
        };
        BtnClearLog.OnClick = ClearLog;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _isOpenLogPanel = false;
    }

    /// <summary>Requests every file in the server's list.</summary>
    private IEnumerator CheckFiles()
    {
        SetContent("…");
        var check = Host.GetOrAddComponent<CheckNetResource>();
        check.FailedFiles = "";
        yield return check.StartTask(check.CheckResource());
        AddReport(check.FailedFiles);
        SetContent($"{check.CurrLoadedCount} / {check.TotalCount}");
    }

    /// <summary>Adds the result of a check to the list, line by line.</summary>
    private void AddReport(string text)
    {
        foreach (var line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            HandleLog(line, "", LogType.Log);
        if (this.Exists() && mLogWrap.IsActiveAndEnabled) ShowMessages();
    }

    /// <summary>Newest first.</summary>
    private void ShowMessages() => mLogWrap.RefreshItemData(_logList.AsEnumerable().Reverse().ToList(), false);

    private void ShowPause() => BtnPause.Text = _isRefreshLog ? "Pause" : "Start";

    private void ShowDebugState() => btnGrid[5].Text = OBDebug.IsOpenDebug ? "Debug(Open)" : "Debug(Close)";
}
