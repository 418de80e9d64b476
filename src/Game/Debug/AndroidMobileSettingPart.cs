using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Quick checks of a build on the machine of somebody who tries it, and the log as it comes.</summary>
public sealed class AndroidMobileSettingPart : DefaultPanel
{
    private const int MostMessages = 255, TrialFrameRate = 40;
    private const string Remembered = "RemberLog";

    private static readonly List<ErrorLog> mLogList = [];
    private static Matrix.GameConsole? mGameConsole;

    /// <summary>The one that shows new messages; they are kept without it too.</summary>
    private static AndroidMobileSettingPart? _open;
    private static bool _hears;

    public GButton close = null!, BtnPause = null!, BtnClearLog = null!;
    public List<GButton> btnGrid = [];
    public UILabel labelContent = null!;
    public XWrapContent mLogWrap = null!;
    public SceneObject LogPanel = null!;

    private bool mIsRefreshLog, isOpenLogPanel;

    /// <summary>Opens the log and begins to listen, for good.</summary>
    public void InitDebugHandler()
    {
        _open = this;
        if (!_hears) EngineLog.Written += static (text, stack, level) => GameLoop.Post(() => HandleLog(text, stack, (LogType)level));
        _hears = true;
        LogPanel.SetActive(true);
        mIsRefreshLog = DeviceStore.GetInt(Remembered) == 1;
        ShowPause();
        isOpenLogPanel = true;
        OnRefreshLog();
    }

    public static void HandleLog(string condition, string stackTrace, LogType type)
    {
        if (type is LogType.Assert or LogType.Warning)
            return;
        mLogList.Add(new ErrorLog { Condition = condition, StackTrace = stackTrace, SVLogType = type });
        if (mLogList.Count > MostMessages) mLogList.RemoveAt(0);
        if (_open.Exists()) _open.OnRefreshLog();
    }

    public void OnRefreshLog()
    {
        if (!mLogWrap.IsActiveAndEnabled || !isOpenLogPanel || !mIsRefreshLog)
            return;
        ShowMessages();
        mLogWrap.RespositonScrollview();
    }

    public void ClearLog(object? o)
    {
        mLogList.Clear();
        if (mLogWrap.IsActiveAndEnabled) ShowMessages();
    }

    public void SetContent(string content) => labelContent.text = content;

    public void CpuCheck() => SetContent(ProfilerUtils.CountDown().ToString(CultureInfo.InvariantCulture));

    public void OnTabBtnClick(SceneObject? go)
    {
        if (!go.Exists())
            return;
        isOpenLogPanel = false;
        SetContent("");
        switch (go.GetComponent<GButton>()!.TagIndex)
        {
            case 0:
                CpuCheck();
                break;
            case 1:
                ProfilerUtils.BeginRecord();
                break;
            case 2:
                GameTime.TargetFrameRate = TrialFrameRate;
                break;
            case 3:
                SetContent($"{GC.GetTotalMemory(true) >> 20} MB");
                break;
            case 4 when Global.MainCamera.Exists():
                if (!mGameConsole.Exists())
                    mGameConsole = Global.MainCamera.Host.GetComponent<Matrix.GameConsole>() ?? Global.MainCamera.Host.AddComponent<Matrix.GameConsole>();
                mGameConsole.IsGameConsole = !mGameConsole.IsGameConsole;
                break;
            case 5:
                OBDebug.IsOpenDebug = !OBDebug.IsOpenDebug;
                ShowDebugState();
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
            (button.TagIndex, button.OnClick) = (i, OnTabBtnClick);
        ShowDebugState();
        BtnPause.OnClick = _ =>
        {
            mIsRefreshLog = !mIsRefreshLog;
            DeviceStore.SetInt(Remembered, mIsRefreshLog ? 1 : 0);
            ShowPause();
        };
        BtnClearLog.OnClick = ClearLog;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        isOpenLogPanel = false;
    }

    /// <summary>The newest first.</summary>
    private void ShowMessages() => mLogWrap.RefreshItemData(mLogList.AsEnumerable().Reverse().ToList(), false);

    private void ShowPause() => BtnPause.Text = mIsRefreshLog ? "Pause" : "Start";

    private void ShowDebugState() => btnGrid[5].Text = OBDebug.IsOpenDebug ? "Debug(Open)" : "Debug(Close)";
}
