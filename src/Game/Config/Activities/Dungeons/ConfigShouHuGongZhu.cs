using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A dungeon in which the player escorts a princess.</summary>
[ProtoContract, Table("ShouHuGongZhu/ShouHuGongZhu", "GongZhu", Key = "MapCode")]
public sealed class ShouHuGongZhuVO : XmlRow
{
    [ProtoMember(1), ForeignKey("Settings")] public int MapCode;
    [ProtoMember(2), ForeignKey("Monsters")] public int GongZhuID; // the princess
    [ProtoMember(3)] public string GongZhuChuShi = "";
    [ProtoMember(4)] public string GongZhuYiDogn = "";
    [ProtoMember(5)] public string GongZhuDuiHuaA = "";
    [ProtoMember(6)] public string GongZhuDuiHuaB = "";
    [ProtoMember(7)] public string GongZhuDuiHuaC = "";
    [ProtoMember(8)] public int GongZhuYiDongTime;
    [ProtoMember(9)] public int YuGaoTime;
    [ProtoMember(10)] public string MonstersXY = "";
    [ProtoMember(11)] public int OneTime;
    [ProtoMember(12)] public int FuBenTime;
    [ProtoMember(13)] public int TotalTimes;
    [ProtoMember(14)] public int TiQianTime;
    [ProtoMember(15)] public int SeedRange;
    [ProtoMember(16)] public string LangID = "";
    [ProtoMember(17)] public string HotExtended = "";
}

public sealed class ListShouHuGongZhuVO : ProtBufList<ShouHuGongZhuVO>;

/// <summary>Dungeons in which the player escorts a princess.</summary>
public sealed class ConfigShouHuGongZhu : ListTable<ConfigShouHuGongZhu, ShouHuGongZhuVO>
{
    public List<ShouHuGongZhuVO>? ListShouHuGongZhuVOCfg => Rows;

    public Dictionary<int, ShouHuGongZhuVO> DictShouHuGongZhuVOCfg => RowsById;

    public ShouHuGongZhuVO? GetShouHuGongZhuVODataById(int id) => Find(id);

    /// <summary>Whether this monster is the princess to escort.</summary>
    public bool IsPrincess(int monster) => Rows?.FirstOrDefault()?.GongZhuID == monster;
}
