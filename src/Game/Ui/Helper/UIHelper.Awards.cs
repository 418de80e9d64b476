namespace Dawnmere.Game;

/// <summary>Reward types of tasks and activities.</summary>
public enum AwardsTypes
{
    None,
    Exp,
    JinBi,
    BindJinBi,
    ZuanShi,
    BindZuanShi,
    MoJing,
    ShengWang,
    ZhanGong,
    ChengJiu,
    XingHun,
    ZhenQi,
    JunGong,
    RongYao,
    FenMo,
    ZhongShenSuiPian,
    Max,
}

// Names and icons of rewards.
public static partial class UIHelper
{
    /// <summary>Returns the icon of a reward, or its name if <paramref name="nameType"/> is 0. Null if it has none.</summary>
    public static string? GetAwardsName(AwardsTypes awardType, int nameType)
    {
        var (text, icon) = awardType switch
        {
            AwardsTypes.Exp => ("奖励经验:", "JingYanZhi"),
            AwardsTypes.JinBi => ("奖励金币:", "Gold"),
            AwardsTypes.BindJinBi => ("金币:", "Gold"),
            AwardsTypes.ZuanShi => ("奖励元宝:", "YuanBao"),
            AwardsTypes.BindZuanShi => ("钻:", "YuanBao_Suo"),
            AwardsTypes.MoJing => ("奖励熔炼值:", "RongLianZhi"),
            AwardsTypes.ShengWang => ("奖励声望:", "ShengWangZhi"),
            AwardsTypes.ZhanGong => ("奖励行会贡献:", "hb_gongxun02"),
            AwardsTypes.ChengJiu => ("奖励成就:", "ChengJiu"),
            AwardsTypes.XingHun => ("奖励星魂:", "hunjing"),
            AwardsTypes.FenMo => ("奖励粉末:", "yuansu"),
            AwardsTypes.ZhongShenSuiPian => ("众神碎片:", "ChengJiu"),
            _ => (null, null),
        };
        return nameType != 0 ? icon : text == null ? null : Global.GetLang(text);
    }
}
