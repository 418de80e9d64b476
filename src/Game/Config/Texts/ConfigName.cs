using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>Generates random character names: a family name, a symbol and up to two given names. The length of each part is drawn
/// first.</summary>
public sealed class ConfigName : ListTable<ConfigName, NameVO>
{
    public const int NameLength = 5;

    private Dictionary<int, List<string>> xing_Dic => ByLength(static row => row.xing);

    private Dictionary<int, List<string>> fuhao_Dic => ByLength(static row => row.fuhao);

    private Dictionary<int, List<string>> nan_Dic => ByLength(static row => row.nan);

    private Dictionary<int, List<string>> nv_Dic => ByLength(static row => row.nv);

    private Dictionary<int, List<string>> nan2_Dic => ByLength(static row => row.nan2);

    private Dictionary<int, List<string>> nv2_Dic => ByLength(static row => row.nv2);

    public List<NameVO>? ListnameVOCfg => Rows;

    public override void InitConfig()
    {
        base.InitConfig();
        XmlClearType = ClearType.ClearOnLondConfig;
    }

    /// <param name="sex">0 for male.</param>
    public string GetRandomName(int sex)
    {
        var name = "";
        var used = GetRandomXing(ref name);
        used += GetRandomFuHao(ref name, used);
        used += GetRandomName(ref name, used, sex, sex == 0 ? nan_Dic : nv_Dic);
        GetRandomName(ref name, used, sex, sex == 0 ? nan2_Dic : nv2_Dic);
        return name;
    }

    /// <summary>Appends a family name. Returns the drawn length.</summary>
    public int GetRandomXing(ref string name) => AddRandomPart(ref name, xing_Dic, Math.Max(1, xing_Dic.Count));

    public int GetRandomFuHao(ref string name, int used) =>
        AddRandomPart(ref name, fuhao_Dic, Math.Min(fuhao_Dic.Count, NameLength - used));

    public int GetRandomName(ref string name, int used, int sex, Dictionary<int, List<string>> pool) =>
        AddRandomPart(ref name, pool, Math.Min(pool.Count, NameLength - used));

    public void Init() => Table.Load();

    private Dictionary<int, List<string>> ByLength(Func<NameVO, string> column, [CallerMemberName] string name = "") =>
        Table.GetDerived(rows =>
        rows.Select(column).Where(static part => part.Length > 0).GroupBy(static part => part.Length)
            .ToDictionary(static same => same.Key, static same => same.ToList()), name);

    /// <summary>Appends a random part in the player's language. Returns the drawn length, even if the table has no part of that
    /// length.</summary>
    private static int AddRandomPart(ref string name, Dictionary<int, List<string>> pool, int room)
    {
        if (room <= 0)
            return room;
        var length = Random.Shared.Next(1, room + 1);
        if (pool.TryGetValue(length, out var parts)) name += Global.GetLang(parts[Random.Shared.Next(parts.Count)]);
        return length;
    }
}
