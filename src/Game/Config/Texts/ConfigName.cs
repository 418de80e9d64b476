namespace Dawnmere.Game;

/// <summary>Names that nobody had to think of: a family name, a sign, and one or two given parts, together no longer than five
/// letters. The table has parts of every length, so a length is drawn first.</summary>
public sealed class ConfigName : ListTable<ConfigName, NameVO>
{
    public const int NameLength = 5;

    /// <summary>The parts of each column by their length.</summary>
    private readonly Dictionary<int, List<string>> xing_Dic = [], fuhao_Dic = [], nan_Dic = [], nv_Dic = [], nan2_Dic = [], nv2_Dic = [];

    public List<NameVO>? ListnameVOCfg => Rows;

    public override void InitConfig()
    {
        base.InitConfig();
        XmlClearType = ClearType.ClearOnLondConfig;
    }

    /// <param name="sex">0 for a man.</param>
    public string GetRandomName(int sex)
    {
        Init();
        var name = "";
        var used = GetRandomXing(ref name);
        used += GetRandomFuHao(ref name, used);
        used += GetRandomName(ref name, used, sex, sex == 0 ? nan_Dic : nv_Dic);
        GetRandomName(ref name, used, sex, sex == 0 ? nan2_Dic : nv2_Dic);
        return name;
    }

    /// <summary>Begins with a family name. Each of these steps answers how many letters it counts as taken.</summary>
    public int GetRandomXing(ref string name) => Add(ref name, xing_Dic, Math.Max(1, xing_Dic.Count));

    public int GetRandomFuHao(ref string name, int used) => Add(ref name, fuhao_Dic, Math.Min(fuhao_Dic.Count, NameLength - used));

    public int GetRandomName(ref string name, int used, int sex, Dictionary<int, List<string>> pool) => Add(ref name, pool, Math.Min(pool.Count, NameLength - used));

    public void Init()
    {
        if (xing_Dic.Count > 0)
            return;
        foreach (var row in Rows ?? [])
            foreach (var (pool, part) in new[] { (nan_Dic, row.nan), (nv_Dic, row.nv), (xing_Dic, row.xing), (fuhao_Dic, row.fuhao), (nan2_Dic, row.nan2), (nv2_Dic, row.nv2) })
            {
                if (part.Length == 0)
                    continue;
                if (!pool.TryGetValue(part.Length, out var parts)) pool[part.Length] = parts = [];
                parts.Add(part);
            }
    }

    /// <summary>Adds a part in the player's language. A length that the table has no part of counts all the same.</summary>
    private static int Add(ref string name, Dictionary<int, List<string>> pool, int room)
    {
        if (room <= 0)
            return room;
        var length = Random.Shared.Next(1, room + 1);
        if (pool.TryGetValue(length, out var parts)) name += Global.GetLang(parts[Random.Shared.Next(parts.Count)]);
        return length;
    }
}
