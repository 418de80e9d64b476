/*
 * Defines the NPC messages: appearance on the map, quests and functions, teleport prices, banquet
 * tables and script results. NPCData contains NpcTransferCost entries, while the other classes
 * stand alone. All are plain protobuf-net data, so the member numbers must stay stable.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>An NPC with its quests and functions for the player.</summary>
[ProtoContract]
public class NPCData
{
    [ProtoMember(1)] public int MapCode;
    [ProtoMember(2)] public int RoleID;
    [ProtoMember(3)] public int NPCID;
    /// <summary>
    /// The lists of this class have no initial value, and an empty list is not written to the wire,
    /// so the receiver sees null for "none".
    /// </summary>
    [ProtoMember(4)] public List<int>? NewTaskIDs;
    [ProtoMember(5)] public List<int>? OperationIDs;
    [ProtoMember(6)] public List<int>? ScriptIDs;
    [ProtoMember(7)] public int ExtensionID;
    [ProtoMember(8)] public List<int>? NewTaskIDsDoneCount;
    [ProtoMember(9)] public int GatherTime;
    [ProtoMember(10)] public int TaskID;
    [ProtoMember(11)] public List<NpcTransferCost>? NpcTransferList;
}

/// <summary>An NPC on the map.</summary>
[ProtoContract]
public class NPCRole
{
    [ProtoMember(1)] public int NpcID;
    [ProtoMember(2)] public int PosX;
    [ProtoMember(3)] public int PosY;
    /// <summary>
    /// A new object starts with -1, which keeps an unset map distinct from map 0 in memory.
    /// </summary>
    [ProtoMember(4)] public int MapCode = -1;
    [ProtoMember(5)] public string RoleString = "";
    [ProtoMember(6)] public int Dir;
    [ProtoMember(7)] public string? Name;
}

/// <summary>The price of a teleport by an NPC.</summary>
[ProtoContract]
public class NpcTransferCost
{
    [ProtoMember(1)] public List<int>? EnterNeedGoods;
    [ProtoMember(2)] public List<int>? EnterNeedMonney;
    [ProtoMember(3)] public int IsOpenForClient;
    [ProtoMember(4)] public int MapCode;
}

/// <summary>How often food was taken from a banquet table.</summary>
[ProtoContract]
public class TableNpcInfo
{
    [ProtoMember(1)] public int NpcID;
    [ProtoMember(2)] public int CaiJiCount;
}

/// <summary>Result of an NPC script.</summary>
[ProtoContract]
public class LuaCallResultData
{
    [ProtoMember(1)] public int MapCode;
    [ProtoMember(2)] public int RoleID;
    [ProtoMember(3)] public int NPCID;
    /// <summary>
    /// An integer and not a bool, so a script result has to be tested by number.
    /// </summary>
    [ProtoMember(4)] public int IsSuccess;
    [ProtoMember(5)] public string? Result;
    [ProtoMember(6)] public int Tag;
    [ProtoMember(7)] public int ExtensionID;
    [ProtoMember(8)] public string? LuaFunction;
    [ProtoMember(9)] public int ForceRefresh;
}
