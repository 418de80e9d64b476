namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>Items that are not in the character's bag, and trade.</remarks>
public partial class GData
{
    /// <summary>How long the player must be online to get the next place in his bag. <see cref="OnLineTimePortableGrid"/> is for the
    /// portable warehouse.</summary>
    public long OnLineTimeBagGrid;
    public long OnLineTimePortableGrid;

    public List<GoodsData> ChengHaoData = [];
    public List<GoodsData>? PortableGoodsDataList;
    public List<GoodsData>? JinDanGoodsDataList { get; set; }
    public List<GoodsData>? YuansuGoodsDataList;
    public List<GoodsData>? YuansuGoodsDataListByUseing;
    public List<GoodsData>? JingLingGoodsDataList;
    public List<GoodsData>? ViewGoodsPackDataList;
    public List<GoodsData>? equipPet;
    public GoodsData? WaBaoGoodsData;

    public List<GoodsData> SaleGoodsDataList = [];
    public List<GoodsData> OtherSaleGoodsDataList = [];
    public List<GoodsData> GiftsGoodsDataList = [];
    public List<GoodsData> EmailFujianGoodsDataList = [];
    public List<GoodsData> NpcSaleGoodsDataList = [];
    public List<GoodsData> BaoKuJiangLiGoodsDataList = [];

    /// <summary>Items that the player has received for the first time.</summary>
    public List<int> FirstNewGoodsIDList = [];

    /// <summary>Gems in each equipment slot.</summary>
    public Dictionary<int, Dictionary<int, EquipJewelData>> roleStoneData = [];

    public KingHolyQueryData? keyHolyData;
    public HuiQiInfo? HorcruxBagData;
    public HunQiShowData? OtherRoleHorcuxBagData;
    public List<JingShiData>? JSBagList;
    public Protocol_GetXingHeInfo? StarBagListAndStarCompassData;
    public List<HorseData>? HorsesDataList;
    public ShieldData? ShieldData;
    public AchievementRuneData? ChengjiuFuWen;
    public PrestigeMedalData? adendaData;
    public Dictionary<int, FuMoData> FuMoDic = [];
    public Dictionary<int, int> MiJiAttributeDic = [];

    public int CurrentJianDingLeftTimes;
    public long HuishouExp;
    public bool IsDoingZaJinDan;
    public bool IsDoingJingLingZhaoHuan;
    public bool WingUpAlert = true;
    public bool Open_JingYanLianZhi;

    /// <summary>Id of the current trade; -1 if none.</summary>
    public int ExchangeID = -1;
    public ExchangeData? ExchangeDataItem;
    public StallData? StallDataItem;
    public StallData? OtherStallDataItem;
    public MallSaleData? MallData;
}
