namespace ZaVidaRideva.GameEngine.Data;

/// <summary>State of the running game: the player, the objects nearby, and data from the server. Each character gets a new one. Some fields
/// are only kept for the scripts. Main thread only.</summary>
public partial class GData
{
    private const float DesignWidth = 960;
    private const float DesignHeight = 540;
    private const string LastServerKey = "NewLastServerInfoID";

    public string UserID => Session.UserID;
    public string UserName => Session.UserName;
    public string UserToken => Session.UserToken;
    public int UserIsAdult => Session.UserIsAdult;
    public int RoleRandToken => Session.RoleRandToken;
    public int RoleID => Session.RoleID;
    public int RoleSex => Session.RoleSex;
    public string RoleName => Session.RoleName;

    /// <summary>Whether the character is in the world.</summary>
    public bool PlayGame => Session.PlayGame;

    /// <summary>The player's character; null until the server has sent it.</summary>
    public RoleData? roleData => Session.roleData;

    public List<int> RolePathString => Session.RolePathString;
    public string GamePingTaiID => Session.GamePingTaiID;
    public MarriageData? MarryData => Session.MarriageData;
    public MarriageData_EX? MarryOtherData => Session.OtherMarriageData;

    /// <summary>The server that was selected last.</summary>
    public int GameServerID
    {
        get
        {
            if (Global.GetLoginMode() == "0") return ZPWXJava.TestServerId();
            var id = ConvertExt.SafeConvertToInt32(SettingsStore.GetString(LastServerKey).Split('|')[0]);
            return id == 0 ? 1 : id;
        }
    }

    /// <summary>Data for the server selection.</summary>
    public XuanFuServerData ServerData = new();

    /// <summary>Width of the window in relation to <see cref="DesignWidth"/>.</summary>
    public float ScreenScaleX => Screen.WindowWidth / DesignWidth;

    public float ScreenScaleY => Screen.WindowHeight / DesignHeight;

    /// <summary>Not set here: the player's GM rights are in <see cref="roleData"/>.</summary>
    public int GMAuth;

    /// <summary>Address for statistics.</summary>
    public string ReportStatURL = "";

    /// <summary>Number of the pointer's image.</summary>
    public int GameCursorImageID { get; set; }

    public SystemSettingData? SysSetting;
    public LocalOtherData? otherData;

    /// <summary>Whether the channel can read texts aloud.</summary>
    public bool IsTtsEnabled;

    private static Session Session => GameInstance.Game.CurrentSession;
}
