using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A category of goods for automatic pick-up.</summary>
[ProtoContract, Table("YouXiSheZhi/ZiDongShiQu", "Type", Key = "PickUp")]
public sealed class ZiDongShiQuVO : GatedRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public int PickUp;
    [ProtoMember(4)] public string Level = ""; // "rebirths,level" needed
    [ProtoMember(5)] public int KaiFuDay; // day of the server from which it shows
    [ProtoMember(6)] public string HotExtended = "";

    protected override (string Level, int Day) Gate => (Level, KaiFuDay);
}

/// <summary>The list file of <see cref="ZiDongShiQuVO"/>.</summary>
public sealed class ListZiDongShiQuVO : ProtBufList<ZiDongShiQuVO>;
