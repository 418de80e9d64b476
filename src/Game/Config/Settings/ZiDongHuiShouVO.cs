using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An item category for recycling during auto-fight.</summary>
[ProtoContract, Table("YouXiSheZhi/ZiDongHuiShou", "Type")]
public sealed class ZiDongHuiShouVO : UnlockableRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public int PickUp;
    [ProtoMember(4)] public string Level = ""; // "rebirths,level" needed
    [ProtoMember(5)] public int KaiFuDay; // server age in days from which the category is visible
    [ProtoMember(6)] public string HotExtended = "";

    protected override (string Level, int Day) Requirement => (Level, KaiFuDay);
}

public sealed class ListZiDongHuiShouVO : ProtBufList<ZiDongHuiShouVO>;
