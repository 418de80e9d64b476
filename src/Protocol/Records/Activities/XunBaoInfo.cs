/*
 * Carries the state of the treasure hunt in one protobuf-net message that nests GoodsData both
 * singly and in lists. Nested items and lists that are null are left out of the payload, so a
 * reader must accept null for each of them.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>State of the treasure hunt wheel.</summary>
[ProtoContract]
public class XunBaoInfo
{
    [ProtoMember(1)] public GoodsData? ExcelentGoods;
    [ProtoMember(2)] public int LeaveCnt;
    [ProtoMember(3)] public DateTime EndTime;
    [ProtoMember(4)] public int DoubleProbability;
    [ProtoMember(5)] public List<GoodsData>? LeftGoods;
    [ProtoMember(6)] public List<GoodsData>? RightGoods;
    [ProtoMember(7)] public int PrimaryKey;
    [ProtoMember(8)] public int FirstFree;
    [ProtoMember(9)] public int XunBaoDaiBi;
    [ProtoMember(10)] public int XunBaoVip;
    [ProtoMember(11)] public int AwardType;
    [ProtoMember(12)] public string? XunBaoXiaoHao;
    [ProtoMember(13)] public string? XunBaoLiPin;
    [ProtoMember(14)] public GoodsData? NextAwards;
    [ProtoMember(15)] public int NextAwardCnt;
}
