namespace GameServer.Logic;

/// <remarks>Texts of the errors for the player.</remarks>
public static partial class StdErrorCode
{
    /// <summary>Id of the general error text. The text for a single code has this id minus the code, which is negative.</summary>
    private const int CodeTextOffset = 100_000_000;

    private const int LeaderOnlyTextId = 5004034;

    /// <summary>Colour of texts about connection errors.</summary>
    internal const string ErrorColor = "3A1D12";

    /// <summary>Returns the text for an error; "" for a success.</summary>
    /// <param name="hefulinhai">Whether the error is about an activity. If not, the text for a closed period says that an auction has
    /// ended.</param>
    public static string GetErrMsg(int code, bool hefulinhai)
    {
        if (code >= 0) return "";
        if (code == Error_ReraZuvi_ShouLing_Only) return LangVO.GetContent(LeaderOnlyTextId);
        if (GetText(code, hefulinhai) is { } known) return Global.GetLang(known);
        var numbered = LangVO.GetContent(CodeTextOffset - code);
        return numbered.Length > 0 ? numbered : LangVO.GetContent(CodeTextOffset, code);
    }

    /// <summary>Returns the text that tells why the game server has refused a login.</summary>
    public static string GetConnectErrorMsg(int code)
    {
        var text = code switch
        {
            -2022 => "游戏登录失败，请重试[{0}]",
            -2021 => "角色交易异常，封禁10分钟[{0}]",
            -2019 => "二级密码错误，请重试[{0}]",
            -2018 => "活动已结束，请重新登录[{0}]",
            >= Error_Login_2016 and <= Error_Login_2013 or Error_Login_2008 or Error_Login_2007 =>
                "游戏登录失败，请稍后再试[{0}]",
            Error_Login_2012 => "当前客户端版本过低，请更新最新版本后，重新进入游戏[{0}]",
            Error_Login_2011 or Error_Login_2010 => "游戏登录失败,请稍后再试[{0}]",
            Error_Login_2009 => "角色禁止登录，如有疑问请联系客服",
            Error_Login_2006 => "服务器爆满，请选择其它服务器进入[{0}]",
            Error_Login_2005 => "游戏登录失败，请5秒后重新登录[{0}]",
            Error_Login_2004 => "您已在别处登录，请重新登录[{0}]",
            _ => "登陆游戏服务器时失败, 错误码:{0}",
        };
        return Colors.Bracket(ErrorColor, StringUtil.substitute(Global.GetLang(text), code));
    }

    private static string? GetText(int code, bool hefulinhai) => code switch
    {
        Error_Server_Internal_Error => "服务器内部错误！",
        Error_Server_Not_Registed => "活动暂未开放！",
        Err_JR_NotOpen => "节日活动未开启",
        Err_JR_BundleID => "充值相关的BundleID错误",
        Err_JR_Config => "配置错误或者活动不存在",
        Error_HasInKuaFuFuBen => "已经在副本中！",
        Error_HasInQueue => "已经在匹配队列中！",
        Error_KuaFuFuBenNotExist => "跨服副本不存在(已结束)！",
        Error_Denied_In_Activity_Time => "活动时间禁止操作",
        Error_Not_In_valid_Time => hefulinhai ? "活动未开启！" : "竞价时间已结束！",
        Error_ReraZuvi_Applly_Success => "已申请成功",
        Error_ReraZuvi_BangGong_NotEnough => "行会贡献不足！",
        Error_ReraZuvi_Not_Allowed_Change_LinHaiChengZhu => "泰坦神殿城主持有期间不能委任其他成员为行会盟主",
        Error_ReraZuvi_ZhiWu_Not_Config => "角色的行会职务未配置相应奖励！",
        Error_ReraZuvi_Has_Bid_OtherSite => "行会已经竞标了另一个名额！",
        Error_ReraZuvi_Is_Unqualified => "行会没有参战资格！",
        Error_ReraZuvi_Not_Exist => "行会不存在！",
        Error_ReraZuvi_Not_In_ReraZuvi => "不在行会中！",
        Error_GonegNeng_Not_Open => "功能未开启！",
        Error_LevelAndShenGe => "神格等级不符",
        Error_Sex => "性别不对",
        Error_Occ => "职业不对",
        Error_BuyCD => "商品购买CD未到",
        Error_KAIFU => "商品未开启购买",
        Error_VIP_Level => "vip的等级不够",
        Error_Fresh_Times_Not_Enough => "刷新次数已用光",
        Error_Price_Lower => "价格太低了",
        Error_GuildLevel_Limit => "行会等级不足",
        Error_BuyCount_Limit => "超过每日购买上限",
        Error_BuyCount => "购买数量错误",
        Error_TabID_Not_Exist or Error_MallID_Not_Exist => "商店类型不存在",
        Error_Has_Get => "奖励已领取！",
        Error_ZhiHuan_BagNum_Not_Enough => "当前行会仓库已满,无法进行捐献！",
        Error_ZhiHuan_Goods_CanNot_ZhiHuan => "该道具不可置换！",
        Error_ZhiHuan_Goods_Must_NormalBag => "置换物品必须位于背包中！",
        Error_BagNum_Not_Enough => "包裹格子不足！",
        Error_InputPoint_Not_Enough => "充值积分点数不足",
        Error_Not_Exist => "不存在",
        Error_Level_Limit => "等级限制",
        Error_Invalid_Params => "错误的参数",
        Error_BangZuan_Not_Enough => "绑元不足",
        Error_No_Residue_Degree => "无剩余次数",
        Error_DB_Faild => "数据库操作失败",
        Error_MoneyType_Not_Select => "未选择消耗钱类型",
        Error_Type_Not_Match => "拒绝操作",
        Error_Operation_Faild => "操作失败",
        Error_ZuanShi_Not_Enough => "元宝不足",
        Error_JinBi_Not_Enough => "货币不足！",
        Error_Goods_Not_Find => "物品未找到！",
        Error_Goods_Is_Using => "物品在使用,不允许操作",
        Error_Goods_Not_Enough => "物品不足！",
        Error_Invalid_Operation => "无效操作",
        Error_Config_Fault => "配置错误",
        Error_Invalid_Index => "无效的索引值",
        Error_Invalid_DBID => "无效的dbid",
        Error_Denied_In_Current_Map or Error_Operation_Denied => "",
        _ => null,
    };
}
