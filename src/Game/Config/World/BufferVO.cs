using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A buff or debuff of a player or monster.</summary>
[ProtoContract, Table("Buffer", "Item")]
public sealed class BufferVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), ForeignKey("Decorations")] public int DecorationsCode; // visual effect during the buff
    [ProtoMember(3)] public string Name = "";
    [ProtoMember(4)] public string Desc = "";
    [ProtoMember(5)] public int Duration; // negative: never expires
    [ProtoMember(6)] public string Icon = "";
    [ProtoMember(7)] public int TeXiao;
    [ProtoMember(8)] public int IsShow;
    [ProtoMember(9)] public int IsAppendVal;
    [ProtoMember(10)] public string NotShowMap = ""; // maps on which it is not shown
    [ProtoMember(11), ForeignKey("Goods")] public string GoodsID = "";
    [ProtoMember(12)] public string HotExtended = "";
}

public sealed class ListBufferVO : ProtBufList<BufferVO>;
