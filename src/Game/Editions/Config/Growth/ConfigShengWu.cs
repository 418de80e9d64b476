namespace Dawnmere.Game;

/// <summary>A goddess companion.</summary>
[Table("NvShenTap", "NvShenTap", ConsecutiveColumn = "ID")]
public sealed class ShengWuTitleVO : XmlRow
{
    [Column] public int ID; // consecutive numbers from 0 on
    [Column("Name")] public string name = "";
    [Column, ForeignKey("Magics")] public string Skill = "";
    [Column("Attack_01"), ForeignKey("Magics")] public string Skill2 = "";
    [Column("Attack_02"), ForeignKey("Magics")] public string Skill3 = "";
    [Column, ForeignKey("Goods", IsFirstOfEntry = true)] public string NeedGoods = "";
    [Column] public string Mod = "";
    [Column] public string TeXiao = "";
    [Column] public string PeiTu = "";
    [Column] public string PeiTu2 = "";
    [Column("LeiJiTime")] public int LimitLeiJiTime;
    [Column] public string Goods_Icon = "";
    [Column, ForeignKey("Goods")] public int GoodsID;
    [Column] public float Scale;
    [Column] public int Attack_02_Unlock;
    [Column] public string HotExtended = "";

    /// <summary>Levels of the goddess.</summary>
    public List<ShengWuVO> list_shengWuVO => ConfigShengWu.GetShengWuInfoByType(ID);
}

/// <summary>A level of a goddess.</summary>
[Table("NvShenUp", "NvShenUp")]
public sealed class ShengWuVO : XmlRow
{
    private const double Unset = -1;

    // Attribute numbers by their names in texts. For a range, the next number is its upper end.
    private static readonly Dictionary<string, int> AttributeIndexes = new()
    {
        ["Attack"] = ExtPropIndexes.MinAttack,
        ["Mattack"] = ExtPropIndexes.MinMAttack,
        ["Defense"] = ExtPropIndexes.MinDefense,
        ["Mdefense"] = ExtPropIndexes.MinMDefense,
        ["MaxLifeV"] = ExtPropIndexes.MaxLifeV,
        ["HitV"] = ExtPropIndexes.HitV,
        ["Dodge"] = ExtPropIndexes.Dodge,
    };

    [Column] public int ID;
    [Column, ForeignKey("NvShenTap")] public int NvShenID;
    [Column] public int Level;
    [Column] public int NeedStar;
    [Column("ShuXing")] public string Shuxing = ""; // "Attack,100-200|Dodge,5"
    [Column] public int NeedLove;
    [Column, ForeignKey("Goods", IsFirstOfEntry = true)] public string NeedGoods = "";
    [Column] public string HotExtended = "";

    /// <summary>Values by attribute number; -1 if the level does not change the attribute.</summary>
    public double[] AttribVals = [];

    protected internal override void Complete()
    {
        AttribVals = new double[ExtPropIndexes.Max];
        Array.Fill(AttribVals, Unset);
        foreach (var entry in Shuxing.Split('|', StringSplitOptions.RemoveEmptyEntries))
        {
            if (entry.Split(',') is not [var name, var value, ..] || !AttributeIndexes.TryGetValue(name, out var index))
            {
                OBDebug.LogError($"NvShenUp {ID}: \"{entry}\" must be a known attribute and its value");
                continue;
            }
            var isRange = ExtPropIndexes.IsRangeType(index);
            var ends = isRange ? value.Split('-') : [value];
            AttribVals[index] = CellParser.ParseDouble(ends[0]);
            if (isRange) AttribVals[index + 1] = CellParser.ParseDouble(ends[^1]);
        }
    }
}

/// <summary>Goddesses and their levels.</summary>
public static class ConfigShengWu
{
    private static readonly Table<ShengWuTitleVO> Goddesses = new();
    private static readonly Table<ShengWuVO> Levels = new();

    public static Dictionary<int, ShengWuTitleVO> GetNvShenTapVODict() => Goddesses.ByKey;

    public static ShengWuTitleVO? GetNvShenInfoByType(int id) => Goddesses.Find(id);

    public static ShengWuTitleVO? GetTopNvShenInfo() => Goddesses.Find(Goddesses.ByKey.Count - 1);

    /// <summary>Returns the goddess with this skill, or -1.</summary>
    public static int GetNvShenIDBySkillID(int skillID) => Goddesses.Rows.Find(row => row.Skill == skillID.ToString())?.ID ?? -1;

    public static List<ShengWuVO> GetShengWuInfoByType(int id) => Levels.Rows.FindAll(row => row.NvShenID == id);

    public static ShengWuVO? GetNvShenUpVo(int id, int level) => Levels.Rows.FindLast(row => row.NvShenID == id && row.Level == level);
}
