using ProtoBuf;

namespace Server.Data;

/// <summary>A figure on the map that is no player, such as a robot, a statue, a corpse or a grave lamp.</summary>
[ProtoContract]
public class FakeRoleData
{
    [ProtoMember(1)] public int FakeRoleID;
    [ProtoMember(2)] public int FakeRoleType;
    [ProtoMember(3)] public int ToExtensionID;
    [ProtoMember(4)] public RoleDataMini? MyRoleDataMini;
    [ProtoMember(5)] public long lParam1;
    [ProtoMember(6)] public int BossID;
    [ProtoMember(7)] public int isFirst;
}
