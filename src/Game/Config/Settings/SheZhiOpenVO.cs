using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An option of the settings window.</summary>
[ProtoContract, Table("YouXiSheZhi/SheZhiOpen", "SheZhi")]
public sealed class SheZhiOpenVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public int NeedTeQuan;
    [ProtoMember(4)] public int NeedOpenID;
    [ProtoMember(5)] public int MoRenZhuangTai; // 0 or 1: on by default
    [ProtoMember(6)] public int Open;
    [ProtoMember(7)] public string HotExtended = "";
}

public sealed class ListSheZhiOpenVO : ProtBufList<SheZhiOpenVO>;
