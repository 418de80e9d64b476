namespace ZaVidaRideva.GameEngine.Logic;

// Constants and file names that the game itself does not use.
public static partial class Global
{
    public const int AutoFindRoadOffset100 = 75;
    public const int AutoFindRoadOffset60 = 120;
    public const int AutoPackUpRight = 200;
    public const int DrugTips = 10000;
    public const bool IsCacheStrategy = true;
    public const long Max_Role_Money = 2000000000;
    public const long Max_Role_StoreMoney = 99999999999;
    public const long Max_Role_StoreYinLiang = 99999999999;
    public const long Max_Role_YinLiang = 2000000000;
    public const int MinAutoDrinkInterval = 1000;
    public const int MinAutoDrinkInterval2 = 1000;
    public const int MinAutoHC = 10000;
    public const int MinAutoSJ = 5000;
    public const int OnLoadMoney = 150;
    public const int ConstCangYueDaoRiChangNPCID = 153252;
    public const int ConstCrimsonKeepTaskGoodsID0 = 10000;
    public const int ConstCrimsonKeepTaskGoodsID1 = 10001;
    public const int ConstCrimsonKeepTaskGoodsID2 = 10002;
    public const int ConstMaYaShenDianNPCID = 101247;
    public const int ConstPKValueRedName = 200;
    public const int ConstRiChangTaskNPCID = 101222;
    public const int ConstShuiJingHuanJingMapCode = 12000;
    public const int ConstTaofaTaskNPCID = 120;
    public const int ConstVIPBOSSNPCID = 101248;
    public const int ConstWoXuanTaskNPCID = 195;
    public const int ConstXueMengDailyTaskNPCID = 71000;
    public const int ConstZhuangShengTaskNPCID = 415;

    public const string GAME_CONFIG_PARAMS_FILE = "Config/SystemParams.Xml";
    public const string GAME_CONFIG_BROADCAST = "Config/BroadcastInfos.xml";
    public const string GAME_CONFIG_ADENDA_ATTRIBUTE_FILE = "Config/ShengWangSpecialAttribute.xml";
    public const string GAME_CONFIG_ADENDA_FILE = "Config/ShengWangXunZhang.xml";
    public const string GAME_CONFIG_DUNPAI_FILE = "Config/DunPai.Xml";
    public const string GAME_CONFIG_MERGETYPES_FILE = "Config/GoodsMergeType.Xml";
    public const string GAME_CONFIG_SUBMERGETYPES_FILE = "Config/MergeType2.Xml";
    public const string GAME_CONFIG_MERGEITEMS_FILE = "Config/GoodsMergeItems.Xml";
    public const string GAME_CONFIG_TASKPLOT_FILE = "Config/TaskPlot.Xml";
    public const string GAME_CONFIG_KAOHUO = "Config/KaoHuo.xml";
    public const string GAME_CONFIG_FASHION_FILE = "Config/Fashion.xml";
    public const string GAME_CONFIG_FRESHPLAYERCOPYSCENEINFO_FILE = "Config/FreshPlayerCopySceneInfo.xml";
    public const string GAME_CONFIG_LINHAIFAZHAN_FILE = "Config/LinHaiFaZhen.xml";
    public const string GAME_CONFIG_ACTIVITYTIP_FILE = "Config/Activity/ActivityTip.Xml";
    public const string GAME_CONFIG_JINGGAO_FILE = "Config/JingGao.xml";
    public const string GAME_CONFIG_SHENGBEI_FILE = "Config/HolyGrail.xml";
    public const string GAME_CONFIG_JINBISPECIAL_FILE = "Config/JiBiFuBen.xml";
    public const string GAME_CONFIG_BAODIAN_CONTENT_FILE = "Config/BaoDian.xml";
    public const string GAME_CONFIG_BAODIAN_CONTENT_FILE_BS = "Config/BaoDian_BS.xml";
    public const string GAME_CONFIG_SHENQI_FILE = "Config/ShenQi/ShenQi_";
    public const string GAME_CONFIG_SHENQISHENLI_FILE = "Config/ShenQi/ShenQiShenLi_";
}
