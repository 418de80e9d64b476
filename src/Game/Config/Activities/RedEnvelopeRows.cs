namespace Dawnmere.Game;

// Rows that only scripts read.

/// <summary>Possible contents of a red envelope for all players.</summary>
public sealed class QMHongBaoAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public string LawardName = "";
    [Column] public string ZhuJie = "";
    [Column("YuanBaoMin")] public int JinZuanMin;
    [Column] public int GoodsID;
    [Column] public string TitleDesc = "";
}

/// <summary>Rules for red envelopes for all players.</summary>
public sealed class QMHongBaoInfoVo : XmlRow
{
    [Column] public string LingQuCD = "";
    [Column] public string ChongZhiCD = "";
    [Column] public int CiShu;
    [Column] public int VIPGrade;
    [Column] public string ShuoMing1 = "";
    [Column] public string ShuoMing2 = "";
    [Column] public string Name = "";
    [Column] public string NameTu = "";
    [Column] public int MinNum;
    [Column] public int MaxNum;
}

/// <summary>Type and ID of a red envelope.</summary>
public sealed class TypeAndId
{
    public int type, id;
}

/// <summary>A boss whose first kill on the server is rewarded.</summary>
public sealed class BossShouShaItemVo : XmlRow
{
    [Column] public int ID;
    [Column] public int BOSSid;
    [Column] public string Name = "";
    [Column] public int Mapid;
    [Column] public string CdTime = "";
    [Column] public string GoodsOne = "";
    [Column("GoodsTwo")] public string Goodstwo = "";
    [Column] public string Level = "";
    [Column] public string MapName = "";
    [Column] public string LevelMin = "";
    [Column] public string TouXiangID = "";
}
