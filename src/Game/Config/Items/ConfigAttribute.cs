namespace Dawnmere.Game;

/// <summary>Names of the character attributes, which are percentages and which are shown, and short texts about characters.</summary>
public static class ConfigAttribute
{
    private static readonly Table<AttributeVO> Attributes = new(forget: ExtPropIndexes.ClearCachedNames);
    private static readonly Table<RoleTipsVO> Tips = new();

    public static Dictionary<int, AttributeVO> AttributeDic => Attributes.ByKey;

    public static Dictionary<int, RoleTipsVO> RoleTipsDic => Tips.ByKey;

    /// <summary>Loads the attributes. When the table is dropped, <see cref="ExtPropIndexes"/> drops the names that it has cached.</summary>
    internal static void Load() => Attributes.Load();

    /// <summary>Returns the names in the player's language, indexed by attribute number.</summary>
    public static string[] GetAttributeName() => ByIndex("", static row => Global.GetLang(row.ExtPropIndexChineseNames));

    /// <summary>Returns 1 for each attribute that is a percentage, else 0, indexed by attribute number.</summary>
    public static int[] GetAttributePercent() => ByIndex(0, static row => row.ExtPropIndexPercents == 1 ? 1 : 0);

    public static List<AttributeVO> GetAttributeDisplayItem() =>
        [.. Attributes.ByKey.Values.Where(static row => row.ExtPropIndexCanSee >= 1)];

    /// <summary>Returns null for an unknown ID.</summary>
    public static string? GetRoleTipsStrByID(int id) => Tips.Find(id) is { } row ? Global.GetLang(row.Namedes) : null;

    private static T[] ByIndex<T>(T nothing, Func<AttributeVO, T> value)
    {
        var values = new T[ExtPropIndexes.Max];
        Array.Fill(values, nothing);
        foreach (var row in Attributes.ByKey.Values)
            if ((uint)row.ExtPropIndex < values.Length)
                values[row.ExtPropIndex] = value(row);
        return values;
    }
}
