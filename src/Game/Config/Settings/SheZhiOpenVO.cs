using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>One switch of the settings panel.</summary>
[ProtoContract, Table("YouXiSheZhi/SheZhiOpen", "SheZhi")]
public sealed class SheZhiOpenVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public int NeedTeQuan;
    [ProtoMember(4)] public int NeedOpenID;
    [ProtoMember(5)] public int MoRenZhuangTai; // 0 or 1: on at the start
    [ProtoMember(6)] public int Open;
    [ProtoMember(7)] public string HotExtended = "";
}

/// <summary>The list file of <see cref="SheZhiOpenVO"/>.</summary>
public sealed class ListSheZhiOpenVO : ProtBufList<SheZhiOpenVO>;
