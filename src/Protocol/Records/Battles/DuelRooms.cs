/*
 * Describes duel rooms in protobuf-net messages: one for the room itself and one for the people in
 * it. RoomID links the two, and both teams and the spectators use the same DJRoomRoleData entry,
 * so a change to that entry affects all three lists.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A duel room.</summary>
[ProtoContract]
public class DJRoomData
{
    [ProtoMember(1)] public int RoomID;
    [ProtoMember(2)] public int CreateRoleID;
    /// <summary>
    /// A null string is not written, so a reader keeps the empty string set here; the same holds
    /// for RoomName.
    /// </summary>
    [ProtoMember(3)] public string CreateRoleName = "";
    [ProtoMember(4)] public string RoomName = "";
    [ProtoMember(5)] public int VSMode;
    [ProtoMember(6)] public int PKState;
    [ProtoMember(7)] public int PKRoleNum;
    [ProtoMember(8)] public int ViewRoleNum;
    [ProtoMember(9)] public long StartFightTicks;
    [ProtoMember(10)] public int DJFightState;
}

/// <summary>A player in a duel room.</summary>
[ProtoContract]
public class DJRoomRoleData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string? RoleName;
    [ProtoMember(3)] public int Level;
    [ProtoMember(4)] public int DJPoint;
    [ProtoMember(5)] public int DJTotal;
    [ProtoMember(6)] public int DJWincnt;
}

/// <summary>Both teams and the spectators of a duel room.</summary>
[ProtoContract]
public class DJRoomRolesData
{
    [ProtoMember(1)] public int RoomID;
    [ProtoMember(2)] public List<DJRoomRoleData>? Team1;
    [ProtoMember(3)] public List<DJRoomRoleData>? Team2;
    [ProtoMember(4)] public Dictionary<int, int>? TeamStates;
    [ProtoMember(5)] public int Locked;
    [ProtoMember(6)] public int Removed;
    [ProtoMember(7)] public List<DJRoomRoleData>? ViewRoles;
    [ProtoMember(8)] public Dictionary<int, int>? RoleStates;
}
