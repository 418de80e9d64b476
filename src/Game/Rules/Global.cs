using System.Collections;

namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>What the whole game shares: the running state of the session, and the rules that everybody asks.
/// Each topic of the rules has a file of its own.</summary>
public static partial class Global
{
    /// <summary>The record of the running game.</summary>
    public static GData Data { get; set; } = new();

    public static GMapData? CurrentMapData;
    public static SceneUIClasses CurrentSceneUIClass { get; set; }

    public static Camera? MainCamera, UICamera, DecorationUICamera;
    public static bool IsMainCamera = true;

    /// <summary>Takes the blurred pictures that lie behind panels.</summary>
    public static FxGrabBlurBackground? fxGrabBlurBackground;

    /// <summary>The root of all screens.</summary>
    public static StageSL? MainStage;

    /// <summary>The stick on the screen that the leader is steered with.</summary>
    public static UIJoystick? Joystick;

    public static bool IsJoystickPressed, DisableInput;
    public static bool OpenPing = true;

    public static StallStateType g_StallStateType;

    // Login and reconnection
    public static bool g_bReconnRoleManager;
    public static string g_strUserName = "", g_strPassWord = "";
    public static long g_nLoginTime, g_nLoginTime2;
    public static int BossBelongRoleID;

    /// <summary>The lines of the game server, and the one that was chosen.</summary>
    public static List<LineData>? LineDataList;
    public static LineData? CurrentListData;

    /// <summary>The landscapes behind the login, the choice of a role and its making.</summary>
    public static Bundle? Login3DBakMapLoader, RoleSel3DBakMapLoader, RoleCreate3DBakMapLoader;

    // Hints that show once
    public static bool g_bIsYaoPinTip, g_bIsTipsShowCuiHuiBtn, g_IsFuoHuoTip;

    public static string CustomServiceQQ = "", AreaId = "5", PtId = "1", AppLevelUpVerCode = "100";

    public static Action<bool>? getGameAudioState;

    public static readonly Random GlobalRandom = new();

    public static bool IsInSafeRegion = true, IsInSafeRegionWithoutNPC = true;

    /// <summary>The gates of the blood castle are open.</summary>
    public static bool ShowTeleport;

    /// <summary>A step of the help dresses the leader in the best equipment, in one of two ways.</summary>
    public static bool CanGiveFakeEquips;
    public static int FakeEquipsIndex;

    /// <summary>Friends that the channel knows.</summary>
    public static Hashtable FBstr = [];

    public static readonly List<SkillData> BianShenSkillDataList = [];
    public static readonly int[] BaseSkillIDs = [100, 200, 300, 400];
    public static int maxSkillLv;

    public static float VersionCode { get => Edition.Current.Code; set => Edition.Current.Code = value; }
    public static bool g_bIsYaoQingCeShi;
    public static bool g_IsVipOpen = true;

    // What the update found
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

    public static Bundle? CurrentMapLoader { get => AssetBundleManager.CurrentMapLoader; set => AssetBundleManager.CurrentMapLoader = value; }

    public static Bundle? CurrentMapSettingsLoader
    {
        get => AssetBundleManager.CurrentMapSettingsLoader;
        set => AssetBundleManager.CurrentMapSettingsLoader = value;
    }

    public static Bundle? CurrentTerrainLoader { get => AssetBundleManager.CurrentTerrainLoader; set => AssetBundleManager.CurrentTerrainLoader = value; }
}
