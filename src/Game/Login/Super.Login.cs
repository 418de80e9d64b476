using System.Collections;

namespace ZaVidaRideva.GameFramework.Logic;

// Pages of the login, and the scene behind them.
public static partial class Super
{
    private const string LoginMap = "Map/chuangjue.awb";
    private const string NoticesKey = "NoticeShowed";

    private static SceneObject? _loginScene;
    public static FrameCoroutine? LoginMapResquest { get; private set; }
    private static LoadTask<Bundle>? _loginMapLoading;

    /// <summary>The page for name and password; null if it is closed.</summary>
    public static UserLogin? UserLoginInstance => UIManager.Instance.TryGetUI<UserLogin>(out var page) ? page : null;

    /// <summary>Whether players log in at an app store instead of with name and password.</summary>
    public static bool IsPlatformLogin() => Global.GetLoginMode() != "0";

    /// <summary>Opens the login when everything is loaded.</summary>
    public static void OnLoadingGameComplete()
    {
        // This value tells the scripts whether the player knows the notices. He does if he has selected a server before.
        if (LocalStorage.GetIntValue(NoticesKey) == 0 && LocalStorage.GetString(PlatformUserLogin.LastServerKey).Length > 0)
            LocalStorage.SetInt(NoticesKey, 1);
        PlatSDKMgr._isVerifyAccount = true;
        AndroidSDKPlugin.GetEnableInterface();
        if (IsPlatformLogin()) RoleSceneMgr.Instance.StartTask(StartSDKLogin(Global.GetXapParamByName("uid", PlatSDKMgr.NoAccount)));
        else ShowUserLogin();
    }

    public static IEnumerator StartSDKLogin(string userId)
    {
        ShowPlatformUserLogin(true, false);
        // Log in within this frame, so that no other page is visible before the login.
        if (userId is "" or PlatSDKMgr.NoAccount)
        {
            // The app store may have logged the player in while the game was loading.
            if (PlatSDKMgr._loginJsonMsg.Length > 0) PlatSDKMgr.ParseLoginMsgFromSDK(PlatSDKMgr._loginJsonMsg);
            else PlatSDKMgr.Login();
        }
        yield return null;
    }

    public static void OnEnterLoginState(bool showAccount)
    {
        if (IsPlatformLogin()) ShowPlatformUserLogin(false, showAccount);
        else ShowUserLogin();
    }

    public static void ShowPlatformUserLogin(bool showGongGao, bool showAccount)
    {
        OBDebug.Log("ShowPlatformUserLogin 创建登陆界面");
        UIManager.Instance.OpenUI(UIDefine.ePlatformUserLogin, showGongGao, showAccount);
        ShowLoginStage();
    }

    public static void ShowUserLogin()
    {
        UIManager.Instance.OpenUI(UIDefine.UserLogin);
        ShowLoginStage();
    }

    /// <summary>Loads the login scene over several frames.</summary>
    public static void ShowLoginMap()
    {
        if (LoginMapResquest is null or { IsDone: true }) LoginMapResquest = RoleSceneMgr.Instance.StartTask(LoadLoginMapEx());
    }

    public static IEnumerator LoadLoginMapEx()
    {
        var isLoaded = _loginScene.Exists();
        if (!isLoaded)
        {
            _loginMapLoading = KyAssetBundleLoader.OpenAsync(LoginMap);
            yield return _loginMapLoading;
            Global.Login3DBakMapLoader = _loginMapLoading.Result;
            if (Global.Login3DBakMapLoader is not { } bundle)
            {
                OBDebug.LogError("Failed to Get Login Scene AssetBundle");
                yield break;
            }
            yield return bundle.ReadAsync<Model>();
            if (bundle.LoadAll<SceneObject>().Find(static scene => scene.Name == "scene") is not { } template)
                yield break;
            LoadedMap.Clear();
            _loginScene = SceneObject.Instantiate(template);
            _loginScene.Name = "scene";
        }
        RoleSceneMgr.Instance.Init(!isLoaded);
        PlatSDKMgr.LoginSceneLoadedEvent();
    }

    /// <summary>Opens the gate of the login scene.</summary>
    public static void PlayAnimal() => SceneObject.Find("denglu_damen_001")?.GetComponent<ClipPlayer>()?.Play("open");

    /// <summary>Removes the login scene before a map is loaded.</summary>
    public static void UnloadLoginMap()
    {
        LoginMapResquest?.Stop();
        if (_loginScene.Exists())
        {
            EngineObject.Destroy(RoleSceneMgr.Instance.SceneCamera?.Host);
            EngineObject.Destroy(_loginScene);
            RoleSceneMgr.Instance.Clear();
        }
        _loginScene = null;
        _loginMapLoading.Close();
        _loginMapLoading = null;
        Global.Login3DBakMapLoader = null;
    }

    private static void ShowLoginStage()
    {
        // Must come first: if the scene is still there, it shows the right view at once.
        RoleSceneMgr.Instance.ChangeStatus(RoleSceneStatus.Login);
        ShowLoginMap();
        if (!SystemSettingData.CloseLoginBGMusic) KyAudioManager.Instance.PlayBackgroundSound("LoginBGM");
    }
}
