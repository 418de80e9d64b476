using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A gate that is visible only under a condition.</summary>
[ProtoContract, Table("QiYuInFo/ChuanSongMen", "ChuanSongMen")]
public sealed class ChuanSongMenVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int MapID;
    [ProtoMember(3)] public int Type;
    [ProtoMember(4)] public int TiaoJian;
    [ProtoMember(5)] public int TeXiaoTime;
    [ProtoMember(6)] public int Key;
    [ProtoMember(7)] public string HotExtended = "";
}

public sealed class ListChuanSongMenVO : ProtBufList<ChuanSongMenVO>;
