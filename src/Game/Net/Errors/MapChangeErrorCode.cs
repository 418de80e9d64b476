namespace GameServer.Logic;

/// <summary>Why the server refuses a change of map.</summary>
public static class MapChangeErrorCode
{
    public const int Error_Cannot_Enter_GMD_As_Lack_Goods = -22;
    public const int Error_Map_Change_RenShuYiMan = -20;
    public const int Error_Map_Change_ZhanQuServer_Syncing = -19;
    public const int Error_Map_Change_ZhanQuServer = -18;
    public const int Error_Map_Change_Op_Deny = -17;
    public const int Error_Map_Property_Limit = -16;
    public const int Error_Same_With_Current_Map = -15;
    public const int Error_Not_Same_Dest_With_Teleport = -14;
    public const int Error_Cannot_Use_Teleport = -13;
    public const int Error_High_Frequency_To_Map = -12;
    public const int Error_Map_Level_Limit = -11;
    public const int Error_Notify_ChangeMap_Not_Same = -10;
    public const int Error_Cannot_Enter_RBDRNextLayer = -5;
    public const int Error_Cannot_Enter_RBDR = -4;
    public const int Error_Cannot_Goto_KuaFuMap_With_Teleport = -3;
    public const int Error_Special_Map = -2;
    public const int Error_Cannot_Enter_DestMap = -1;
    public const int Error_Get_Map_Setting = -1000;
    public const int Error_Get_Map_Teleport_Setting = -1001;
    public const int Error_WangDu_HuangGong_Map = -2000;
    public const int Error_Cannot_Enter_HYD = -2001;

    /// <summary>Returns "" for an unknown code.</summary>
    public static string GetErrMsg(int code)
    {
        var text = code switch
        {
            Error_Cannot_Enter_GMD_As_Lack_Goods => 6001410,
            Error_Map_Change_RenShuYiMan => 620018,
            Error_Map_Change_ZhanQuServer_Syncing => 619280,
            Error_Map_Change_ZhanQuServer => 619279,
            Error_Map_Change_Op_Deny => 619278,
            Error_Map_Property_Limit => 619277,
            Error_Same_With_Current_Map => 619276,
            Error_Not_Same_Dest_With_Teleport => 619275,
            Error_Cannot_Use_Teleport => 619274,
            Error_High_Frequency_To_Map => 619273,
            Error_Map_Level_Limit => 619272,
            Error_Notify_ChangeMap_Not_Same => 619271,
            Error_Cannot_Enter_RBDRNextLayer => 619284,
            Error_Cannot_Enter_RBDR => 619216,
            Error_Cannot_Goto_KuaFuMap_With_Teleport => 619270,
            Error_Special_Map => 619269,
            Error_Cannot_Enter_DestMap => 619268,
            Error_Get_Map_Setting => 619281,
            Error_Get_Map_Teleport_Setting => 619282,
            Error_WangDu_HuangGong_Map => 619283,
            Error_Cannot_Enter_HYD => 6002320,
            _ => 0,
        };
        return text == 0 ? "" : LangVO.GetContent(text);
    }
}
