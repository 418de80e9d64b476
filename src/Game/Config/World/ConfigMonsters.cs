/*
 * Keeps monster rows in a static dictionary that LoadRecords fills from bytes, and answers lookups
 * by ID from it. Before that the dictionary is empty, so the single-value getters return their
 * fallbacks (-1, "" or 1). Names have their own index, which LoadMonsterNamesDict builds from the
 * loaded rows and FindMonsterIDByName reads, so the order is records, then names, then searches by
 * name.
 */
namespace Dawnmere.Game;

/// <summary>Monsters by ID, loaded when the player enters the game.</summary>
public static class ConfigMonsters
{
    public static readonly Dictionary<int, MonsterVO> MonsterXmlNode = [];
    public static readonly Dictionary<string, int> MonsterNamesDict = [];

    public static void LoadRecords(byte[] bytes)
    {
        // Without clearing, a reload would fail TryAdd for IDs already present and keep the old
        // rows. Within one load the first row of a duplicate ID stays and the later one is only
        // logged.
        MonsterXmlNode.Clear();
        MonsterVO.Reader.ReadAll(bytes, static row =>
        {
            if (!MonsterXmlNode.TryAdd(row.ID, row))
                OBDebug.LogError("Monster 有相同 ID| " + row.ID);
        });
    }

    public static MonsterVO? GetMonsterXmlNodeByID(int monsterID) => MonsterXmlNode.GetValueOrDefault(monsterID);

    /// <summary>
    /// An unknown monster yields null, which equals no number, so the result is false even for
    /// belong 0.
    /// </summary>
    public static bool GetMonsterBeLong(int monsterID, int belong) => GetMonsterXmlNodeByID(monsterID)?.Belong == belong;

    public static int GetMonsterMapCodeByID(int monsterID) => GetMonsterXmlNodeByID(monsterID)?.MapCode ?? -1;

    public static int GetMonsterPicCodeByID(int monsterID) => GetMonsterXmlNodeByID(monsterID)?.PicCode ?? -1;

    public static int GetMonsterBigPicCodeByID(int monsterID) => GetMonsterXmlNodeByID(monsterID)?.BigPicCode ?? -1;

    public static string GetMonster3DResNameByID(int monsterID) => GetMonsterXmlNodeByID(monsterID)?.ResName ?? "";

    public static string GetMonsterSNameByID(int monsterID) => GetMonsterXmlNodeByID(monsterID)?.SName ?? "";

    public static double GetMonster3DResScaleByID(int monsterID) => GetMonsterXmlNodeByID(monsterID)?.Scale ?? 1;

    public static void LoadMonsterNamesDict()
    {
        if (MonsterNamesDict.Count > 0)
            return;
        // The indexer overwrites, so of several monsters with one name the last one enumerated is
        // found. Rows with an empty name are logged and left out.
        foreach (var row in MonsterXmlNode.Values)
            if (row.SName.Length > 0)
                MonsterNamesDict[row.SName] = row.ID;
            else
                OBDebug.LogError(" Monster.xml 错误找策划 | Name | " + row.SName + " |  pair.Key | " + row.ID);
    }

    public static int FindMonsterIDByName(string sname) => MonsterNamesDict.GetValueOrDefault(sname, -1);

    /// <summary>
    /// A TJGuaJi of 0 turns the second filter off; another value must match exactly.
    /// </summary>
    public static List<MonsterVO> GetMapFunctionMonsters(int mapcode, int TJGuaJi) =>
        [.. MonsterXmlNode.Values.Where(row => row.MapCode == mapcode && (TJGuaJi == 0 || row.TJGuaJi == TJGuaJi))];

    /// <summary>Returns the monster's entry in the file of its map.</summary>
    public static XElement? GetMonstersVOByMap(int id, out MonsterVO? config)
    {
        // Set before the map file is read, so config can be filled while the returned element is
        // null.
        config = GetMonsterXmlNodeByID(id);
        return config == null ? null : XmlManager.GetGameMapSettingsXml(config.MapCode, "Monsters.xml")?.ElementEx("Monsters")?
            .Elements().FirstOrDefault(element => element.GetAttributeInt("Code", -1) == id);
    }
}
