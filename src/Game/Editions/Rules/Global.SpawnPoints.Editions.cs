/*
 * Answers questions about the monsters and NPCs of a map from its XML settings, and about a
 * monster's effects from its config row and magic rows.
 */
namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Returns the different monsters in the file of a map.</summary>
    public static List<int>? GetMonsterListByMapCod(int mapCode) => GetGameMapSettingsXml(mapCode, "Monsters.xml")?.ElementEx("Monsters")?
        .Elements().Select(static element => element.GetAttributeInt("Code", -1)).Distinct().ToList();

    /// <summary>
    /// Unlike the monster list, this one keeps duplicates. An entry without a Code gives -1, and a
    /// map without this XML gives null.
    /// </summary>
    public static List<int>? GetNPCListByMapCod(int mapCode) =>
        GetGameMapSettingsXml(mapCode, "npcs.xml")?.ElementsList("NPC").ConvertAll(static element => element.GetAttributeInt("Code", -1));

    /// <summary>Returns the effects for a monster's skills and attacks.</summary>
    public static List<int> GetMonsterDecoId(int monsterID)
    {
        var decorations = new List<int>();
        if (ConfigMonsters.GetMonsterXmlNodeByID(monsterID) is not { } monster)
            return decorations;
        // Skills come before attacks. A code that several of them share is added once for each, so
        // the result can hold duplicates.
        foreach (var skill in (monster.SkillIDs ?? []).Concat(monster.AttackIDs ?? []))
            if (ConfigMagicInfos.GetMaigcInfoVOByCode(skill) is { } magic)
                foreach (var code in new[] { magic.MagicCodeVec.First, magic.FlyDecorationVec.First, magic.TargetDecoration,
                    magic.DelayDecoration })
                    if (code > 0)
                        decorations.Add(code);
        return decorations;
    }

    /// <summary>
    /// Without an NPC entry, npcID is -1 and the point is what GetPosition makes of null.
    /// </summary>
    public static Point GetFirstNPCPointAndID(int mapCode, out int npcID)
    {
        var first = GetMapEntries(mapCode, "npcs.xml", "NPCs").FirstOrDefault();
        npcID = first == null ? -1 : GetCode(first);
        return GetPosition(first);
    }

    public static bool IsLangHunYaoSai(int monsterID)
    {
        // Read once and then kept; [0] takes the place of a missing parameter, so later calls do
        // not ask the config again.
        LangHunYaoSaiMonsters ??= ConfigSystemParam.GetSystemParamIntArrayByName("LangHunYaoSaiMonsters") ?? [0];
        return LangHunYaoSaiMonsters is [var first, ..] && first == monsterID;
    }

    /// <summary>
    /// Gives 0 if the map has no such monster, but -1 if its entry has no Area.
    /// </summary>
    public static int GetMonsterAreaByID(int mapCode, int monsterID) =>
        GetMapEntries(mapCode, "Monsters.xml", "Monsters").Find(monster => GetCode(monster) == monsterID)?.GetAttributeInt("Area", -1) ?? 0;
}
