/*
 * Records for each packaged map whether its package is downloaded and its reward collected. The
 * states live in one shared dictionary, built from the packaged maps on first use through
 * DownloadStates. The forget callback of the map table sets it to null, after which the next
 * access builds new states without the recorded flags.
 */
namespace Dawnmere.Game;

// Download state and rewards of maps that have their own download package.
public static partial class ConfigSettings
{
    public static Dictionary<int, MapPackageDownloadState>? MapPackageDownloadInfos;

    public static void CheckPackageDownloadInfos() => MapPackageDownloadInfos ??= PackagedMaps()
        .ToDictionary(static row => row.Code, static row => new MapPackageDownloadState { mapCode = row.Code, resName = row.ResName });

    public static Dictionary<int, MapPackageDownloadState>.Enumerator GetDownloadInfoEnumerator() => DownloadStates().GetEnumerator();

    public static void SetMapDownloadRewardInfo(List<int>? rewardList)
    {
        // Overwrites each flag, so maps absent from the list become unrewarded, and a null list
        // clears them all.
        foreach (var state in DownloadStates().Values)
            state.isRewarded = rewardList?.Contains(state.mapCode) == true;
    }

    public static void ResetMapDownloadedInfo()
    {
        foreach (var state in DownloadStates().Values)
            state.isDownloaded = false;
    }

    public static void RecordMapDownloadedInfo(string mapName)
    {
        // The |= keeps maps recorded earlier. Maps that share a scene are all marked by one call.
        foreach (var state in DownloadStates().Values)
            state.isDownloaded |= state.resName == mapName;
    }

    /// <summary>Whether the map is on this device. Maps without a package of their own always are.</summary>
    public static bool IsMapDownloaded(int mapCode) => DownloadStates().GetValueOrDefault(mapCode)?.isDownloaded ?? true;

    /// <summary>
    /// A map without a package of its own counts as rewarded, so it has nothing left to claim.
    /// </summary>
    public static bool IsMapDownloadRewarded(int mapCode) => DownloadStates().GetValueOrDefault(mapCode)?.isRewarded ?? true;

    private static Dictionary<int, MapPackageDownloadState> DownloadStates()
    {
        CheckPackageDownloadInfos();
        return MapPackageDownloadInfos!;
    }
}
