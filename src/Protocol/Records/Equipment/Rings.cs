using ProtoBuf;

namespace Server.Data;

/// <summary>A ring of the player.</summary>
[ProtoContract]
public class JieZhiInfoData
{
    [ProtoMember(1)] public int jieZhiType;
    [ProtoMember(2)] public int level;
    [ProtoMember(3)] public int starlevel;
    [ProtoMember(4)] public long zhuLianZhi;
}

/// <summary>Result of levelling up a ring.</summary>
[ProtoContract]
public class JieZhiLevelUpData
{
    [ProtoMember(1)] public int jieZhiType;
    [ProtoMember(2)] public int level;
    [ProtoMember(3)] public long zhuLianZhi;
    [ProtoMember(4)] public int result;
}

/// <summary>Items consumed to refine a ring.</summary>
[ProtoContract]
public class ZhuLianGoodsData
{
    [ProtoMember(1)] public int JieZhiType;
    [ProtoMember(2)] public List<long>? ZhuLianGoodsId;
}

/// <summary>Result of using the exploration ring, with the position of the player whom it found.</summary>
[ProtoContract]
public class Protocol_UseExploreJieZhi
{
    [ProtoMember(1)] public int ErrorCode;
    [ProtoMember(2)] public string? Position;
    [ProtoMember(3)] public long JieZhiContinuedTicks;
    [ProtoMember(4)] public long SkillCdEndTicks;
}
