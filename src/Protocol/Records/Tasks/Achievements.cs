using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>Progress of an achievement.</summary>
[ProtoContract]
public class AchievementInfo
{
    [ProtoMember(1)] public int AchievementType;
    [ProtoMember(2)] public int AchievementID;
    [ProtoMember(3)] public long Value;
}

/// <summary>Completed, claimed and shared achievements of one type, as bit flags.</summary>
[ProtoContract]
public class ChengJiuFlag
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public long ComFlag1;
    [ProtoMember(3)] public long ComFlag2;
    [ProtoMember(4)] public long AwardFlag1;
    [ProtoMember(5)] public long AwardFlag2;
    [ProtoMember(6)] public long FenXiangFlag1;
    [ProtoMember(7)] public long FenXiangFlag2;
}
