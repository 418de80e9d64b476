/*
 * Holds the mountain dungeon table as rows keyed by the dungeon they belong to.
 * ConfigHuYueShengDidan adds no logic of its own: it passes the rows, the dictionary and the
 * lookup of its ListTable base on under names specific to this table. The row class parses nothing
 * further, so its text columns reach callers as written.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A dungeon on the mountain.</summary>
[ProtoContract, Table("HuYueShengDidan/HuYueShengDidan", "HuYueShengDidan", Key = "FuBenID")]
public sealed class HuYueShengDidanVO : XmlRow
{
    /// <summary>
    /// Serves as the key of the table in place of an ID column. Each ProtoMember number identifies
    /// its field in serialized data, so renumbering one makes existing data load into the wrong
    /// field.
    /// </summary>
    [ProtoMember(1), ForeignKey("FuBen")] public int FuBenID;
    [ProtoMember(2)] public string MonsterID = "";
    [ProtoMember(3)] public int MonsterMinCD;
    [ProtoMember(4)] public int EndTime;
    [ProtoMember(5)] public int ActivityTime;
    [ProtoMember(6)] public string BossPoint = "";
    [ProtoMember(7)] public int Radius;
    [ProtoMember(8)] public string AwardMoney = "";
    [ProtoMember(9)] public string OpenBossNeed = "";
    [ProtoMember(10)] public int FoxGoodsID;
    [ProtoMember(11)] public int FoxEnergy;
    [ProtoMember(12)] public int BaoXiangTips1;
    [ProtoMember(13)] public int BaoXiangTips2;
    [ProtoMember(14)] public int BaoXiangTips3;
    [ProtoMember(15)] public int BaoXiangTips4;
    [ProtoMember(16)] public string BossImage1 = "";
    [ProtoMember(17)] public string BossImage2 = "";
    [ProtoMember(18)] public string BossImage3 = "";
    [ProtoMember(19)] public string BossImage4 = "";
    [ProtoMember(20)] public string BossName1 = "";
    [ProtoMember(21)] public string BossName2 = "";
    [ProtoMember(22)] public string BossName3 = "";
    [ProtoMember(23)] public string BossName4 = "";
    [ProtoMember(24)] public string HotExtended = "";
}

public sealed class ListHuYueShengDidanVO : ProtBufList<HuYueShengDidanVO>;

/// <summary>Dungeons on the mountain.</summary>
public sealed class ConfigHuYueShengDidan : ListTable<ConfigHuYueShengDidan, HuYueShengDidanVO>
{
    public List<HuYueShengDidanVO>? ListHuYueShengDidanVOCfg => Rows;

    public Dictionary<int, HuYueShengDidanVO> DictHuYueShengDidanVOCfg => RowsById;

    /// <summary>
    /// Expects a FuBenID and returns null when no row has it, so callers must check the result.
    /// </summary>
    public HuYueShengDidanVO? GetHuYueShengDidanVODataById(int id) => Find(id);
}
