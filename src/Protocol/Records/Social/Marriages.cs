/*
 * Describes a marriage as a whole, together with the name of the spouse, or as a partial update.
 * An update holds a full MarriageData in md, and UpdateList says which of its fields count.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A marriage with its ring and dungeon progress.</summary>
[ProtoContract]
public class MarriageData
{
    [ProtoMember(1)] public int nSpouseID = -1;
    [ProtoMember(2)] public sbyte byMarrytype = -1;
    [ProtoMember(3)] public int nRingID = -1;
    [ProtoMember(4)] public sbyte byAutoReject;
    [ProtoMember(5)] public string sMarriageTime = "1900-01-01 12:00:00";
    /// <summary>
    /// Obsolete only makes the compiler warn where the field is used. The field keeps its tag and
    /// is still sent, as are the next two.
    /// </summary>
    [ProtoMember(6), Obsolete] public sbyte byRingStar;
    [ProtoMember(7), Obsolete] public sbyte byRingLevel;
    [ProtoMember(8), Obsolete] public int nRingExp;
    [ProtoMember(9)] public int nHunYanStartDay;
    [ProtoMember(10)] public int nCurrentFubenStage;
    [ProtoMember(11)] public long nCurrentAwardStage;
    [ProtoMember(12)] public Dictionary<int, GoodsData>? pForgeGoodsDic;
}

/// <summary>A marriage with the name of the spouse.</summary>
[ProtoContract]
public class MarriageData_EX
{
    [ProtoMember(1)] public MarriageData? myMarriageData;
    [ProtoMember(2)] public string? roleName;
    [ProtoMember(3)] public int occupationId;
}

/// <summary>Changed fields of a marriage.</summary>
[ProtoContract]
public class UpdateMarriageDataArgs
{
    [ProtoMember(1)] public int Rid;
    /// <summary>
    /// Starts with the defaults of MarriageData, such as -1 for the spouse. A default looks the
    /// same as a value set on purpose, so only UpdateList can tell them apart.
    /// </summary>
    [ProtoMember(2)] public MarriageData md = new();
    [ProtoMember(3)] public List<UpdateMarriageDataIndex> UpdateList = [];
}

/// <summary>Fields of a marriage that can change.</summary>
public enum UpdateMarriageDataIndex
{
    /// <summary>
    /// Values count up from 0 in order of declaration, each one less than the tag of its field in
    /// MarriageData: nSpouseID is 0 and pForgeGoodsDic, with tag 12, is 11. The numbers are what is
    /// sent, so a member inserted in the middle would shift the later ones.
    /// </summary>
    nSpouseID,
    nMarriageType,
    nRingID,
    nAutoReject,
    sMarriageTime,
    nRingStar,
    nRingLevel,
    nRingExp,
    nHunYanStartDay,
    nCurrentFubenStage,
    nCurrentAwardStage,
    pForgeGoodsDic,
}
