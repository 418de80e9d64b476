namespace GameServer.Logic;

/// <summary>Errors that the servers report. One number can have several meanings.</summary>
public static partial class StdErrorCode
{
    // First login server
    public const int Err_Login1_Success = 0;
    public const int Err_Login1_ParamCount = -10_001;
    public const int Err_Login1_VerSignError = -10_002;
    public const int Err_Login1_CanConnectDB = -10_003;
    public const int Err_Login1_DBServer = -10_004;
    public const int Err_Login1_DBParamCount = -10_005;
    public const int Err_Login1_DBUserID = -10_006;
    public const int Err_Login1_DBPassWord = -10_007;

    // Database of the first login server
    public const int Err_Login1DB_Success = 0;
    public const int Err_Login1DB_ParamCount = -20_001;
    public const int Err_Login1DB_CantFindUser = -20_002;
    public const int Err_Login1DB_Mod_ID = -20_003;

    // Second login server
    public const int Err_Login2_Success = 0;
    public const int Err_Login2_ParamCount = -30_001;
    public const int Err_Login2_SignError = -30_002;
    public const int Err_Login2_TimeOut = -30_003;
    public const int Err_Login2_VerSignError = -30_004;

    // Successes
    public const int Error_Success_No_Info = 0;
    public const int Error_Success = 1;
    public const int Error_Success_Bind = 2;
    public const int Error_Fishing_YuErNoEnough = 105;
    public const int Error_Fishing_BagFull = 106;

    // Requests of a player
    public const int Error_Invalid_DBID = -1;
    public const int Error_Invalid_Index = -2;
    public const int Error_Config_Fault = -3;
    public const int Error_Cannot_Enter_RBDR = -4;
    public const int Error_Invalid_Operation = -5;
    public const int Error_Goods_Not_Enough = -6;
    public const int Error_Goods_Is_Using = -7;
    public const int Error_Goods_Not_Find = -8;
    public const int Error_JinBi_Not_Enough = -9;
    public const int Error_ZuanShi_Not_Enough = -10;
    public const int Error_Operation_Faild = -11;
    public const int Error_Operation_Denied = -12;
    public const int Error_Type_Not_Match = -13;
    public const int Error_MoneyType_Not_Select = -14;
    public const int Error_DB_Faild = -15;
    public const int Error_No_Residue_Degree = -16;
    public const int Error_BangZuan_Not_Enough = -17;
    public const int Error_Invalid_Params = -18;
    public const int Error_Level_Limit = -19;
    public const int Error_Not_Exist = -20;
    public const int Error_BagNum_Not_Enough = -100;
    public const int Error_ZhiHuan_Goods_Must_NormalBag = -101;
    public const int Error_ZhiHuan_Goods_CanNot_ZhiHuan = -102;
    public const int Error_ZhiHuan_BagNum_Not_Enough = -103;
    public const int Error_Has_Get = -200;
    public const int Error_Has_Ownen_ShengBei = -300;
    public const int Error_Too_Far = -301;
    public const int Error_Other_Has_Get = -302;
    public const int Error_TabID_Not_Exist = -400;
    public const int Error_MallID_Not_Exist = -401;
    public const int Error_BuyCount = -402;
    public const int Error_BuyCount_Limit = -403;
    public const int Error_GuildLevel_Limit = -404;
    public const int Error_Price_Lower = -405;
    public const int Error_Fresh_Times_Not_Enough = -406;
    public const int Error_VIP_Level = -407;
    public const int Error_KAIFU = -408;
    public const int Error_BuyCD = -409;
    public const int Error_Occ = -410;
    public const int Error_Sex = -411;
    public const int Error_LevelAndShenGe = -412;
    public const int Error_GonegNeng_Not_Open = -600;

    // Guilds and their territories
    public const int Error_ReraZuvi_Applly_Success = -1017;
    public const int Error_ReraZuvi_Not_In_ReraZuvi = -1000;
    public const int Error_ReraZuvi_Not_Exist = -1001;
    public const int Error_ReraZuvi_ShouLing_Only = -1002;
    public const int Error_ReraZuvi_Is_Unqualified = -1003;
    public const int Error_ReraZuvi_Has_Bid_OtherSite = -1004;
    public const int Error_ReraZuvi_ZhiWu_Not_Config = -1005;
    public const int Error_ReraZuvi_Not_Allowed_Change_LinHaiChengZhu = -1006;
    public const int Error_ReraZuvi_Battle_BangZhuOutLine = -1008;
    public const int Error_ReraZuvi_BangGong_NotEnough = -1010;
    public const int Error_ReraZuvi_Not_Open = -1011;
    public const int Error_ReraZuvi_Is_KuaFu = -1012;
    public const int Error_ReraZuvi_Is_In_BH = -1013;
    public const int Error_ReraZuvi_Level_Not_Enough = -1014;
    public const int Error_ReraZuvi_CD_Time = -1015;
    public const int Error_ReraZuvi_Send_Add_BHEvent_Fail = -1016;
    public const int Error_ReraZuvi_Join_Success = -1017;

    // Activities, and battles between servers
    public const int Error_Not_In_valid_Time = -2001;
    public const int Error_Denied_In_Activity_Time = -2002;
    public const int Error_Is_Not_LinHaiChengZhu = -3001;
    public const int Error_KuaFuFuBenNotExist = -4000;
    public const int Error_HasInQueue = -4001;
    public const int Error_HasInKuaFuFuBen = -4002;

    // The server itself
    public const int Error_DB_TimeOut = -10_000;
    public const int Error_Server_Busy = -11_000;
    public const int Error_Server_Not_Registed = -11_001;
    public const int Error_Duplicate_Key_ServerId = -11_002;
    public const int Error_Server_Internal_Error = -11_003;
    public const int Error_Not_Implement = -11_004;
    public const int Error_Connection_Disabled = -11_005;
    public const int Error_Connection_Closing = -11_006;
    public const int Error_Redirect_Orignal_Server = -11_007;

    // Refused logins at the game server
    public const int Error_Token_Expired = -100;
    public const int Error_Version_Not_Match = -2;
    public const int Error_Server_Connections_Limit = -100;
    public const int Error_Version_Not_Match2 = -3;
    public const int Error_Token_Expired2 = -1;
    public const int Error_Connection_Closing2 = -2;
    public const int Error_Login_2004 = -2004;
    public const int Error_Login_2005 = -2005;
    public const int Error_Login_2006 = -2006;
    public const int Error_Login_2007 = -2007;
    public const int Error_Login_2008 = -2008;
    public const int Error_Login_2009 = -2009;
    public const int Error_Login_2010 = -2010;
    public const int Error_Login_2011 = -2011;
    public const int Error_Login_2012 = -2012;
    public const int Error_Login_2013 = -2013;
    public const int Error_Login_2014 = -2014;
    public const int Error_Login_2015 = -2015;
    public const int Error_Login_2016 = -2016;

    // Festivals and others
    public const int Err_JR_Config = -10_301;
    public const int Err_JR_BundleID = -10_302;
    public const int Err_JR_NotOpen = -10_303;
    public const int Error_InputPoint_Not_Enough = -32;
    public const int Error_Denied_In_Current_Map = -21;
    public const int Error_Cannot_Enter_GMD_As_Lack_Goods = -22;
}
