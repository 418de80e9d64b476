namespace Dawnmere.Game;

/// <summary>Gates of a formation map and their destinations.</summary>
public sealed class ConfigLinhaiFazhen
{
    public readonly List<int> chuansongMen = [];
    public readonly Dictionary<string, string> DicMapToMen = [];

    public int ID { get; set; }

    public int MapID { get; set; }

    public string TeShuMapID { get; set; } = "";

    /// <summary>Gate IDs, separated by "|".</summary>
    public string ChuanSongMenID
    {
        get;
        set
        {
            field = value;
            chuansongMen.AddRange(value.Split('|').Select(ConvertExt.SafeConvertToInt32));
        }
    } = "";

    /// <summary>Pairs "destination,gate", separated by "|". A single pair is ignored.</summary>
    public string MapToMen
    {
        get;
        set
        {
            field = value;
            if (value.Split('|') is { Length: >= 2 } pairs)
                foreach (var pair in pairs)
                    if (pair.Split(',') is { Length: 2 } parts)
                        DicMapToMen.TryAdd(parts[0], parts[1]);
        }
    } = "";
}
