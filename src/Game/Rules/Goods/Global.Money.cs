namespace ZaVidaRideva.GameEngine.Logic;

// The leader's money of each kind.
public static partial class Global
{
    public static long GetMoneyValueByType(MoneyTypes type)
    {
        if (Data.roleData is not { } role)
            return 0;
        return type switch
        {
            MoneyTypes.TongQian or MoneyTypes.YinLiang => role.Money1,
            MoneyTypes.ShenLi => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ShenLi),
            MoneyTypes.JingYuanZhi => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.TianDiJingYuan),
            MoneyTypes.JunGongZhi => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.JunGong),
            MoneyTypes.ImpetratePoint or MoneyTypes.XunBaoJiFen => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.QiFuJiFen),
            MoneyTypes.PKValue => role.PKPoint,
            MoneyTypes.JiFenZhi => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ZhuangBeiJiFen),
            MoneyTypes.YuanBao => role.UserMoney,
            MoneyTypes.BindYuanBao => role.Gold,
            MoneyTypes.ZhanHun => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ZhanHun),
            MoneyTypes.BangGong => role.BangGong,
            MoneyTypes.ChengJiu => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ChengJiu),
            MoneyTypes.ShengWang => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ShengWang),
            MoneyTypes.ShenGeDian => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ShenGePoint),
            MoneyTypes.HunJing => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.HunJingVal),
            MoneyTypes.AiShenZhi => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.AiShenValue),
            MoneyTypes.AiXinJiFen => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.AiXinJiFen),
            MoneyTypes.EnAiZhi => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.EnAiValue),
            MoneyTypes.ZQXunBaoJiFen => GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ZQXunBaoJiFen),
            MoneyTypes.XueMaiValues or MoneyTypes.JingLianMoney or MoneyTypes.SV_RongYao or MoneyTypes.SV_RankDropPoint or
                MoneyTypes.SV_QDChouJiang or (>= MoneyTypes.SVXinMoJin and <= MoneyTypes.SVXinMoTu) => role.MoneyData?[(int)type] ?? 0,
            _ => 0,
        };
    }

    /// <summary>Whether the leader can pay an amount. Diamonds can replace bound diamonds. Kinds that are not listed here always
    /// suffice.</summary>
    public static bool IsEnoughForMoneyType(MoneyTypes type, long amount) => type switch
    {
        MoneyTypes.TongQian or MoneyTypes.YinLiang or MoneyTypes.ShenLi or MoneyTypes.YuanBao => GetMoneyValueByType(type) >= amount,
        MoneyTypes.BindYuanBao => GetMoneyValueByType(type) + GetMoneyValueByType(MoneyTypes.YuanBao) >= amount,
        _ => true,
    };

    public static bool IsEnoughByMoneyType(MoneyTypes type, long amount) => IsEnoughForMoneyType(type, amount);
}
