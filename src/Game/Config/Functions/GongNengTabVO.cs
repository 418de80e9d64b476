using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A tab of a function window.</summary>
[ProtoContract, Table("GongNengTab", "Tab", Key = "gongid tabid")]
public sealed class GongNengTabVO : XmlRow
{
    [ProtoMember(1)] public int gongid; // the panel
    [ProtoMember(2)] public int tabid;
    [ProtoMember(3)] public string name = "";
    [ProtoMember(4)] public string tiptypes = ""; // red dots, separated by commas
    [ProtoMember(5)] public int gongnengids;
    [ProtoMember(6)] public string typeclass = ""; // class of the content
    [ProtoMember(7)] public string path = "";
    [ProtoMember(8)] public string HotExtended = "";

    public int[] g_tiptypes => Array.ConvertAll(tiptypes.Split(','), static part => LibExt.SafeToInt32(part, 0));
}

public sealed class ListGongNengTabVO : ProtBufList<GongNengTabVO>;
