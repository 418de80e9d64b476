using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>What can be collected and exchanged after servers have merged.</summary>
[ProtoContract, Table("HeFuHuoDong/HeFuShouJi", "HeFuShouJi")]
public sealed class HeFuShouJiVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string DuiHuanGoodsIDs = "";
    [ProtoMember(3)] public int RewardID;
    [ProtoMember(4)] public int DayMaxTimes;
    [ProtoMember(5)] public int BeginDay;
    [ProtoMember(6)] public int EndDay;
    [ProtoMember(7)] public int ChongZhiType;
    [ProtoMember(8)] public string HotExtended = "";
}

/// <summary>The list file of <see cref="HeFuShouJiVO"/>.</summary>
public sealed class ListHeFuShouJiVO : ProtBufList<HeFuShouJiVO>;
