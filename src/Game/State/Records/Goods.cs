namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>A new item that the player is told about.</summary>
public class HintParcelGoods
{
    public int goodsID;
    public int level;
    public int quality;
}

/// <summary>A new item that may be better than what the player wears, and the place it would go to.</summary>
public class NewGoodsInfo
{
    public long goodsDbID;
    public int zhanLiUp;
    public int Type;
    public int TabID;
    public int TiaoID;
    public int PosID;
}

/// <summary>An attribute to be shown: one value, or the range between two.</summary>
public class AttributeValueEx
{
    public int AttributeIndex = -1;
    public int formatType;
    public double AttributeValue0;
    public double AttributeValue1;
}

/// <summary>A set of equipment, as its table describes it.</summary>
public class TaoZhuangPropsXmlData
{
    public int ID;
    public string? Name;
    public string? GoodsID;
    public int Multi;
    public string? TaoZhuangProps;
}

/// <summary>What reaching a level brings.</summary>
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
