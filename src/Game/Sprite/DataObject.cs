using UI;

namespace Dawnmere.Game;

/// <summary>Playback speed of each monster's walk, so that its feet do not slide over the ground.</summary>
public sealed class DataObject
{
    private const string FileName = "MonsterSpeed.xml";

    private readonly Dictionary<int, float> _monsterSpeedDict = [];

    private static DataObject? _instance;

    /// <summary>Reads its file at the first access.</summary>
    public static DataObject Instance => _instance ??= Read();

    public void SetMonsterSpeed(int id, float speed) => _monsterSpeedDict[id] = speed;

    /// <summary>Returns 1 for monsters that are not in the file.</summary>
    public float GetMonsterSpeed(int id) => _monsterSpeedDict.GetValueOrDefault(id, 1);

    public void Clear() => _monsterSpeedDict.Clear();

    private static DataObject Read()
    {
        var speeds = new DataObject();
        XElement? table = null;
        // A downloaded file that is missing or damaged is replaced by the built-in one.
        if (DownloadedFiles.Find(FileName) is { } copy) SafeInvoke.Run(() => table = XElement.Parse(File.ReadAllBytes(copy)));
        table ??= XElement.Load(PathUtils.SteamingAssetsBundlePath(FileName));
        foreach (var row in table?.ElementsList("Monster") ?? [])
            speeds.SetMonsterSpeed(row.GetAttributeInt("ID", -1), row.GetAttributeFloat("Speed", 1));
        return speeds;
    }
}
