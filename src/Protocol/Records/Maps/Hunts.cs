using ProtoBuf;

namespace Server.Data;

/// <summary>A goblin and its killer.</summary>
[ProtoContract]
public class GeBuLinInfo
{
    [ProtoMember(1)] public string? killName;
    [ProtoMember(2)] public int alive;
}

/// <summary>The greedy goblins, by ID.</summary>
[ProtoContract]
public class TanLanGeBuLin
{
    [ProtoMember(1)] public Dictionary<int, GeBuLinInfo>? MonsterDic;
}

/// <summary>Tells that a monster in a territory has died or respawned.</summary>
[ProtoContract]
public class Protocol_Territory_UpdateMonsterdata
{
    [ProtoMember(1)] public string? Name;
    [ProtoMember(2)] public long RebornTicks;
    [ProtoMember(3)] public int BossID;
    [ProtoMember(4)] public int BHID;
    [ProtoMember(5)] public int RoleID;
    [ProtoMember(6)] public int IsDead;
}

/// <summary>The list of wanted monsters.</summary>
[ProtoContract]
public class Protocol_WantedMonsterInfo
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public List<BossData>? BossInfo;
    [ProtoMember(3)] public int Type;
}
