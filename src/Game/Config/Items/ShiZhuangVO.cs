namespace Dawnmere.Game;

/// <summary>A fashion item: an outfit that hides the equipment, or a title.</summary>
[Table("ShiZhuang", "ShiZhuang", MayBeEmpty = true)]
public sealed class ShiZhuangVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column, ForeignKey("ShiZhuangType")] public int TypeID; // 101 and 102 are titles
    [Column] public int UpID; // chain of upgrades
    [Column] public string Note = "";
    [Column("ShowLevel")] public string showLevel = "";
    [Column] public int BianShenBuff;
    [Column, ForeignKey("Decorations")] public int Effect; // visual effect while it is worn
    [Column, ForeignKey("Decorations")] public int ChengHaoEffect; // effect shown instead of a title's icon
    [Column] public int Time;
    [Column] public int UpCostType;
    [Column] public int UpCostNum;
    [Column, Required] public int See; // not 0: the equipment stays visible
    [Column] public int Show;
    [Column] public string Categoriy = ""; // category of each of its goods
    [Column("ChuanDaiZhuangBei")] public string ChuanDaiZhuangBeiID = "";
    [Column] public string HotExtended = "";

    /// <summary>The goods that grant this fashion item, one for each sex and occupation.</summary>
    [Column("GoodsID", IsReadByRow = true), ForeignKey("Goods")] public List<int> GoodsIDList = [];

    /// <summary>Skills while transformed, each with the fashion item that it requires, or 0.</summary>
    [Column(IsReadByRow = true), ForeignKey("Magics", IsFirstOfEntry = true)] public Dictionary<int, int>? BianShenSkill;

    [Column(IsReadByRow = true)] public List<string> PingTaiLimit = [""];

    /// <summary>The goods for the player's sex and occupation that grant this fashion item.</summary>
    public int GoodsID => GetGoodsId(Global.Data.roleData?.RoleSex ?? 0, ViceOccUtils.GetRoleOcc());

    public int GetGoodsId(int sex, int occupation)
    {
        if (GoodsIDList.Count == 1)
            return GoodsIDList[0];
        foreach (var id in GoodsIDList)
            if (ConfigGoods.GetGoodsXmlNodeByID(id) is { } row && GoodVO.IsMatchSex(row, sex) && GoodVO.IsMatchOccupation(row, occupation))
                return id;
        return 0;
    }

    public bool HaveGoodsId(int goodsId) => GoodsIDList.Contains(goodsId);

    protected override void Complete(XElement element)
    {
        GoodsIDList = [.. element.GetAttributeStr("GoodsID").Split(',', StringSplitOptions.RemoveEmptyEntries)
            .Select(ConvertExt.SafeConvertToInt32)];
        PingTaiLimit = [.. element.GetAttributeStr("PingTaiLimit").Split('|')];
        if (element.GetAttributeStr("BianShenSkill") is not { Length: > 0 } skills)
            return;
        BianShenSkill = [];
        foreach (var (skill, fashion) in ShiZhuangUpVO.Pairs(skills))
            BianShenSkill.TryAdd(skill, ConvertExt.SafeConvertToInt32(fashion));
    }
}

/// <summary>A type of fashion items.</summary>
[Table("ShiZhuangType", "ShiZhuang", MayBeEmpty = true)]
public sealed class ShiZhuangTypeVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column] public string ToBiao_Non = "";
    [Column] public string ToBiao_Select = "";
    [Column] public int ShowMod; // how windows show the model
    [Column] public int OpenID;
    [Column] public int PageType;
    [Column] public int Type;
    [Column("ShowLevel")] public string showLevel = "";
    [Column] public string HotExtended = "";
}

/// <summary>One upgrade of a fashion item.</summary>
[Table("ShiZhuangUp", "ShiZhuang", MayBeEmpty = true)]
public sealed class ShiZhuangUpVO : XmlRow
{
    [Column] public int ID;
    [Column] public int Level;
    [Column] public string Note = "";
    [Column, ForeignKey("ShiZhuang")] public int UpID; // the upgraded fashion item
    [Column] public string Des = "";
    [Column] public string HotExtended = "";

    /// <summary>Items that the upgrade costs, with their number.</summary>
    [Column(IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true), Tuple("goods,count", IsList = true)]
    public Dictionary<int, int> NeedGoodsNum = [];

    /// <summary>Attributes that the upgrade grants, one dictionary for each.</summary>
    [Column(IsReadByRow = true)] public List<Dictionary<int, double>> Property = [];
    [Column(IsReadByRow = true)] public List<Dictionary<int, double>>? EquipProperty;

    protected override void Complete(XElement element)
    {
        foreach (var (goods, count) in Pairs(element.GetAttributeStr("NeedGoodsNum")))
            NeedGoodsNum.TryAdd(goods, ConvertExt.SafeConvertToInt32(count));
        Property = Attributes(element.GetAttributeStr("Property"));
        if (element.GetAttributeStr("EquipProperty") is { Length: > 0 } equipment)
            EquipProperty = Attributes(equipment);
    }

    private static List<Dictionary<int, double>> Attributes(string text) =>
        [.. Pairs(text).Select(static pair => new Dictionary<int, double> { [pair.Key] = ConvertExt.SafeConvertToDouble(pair.Value) })];

    /// <summary>Parses "key,value|key,value". Further parts of an entry are ignored.</summary>
    internal static IEnumerable<(int Key, string Value)> Pairs(string text) =>
        text.Split('|').Select(static item => item.Split(',')).Where(static parts => parts.Length >= 2)
            .Select(static parts => (ConvertExt.SafeConvertToInt32(parts[0]), parts[1]));
}
