namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>A new item that the player is told about.</summary>
public class HintParcelGoods
{
    public int goodsID;
    public int level;
    public int quality;
}

/// <summary>A new item that may be better than the worn one, and the place for it.</summary>
public class NewGoodsInfo
{
    public long goodsDbID;
    public int zhanLiUp;
    public int Type;
    public int TabID;
    public int TiaoID;
    public int PosID;
}

/// <summary>An attribute for display: one value, or a range of two.</summary>
public class AttributeValueEx
{
    public int AttributeIndex = -1;
    public int formatType;
    public double AttributeValue0;
    public double AttributeValue1;
}

/// <summary>An equipment set, as its table describes it.</summary>
public class TaoZhuangPropsXmlData
{
    public int ID;
    public string? Name;
    public string? GoodsID;
    public int Multi;
    public string? TaoZhuangProps;
}

/// <summary>Rewards for reaching a level.</summary>
public class UpLevelItem
{
    public int ID;
    public int ToLevel;
    public List<GoodsData>? GoodsDataList;
    public int BindYuanBao;
    public int BindMoney;
    public int MoJing;
    public int Occupation = -1;
}

/// <summary>A skill on a quick key.</summary>
public class QuickKeyItem(int skillId, int skillType)
{
    public int SkillId = skillId;
    public int SkillType = skillType;
}
