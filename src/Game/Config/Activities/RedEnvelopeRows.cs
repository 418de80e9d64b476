namespace Dawnmere.Game;

// Rows about red envelopes and bosses, for the scripts.

/// <summary>What a red envelope for everybody may hold.</summary>
public sealed class QMHongBaoAwardVo : XmlRow
{
    [Column] public int ID;
    [Column] public string LawardName = "";
    [Column] public string ZhuJie = "";
    [Column("YuanBaoMin")] public int JinZuanMin;
    [Column] public int GoodsID;
    [Column] public string TitleDesc = "";
}

/// <summary>The rules of red envelopes for everybody.</summary>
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

/// <summary>A red envelope.</summary>
public sealed class TypeAndId
{
    public int type, id;
}

/// <summary>A boss whose first defeat is honoured.</summary>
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
