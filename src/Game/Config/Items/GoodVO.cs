namespace Dawnmere.Game;

/// <summary>An item: anything that players can own, wear, use or pick up.</summary>
[Table("Goods", "Item")]
public sealed class GoodVO : DeltaRow
{
    [Column(0)] public int ID; // goods id
    [Column(87)] public int HeChengOrder;
    [Column(1)] public int Categoriy;
    [Column(2)] public int HandType;
    [Column(3)] public int ActionType;
    [Column(4)] public string Title = ""; // name
    [Column(5)] public string Description = "";
    [Column(6)] public string ResName = ""; // models by sex, separated by |
    [Column(8)] public string GuaJieDian = "";
    [Column(9)] public string GuaJieTeXiao = "";
    [Column(10)] public string ShaderID = ""; // one shader for each forge level
    [Column(11), Range(1)] public int GridNum;
    [Column(12), Range(0)] public int PriceOne;
    [Column(13)] public int PriceTwo;
    [Column(14), Range(0)] public int CDTime; // seconds until it can be used again
    [Column(15)] public int PubCDTime; // cooldown in seconds for all items of its group
    [Column(16)] public int ShareGroupID; // items with the same number share a cooldown
    [Column(17)] public int SuitID; // grade, which filters ask for: 1 common, 2 fine, 3 superior, 4 epic
    [Column(73)] public int EquipCode;
    [Column(18)] public int ShouShiSuitID;
    [Column(19)] public int QualityID;
    [Column(20)] public string IconCode = "";
    [Column(21)] public string FallGoodsIcon = ""; // model on the ground
    [Column(23)] public string GoodsColor = "";
    [Column(24)] public string FallGoodsColor = "";
    [Column(25, "SVZhuanSheng")] public int ToZhuanSheng; // rebirths needed
    [Column(26), ForeignKey("LevelUp")] public int ToLevel; // level needed
    [Column(28)] public int ToOccupation; // occupation that may use it, -1 for all
    [Column(29)] public int ToSex; // sex that may use it, -1 for both
    [Column(30)] public string ToType = "";
    [Column(31)] public int ToTypeProperty;
    [Column(36)] public int UsingMode;
    [Column(37)] public string PiLiangUse = "";
    [Column(38)] public int UsingNum;
    [Column(39)] public int DayLimit;
    [Column(41)] public string ExecMagic = ""; // effects "Name(1,2)" separated by |
    [Column(42)] public int TuoZhan;
    [Column(44)] public int XiLian;
    [Column(45)] public int BaoguoID;
    [Column(46)] public int GlUI;
    [Column(47)] public int Time;
    [Column(77)] public string EndDate = "";
    [Column(48)] public int LieShaPrice;
    [Column(49)] public int JinYuanPrice;
    [Column(50)] public int JunGongPrice;
    [Column(51)] public int JiFenPrice;
    [Column(52)] public int ZhanHunPrice;
    [Column(53)] public int ChangeJinYuan;
    [Column(54), ForeignKey("Sound")] public string Sound = "";
    [Column(55), ForeignKey("Sound")] public string DropSound = "";
    [Column(56), ForeignKey("Sound")] public string GetSound = "";
    [Column(57, "EquipProps"), Range(0)] public string _EquipPropsBinString = ""; // packed property values
    [Column(58)] public int Strength;
    [Column(59)] public int Dexterity;
    [Column(60)] public int Intelligence;
    [Column(61)] public int Constitution;
    [Column(62)] public int JinJie;
    [Column(63)] public int ChangeZaiZao;
    [Column(64)] public int TouBao;
    [Column(65)] public int SaleStatus;
    [Column(66)] public int GoodsQuality; // colour and stars, from 0 for white
    [Column(67)] public int SaleConfirm;
    [Column(68)] public float ScaleRate;
    [Column(69)] public string CloakResName = "";
    [Column(70, "PickUp")] public int PickUpType; // kind for the pick-up filters
    [Column(71)] public int AutoUse; // 1: used as soon as it is received
    [Column(72)] public int ShuHui;
    [Column(74)] public int QiangHuaJihuo;
    [Column(75)] public int GuardExp;
    [Column(76)] public int GuardSkillValue;
    [Column(78)] public int TaoZhuangId;
    [Column(79)] public int BuyNum;
    [Column(80)] public int ToTask;
    [Column(81)] public int FunctionID;
    [Column(82)] public string AutoLevel = ""; // "min,max,tip"
    [Column(84)] public string SaleLimit = ""; // "min,max,normal"
    [Column(83)] public int ShiQuLevel; // pick-up level
    [Column(85)] public int FaceTrade;
    [Column(86)] public int SaleMoneyType;
    [Column(88, "XianShiType")] public int xianShiType;
    [Column(89, "XianShiTime")] public string xianShiTime = "";
    [Column(91)] public string EquipWuXing = ""; // "element,grade"
    [Column(92)] public string HotExtended = "";
    [Column(90)] public int SVXinFa;
    [Column] public string GongGaoCondition = "";
    [Column(93)] public int MingWenExp;

