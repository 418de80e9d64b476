using ProtoBuf;

namespace Server.Data;

/// <summary>The growth stones of a role and the schemes they are set in.</summary>
[ProtoContract]
public partial class MS_CZStoneInfo
{
    [ProtoMember(1)] public int UsingID;
    [ProtoMember(2)] public Dictionary<int, List<long>>? GoodsUsingList;
    [ProtoMember(3)] public List<GoodsData>? GoodsDataList;
}
