using System.Collections;

namespace ZaVidaRideva.GameFramework.Logic;

// The doors of the login: which page comes first, and the place behind it.
public static partial class Super
{
    private const string LoginMap = "Map/chuangjue.awb", NoticesKey = "NoticeShowed";

    private static SceneObject? _loginScene;
    public static FrameCoroutine? LoginMapResquest { get; private set; }
    private static LoadTask<Bundle>? _loginMapLoading;

    /// <summary>The page of name and password while it is open.</summary>
    public static UserLogin? UserLoginInstance => UIManager.Instance.TryGetUI<UserLogin>(out var page) ? page : null;

    /// <summary>Whether a shop knows the players; else they come with a name and a password of ours.</summary>
    public static bool IsPlatformLogin() => Global.GetLoginMode() != "0";

    /// <summary>Everything is loaded: the player may come in.</summary>
    public static void OnLoadingGameComplete()
    {
        // Whoever has chosen a server before knows the notices; scripts look there.
        if (LocalStorage.GetIntValue(NoticesKey) == 0 && LocalStorage.GetString(PlatformUserLogin.LastServerKey).Length > 0) LocalStorage.SetInt(NoticesKey, 1);
        PlatSDKMgr._isVerifyAccount = true;
        AndroidSDKPlugin.GetEnableInterface();
        if (IsPlatformLogin()) RoleSceneMgr.Instance.StartTask(StartSDKLogin(Global.GetXapParamByName("uid", PlatSDKMgr.NoAccount)));
        else ShowUserLogin();
    }

    public static IEnumerator StartSDKLogin(string userId)
    {
        ShowPlatformUserLogin(true, false);
        // In the same frame: nobody sees a way in before he is asked for his name.
        if (userId is "" or PlatSDKMgr.NoAccount) PlatSDKMgr.Login();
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

    /// <summary>Brings the place before the town, over some frames.</summary>
    public static void ShowLoginMap()
    {
        if (LoginMapResquest is null or { IsDone: true }) LoginMapResquest = RoleSceneMgr.Instance.StartTask(LoadLoginMapEx());
    }

    public static IEnumerator LoadLoginMapEx()
    {
        var isThere = _loginScene.Exists();
        if (!isThere)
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
        RoleSceneMgr.Instance.Init(!isThere);
        PlatSDKMgr.LoginSceneLoadedEvent();
    }

    /// <summary>Opens the gate.</summary>
    public static void PlayAnimal() => SceneObject.Find("denglu_damen_001")?.GetComponent<ClipPlayer>()?.Play("open");

    /// <summary>The map takes its place.</summary>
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
        // First: a place that is still there shows at once where the player is.
        RoleSceneMgr.Instance.ChangeStatus(RoleSceneStatus.Login);
        ShowLoginMap();
        if (!SystemSettingData.CloseLoginBGMusic) KyAudioManager.Instance.PlayBackgroundSound("LoginBGM");
    }
}