    /// <summary>The numbers in the brackets of the first effect.</summary>
    public float[]? ExecMagicNumbers;

    /// <summary>Name of the effect if there is exactly one.</summary>
    public string? ExectMagicType;

    public int[]? ShaderIDList;
    public string[]? ResNameList;

    private double[]? _EquipProps;
    private int _minAutoLevel = -1, _maxAutoLevel = -1, _tipAutoUse = -1;
    private int _saleMin = -1, _saleMax = -1, _saleNormal = -1;

    /// <summary>The attributes that the item grants when worn, indexed by attribute number.</summary>
    public double[] EquipProps => _EquipProps ??= VOBinOperator.UnPackArrayDouble(_EquipPropsBinString);

    public int WuXingID => WuXing(0);

    public int WuXingDengJi => WuXing(1);

    public int MinAutoLevel => AutoLevelPart(ref _minAutoLevel);

    public int MaxAutoLevel => AutoLevelPart(ref _maxAutoLevel);

    public int TipAutoUse => AutoLevelPart(ref _tipAutoUse);

    public int SaleMin => SaleLimitPart(ref _saleMin);

    public int SaleMax => SaleLimitPart(ref _saleMax);

    public int SaleNormal => SaleLimitPart(ref _saleNormal);

    public bool IsSaleLimit => !string.IsNullOrEmpty(SaleLimit);

    public static bool IsMatchOccupation(GoodVO vo, int occ) => vo.ToOccupation == -1 || vo.ToOccupation == occ;

    public static bool IsMatchSex(GoodVO vo, int sex) => vo.ToSex == -1 || vo.ToSex == sex;

    public void SetEquipProps(double[] values) => _EquipProps = values;

    public void AutoLevelParse() => Parse(AutoLevel, nameof(AutoLevel), out _minAutoLevel, out _maxAutoLevel, out _tipAutoUse);

    public void SaleLimitParse() => Parse(SaleLimit, nameof(SaleLimit), out _saleMin, out _saleMax, out _saleNormal);

    protected override void Complete(XElement element)
    {
        // The XML source lists the values; only the packaged table packs them.
        _EquipProps = ConvertExt.String2DoubleArray(_EquipPropsBinString, ',') ?? [0];
        _EquipPropsBinString = VOBinOperator.PackArray(_EquipProps);
        Complete();
    }

    protected internal override void Complete()
    {
        if (ExecMagic.Length > 0)
        {
            var open = ExecMagic.IndexOf('(');
            var close = ExecMagic.IndexOf(')');
            if (open >= 0 && open < close)
                ExecMagicNumbers = Array.ConvertAll(ExecMagic[(open + 1)..close].Split(','),
                    static part => ConvertExt.SafeConvertToFloat(part, 0));
            if (!ExecMagic.Contains('|'))
                ExectMagicType = open >= 0 ? ExecMagic[..open] : ExecMagic;
        }
        if (ResName.Contains('|'))
            ResNameList = ResName.Split('|');
        if (ShaderID.Length > 0)
            ShaderIDList = Array.ConvertAll(ShaderID.Split(','), ConvertExt.SafeConvertToInt32);
    }

    private int WuXing(int part) =>
        EquipWuXing?.Split(',') is { Length: 2 } parts ? ConvertExt.SafeConvertToInt32(parts[part]) : -1;

    private int AutoLevelPart(ref int part)
    {
        if (part == -1)
            AutoLevelParse();
        return part;
    }

    private int SaleLimitPart(ref int part)
    {
        if (part == -1)
            SaleLimitParse();
        return part;
    }

    private void Parse(string cell, string name, out int first, out int second, out int third)
    {
        first = -1;
        second = -1;
        third = -1;
        if (string.IsNullOrEmpty(cell))
            return;
        var parts = cell.Split(',');
        if (parts.Length != 3 || !int.TryParse(parts[0], out var a) || !int.TryParse(parts[1], out var b)
            || !int.TryParse(parts[2], out var c))
            OBDebug.LogError($"Goods表{name}字段配置错误:" + ID);
        else
            (first, second, third) = (a, b, c);
    }
}
