/*
 * Carries the rewards for recharging as plain protobuf-net messages without logic of their own.
 * The configuration message holds the reward entries, one per ChongZhiHaoLiAwardData, while the
 * info message holds the player's progress separately. The member numbers identify the values on
 * the wire, so a renumbered field is no longer understood by a peer that uses the old numbers.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>Rewards for recharging and spending.</summary>
[ProtoContract]
public class ChongFanActivityData
{
    [ProtoMember(1)] public int version;
    [ProtoMember(2)] public string? xmlData;
    [ProtoMember(3)] public int ChongZhiVal;
    [ProtoMember(4)] public int ConsumeVal;
    [ProtoMember(5)] public List<int>? AwardFlag;
}

/// <summary>The recharge reward of one day.</summary>
[ProtoContract]
public class ChongZhiHaoLiAwardData
{
    [ProtoMember(1)] public int Id;
    [ProtoMember(2)] public int NeedZuanShi;
    [ProtoMember(3)] public string? GoodsStr;
    [ProtoMember(4)] public int Day;
}

/// <summary>Configuration of the daily recharge rewards, with the displayed model.</summary>
[ProtoContract]
public class Protocol_ChongZhiHaoLi_GetConfig
{
    [ProtoMember(1)] public int Version;
    [ProtoMember(2)] public DateTime BeginDay;
    [ProtoMember(3)] public int MaxDay;
    [ProtoMember(4)] public string? ZJ_Award;
    [ProtoMember(5)] public int OpenTiaoJian;
    [ProtoMember(6)] public string? Description;
    /// <summary>
    /// A null list and an empty one both write nothing, so the reader gets null for either.
    /// </summary>
    [ProtoMember(7)] public List<ChongZhiHaoLiAwardData>? ChongZhiHaoLiAwardDataList;
    [ProtoMember(8)] public string? Rotate;
    [ProtoMember(9)] public string? Size;
    [ProtoMember(10)] public string? Height;
    [ProtoMember(11)] public string? ModGoodsID;
}

/// <summary>Claimed daily recharge rewards.</summary>
[ProtoContract]
public class Protocol_ChongZhiHaoLi_GetInfo
{
    [ProtoMember(1)] public Dictionary<int, int>? AwardStateDic;
    [ProtoMember(2)] public int Days;
    [ProtoMember(3)] public DateTime LastTime;
}
