namespace Dawnmere.Game;

/// <summary>Names that nobody had to think of: a family name, a sign, and one or two given parts, together no longer than five
/// letters. The table has parts of every length, so a length is drawn first.</summary>
public sealed class ConfigName : ListTable<ConfigName, NameVO>
{
    private const int NameLength = 5;

    /// <summary>The parts of each column by their length.</summary>
    private sealed class Pool(IEnumerable<string> parts)
    {
        private readonly ILookup<int, string> _parts = parts.Where(static part => part.Length > 0).ToLookup(static part => part.Length);

        public int Lengths => _parts.Count;

        /// <summary>A part of that length in the player's language; "" when there is none.</summary>
        public string Draw(int length) => _parts[length].ToArray() is { Length: > 0 } fitting ? Global.GetLang(fitting[Random.Shared.Next(fitting.Length)]) : "";
    }

    private Pool? _families, _signs;
    private Pool[]? _men, _women;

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
        var used = Random.Shared.Next(1, Math.Max(1, _families!.Lengths) + 1);
        var name = _families.Draw(used);
        foreach (var pool in (sex == 0 ? _men! : _women!).Prepend(_signs!))
        {
            // What a part may take counts as taken, also when the table has none of that length.
            var room = Math.Min(pool.Lengths, NameLength - used);
            var length = room > 0 ? Random.Shared.Next(1, room + 1) : room;
            name += length > 0 ? pool.Draw(length) : "";
            used += length;
        }
        return name;
    }

    private void Init()
    {
        if (_families != null)
            return;
        var rows = Rows ?? [];
        (_families, _signs) = (new Pool(rows.Select(static row => row.xing)), new Pool(rows.Select(static row => row.fuhao)));
        _men = [new Pool(rows.Select(static row => row.nan)), new Pool(rows.Select(static row => row.nan2))];
        _women = [new Pool(rows.Select(static row => row.nv)), new Pool(rows.Select(static row => row.nv2))];
    }
}
