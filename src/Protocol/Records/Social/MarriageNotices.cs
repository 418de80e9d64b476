/*
 * Describes marriages, wedding parties and congratulations for the client. MarryZhuFuData_Ex names
 * a couple and holds its congratulations as MarryZhuFu entries; the other two classes are messages
 * of their own. Several ids start at -1, so an object that nobody has filled in does not point to
 * role 0.
 */
using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>The player's marriage.</summary>
[ProtoContract]
public class S2C_MarriageData
{
    /// <summary>
    /// Keeps -1 if the message has no field 1, since protobuf-net runs the constructor before it
    /// reads the fields.
    /// </summary>
    [ProtoMember(1)] public int nSpouseID = -1;
    [ProtoMember(2)] public int nAutoReject;
    /// <summary>
    /// A number here but a text in MarriageData, so the value must be converted when one is filled
    /// from the other.
    /// </summary>
    [ProtoMember(3)] public long sMarriageTime;
    [ProtoMember(4)] public int nEnAiDay;
    [ProtoMember(5)] public int nTodayEnAi;
    [ProtoMember(6)] public int nTotalEnAi;
    [ProtoMember(7)] public string? spouseName;
    [ProtoMember(8)] public int spouseOcc;
    [ProtoMember(9)] public int level;
    [ProtoMember(10)] public int changeLife;
}

/// <summary>A wedding party that guests can join.</summary>
[ProtoContract]
public class MarryPartyData
{
    [ProtoMember(1)] public int RoleID = -1;
    [ProtoMember(2)] public int PartyType = -1;
    /// <summary>
    /// A stored number: there is no guest list here from which it could be counted again.
    /// </summary>
    [ProtoMember(3)] public int JoinCount;
    [ProtoMember(4)] public long StartTime;
    [ProtoMember(5)] public string? HuasbandName;
    [ProtoMember(6)] public string? WifeName;
    [ProtoMember(7)] public int HuasbandId;
    [ProtoMember(8)] public int WifeId;
}

/// <summary>A player's congratulation on a marriage.</summary>
[ProtoContract]
public class MarryZhuFu
{
    [ProtoMember(1)] public int SendZhufuRid = -1;
    [ProtoMember(2)] public string SendZhufuName = "";
    [ProtoMember(3)] public long ZhufuTime;
}

/// <summary>A couple with the congratulations it has received.</summary>
[ProtoContract]
public class MarryZhuFuData_Ex
{
    [ProtoMember(1)] public int husbandRoleID = -1;
    [ProtoMember(2)] public int husbandOcc;
    [ProtoMember(3)] public int wifeRoleID = -1;
    [ProtoMember(4)] public int wifeOcc;
    [ProtoMember(5)] public long marryTime;
    [ProtoMember(6)] public string husbandName = "";
    [ProtoMember(7)] public string wifeName = "";
    /// <summary>
    /// Null until assigned, and also after a transfer of an empty list.
    /// </summary>
    [ProtoMember(8)] public List<MarryZhuFu>? zhuFuList;
}
