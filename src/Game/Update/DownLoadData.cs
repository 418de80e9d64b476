namespace Dawnmere.Game;

public enum DownLoadType
{
    Map = 0,
    Monster = 1,
    NPC = 2,
    Decoration = 3,
}

/// <summary>One file that a map lacks.</summary>
public sealed class DownLoadData
{
    /// <summary>The map.</summary>
    public int Key;

    /// <summary>What to fetch: a map code or the id of a monster, by its type.</summary>
    public int Value;

    public string FilePath = "";
    public DownLoadType type;

    /// <summary>Its share of the loading bar.</summary>
    public long Size;
}
