using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A category of goods for recycling during automatic play.</summary>
[ProtoContract, Table("YouXiSheZhi/ZiDongHuiShou", "Type")]
public sealed class ZiDongHuiShouVO : GatedRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public int PickUp;
    [ProtoMember(4)] public string Level = ""; // "rebirths,level" needed
    [ProtoMember(5)] public int KaiFuDay; // day of the server from which it shows
    [ProtoMember(6)] public string HotExtended = "";

    protected override (string Level, int Day) Gate => (Level, KaiFuDay);
}

/// <summary>The list file of <see cref="ZiDongHuiShouVO"/>.</summary>
public sealed class ListZiDongHuiShouVO : ProtBufList<ZiDongHuiShouVO>;
