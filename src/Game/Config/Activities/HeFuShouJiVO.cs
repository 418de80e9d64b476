using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Items to collect and exchange after a server merge.</summary>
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

public sealed class ListHeFuShouJiVO : ProtBufList<HeFuShouJiVO>;
