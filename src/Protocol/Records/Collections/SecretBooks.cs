using ProtoBuf;

namespace Server.Data;

/// <summary>The player's secret books, his saved sets of them, and the items in them.</summary>
[ProtoContract]
public class Update_Dic_Proto
{
    [ProtoMember(1)] public Dictionary<int, int>? MiJiDic;
    [ProtoMember(2)] public Dictionary<int, MiJiFangAnData>? MiJiFangAnDic;
    [ProtoMember(3)] public Dictionary<int, Dictionary<int, GoodsData>>? GongFaInfoDic;
}
