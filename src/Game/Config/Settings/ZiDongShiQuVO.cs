using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An item category for automatic pick-up.</summary>
[ProtoContract, Table("YouXiSheZhi/ZiDongShiQu", "Type", Key = "PickUp")]
public sealed class ZiDongShiQuVO : UnlockableRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public int PickUp;
    [ProtoMember(4)] public string Level = ""; // "rebirths,level" needed
    [ProtoMember(5)] public int KaiFuDay; // server age in days from which the category is visible
    [ProtoMember(6)] public string HotExtended = "";

    protected override (string Level, int Day) Requirement => (Level, KaiFuDay);
}

public sealed class ListZiDongShiQuVO : ProtBufList<ZiDongShiQuVO>;
