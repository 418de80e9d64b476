namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>An older list of attributes that scripts can use.</summary>
public static class ExtPropIndexesExt
{
    public static readonly string[] ExtPropIndexNames = [.. Rows.Select(static row => row.Key)];

    public static readonly string[] ExtPropIndexChineseNames = [.. Rows.Select(static row => Global.GetLang(row.Name))];

    public static readonly int[] ExtPropIndexPercents = [.. Rows.Select(static row => row.Percent)];

    private static (string Key, string Name, int Percent)[] Rows =>
    [
        ("weight", "重量", 0),
        ("strong", "耐久", 0),
        ("defense", "物理防御", 0),
        ("maxdefense", "最大物防", 0),
        ("mdefense", "魔法防御", 0),
        ("maxmdefense", "最大魔防", 0),
        ("attack", "物理攻击", 0),
        ("maxattack", "最大物攻", 0),
        ("mattack", "魔法攻击", 0),
        ("maxmattack", "最大魔攻", 0),
        ("dsattack", "道术攻击", 0),
        ("maxdsattack", "最大道攻", 0),
        ("maxlifev", "生命上限", 0),
        ("maxlifepercent", "生命上限", 1),
        ("maxmagicv", "魔法上限", 0),
        ("lucky", "幸    运", 0),
        ("curse", "诅    咒", 0),
        ("hitv", "准    确", 0),
        ("dodge", "闪    避", 0),
        ("magicdodgepercent", "魔法闪避", 1),
        ("poisoningreoverpercent", "中毒恢复", 1),
        ("poisoningdodge", "中毒闪避", 1),
        ("liferecoverpercent", "生命恢复", 1),
        ("magicrecoverpercent", "魔法恢复", 1),
        ("subattackinjurepercent", "物伤吸收", 1),
        ("submattackinjurepercent", "魔伤吸收", 1),
        ("maxmagicpercent", "魔法上限", 1),
        ("ignoredefensepercent", "无视物防", 1),
        ("ignoremdefensepercent", "无视魔防", 1),
    ];
}
