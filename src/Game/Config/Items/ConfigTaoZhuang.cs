using System.Text;

namespace Dawnmere.Game;

/// <summary>Equipment sets and their tooltips.</summary>
public static class ConfigTaoZhuang
{
    private const int Title = 5018008;
    private const string Brown = "A8896B", Gold = "FFE19F", Grey = "B5B3B0", Green = "5AAC46", Red = "BB1F20";

    private static readonly Table<EquipTaoZhuangVO> Sets = new();

    public static Dictionary<int, EquipTaoZhuangVO> TaoZhuangVODic => Sets.ByKey;

    public static EquipTaoZhuangVO? GetTaoZHuangVO(int ID) => Sets.Find(ID);

    /// <summary>Returns the first set of an upgrade chain that contains an item of this category.</summary>
    public static EquipTaoZhuangVO? GetFirstTaoZHuangByCategory(int category) =>
        Sets.Rows.Find(row => row.UpTao < 0 && row.PartInfoDic.ContainsKey(category));

    public static List<int> GetTaoZhuangID() => [.. Sets.ByKey.Keys];

    public static List<EquipTaoZhuangVO> GetTaoZhuangVoListByType(int type) => Sets.Rows.FindAll(row => row.Type == type);

    /// <summary>Describes the set's bonuses. Bonuses that need more than <paramref name="count"/> pieces are grey.</summary>
    public static string GetDesc(int id, int count)
    {
        var text = new StringBuilder();
        foreach (var (pieces, attributes) in Sets.Find(id)?.TaoZhuangProps ?? [])
        {
            var isActive = count >= pieces;
            if (text.Length > 0)
                text.AppendLine();
            text.AppendLine(LangVO.GetContent(Title, Brown, pieces, isActive ? Green : Red, isActive ? pieces : count, pieces));
            foreach (var attribute in attributes)
                text.AppendLine(ExtPropIndexes.GetPropText(new ExtPropIndexes.PropValue((int)attribute[0], attribute[1], attribute[1]), 1,
                    true,
                    Colors.Bracket(isActive ? Brown : Grey), Colors.Bracket(isActive ? Gold : Grey)));
        }
        return text.ToString();
    }
}
