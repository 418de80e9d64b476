/*
 * Describes arena players in two protobuf-net messages, one for opponents and one for ranking
 * entries. Their layouts are not interchangeable: number 3 is occupationId in the first but
 * combatForce in the second, and both are ints, so a mix-up would decode without an error.
 */
using ProtoBuf;

namespace ZaVidaRideva.GameEngine.Data;

/// <summary>An opponent whom the player can challenge in the arena.</summary>
[ProtoContract]
public class PlayerJingJiMiniData
{
    [ProtoMember(1)] public int roleId;
    [ProtoMember(2)] public string? roleName;
    [ProtoMember(3)] public int occupationId;
    [ProtoMember(4)] public int combatForce;
    [ProtoMember(5)] public int ranking;
    [ProtoMember(6)] public int sex;
    [ProtoMember(7)] public List<GoodsData>? equipList;
    [ProtoMember(8)] public int wingID;
    [ProtoMember(9)] public int fakeRole;
    [ProtoMember(10)] public int CanMiaoSha;
}

/// <summary>One entry of the arena ranking.</summary>
[ProtoContract]
public class PlayerJingJiRankingData
{
    [ProtoMember(1)] public int roleId;
    [ProtoMember(2)] public string? roleName;
    [ProtoMember(3)] public int combatForce;
    [ProtoMember(4)] public int ranking;
}
