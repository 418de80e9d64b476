using System.Collections;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>State of the running game, and rules that the whole client uses. Each topic has a file of its own.</summary>
public static partial class Global
{
    /// <summary>State that begins anew with each character.</summary>
    public static GData Data { get; set; } = new();

    public static GMapData? CurrentMapData;
    public static SceneUIClasses CurrentSceneUIClass { get; set; }

    public static Camera? MainCamera, UICamera, DecorationUICamera;
    public static bool IsMainCamera = true;

    /// <summary>Takes the blurred background images of panels.</summary>
    public static FxGrabBlurBackground? fxGrabBlurBackground;

    /// <summary>The root of all screens.</summary>
    public static StageSL? MainStage;

    /// <summary>The on-screen joystick.</summary>
    public static UIJoystick? Joystick;

    public static bool IsJoystickPressed, DisableInput;
    public static bool OpenPing = true;

    public static StallStateType g_StallStateType;

    // Login and reconnection
    public static bool g_bReconnRoleManager;
    public static string g_strUserName = "", g_strPassWord = "";
    public static long g_nLoginTime, g_nLoginTime2;
    public static int BossBelongRoleID;

    /// <summary>Addresses of the game server. <see cref="CurrentListData"/> is the one in use.</summary>
    public static List<LineData>? LineDataList;
    public static LineData? CurrentListData;

    /// <summary>Scenes behind the login, the character selection and the character creation.</summary>
    public static Bundle? Login3DBakMapLoader, RoleSel3DBakMapLoader, RoleCreate3DBakMapLoader;

    // Hints that are shown once
    public static bool g_bIsYaoPinTip, g_bIsTipsShowCuiHuiBtn, g_IsFuoHuoTip;

    public static string CustomServiceQQ = "", AreaId = "5", PtId = "1", AppLevelUpVerCode = "100";

    public static Action<bool>? getGameAudioState;

    public static readonly Random GlobalRandom = new();

    public static bool IsInSafeRegion = true, IsInSafeRegionWithoutNPC = true;

    /// <summary>True while the portals of the blood castle are created. Without it they are left out.</summary>
    public static bool ShowTeleport;

    /// <summary>Whether a step of the new-player guide may show the leader in the best equipment. <see cref="FakeEquipsIndex"/> selects his
    /// weapons.</summary>
    public static bool CanGiveFakeEquips;
    public static int FakeEquipsIndex;

    /// <summary>The player's friends, as the app store has sent them.</summary>
    public static Hashtable FBstr = [];

    public static readonly List<SkillData> BianShenSkillDataList = [];
    public static readonly int[] BaseSkillIDs = [100, 200, 300, 400];
    public static int maxSkillLv;

    public static float VersionCode { get => Edition.Current.Code; set => Edition.Current.Code = value; }
    public static bool g_bIsYaoQingCeShi;
    public static bool g_IsVipOpen = true;

    // Version and file lists that the update check has read
    public static XElement? StreamingAssetsVersionXml, PersistentVersionXML, NetVersionXML;
    public static XElement? StreamingAssetsIndexXML, FormerIndexXML, PersistentIndexXML, NetIndexXML, PersistentZIPIndexXML, NetZIPIndexXML;
    public static bool IsMiniPackUpdated, IsFullPackUpdated, IsMiniPackZipUpdated;

    public static bool IsMiniPackage { get => Edition.Current.IsMini; set => Edition.Current.IsMini = value; }

    public static int changelifemultiplier => mchangelifemultiplier;

    public static int GameLang => Context.GameLang;

    public static string ResSwfVer => Context.ResSwfVer;

    public static string IsolateResID => Context.IsolateResID;

    public static string PingTaiName => Context.PingTaiName;

    public static string? WatchSprite { get => Data.WatchSprite; set => Data.WatchSprite = value; }

    public static string? ViewSprite { get => Data.ViewSprite; set => Data.ViewSprite = value; }

    public static Bundle? CurrentMapLoader
    {
        get => AssetBundleManager.CurrentMapLoader;
        set => AssetBundleManager.CurrentMapLoader = value;
    }

    public static Bundle? CurrentMapSettingsLoader
    {
        get => AssetBundleManager.CurrentMapSettingsLoader;
        set => AssetBundleManager.CurrentMapSettingsLoader = value;
    }

    public static Bundle? CurrentTerrainLoader
    {
        get => AssetBundleManager.CurrentTerrainLoader;
        set => AssetBundleManager.CurrentTerrainLoader = value;
    }
}
