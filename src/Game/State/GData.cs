namespace ZaVidaRideva.GameEngine.Data;

/// <summary>
/// What the running game knows: who plays, what is around, and what the servers have told. There is one for each role that is
/// played; every part of the game reads and fills it on the main thread.
/// </summary>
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

    /// <summary>Whether the role is in the world.</summary>
    public bool PlayGame => Session.PlayGame;

    /// <summary>The player's role; there is none before the world is entered.</summary>
    public RoleData? roleData => Session.roleData;

    public List<int> RolePathString => Session.RolePathString;
    public string GamePingTaiID => Session.GamePingTaiID;
    public MarriageData? MarryData => Session.MarriageData;
    public MarriageData_EX? MarryOtherData => Session.OtherMarriageData;

    /// <summary>The server that was chosen last.</summary>
    public int GameServerID
    {
        get
        {
            if (Global.GetLoginMode() == "0") return ZPWXJava.TestServerId();
            var id = ConvertExt.SafeConvertToInt32(SettingsStore.GetString(LastServerKey).Split('|')[0]);
            return id == 0 ? 1 : id;
        }
    }

    /// <summary>What the player chooses a server from.</summary>
    public XuanFuServerData ServerData = new();

    /// <summary>How much larger the window is than the size the panels were drawn for.</summary>
    public float ScreenScaleX => Screen.WindowWidth / DesignWidth;

    public float ScreenScaleY => Screen.WindowHeight / DesignHeight;

    /// <summary>Whether the server has granted the rights of a game master.</summary>
    public int GMAuth;

    /// <summary>Where statistics are sent.</summary>
    public string ReportStatURL = "";

    /// <summary>The picture of the pointer.</summary>
    public int GameCursorImageID { get; set; }

    public SystemSettingData? SysSetting;
    public LocalOtherData? otherData;

    /// <summary>The channel can read texts aloud.</summary>
    public bool IsTtsEnabled;

    private static Session Session => GameInstance.Game.CurrentSession;
}
