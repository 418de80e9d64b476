namespace ZaVidaRideva.GameEngine.Logic;

// Which villagers and monsters belong to a map, and where they stand.
public static partial class Global
{
    /// <summary>Monsters of the wolf fort; read once.</summary>
    public static int[]? LangHunYaoSaiMonsters;

    /// <summary>The monsters that a map's file names, each once.</summary>
    public static List<int>? GetMonsterListByMapCod(int mapCode) => GetGameMapSettingsXml(mapCode, "Monsters.xml")?.ElementEx("Monsters")?
        .Elements().Select(static element => element.GetAttributeInt("Code", -1)).Distinct().ToList();

    public static List<int>? GetNPCListByMapCod(int mapCode) =>
        GetGameMapSettingsXml(mapCode, "npcs.xml")?.ElementsList("NPC").ConvertAll(static element => element.GetAttributeInt("Code", -1));

    /// <summary>The effects that a monster's skills and attacks need.</summary>
    public static List<int> GetMonsterDecoId(int monsterID)
    {
        var decorations = new List<int>();
        if (ConfigMonsters.GetMonsterXmlNodeByID(monsterID) is not { } monster)
            return decorations;
        foreach (var skill in (monster.SkillIDs ?? []).Concat(monster.AttackIDs ?? []))
            if (ConfigMagicInfos.GetMaigcInfoVOByCode(skill) is { } magic)
                foreach (var code in new[] { magic.MagicCodeVec.First, magic.FlyDecorationVec.First, magic.TargetDecoration, magic.DelayDecoration })
                    if (code > 0)
                        decorations.Add(code);
        return decorations;
    }

    /// <summary>Where a villager stands on a map, (-1, -1) when it does not.</summary>
    public static Point GetNPCPointByID(int mapCode, int npcID) => PlaceOf(Standing(mapCode, "npcs.xml", "NPCs").Find(npc => CodeOf(npc) == npcID));

    /// <summary>The middle of the nearest place where monsters of a kind live, (-1, -1) when there is none.</summary>
    public static Point GetMonsterPointByID(int mapCode, int monsterID, Point near) => Standing(mapCode, "Monsters.xml", "Monsters")
        .Where(monster => CodeOf(monster) == monsterID).Select(PlaceOf).OrderBy(place => GetTwoPointDistance(place, near)).DefaultIfEmpty(new Point(-1, -1)).First();

    /// <summary>Every place where monsters live on a map, with their kind.</summary>
    public static List<(int Kind, Point Place)> GetMonsterPlaces(int mapCode) =>
        Standing(mapCode, "Monsters.xml", "Monsters").ConvertAll(static monster => (CodeOf(monster), PlaceOf(monster)));

    public static Point GetFirstNPCPointAndID(int mapCode, out int npcID)
    {
        var first = Standing(mapCode, "npcs.xml", "NPCs").FirstOrDefault();
        npcID = first == null ? -1 : CodeOf(first);
        return PlaceOf(first);
    }

    public static int GetMonsterAreaByID(int mapCode, int monsterID) =>
        Standing(mapCode, "Monsters.xml", "Monsters").Find(monster => CodeOf(monster) == monsterID)?.GetAttributeInt("Area", -1) ?? 0;

    public static bool IsLangHunYaoSai(int monsterID)
    {
        LangHunYaoSaiMonsters ??= ConfigSystemParam.GetSystemParamIntArrayByName("LangHunYaoSaiMonsters") ?? [0];
        return LangHunYaoSaiMonsters is [var first, ..] && first == monsterID;
    }

    private static List<XElement> Standing(int mapCode, string file, string group) =>
        GetXElementList(GetGameMapSettingsXml(mapCode, file)?.ElementEx(group), "*");

    private static int CodeOf(XElement element) => element.GetAttributeInt("Code", -1);

    private static Point PlaceOf(XElement? element) =>
        element == null ? new Point(-1, -1) : new Point(element.GetAttributeInt("X", -1), element.GetAttributeInt("Y", -1));
}
