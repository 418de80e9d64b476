using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A filter for automatic pick-up.</summary>
[ProtoContract, Table("YouXiSheZhi/ZiDongShiQuShaiXuan", "ShaiXuan")]
public sealed class ZiDongShiQuShaiXuanVO : FilterOptionRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int PickUp;
    [ProtoMember(3)] public int Type; // 1 occupation, 2 star, 3 grade
    [ProtoMember(4)] public int CanShu; // the occupation, star or grade
    [ProtoMember(5)] public string Name = "";
    [ProtoMember(6)] public string Level = "";
    [ProtoMember(7)] public int KaiFuDay;
    [ProtoMember(8)] public int MoRen; // 1: on by default
    [ProtoMember(9)] public string LevelGouXuan = "";
    [ProtoMember(10)] public string HotExtended = "";

    public override (int PickUp, int Type, int CanShu, bool IsMoRen) Option => (PickUp, Type, CanShu, MoRen == 1);

    protected override (string Level, int Day) Requirement => (Level, KaiFuDay);

    public int[]? LvGouXuan => ParsePair(LevelGouXuan);
}

public sealed class ListZiDongShiQuShaiXuanVO : ProtBufList<ZiDongShiQuShaiXuanVO>;
