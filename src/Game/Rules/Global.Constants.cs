namespace ZaVidaRideva.GameEngine.Logic;

// Constants and file names that the game uses.
public static partial class Global
{
    public const int AutoFindRoadCaiJi = 60;
    public const int AutoFindRoadOffset150 = 120;
    public const int MemoryProtectionValue = 50;
    public const int mchangelifemultiplier = 10000;
    public const int ConstMaxMingXiang = 43200;

    public const string GAME_CONFIG_UI_MODEL_FILE = "Config/UIModel.xml";
    public const string GAME_CONFIG_ZHUANSHENG_FILE = "Config/Roles/ZhuanSheng_{0}.xml";
    public const string GAME_CONFIG_SIEGEWAR_SHUIJING_FILE = "Config/MengZhan/ShuiJing.xml";
    public const string GAME_CONFIG_MINGXIANG_FILE = "Config/MingXiang.xml";
}
