/*
 * Defines the data behind the server selection: lines of a game server, flat and grouped server
 * lists, the request for one group and the maintenance notice. BuffServerInfo is the shared entry;
 * the flat lists hold it directly, while the grouped form nests it as FistLevelServerListData,
 * then SecondLevelServerListData, then BuffServerInfo. The classes have no logic, so counts, group
 * IDs and lists are kept consistent by the code that fills them. With protobuf-net, the member
 * numbers are the wire format and must stay stable.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A line (parallel instance) of a game server.</summary>
[ProtoContract]
public class LineData
{
    [ProtoMember(1)] public int LineID;
    [ProtoMember(2)] public string GameServerIP = "";
    [ProtoMember(3)] public int GameServerPort;
    [ProtoMember(4)] public int OnlineCount;
}

/// <summary>The lines of a game server.</summary>
[ProtoContract]
public class ServerListData
{
    [ProtoMember(1)] public int RetCode;
    [ProtoMember(2)] public int RolesCount;
    /// <summary>
    /// Null if no line arrives, because an empty list leaves nothing on the wire; readers must
    /// handle null here, unlike the lists below that start empty.
    /// </summary>
    [ProtoMember(3)] public List<LineData>? LineDataList;
}

/// <summary>A server in the server list.</summary>
[ProtoContract]
public class BuffServerInfo
{
    [ProtoMember(1)] public int nServerOrder;
    [ProtoMember(2)] public int nServerID;
    [ProtoMember(3)] public int nOnlineNum;
    /// <summary>
    /// Starts as an empty list to which the deserializer adds, so a server without entries gives an
    /// empty list and not null.
    /// </summary>
    [ProtoMember(4)] public List<int> listMapOnline = [];
    [ProtoMember(5)] public string strServerName = "";
    [ProtoMember(6)] public string strStartTime = "";
    [ProtoMember(7)] public int nStatus;
    [ProtoMember(8)] public string? strURL;
    [ProtoMember(9)] public int nServerPort;
    [ProtoMember(10)] public string? strMaintainTxt;
    [ProtoMember(11)] public string? strMaintainStarTime;
    [ProtoMember(12)] public string? strMaintainTerminalTime;
    [ProtoMember(13)] public string? SerVersion;
    [ProtoMember(14)] public string? CliVersion;
    [ProtoMember(15)] public string? Forceup;
    [ProtoMember(16)] public string? SerNickName;
    [ProtoMember(17)] public string? AreaId;
    [ProtoMember(18)] public string? PtId;
    [ProtoMember(19)] public string? freeip;
    /// <summary>
    /// Text, unlike the integer nServerPort, so it can be null or fail to parse as a number.
    /// </summary>
    [ProtoMember(20)] public string? freeport;
    [ProtoMember(21)] public string? newstatus;
    [ProtoMember(22)] public string? suggeststatus;
    [ProtoMember(23)] public string? zhuanshuid;
}

/// <summary>A server in a list with two levels of groups.</summary>
public class BuffServerInfo_Plus
{
    /// <summary>
    /// This class has no ProtoContract and is not a message itself. It repeats the IDs and names of
    /// both groups beside each server, which lets a flat list be sorted into the nested classes
    /// below.
    /// </summary>
    public int iTpye, nFirstLevelServerID, nSecondLevelServerID;
    public string strFirstLevelServerName = "", strSecondtLevelServerName = "";
    public BuffServerInfo serverInfo = new();
}

/// <summary>The list of all servers.</summary>
[ProtoContract]
public class BuffServerListData
{
    [ProtoMember(1)] public List<BuffServerInfo> ListServerData = [];
    [ProtoMember(2)] public bool IsAllPause;
    /// <summary>
    /// A separate value that does not follow ListServerData.Count; whoever changes the list must
    /// set it too.
    /// </summary>
    [ProtoMember(3)] public int ServerCount;
    [ProtoMember(4)] public string strMaintainTxt = "";
    [ProtoMember(5)] public string strMaintainStarTime = "";
    [ProtoMember(6)] public string strMaintainTerminalTime = "";
}

/// <summary>The servers where the account has characters, the servers to recommend with the best one first, and the account's
/// characters.</summary>
[ProtoContract]
public class BuffServerListDataEx
{
    [ProtoMember(1)] public List<BuffServerInfo> ListServerData = [];
    /// <summary>
    /// The order carries meaning, since the best server comes first, and protobuf keeps the order
    /// of repeated items.
    /// </summary>
    [ProtoMember(2)] public List<BuffServerInfo> RecommendListServerData = [];
    [ProtoMember(3)] public string? ClientInfo;
    [ProtoMember(4)] public string? LoginServerRoleInfo;
}

/// <summary>Request for the servers of a group.</summary>
[ProtoContract]
public class ClientServerListDataExLM
{
    [ProtoMember(1)] public long Time;
    [ProtoMember(2)] public string? Md5;
    [ProtoMember(3)] public string? ServerId;
    [ProtoMember(4)] public string? UserId;
    [ProtoMember(5)] public int Flag;
    [ProtoMember(6)] public int FirstId;
    [ProtoMember(7)] public int SecondId;
}

/// <summary>A top-level group of the server list.</summary>
[ProtoContract]
public class FistLevelServerListData
{
    [ProtoMember(1)] public List<SecondLevelServerListData> listServerData = [];
    [ProtoMember(2)] public string strFirstLevelServerName = "";
    [ProtoMember(3)] public int nFirstLevelServerID;
}

/// <summary>A second-level group of the server list.</summary>
[ProtoContract]
public class SecondLevelServerListData
{
    [ProtoMember(1)] public List<BuffServerInfo> listServerData = [];
    [ProtoMember(2)] public string strSecondtLevelServerName = "";
    [ProtoMember(3)] public int nSecondLevelServerID;
    /// <summary>
    /// Repeats the ID of the parent group, so it has to equal nFirstLevelServerID of the
    /// FistLevelServerListData that contains this entry.
    /// </summary>
    [ProtoMember(4)] public int nFirstLevelServerID;
}

/// <summary>Information about server maintenance.</summary>
[ProtoContract]
public class WeiHu
{
    /// <summary>
    /// These five values also appear in BuffServerListData, but one number higher because the list
    /// takes number 1 there: IsAllPause is 1 here and 2 there.
    /// </summary>
    [ProtoMember(1)] public bool IsAllPause;
    [ProtoMember(2)] public int ServerCount;
    [ProtoMember(3)] public string MaintainTxt = "";
    [ProtoMember(4)] public string MaintainStarTime = "";
    [ProtoMember(5)] public string MaintainTerminalTime = "";
}
