namespace ZaVidaRideva.GameEngine.Logic;

// NPCs and monsters of a map, and where they are.
public static partial class Global
{
    /// <summary>Monsters of the wolf fort. Read once.</summary>
    public static int[]? LangHunYaoSaiMonsters;

    /// <summary>Returns the position of an NPC on a map, or (-1, -1) if it is not there.</summary>
    public static Point GetNPCPointByID(int mapCode, int npcID) =>
        GetPosition(GetMapEntries(mapCode, "npcs.xml", "NPCs").Find(npc => GetCode(npc) == npcID));

    /// <summary>Returns the centre of the nearest spawn point of a monster, or (-1, -1) if there is none.</summary>
    public static Point GetMonsterPointByID(int mapCode, int monsterID, Point near) => GetMapEntries(mapCode, "Monsters.xml", "Monsters")
        .Where(monster => GetCode(monster) == monsterID).Select(GetPosition).OrderBy(place => GetTwoPointDistance(place, near))
        .DefaultIfEmpty(new Point(-1, -1)).First();

    /// <summary>Returns all spawn points of monsters on a map, with the kind of monster.</summary>
    public static List<(int Kind, Point Place)> GetMonsterSpawns(int mapCode) =>
        GetMapEntries(mapCode, "Monsters.xml", "Monsters").ConvertAll(static monster => (GetCode(monster), GetPosition(monster)));

    private static List<XElement> GetMapEntries(int mapCode, string file, string group) =>
        GetXElementList(GetGameMapSettingsXml(mapCode, file)?.ElementEx(group), "*");

    private static int GetCode(XElement element) => element.GetAttributeInt("Code", -1);

    private static Point GetPosition(XElement? element) =>
        element == null ? new Point(-1, -1) : new Point(element.GetAttributeInt("X", -1), element.GetAttributeInt("Y", -1));
}
