using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Conditions, costs and rewards of marriage and divorce.</summary>
[ProtoContract, Table("Marriage/JieHun", "JieHun", Key = "")]
public sealed class JieHunVO : XmlRow
{
    [ProtoMember(1)] public string MarryLevel = "";
    [ProtoMember(2)] public string JieHunCost = "";
    [ProtoMember(3), ForeignKey("npcs")] public int JieHunNPC;
    [ProtoMember(4)] public int QiuHuiWait;
    [ProtoMember(5)] public int QiuHuiCD;
    [ProtoMember(6)] public string JieHunAward = "";
    [ProtoMember(7)] public string FuQiModel = "";
    [ProtoMember(8)] public string XieYiLiHunCost = "";
    [ProtoMember(9)] public int LiHuiWait;
    [ProtoMember(10)] public int FreeDivorceCD;
    [ProtoMember(11)] public string QiangZhiLiHunCost = "";
    [ProtoMember(12)] public int LiHun_QiuHunCD;
    [ProtoMember(13)] public int EnAiDayLimit;
    [ProtoMember(14)] public string EnAiGet_OnLine = "";
    [ProtoMember(15)] public int BaoXiangZhi;
    [ProtoMember(16)] public string EnAiBaoXiang = "";
    [ProtoMember(17)] public int XunHuanShu;
    [ProtoMember(18)] public int BaoXiangNum;
    [ProtoMember(19)] public string RewardYuLan = "";
    [ProtoMember(20)] public string HotExtended = "";
}

public sealed class ListJieHunVO : ProtBufList<JieHunVO>;

/// <summary>Rules of marriage.</summary>
public sealed class ConfigJieHun : ListTable<ConfigJieHun, JieHunVO>
{
    public List<JieHunVO>? ListJieHunVOCfg => Rows;

    public JieHunVO? MainVo => Rows?.FirstOrDefault();
}
