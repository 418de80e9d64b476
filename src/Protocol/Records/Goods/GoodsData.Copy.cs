/*
 * Adds copying to the item record. The copy constructor takes over the fields one by one, clones
 * both attribute lists through Copy, and then indexes the cloned extra attributes by ID. A field
 * added to the class must also be added there, or copies silently keep its default.
 */
namespace Server.Data;

public partial class GoodsData
{
    /// <summary>
    /// Created on first access through ExcellenceList_Dic, so items that never use the lookup carry
    /// no dictionary.
    /// </summary>
    private Dictionary<int, ExAttrData>? _byID;

    /// <summary>
    /// Declaring the copy constructor removes the implicit parameterless one, which the serializer
    /// needs to create an item before filling it.
    /// </summary>
    public GoodsData()
    {
    }

    /// <summary>Copies an item, without <see cref="HotfixDatas"/> and some temporary values.</summary>
    public GoodsData(GoodsData other)
    {
        Id = other.Id;
        GoodsID = other.GoodsID;
        Using = other.Using;
        Forge_level = other.Forge_level;
        Starttime = other.Starttime;
        Endtime = other.Endtime;
        Site = other.Site;
        Quality = other.Quality;
        GCount = other.GCount;
        Binding = other.Binding;
        BagIndex = other.BagIndex;
        SaleMoney1 = other.SaleMoney1;
        SaleYuanBao = other.SaleYuanBao;
        SaleYinPiao = other.SaleYinPiao;
        Lucky = other.Lucky;
        Strong = other.Strong;
        ExcellenceInfo = other.ExcellenceInfo;
        AppendPropLev = other.AppendPropLev;
        WhetherJianDing = other.WhetherJianDing;
        InsureCount = other.InsureCount;
        Forge_Exp = other.Forge_Exp;
        StoreCount = other.StoreCount;
        XiYouDu = other.XiYouDu;
        TaoZhuangID = other.TaoZhuangID;
        UsingType = other.UsingType;
        DiaoLuoType = other.DiaoLuoType;
        isOtherGoods = other.isOtherGoods;
        // Only the reference is copied, so the copy and the source share the same Tag object.
        Tag = other.Tag;
        jinglianLv = other.jinglianLv;
        needCount = other.needCount;
        isSelect = other.isSelect;
        isZhanliUp = other.isZhanliUp;
        isHeroZhanliUp = other.isHeroZhanliUp;
        isZuoQiUp = other.isZuoQiUp;
        isContinue = other.isContinue;
        mZhanLiZhi = other.mZhanLiZhi;
        // The lists get new ExAttrData objects, so changing an attribute of the copy leaves the
        // source unchanged.
        ExcellenceList = Copy(other.ExcellenceList);
        ZhuHongAttrList = Copy(other.ZhuHongAttrList);
        // The dictionary holds the same objects as the copied list, so a changed value shows in
        // both. If an AttrID occurs twice, the last one wins. Later additions to the list do not
        // appear here.
        foreach (var attribute in ExcellenceList ?? []) ExcellenceList_Dic[attribute.AttrID] = attribute;
    }

    /// <summary>The extra attributes by ID. Only filled in copies.</summary>
    public Dictionary<int, ExAttrData> ExcellenceList_Dic => _byID ??= [];

    /// <summary>The item's combat power; 0 until it is computed.</summary>
    public int ZhangLiZhi
    {
        // Shares its storage with the public field mZhanLiZhi, so writing either one changes both.
        get => mZhanLiZhi;
        set => mZhanLiZhi = value;
    }

    /// <summary>
    /// A null list stays null, and an empty list gives a new empty list.
    /// </summary>
    private static List<ExAttrData>? Copy(List<ExAttrData>? attributes) => attributes?.ConvertAll(attribute =>
        new ExAttrData
        {
            AttrID = attribute.AttrID,
            AttrValue = attribute.AttrValue,
            isTuiJian = attribute.isTuiJian,
        });
}
