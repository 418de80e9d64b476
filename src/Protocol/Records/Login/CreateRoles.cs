/*
 * Carries the request for a new role and the reply to it. The reply uses one class for success and
 * failure, so read Err before relying on the role's data.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>Request to create a role.</summary>
[ProtoContract]
public class CreateRoleData
{
    [ProtoMember(1)] public string? userID;
    [ProtoMember(2)] public string? userName;
    [ProtoMember(3)] public int sex;
    [ProtoMember(4)] public int occup;
    [ProtoMember(5)] public string? nameAndPingTaiID;
    [ProtoMember(6)] public int zoneID;
    /// <summary>
    /// The same class is part of CS_CMD_LOGIN_ON2 and CS_CMD_INIT_GAME, so changing it affects
    /// those requests too.
    /// </summary>
    [ProtoMember(7)] public CSSystemInfo? systenDetailInfo;
    [ProtoMember(8)] public string? InviteCode;
}

/// <summary>The new role, or the reason why it was not created.</summary>
[ProtoContract]
public class S2C_CMD_CREATE_ROLE
{
    [ProtoMember(1)] public int Err;
    [ProtoMember(2)] public int RoleID;
    [ProtoMember(3)] public int Sex;
    [ProtoMember(4)] public int Occup;
    /// <summary>
    /// Null if the reply does not contain a name.
    /// </summary>
    [ProtoMember(5)] public string? Rolename;
    [ProtoMember(6)] public int Level;
    [ProtoMember(7)] public int ShenGe;
    [ProtoMember(8)] public int RankInfo;
    [ProtoMember(9)] public int LeftTime;
}
