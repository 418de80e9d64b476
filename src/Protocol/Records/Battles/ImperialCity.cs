using ProtoBuf;

namespace Server.Data;

/// <summary>State of the battle for the imperial city, with its current ruler.</summary>
[ProtoContract]
public class HuangChengMapInfoData
{
    [ProtoMember(1)] public long FightingEndTime;
    [ProtoMember(2)] public int HuangDiRoleID;
    [ProtoMember(3)] public string HuangDiRoleName = "";
    [ProtoMember(4)] public string HuangDiBHName = "";
    [ProtoMember(5)] public int FightingState;
    [ProtoMember(6)] public string NextBattleTime = "";
    [ProtoMember(7)] public int WangZuBHid = -1;
}

/// <summary>The best fighter after a merger of servers.</summary>
[ProtoContract]
public class HeFuPKKingData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string RoleName = "";
    [ProtoMember(3)] public int ZoneID;
    [ProtoMember(4)] public int State;
}
