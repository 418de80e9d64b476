using ProtoBuf;

namespace Server.Data;

/// <summary>Result of equipping or unequipping a treasure.</summary>
[ProtoContract]
public class Protocal_BaoWuOperate
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int OperateType;
    [ProtoMember(3)] public long Id;
    [ProtoMember(4)] public int BagIndex;
    [ProtoMember(5)] public GoodsData? TakeOffGoodsData;
}
