namespace ZaVidaRideva.GameEngine.Logic;

// Which villagers and monsters belong to a map, and where they stand.
public static partial class Global
{
    /// <summary>Monsters of the wolf fort; read once.</summary>
    public static int[]? LangHunYaoSaiMonsters;

    /// <summary>Where a villager stands on a map, (-1, -1) when it does not.</summary>
    public static Point GetNPCPointByID(int mapCode, int npcID) => PlaceOf(Standing(mapCode, "npcs.xml", "NPCs").Find(npc => CodeOf(npc) == npcID));

    /// <summary>The middle of the nearest place where monsters of a kind live, (-1, -1) when there is none.</summary>
    public static Point GetMonsterPointByID(int mapCode, int monsterID, Point near) => Standing(mapCode, "Monsters.xml", "Monsters")
        .Where(monster => CodeOf(monster) == monsterID).Select(PlaceOf).OrderBy(place => GetTwoPointDistance(place, near)).DefaultIfEmpty(new Point(-1, -1)).First();

    /// <summary>Every place where monsters live on a map, with their kind.</summary>
    public static List<(int Kind, Point Place)> GetMonsterPlaces(int mapCode) =>
        Standing(mapCode, "Monsters.xml", "Monsters").ConvertAll(static monster => (CodeOf(monster), PlaceOf(monster)));

    public static int GetMonsterAreaByID(int mapCode, int monsterID) =>
        Standing(mapCode, "Monsters.xml", "Monsters").Find(monster => CodeOf(monster) == monsterID)?.GetAttributeInt("Area", -1) ?? 0;

    private static List<XElement> Standing(int mapCode, string file, string group) =>
        GetXElementList(GetGameMapSettingsXml(mapCode, file)?.ElementEx(group), "*");

    private static int CodeOf(XElement element) => element.GetAttributeInt("Code", -1);

    private static Point PlaceOf(XElement? element) =>
        element == null ? new Point(-1, -1) : new Point(element.GetAttributeInt("X", -1), element.GetAttributeInt("Y", -1));
}
