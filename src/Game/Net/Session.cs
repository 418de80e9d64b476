namespace ZaVidaRideva.GameEngine.Network;

/// <summary>Who is logged in, and with which role.</summary>
public class Session
{
    private RoleData? _role;

    public string UserID { get; set; } = "";
    public string UserName { get; set; } = "";
    public string UserToken { get; set; } = "";
    public int UserIsAdult { get; set; }

    /// <summary>What the game server has answered to the login; it lets the client come back.</summary>
    public int RoleRandToken { get; set; } = -1;

    public int RoleID { get; set; } = -1;
    public int RoleSex { get; set; }
    public string RoleName { get; set; } = "";

    /// <summary>Whether the role is in the world. Requests of the game are sent only then.</summary>
    public bool PlayGame { get; set; }

    public RoleData? roleData
    {
        get => _role;
        set
        {
            _role = value;
            Global.RefreshHuoBi_Proxy(-1);
        }
    }

    public RoleEquipData? roleEquipData { get; set; }

    /// <summary>The cells the role is walking over, x and y in turn.</summary>
    public List<int> RolePathString { get; set; } = [];

    public List<int> PetPathString { get; set; } = [];
    public int GameServerID { get; set; } = 1;
    public string GamePingTaiID { get; set; } = "local";
    public MarriageData? MarriageData { get; set; }
    public MarriageData_EX? OtherMarriageData { get; set; }
}
