namespace Dawnmere.Game;

/// <summary>An enchantment with its bonus and its cost in gold or diamonds.</summary>
[Table("SV_FuMo", "FuMo")]
public sealed class SV_FuMoVO : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column, ForeignKey("Goods", IsFirstOfEntry = true)] public string NeedGoods = "";
    [Column] public int NeedJinBi;
    [Column] public int NeedZuanShi;
    [Column] public string JinBiMaxLifeV = "";
    [Column] public string JinBiAddAttackInjure = "";
    [Column] public string JinBiDecreaseInjureValue = "";
    [Column] public string JinBiAddAttack = "";
    [Column] public string JinBiAddDefense = "";
    [Column] public string JinBiHitV = "";
    [Column] public string JinBiDodge = "";
    [Column] public string JinBiLifeSteal = "";
    [Column] public string ZuanShiMaxLifeV = "";
    [Column] public string ZuanShiAddAttackInjure = "";
    [Column] public string ZuanShiDecreaseInjureValue = "";
    [Column] public string ZuanShiAddAttack = "";
    [Column] public string ZuanShiAddDefense = "";
    [Column] public string ZuanShiHitV = "";
    [Column] public string ZuanShiDodge = "";
    [Column] public string ZuanShiLifeSteal = "";
    [Column] public string ZuanShiDamageThorn = "";
    [Column] public int MaxLifeV;
    [Column] public int AddAttackInjure;
    [Column] public int DecreaseInjureValue;
    [Column] public int AddAttack;
    [Column] public int AddDefense;
    [Column] public int HitV;
    [Column] public int Dodge;
    [Column] public int LifeSteal;
    [Column] public int DamageThorn;
    [Column] public string HotExtended = "";
}

/// <summary>Enchantments. Scripts read their columns by name.</summary>
public static class ConfigSV_FuMo
{
    private static readonly Table<SV_FuMoVO> Enchantments = new();

    public static SV_FuMoVO? GetVONode(int id) => Enchantments.Find(id);

    /// <summary>Returns the value of a numeric column, or 0 if there is no such column.</summary>
    public static int GetVOAttributeInt(SV_FuMoVO d, string? name) => Column(d, name) is int number ? number : 0;

    /// <summary>Returns the value of a text column, or "" if there is no such column.</summary>
    public static string GetVOAttributeStr(SV_FuMoVO d, string? name) =>
        name != nameof(SV_FuMoVO.HotExtended) && Column(d, name) is string text ? text : "";

    private static object? Column(SV_FuMoVO row, string? name) =>
        RowColumns.Of(typeof(SV_FuMoVO)).All.FirstOrDefault(column => column.Name == name)?.Field.GetValue(row);
}
