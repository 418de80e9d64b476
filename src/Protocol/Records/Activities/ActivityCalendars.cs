/*
 * Describes the calendars of three festivals as protobuf records, in pairs of one activity and a
 * versioned list of them. The pairs have the same members, numbers and types but share no base
 * class, so a change to one does not reach the others. The numbers in the attributes identify the
 * members in the data, so members may be renamed but not renumbered.
 */
using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>One activity of the dragon festival.</summary>
[ProtoContract]
public class ShenLongActInfoConfig
{
    [ProtoMember(1)] public int HuoDongID;
    /// <summary>
    /// Null if the data has no name; the same goes for Desc.
    /// </summary>
    [ProtoMember(2)] public string? HuoDongName;
    [ProtoMember(3)] public int BeginDay;
    [ProtoMember(4)] public int EndDay;
    [ProtoMember(5)] public int AwardStartDate;
    [ProtoMember(6)] public int AwardEndDate;
    [ProtoMember(7)] public string? Desc;
}

/// <summary>All activities of the dragon festival.</summary>
[ProtoContract]
public class ShenLongActTotalInfo
{
    [ProtoMember(1)] public int version;
    /// <summary>
    /// Protobuf does not record an empty list, so this initializer makes a total without activities
    /// arrive as an empty list, not as null.
    /// </summary>
    [ProtoMember(2)] public List<ShenLongActInfoConfig> ActInfoList = [];
}

/// <summary>One activity of the tower festival.</summary>
[ProtoContract]
public class HuYueActInfoConfig
{
    [ProtoMember(1)] public int HuoDongID;
    [ProtoMember(2)] public string? HuoDongName;
    [ProtoMember(3)] public int BeginDay;
    [ProtoMember(4)] public int EndDay;
    [ProtoMember(5)] public int AwardStartDate;
    [ProtoMember(6)] public int AwardEndDate;
    [ProtoMember(7)] public string? Desc;
}

/// <summary>All activities of the tower festival.</summary>
[ProtoContract]
public class HuYueActTotalInfo
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public List<HuYueActInfoConfig> ActInfoList = [];
}

/// <summary>One activity of the moon festival.</summary>
[ProtoContract]
public class CangYueActInfoConfig
{
    [ProtoMember(1)] public int HuoDongID;
    [ProtoMember(2)] public string? HuoDongName;
    [ProtoMember(3)] public int BeginDay;
    [ProtoMember(4)] public int EndDay;
    [ProtoMember(5)] public int AwardStartDate;
    [ProtoMember(6)] public int AwardEndDate;
    [ProtoMember(7)] public string? Desc;
}

/// <summary>All activities of the moon festival.</summary>
[ProtoContract]
public class CangYueActTotalInfo
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public List<CangYueActInfoConfig> ActInfoList = [];
}
