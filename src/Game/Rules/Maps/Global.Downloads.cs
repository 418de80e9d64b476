namespace ZaVidaRideva.GameEngine.Logic;

// Files that were fetched for a map, for the list of what is there.
public static partial class Global
{
    /// <summary>What the list has not taken yet.</summary>
    public static readonly List<FileData> DownLoadInfos = [];
}
