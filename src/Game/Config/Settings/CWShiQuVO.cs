using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An item category that a pet can pick up.</summary>
[ProtoContract, Table("YouXiSheZhi/CWShiQu", "Type", Key = "PickUp")]
public sealed class CWShiQuVO : UnlockableRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public int PickUp;
    [ProtoMember(4)] public string Level = ""; // "rebirths,level" needed
    [ProtoMember(5)] public int KaiFuDay; // server age in days from which the category is visible
    [ProtoMember(6)] public string HotExtended = "";

    protected override (string Level, int Day) Requirement => (Level, KaiFuDay);
}

public sealed class ListCWShiQuVO : ProtBufList<CWShiQuVO>;
