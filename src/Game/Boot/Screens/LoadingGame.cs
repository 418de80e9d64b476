using System.Collections;
using System.Globalization;

namespace Dawnmere.Game;

/// <summary>First screen after the update check. Loads the tables, the scripts and the settings of this edition. Anything missing is
/// written to the log, and the game continues.</summary>
public sealed class LoadingGame : DefaultPanel
{
    /// <summary>The step at which the app store counts a new player.</summary>
    private const int FirstStartReportStep = 10000;

    private const float TablesProgress = 0.1f, ScriptsProgress = 0.7f, SettingsProgress = 0.9f;

    public UILabel TextHint = null!;
    public GImgProgressBar slider = null!;
    public ShowNetImage ImgLogo = null!;

    public override void OpenSound()
    {
    }

    public IEnumerator InitMainScene()
    {
        ShowProgress(TablesProgress);
        StartTask(UIGlobalPlat.InitPlatIcon(() =>
        {
            UIGlobalPlat.ShowLogo(ImgLogo, UIGlobalPlat.GetPlatPathData().Logo);
            ZPWXJava.YYBVrelReport(FirstStartReportStep, PlatSDKMgr._uid, default);
        }));
        // The module is read and checked while the tables are loading.
        var module = LoadTask<byte[]>.Run(ScriptModuleLoader.Load);
        var patches = LoadTask<byte[]>.Run(static () => ScriptModuleLoader.Load(ScriptModuleLoader.PatchModuleName));
        yield return Super.LoadConfigAssetBundles(part => ShowProgress(TablesProgress + part * (ScriptsProgress - TablesProgress)));
        ConfigSounds.PreloadConfig(AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME_VO));
        KyAudioManager.Instance.InitializeConfigSettings();
        StartTask(KyAudioManager.Instance.PreloadCommonSound());
        ShowProgress(ScriptsProgress);
        yield return module;
        SafeInvoke.Run(() => InitHotfix(module.Result));
        yield return patches;
        SafeInvoke.Run(() => InitXHotfixMoudle(patches.Result));
        ShowProgress(SettingsProgress);
        yield return null;
        Super.InitRootParams();
        Super.InitParams();
        DownLoadAssestManager.Instance.Init();
        NotchScreenSolution.Instance.Init();
        NotchScreenSolution.Instance.ClearListener();
        NotchScreenSolution.Instance.SetOrientationListener(MainGame.OnScreenOrientationChange);
        UISceneManager.Instance?.SetIpadCamera();
        ShowProgress(1);
        GameTime.UnthrottledUntil = 0;
        yield return Super.WaitForAnswer();
        Super.OnLoadingGameComplete();
        Close();
    }

    /// <summary>Starts the scripts. Without them the game has a login, but no world.</summary>
    public static void InitHotfix(byte[]? module)
    {
        if (module == null)
            return;
        HotfixManager.Instance.Initialize();
        HotfixManager.Instance.InitApp(module);
        HotfixManager.Instance.InitHotfixUI();
    }

    /// <summary>Applies the patches, which replace methods of the program.</summary>
    public static void InitXHotfixMoudle(byte[]? module)
    {
        if (module == null)
            return;
        var manager = XHotFix.XHotFixManager.Instance;
        manager.Initialize();
        manager.InitApp(module);
        manager.InvokeStatic("XHotFixModule.XHotMoudleApplication", "Start", false);
        XIL.hotMgr.Init();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        ShowProgress(0);
        StartTask(InitMainScene());
    }

    private void ShowProgress(float part)
    {
        slider.Percent = part;
        var isAlmostDone = part > 0.8f;
        TextHint.text = Global.GetLang(isAlmostDone ? "加载登录场景({0}%)" : "载入游戏中({0}%)")
            .Replace("{0}", (part * 100).ToString(isAlmostDone ? "0.0" : "0", CultureInfo.InvariantCulture));
    }
}
