using ProtoBuf;

namespace Server.Data;

/// <summary>The player's growth stones, and the schemes in which they are used.</summary>
[ProtoContract]
public partial class MS_CZStoneInfo
{
    [ProtoMember(1)] public int UsingID;
    [ProtoMember(2)] public Dictionary<int, List<long>>? GoodsUsingList;
    [ProtoMember(3)] public List<GoodsData>? GoodsDataList;
}
