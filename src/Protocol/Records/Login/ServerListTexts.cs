namespace Server.Data;

// These travel as JSON texts: the names of the fields are the keys, in this order.

/// <summary>Asks the server-list service for all servers.</summary>
public class ClientServerListData
{
    public string? AreaId;
    public string? PtId;
    public string? strUID;
    public string? AppLevelUpVerCode;
    public string? ServerIds;
}

/// <summary>Asks the server-list service which servers are worth choosing.</summary>
public class ClientRecommentRquest
{
    public string? AreaId;
    public string? PtId;
    public string? strUID;
    public string? AppLevelUpVerCode;
    public string? ServerIds;
}

/// <summary>One role of the account.</summary>
public class ClientRoleInfo
{
    public int Item1;
    public string? Item2;
    public int Item3;
    public int Item4;
}

/// <summary>The roles of the account on one server.</summary>
public class ClientLoginServerRoleInfo
{
    public List<ClientRoleInfo>? roleIDs;
    public int serverID;
}

/// <summary>The roles of the account on every server.</summary>
public class ClientLoginServerAllRoleInfo
{
    public List<ClientLoginServerRoleInfo>? roleData;
}
