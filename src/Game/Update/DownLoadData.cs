namespace Dawnmere.Game;

public enum DownLoadType
{
    Map = 0,
    Monster = 1,
    NPC = 2,
    Decoration = 3,
}

/// <summary>A file that has to be downloaded for a map.</summary>
public sealed class DownLoadData
{
    /// <summary>The map code.</summary>
    public int Key;

    /// <summary>A map code or an id, depending on the type.</summary>
    public int Value;

    public string FilePath = "";
    public DownLoadType type;

    /// <summary>In bytes; the file's share of the loading bar.</summary>
    public long Size;
}
