using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>The room in which characters train while their player is offline.</summary>
[ProtoContract, Table("TrainingRoom", "TrainingRoom")]
public sealed class TrainingRoomVO : XmlRow
{
    [ProtoMember(1), ForeignKey("Settings")] public int ID; // map code
    [ProtoMember(2)] public int RenShu;
    [ProtoMember(3)] public int ShuaiJianTime;
    [ProtoMember(4)] public string ShuaiJianXiShu = "";
    [ProtoMember(5)] public string ZhuanShengXiShu = ""; // experience factors as "rebirths,factor"
    [ProtoMember(6)] public int JingYan; // maximum experience
    [ProtoMember(7)] public string VIPJiaSu = ""; // VIP privilege required for each speed
    [ProtoMember(8)] public string JiaSuBeiShu = ""; // speeds as "factor,currency,price"
    [ProtoMember(9)] public string MultipleReward = ""; // options for a multiple reward as "factor,currency,price,privilege"
    [ProtoMember(10), ForeignKey("Goods", IsFirstOfEntry = true)] public string RewardPreView = "";
    [ProtoMember(11)] public string Text = "";
    [ProtoMember(12)] public string SingleReward = "";
    [ProtoMember(13)] public string HotExtended = "";
}

public sealed class ListTrainingRoomVO : ProtBufList<TrainingRoomVO>;

/// <summary>Training rooms. The first row is the active one.</summary>
public sealed class ConfigTrainingRoom : ListTable<ConfigTrainingRoom, TrainingRoomVO>
{
    public List<TrainingRoomVO>? ListTrainingRoomVOCfg => Rows;

    public Dictionary<int, TrainingRoomVO> DictTrainingRoomVOCfg => RowsById;

    public TrainingRoomVO? GetTrainingRoomVODataById(int id) => Find(id);

    internal NeiGongTaskVO? Current =>
        Table.GetDerived<List<NeiGongTaskVO>>(static rows => [.. rows.Take(1).Select(static room => new NeiGongTaskVO(room))])
            .FirstOrDefault();
}
