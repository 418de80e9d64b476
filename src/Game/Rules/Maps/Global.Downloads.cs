namespace ZaVidaRideva.GameEngine.Logic;

// Files that were downloaded for a map.
public static partial class Global
{
    /// <summary>Files that the list of downloaded files does not contain yet.</summary>
    public static readonly List<FileData> DownLoadInfos = [];
}
