namespace Dawnmere.Game;

/// <summary>All villagers by id, with the look-ups that scene, routes and quests make.</summary>
public static class ConfigNPCs
{
    public const string GAME_CONFIG_NPCS_FILE = "Config/npcs.Xml";
    public const string GAME_CONFIG_NPCS_FILE_BIN = "Config/npcsBin.Xml";
    public const string GAME_CONFIG_NPCS_NAME = "ConfigNPCs";

    private const int NearEnough = 99; // centimetres
    private const int FacingPlayer = 4;

    public static readonly Dictionary<int, NPCInfoVO> NPCVODict = [];
    public static readonly Dictionary<int, List<NPCInfoVO>> FunUINPCDic = [];
    public static readonly Dictionary<string, int> MapCodeXYNPCVODict = [];
    public static readonly Dictionary<string, int> NPCsNamesDict = [];
    public static Dictionary<int, NPCInfoVO>? GotoMapNpcDict;

    private static bool IsReview => Global.VersionCode > 0 && Context.IsAPPVerify;

    public static void PreCacheNPCVOs()
    {
        if (IsReview)
            PreCacheNPCVOsOld();
        else if (NPCVODict.Count == 0)
            DeltaTable.Load(GAME_CONFIG_NPCS_FILE_BIN, typeof(ConfigNPCs),
                static reader => reader.ParseBinToVOofNPCInfoVO_ByTrdPairs(), PreCacheNPCVOsOld);
    }

    public static void PreCacheNPCVOsOld()
    {
        if (NPCVODict.Count == 0)
            XmlTable.Load(IsReview ? "Config/npcsIosVerify.Xml" : GAME_CONFIG_NPCS_FILE, Consts.GAME_RES_NAME_VO, ParseXMLToVO);
    }

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<NPCInfoVO>(textContent, "NPC", xmlName, resName, static row => NPCVODict[row.ID] = row);

    public static void LoadNPCNamesDict()
    {
        if (NPCsNamesDict.Count > 0)
            return;
        foreach (var row in NPCVODict.Values)
            NPCsNamesDict[row.SName] = row.ID;
    }

    public static NPCInfoVO? GetNPCVOByID(int id) => NPCVODict.GetValueOrDefault(id);

    public static string GetNPCNameByID(int id) => GetNPCVOByID(id)?.SName ?? "";

    public static string GetNPCPicCodeByID(int id) => GetNPCVOByID(id)?.PicCode ?? id.ToString();

    public static string GetNPC3DResNameByID(int id) => GetNPCVOByID(id)?.ResName ?? "";

    public static int GetNPCDirectionByID(int id) => FacingPlayer;

    public static double GetNPC3DResScaleByID(int id) => GetNPCVOByID(id) is { Scale: >= 0 } row ? row.Scale : 1;

    public static float GetNPCSoundIntervalByID(int id) => GetNPCVOByID(id)?.Interval ?? 0;

    public static string GetNPCTalkSoundByID(int id) => GetNPCVOByID(id)?.TakeSound ?? "";

    public static int FindNPCIDByName(string name) => NPCsNamesDict.GetValueOrDefault(name, -1);

    /// <summary>Who opens a panel: somebody on the leader's map before others.</summary>
    public static NPCInfoVO? GetNPCInfoVOByUIID(int id)
    {
        if (FunUINPCDic.Count == 0)
            foreach (var group in NPCVODict.Values.Where(static row => row.FunIDList is [> 0, ..]).GroupBy(static row => row.FunIDList![0]))
                FunUINPCDic[group.Key] = [.. group];
        var map = Global.Data.roleData?.MapCode;
        return FunUINPCDic.TryGetValue(id, out var npcs) ? npcs.Find(row => row.MapCode == map) ?? npcs[0] : null;
    }

    /// <summary>Who leads to a map.</summary>
    public static NPCInfoVO? GetNpcInfoByGotoMap(int mapCode)
    {
        if (GotoMapNpcDict == null)
        {
            GotoMapNpcDict = [];
            foreach (var row in NPCVODict.Values)
                if (row.GoToMap >= 1)
                    GotoMapNpcDict[row.GoToMap] = row;
        }
        return GotoMapNpcDict.GetValueOrDefault(mapCode);
    }

    /// <summary>Who stands near a place of the current map, or 0.</summary>
    public static int GetNpcIDByMapCodeXY(int mapCode, int x, int y)
    {
        var key = mapCode + "," + x + "," + y;
        if (MapCodeXYNPCVODict.TryGetValue(key, out var known))
            return known;
        foreach (var npc in XmlManager.GetGameMapSettingsXml(mapCode, "npcs.xml")?.ElementsList("NPC") ?? [])
            if (Math.Abs(x - npc.GetAttributeInt("X", -1)) <= NearEnough && Math.Abs(y - npc.GetAttributeInt("Y", -1)) <= NearEnough)
                return MapCodeXYNPCVODict[key] = npc.GetAttributeInt("Code", -1);
        return 0;
    }
}
