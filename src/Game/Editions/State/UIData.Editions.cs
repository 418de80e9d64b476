namespace ZaVidaRideva.GameEngine.Data;

/// <summary>Data that the scripts' panels keep while they are closed.</summary>
public class UIData
{
    public List<FriendData>? FriendDataList;
    public TeamData? CurrentTeamData;
    public List<BulletinMsgData> BulletinMsgDataList = [];
    public int GMAuth;
    public int MoveMode = 1;
    public double[]? CurrentRolePropFields;

    // Trade
    public int ExchangeID = -1;
    public ExchangeData? ExchangeDataItem;
    public StallData? StallDataItem;
    public StallData? OtherStallDataItem;
    public MallSaleData? MallData;
    public int RoleSalesWindowCount;

    // Duels
    public List<DJRoomData>? DJRoomDataList;
    public DJRoomData? CurrentDJRoomData;
    public DJRoomRolesData? CurrentDJRoomRolesData;
    public bool IsArenaBattling;

    // New items and tasks
    public List<int> FirstNewGoodsIDList = [];
    public List<int> LastedNewTaskIDList = [];
    public List<int> LastedCompTaskIDList = [];

    // Mounts of the player, and of another one
    public List<HorseData>? HorsesDataList;
    public HorseData? CurrentSelectedHorseData;
    public List<HorseData>? OtherHorsesDataList;
    public HorseData? CurrentOtherSelectedHorseData;

    // Items that are not in the bag
    public List<GoodsData>? PortableGoodsDataList;
    public List<GoodsData> SaleGoodsDataList = [];
    public List<GoodsData> OtherSaleGoodsDataList = [];
    public List<GoodsData>? ViewGoodsPackDataList;
    public GoodsData? WaBaoGoodsData;
    public List<GoodsData> GiftsGoodsDataList = [];
    public List<GoodsData> EmailFujianGoodsDataList = [];
    public List<GoodsData> NpcSaleGoodsDataList = [];
    public List<GoodsData> BaoKuJiangLiGoodsDataList = [];

    // Events
    public HuodongData? MyHuoDongData;
    public JieriXmlData? JieriData;
    public ChengJiuData? ChengJiuData;
    public ActivitiesData? ActivitData;
    public RoleData? HuangDiRoleData;
    public bool IsDoingZaJinDan;
}
