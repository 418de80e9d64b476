namespace Dawnmere.Game;

/// <summary>Which table file belongs to which row class.</summary>
public sealed class XmlVOPathManager
{
    public const string ProtoPathFormet = "Assets/UIResources/Config/GameRes/Protobuff/local/{0}";

    /// <summary>Folders with the tables in them; a row class is named like its table, with "VO" at the end.</summary>
    private static readonly (string Folder, string Tables)[] Folders =
    [
        ("",
            "DamageTypeInfo WaKuangQuYu GongNengTab BeiBaoHuiShouShaiXuan BeiBaoHuiShou ActivityTipTypes BingFu " +
            "Buffer GoodsMergeItems2 MagicsLevel PMDiaoLuoCiShu TrainingRoom ActivityFatigue ArenaBattle " +
            "BroadcastInfos Coins CunChuGoods DynamicTeleports GoodsUseLimit HhQuanXian HuoDongGongGao " +
            "JingMaiBuffTeXiao MagicsJiHuo MainEquipIcon MapTeleports MessageText MoBaiChengZhu TiShiXiaoXi " +
            "ZhaoGuai ZuoQiBuWei ZhuanSheng"),
        ("ChongWu", "CWInFo CWZongBiao"),
        ("LiLian", "Ministry"),
        ("YouXiSheZhi",
            "CWShiQuShaiXuan CWShiQu ZiDongHuiShouShaiXuan ZiDongHuiShou ZiDongShiQuShaiXuan ZiDongShiQu " +
            "SheZhiGoods SheZhiOpen"),
        ("HeFuHuoDong", "HeFuShouJi HeFuHuoDongInFo"),
        ("CangYue", "CangYueHouDao"),
        ("EquipSlot", "EquipSlotInfo"),
        ("FaShen", "FaShenStarInfo"),
        ("GuanZhi", "GuanYin"),
        ("XinFuGift", "XinFuHuanWu XinFuShouJi"),
        ("XunZhang", "XunZhang"),
        ("ZhanBu", "BuGua"),
        ("ZuoQi", "ZuoQi ZuoQiShengJie"),
        ("ShouHuGongZhu", "ShouHuGongZhu"),
        ("QiYuInFo", "ChuanSongMen QiYuInfo"),
        ("HangHuiYaBiao", "HangHuiYaBiaoInFo"),
        ("Marriage", "HuaCheXunYou JieHun"),
        ("RongYaoHuoDong", "HuanJingSBK"),
        ("NiangJiu", "Property Alcohol AlcoholText BasicInfo"),
        ("BaoKu", "MiBaoXiYouDu"),
        ("DuoBaoQiBing", "DuoBaoQiBin"),
        ("GuMoDong", "GuMoDong"),
        ("HuYueShan", "HYSShiWangDian"),
        ("HuYueShanHuoDong", "HuWangActivity"),
        ("HuYueShengDidan", "HuYueShengDidan"),
        ("HuYueTaInfo", "HuYueTa HuYueTaInfo"),
        ("IncubusSk", "IncubusSk"),
        ("JingMai", "JingYuan JingYuanXiaoGuoIcon"),
        ("WangDu", "DuChengYanHui DuChengZhengBa"),
        ("ShangCheng", "NewMall"),
        ("ShiMuMiZhen", "ShiMuMiZhen"),
    ];

    /// <summary>Tables whose file is named otherwise.</summary>
    private static readonly Dictionary<string, string> OtherNames = new()
    {
        ["KfArenaBattleVO"] = "Kf_ArenaBattle.xml",
        ["ZWArenaBattleVO"] = "ZW_ArenaBattle.xml",
        ["NameVO"] = "name.xml",
        ["DBQiBinBaoXiangVO"] = "DuoBaoQiBing/DB_QiBinBaoXiang.xml",
        ["KfDBQiBinBaoXiangVO"] = "DuoBaoQiBing/Kf_DB_QiBinBaoXiang.xml",
        ["ZWDBQiBinBaoXiangVO"] = "DuoBaoQiBing/ZW_DB_QiBinBaoXiang.xml",
        ["KfDuoBaoQiBinVO"] = "DuoBaoQiBing/Kf_DuoBaoQiBin.xml",
        ["ZWDuoBaoQiBinVO"] = "DuoBaoQiBing/ZW_DuoBaoQiBin.xml",
        ["ZWHangHuiYaBiaoInFoVO"] = "HangHuiYaBiao/ZW_HangHuiYaBiaoInFo.xml",
    };

    private static XmlVOPathManager? _instance;

    private readonly Dictionary<string, List<string>> m_dicClassPaths = [];

    private XmlVOPathManager()
    {
        foreach (var (folder, tables) in Folders)
            foreach (var table in tables.Split(' '))
                AddContent(table + "VO", (folder.Length == 0 ? "" : folder + "/") + table + ".xml");
        foreach (var (row, file) in OtherNames)
            AddContent(row, file);
    }

    public static XmlVOPathManager Instance => _instance ??= new XmlVOPathManager();

    /// <summary>Every row class with its table file.</summary>
    public IEnumerable<(string ClassName, string File)> All => m_dicClassPaths.Select(static pair => (pair.Key, pair.Value[0]));

    public void AddContent(string className, string file)
    {
        var files = m_dicClassPaths.ListOf(className);
        if (!files.Contains(file))
            files.Add(file);
    }

    public List<string>? GetXmlPathClassName(string className) => m_dicClassPaths.GetValueOrDefault(className);

    /// <summary>The one table file of a row class, or "".</summary>
    public string GetInstancePathByClassName(string className)
    {
        var files = GetXmlPathClassName(className);
        if (files is not { Count: > 0 })
        {
            OBDebug.LogError("类名：" + className + "不存在对应的配置文件");
            return "";
        }
        if (files.Count > 1)
            OBDebug.LogError("类名：" + className + "对应多个文件，请使用文件路径去实例化对象");
        return files[0];
    }

    public string GetProtoPathByXmlPath(string path) => path.Replace(".xml", ".bytes");

    public string GetXmlPathByProtoPath(string path) => path.Replace(".bytes", ".xml");

    public string GetWholeProtoPath(string file) => string.Format(ProtoPathFormet, GetProtoPathByXmlPath(file));
}
