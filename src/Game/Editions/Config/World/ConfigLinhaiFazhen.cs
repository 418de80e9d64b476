namespace Dawnmere.Game;

/// <summary>The gates of a formation map and where each leads.</summary>
public sealed class ConfigLinhaiFazhen
{
    public readonly List<int> chuansongMen = [];
    public readonly Dictionary<string, string> DicMapToMen = [];

    public int ID { get; set; }

    public int MapID { get; set; }

    public string TeShuMapID { get; set; } = "";

    /// <summary>Gate ids joined by |.</summary>
    public string ChuanSongMenID
    {
        get;
        set
        {
            field = value;
            chuansongMen.AddRange(value.Split('|').Select(ConvertExt.SafeConvertToInt32));
        }
    } = "";

    /// <summary>Pairs "destination,gate" joined by |; a single pair does not count.</summary>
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
