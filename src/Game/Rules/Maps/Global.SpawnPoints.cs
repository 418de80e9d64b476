namespace ZaVidaRideva.GameEngine.Logic;

// Which villagers and monsters belong to a map, and where they stand.
public static partial class Global
{
    /// <summary>Monsters of the wolf fort; read once.</summary>
    public static int[]? LangHunYaoSaiMonsters;

    /// <summary>Where a villager stands on a map, (-1, -1) when it does not.</summary>
    public static Point GetNPCPointByID(int mapCode, int npcID) => GetPosition(GetMapEntries(mapCode, "npcs.xml", "NPCs").Find(npc => GetCode(npc) == npcID));

    /// <summary>The middle of the nearest place where monsters of a kind live, (-1, -1) when there is none.</summary>
    public static Point GetMonsterPointByID(int mapCode, int monsterID, Point near) => GetMapEntries(mapCode, "Monsters.xml", "Monsters")
        .Where(monster => GetCode(monster) == monsterID).Select(GetPosition).OrderBy(place => GetTwoPointDistance(place, near)).DefaultIfEmpty(new Point(-1, -1)).First();

    /// <summary>Every place where monsters live on a map, with their kind.</summary>
    public static List<(int Kind, Point Place)> GetMonsterSpawns(int mapCode) =>
        GetMapEntries(mapCode, "Monsters.xml", "Monsters").ConvertAll(static monster => (GetCode(monster), GetPosition(monster)));

    public static int GetMonsterAreaByID(int mapCode, int monsterID) =>
        GetMapEntries(mapCode, "Monsters.xml", "Monsters").Find(monster => GetCode(monster) == monsterID)?.GetAttributeInt("Area", -1) ?? 0;

    private static List<XElement> GetMapEntries(int mapCode, string file, string group) =>
        GetXElementList(GetGameMapSettingsXml(mapCode, file)?.ElementEx(group), "*");

    private static int GetCode(XElement element) => element.GetAttributeInt("Code", -1);

    private static Point GetPosition(XElement? element) =>
        element == null ? new Point(-1, -1) : new Point(element.GetAttributeInt("X", -1), element.GetAttributeInt("Y", -1));
}
