/*
 * Holds lists of translated names in which the position identifies the entry.
 */
namespace Dawnmere.Game;

/// <summary>Names of character values and ranks.</summary>
public static class RoleChinesNames
{
    /// <summary>Medal names, from none to the highest.</summary>
    public static readonly string[] ChineseDunPaiNames = Translated(
        "无勋章", "槐木勋章", "梨木勋章", "青铜勋章", "镔铁勋章",
        "百钢勋章", "银角勋章", "黄铜勋章", "黄金勋章", "翡翠勋章");

    public static readonly string[] ChineseNames = Translated(
        "成就点", "器魂值", "猎杀值", "悟性值", "珍珠", "熔炼值", "积分", "经脉等级",
        "武学等级", "钻皇等级", "系统激活项", "军功值", "开服在线DayID", "达到60级记忆", "战魂值", "荣耀值",
        "战魂等级", "荣耀等级", "声望值", "军衔等级", "万魔塔通关层数", "宝石碎片", "最新勋章", "元素粉末",
        "召唤积分", "灵晶", "时装羽翼", "再造点数", "爵位", "任务星数", "称号");

    /// <summary>
    /// Runs once per list while the class is initialized, so GetLang must work by then, and a later
    /// change of language does not reach these names.
    /// </summary>
    private static string[] Translated(params string[] names) => Array.ConvertAll(names, Global.GetLang);
}
