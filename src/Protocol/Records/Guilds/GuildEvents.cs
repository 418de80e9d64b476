/*
 * Carries one entry of a guild's log: a type, up to two role names, a creation time as text and
 * three plain numbers. Names missing from the message stay empty strings rather than null.
 */
using ProtoBuf;

namespace ZaVidaRideva.GameEngine.Data;

/// <summary>An entry in the log of a guild.</summary>
[ProtoContract]
public class ReraZuviShiJianData
{
    [ProtoMember(1)] public int BHID;
    [ProtoMember(2)] public int ShiJianType;
    [ProtoMember(3)] public string RoleName = "";
    [ProtoMember(4)] public string CreateTime = "";
    [ProtoMember(5)] public int SubValue1;
    [ProtoMember(6)] public int SubValue2;
    [ProtoMember(7)] public int SubValue3;
    [ProtoMember(8)] public string OtherRoleName = "";
    [ProtoMember(9)] public int RoleZhiWu;
}
