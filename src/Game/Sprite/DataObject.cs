using UI;

namespace Dawnmere.Game;

/// <summary>How fast the walk of each monster plays, so that its feet keep to the ground.</summary>
public sealed class DataObject
{
    private const string FileName = "MonsterSpeed.xml";

    private readonly Dictionary<int, float> _monsterSpeedDict = [];

    private static DataObject? _instance;

    /// <summary>Reads its file when it is first asked for.</summary>
    public static DataObject Instance => _instance ??= Read();

    public void SetMonsterSpeed(int id, float speed) => _monsterSpeedDict[id] = speed;

    /// <summary>1 for those that nothing is said of.</summary>
    public float GetMonsterSpeed(int id) => _monsterSpeedDict.GetValueOrDefault(id, 1);

    public void Clear() => _monsterSpeedDict.Clear();

    private static DataObject Read()
    {
        var speeds = new DataObject();
        XElement? table = null;
        // One that has gone since it was found, or cannot be read, is as good as none.
        if (DownloadedFiles.Find(FileName) is { } copy) SafeInvoke.Run(() => table = XElement.Parse(File.ReadAllBytes(copy)));
        table ??= XElement.Load(PathUtils.SteamingAssetsBundlePath(FileName));
        foreach (var row in table?.Elements("Monster") ?? [])
            speeds.SetMonsterSpeed(row.GetAttributeInt("ID", -1), row.GetAttributeFloat("Speed", 1));
        return speeds;
    }
}
