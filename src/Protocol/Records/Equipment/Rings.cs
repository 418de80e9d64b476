using ProtoBuf;

namespace Server.Data;

/// <summary>One ring of a role.</summary>
[ProtoContract]
public class JieZhiInfoData
{
    [ProtoMember(1)] public int jieZhiType;
    [ProtoMember(2)] public int level;
    [ProtoMember(3)] public int starlevel;
    [ProtoMember(4)] public long zhuLianZhi;
}

/// <summary>How the upgrade of a ring went.</summary>
[ProtoContract]
public class JieZhiLevelUpData
{
    [ProtoMember(1)] public int jieZhiType;
    [ProtoMember(2)] public int level;
    [ProtoMember(3)] public long zhuLianZhi;
    [ProtoMember(4)] public int result;
}

/// <summary>The items thrown into the refinement of a ring.</summary>
[ProtoContract]
public class ZhuLianGoodsData
{
    [ProtoMember(1)] public int JieZhiType;
    [ProtoMember(2)] public List<long>? ZhuLianGoodsId;
}

/// <summary>Where the ring of exploration has found somebody.</summary>
[ProtoContract]
public class Protocol_UseExploreJieZhi
{
    [ProtoMember(1)] public int ErrorCode;
    [ProtoMember(2)] public string? Position;
    [ProtoMember(3)] public long JieZhiContinuedTicks;
    [ProtoMember(4)] public long SkillCdEndTicks;
}
