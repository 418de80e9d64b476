namespace Dawnmere.Game;

/// <summary>Data of an item that is a soul artifact.</summary>
[Table("HunQi/HunQiInfo", "HunQiInfo", Key = "GoodsID", MayBeEmpty = true)]
public sealed class HunQiInfoVo : XmlRow
{
    [Column] public int ID;
    [Column, ForeignKey("Goods")] public int GoodsID;
    [Column("HunQiPiece", IsReadByRow = true), ForeignKey("Goods", IsFirstOfEntry = true), Tuple("goods,count")] public int HunQiPieceId;
    public int HunQiPieceNum;
    [Column] public int Quality;
    [Column] public int QualityCao;
    [Column] public int JiHuoState;
    [Column] public string Name = "";
    [Column] public string TuBiaoOne = "";
    [Column] public string HotExtended = "";
    [Column("JiHuoZhi")] public Dictionary<int, double> jiHuoAttrDic = []; // attribute and value
    [Column("ElementAdd")] public Dictionary<int, double> elementAddDic = [];
    [Column(DefaultNumber = 0)] public int initPos;
    public int type;

    // How the model floats around the character. The initial values are for rows that scripts create.
    [Column(DefaultNumber = 0)] public float rotateSpeed = 6;
    [Column(DefaultNumber = 0)] public float maxYpos = 1.2f;
    [Column(DefaultNumber = 0)] public float minYpos = 0.2f;
    [Column(DefaultNumber = 0)] public float verticalSpeed = 0.5f;
    [Column(DefaultNumber = 0), Required] public float initScale = 0.5f;
    [Column(DefaultNumber = 0)] public float model3dShowScale = 50;
    [Column(DefaultNumber = 0)] public float hunQiBigScale = 300;
    [Column(DefaultNumber = 0)] public float PianYiJiaoDu = 15;
    [Column(DefaultNumber = 0)] public float XuanZhuanJiaoDu = 35;

    protected override void Complete(XElement element) =>
        (HunQiPieceId, HunQiPieceNum) = CellParser.ParsePair(element.GetAttributeStr("HunQiPiece"));
}

/// <summary>Soul artifacts, and the colours of the elements.</summary>
public static class ConfigHunQiInfoVO
{
    private static readonly Table<HunQiInfoVo> Artifacts = new();

    // Fire, water, earth and air: the order of the attributes.
    private static readonly string[] ElementColours = [SHColor.R, SHColor.O, SHColor.L, SHColor.P];

    public static HunQiInfoVo? GetHunQiInfoByID(int goodsID) => Artifacts.Find(goodsID);

    public static Dictionary<int, HunQiInfoVo> GetAllHunQiInfo() => Artifacts.ByKey;

    /// <summary>Returns the colour of an attribute's element, or "" if it belongs to none.</summary>
    public static string GetElementAddTxtColorByType(int type) => type is >= ExtPropIndexes.FireAttackV and <= ExtPropIndexes.AirIncreaseP
        ? ElementColours[(type - ExtPropIndexes.FireAttackV) % ElementColours.Length]
        : "";
}
