using ProtoBuf;

namespace Server.Data;

/// <summary>A guild's score in a battle.</summary>
[ProtoContract]
public class BHBattePointData
{
    [ProtoMember(1)] public string? BHName;
    [ProtoMember(2)] public int nPoint;
    [ProtoMember(3)] public int nHaveShuiJing;
    [ProtoMember(4)] public int BHID;
}

/// <summary>A guild's supplies in a battle.</summary>
[ProtoContract]
public class BHBattleWuZiData
{
    [ProtoMember(1)] public int BHID;
    [ProtoMember(2)] public int WuZiPoint;
    [ProtoMember(3)] public string? BHName;
}

/// <summary>Supplies of all guilds in a battle.</summary>
[ProtoContract]
public class BHBattleWuZiDataList
{
    [ProtoMember(1)] public int SelfPoint;
    [ProtoMember(2)] public List<BHBattleWuZiData>? list;
}
