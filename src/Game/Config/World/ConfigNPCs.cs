/*
 * Answers questions about NPCs from one of two tables, regular or review, which the Npcs property
 * picks. Getters by ID go through GetNPCVOByID and replace a missing row with a fallback, while
 * the searches by name, window and target map scan or group the rows. The search by position reads
 * the map's own settings file instead of these tables.
 */
namespace Dawnmere.Game;

/// <summary>NPCs by ID, with lookups for the scene, routes and quests.</summary>
public static class ConfigNPCs
{
    private const int SearchRange = 99; // centimetres
    private const int FacingPlayer = 4;

    private static readonly Table<NPCInfoVO> RegularNpcs = new(), ReviewNpcs = new("npcsIosVerify");

    public static Dictionary<int, NPCInfoVO> NPCVODict => Npcs.ByKey;

    /// <summary>
    /// Evaluated at each access, so a change of either flag switches later loads and lookups to the
    /// other table. The review table needs both conditions.
    /// </summary>
    private static Table<NPCInfoVO> Npcs => Global.VersionCode > 0 && Context.IsAPPVerify ? ReviewNpcs : RegularNpcs;

    public static void PreCacheNPCVOs() => Npcs.Load();

    /// <summary>
    /// Fills the table chosen at this moment; xmlName and resName have no effect.
    /// </summary>
    public static void ParseXMLToVO(string textContent, string xmlName, string resName) => Npcs.Fill(textContent);

    public static void LoadNPCNamesDict() => Npcs.Load();

    public static NPCInfoVO? GetNPCVOByID(int id) => NPCVODict.GetValueOrDefault(id);

    public static string GetNPCNameByID(int id) => GetNPCVOByID(id)?.SName ?? "";

    /// <summary>
    /// An unknown NPC gives its ID as text, for example "120", not an empty string.
    /// </summary>
    public static string GetNPCPicCodeByID(int id) => GetNPCVOByID(id)?.PicCode ?? id.ToString();

    public static string GetNPC3DResNameByID(int id) => GetNPCVOByID(id)?.ResName ?? "";

    public static int GetNPCDirectionByID(int id) => FacingPlayer;

    /// <summary>
    /// A negative scale counts as not set and gives 1, as does an unknown NPC; 0 is returned as it
    /// is.
    /// </summary>
    public static double GetNPC3DResScaleByID(int id) => GetNPCVOByID(id) is { Scale: >= 0 } row ? row.Scale : 1;

    public static float GetNPCSoundIntervalByID(int id) => GetNPCVOByID(id)?.Interval ?? 0;

    public static string GetNPCTalkSoundByID(int id) => GetNPCVOByID(id)?.TakeSound ?? "";

    public static int FindNPCIDByName(string name) => Npcs.Rows.FindLast(row => row.SName == name)?.ID ?? -1;

    /// <summary>Returns the NPC that opens a window, preferably one on the player's map.</summary>
    public static NPCInfoVO? GetNPCInfoVOByUIID(int id)
    {
        var map = Global.Data.roleData?.MapCode;
        // Only the first entry of FunIDList counts, so an NPC listing the window second is not
        // found. NPCs without functions form group 0, which the id > 0 check keeps out of reach.
        return id > 0 && Npcs.GroupBy(static row => row.FunIDList?.FirstOrDefault() ?? 0).TryGetValue(id, out var npcs)
            ? npcs.Find(row => row.MapCode == map) ?? npcs[0]
            : null;
    }

    /// <summary>Returns the NPC that transports players to a map.</summary>
    public static NPCInfoVO? GetNpcInfoByGotoMap(int mapCode) => mapCode > 0 ? Npcs.Rows.FindLast(row => row.GoToMap == mapCode) : null;

    /// <summary>Returns the ID of the NPC near a position, or 0.</summary>
    public static int GetNpcIDByMapCodeXY(int mapCode, int x, int y)
    {
        // The range is a square with its border included: for x = 500, entries with X from 401 to
        // 599 match. The first match in file order wins, even if a later one is nearer.
        foreach (var npc in XmlManager.GetGameMapSettingsXml(mapCode, "npcs.xml")?.ElementsList("NPC") ?? [])
            if (Math.Abs(x - npc.GetAttributeInt("X", -1)) <= SearchRange && Math.Abs(y - npc.GetAttributeInt("Y", -1)) <= SearchRange)
                return npc.GetAttributeInt("Code", -1);
        return 0;
    }
}
