namespace Server.Data;

// These classes are sent as JSON. The field names are the keys, in this order.

/// <summary>Request for one of the lists of servers.</summary>
public class ClientServerListData
{
    public string? AreaId;
    public string? PtId;
    public string? strUID;
    public string? AppLevelUpVerCode;
    public string? ServerIds;
}

/// <summary>Request for the list of recommended servers.</summary>
public class ClientRecommentRquest
{
    public string? AreaId;
    public string? PtId;
    public string? strUID;
    public string? AppLevelUpVerCode;
    public string? ServerIds;
}

/// <summary>A role of the account.</summary>
public class ClientRoleInfo
{
    public int Item1;
    public string? Item2;
    public int Item3;
    public int Item4;
}

/// <summary>The account's roles on one server.</summary>
public class ClientLoginServerRoleInfo
{
    public List<ClientRoleInfo>? roleIDs;
    public int serverID;
}

/// <summary>The account's roles on all servers.</summary>
public class ClientLoginServerAllRoleInfo
{
    public List<ClientLoginServerRoleInfo>? roleData;
}
