namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Files that the list of downloaded files does not contain yet.</summary>
    public static readonly List<FileData> DownLoadInfos = [];

    public static void SaveDownloadInfo(string info, long size)
    {
        if (BackStageDownloadManager.instance.OrNull() is not { } downloads)
            return;
        if (!downloads.ExistsFileName(info))
        {
            DownLoadInfos.Add(new FileData(info, size, -1));
            ConfigSettings.RecordMapDownloadedInfo(info[(info.LastIndexOf('/') + 1)..]);
        }
        if (DownLoadInfos.Count == 0)
            return;
        downloads.AddFile([.. DownLoadInfos]);
        DownLoadInfos.Clear();
    }
}
