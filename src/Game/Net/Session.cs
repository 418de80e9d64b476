namespace ZaVidaRideva.GameEngine.Network;

/// <summary>The account that is logged in, and its character.</summary>
public class Session
{
    private RoleData? _role;

    public string UserID { get; set; } = "";
    public string UserName { get; set; } = "";
    public string UserToken { get; set; } = "";
    public int UserIsAdult { get; set; }

    /// <summary>The game server's answer to the login. It is needed for a reconnection.</summary>
    public int RoleRandToken { get; set; } = -1;

    public int RoleID { get; set; } = -1;
    public int RoleSex { get; set; }
    public string RoleName { get; set; } = "";

    /// <summary>Whether the character is in the world. Many requests are only sent then.</summary>
    public bool PlayGame { get; set; }

    public RoleData? roleData
    {
        get => _role;
        set
        {
            CutOff(value?.GoodsDataList);
            CutOff(value?.TaskDataList);
            CutOff(value?.BufferDataList);
            _role = value;
            Global.RefreshHuoBi_Proxy(-1);
        }
    }

    public RoleEquipData? roleEquipData { get; set; }

    /// <summary>Cells of the character's path: x, y, x, y.</summary>
    public List<int> RolePathString { get; set; } = [];

    public List<int> PetPathString { get; set; } = [];
    public int GameServerID { get; set; } = 1;
    public string GamePingTaiID { get; set; } = "local";
    public MarriageData? MarriageData { get; set; }
    public MarriageData_EX? OtherMarriageData { get; set; }

    private static void CutOff<T>(List<T>? list)
    {
        if (list?.Count > GData.MaxObjectsOfOneKind)
            list.RemoveRange(GData.MaxObjectsOfOneKind, list.Count - GData.MaxObjectsOfOneKind);
    }
}
