namespace Dawnmere.Game;

/// <summary>The functions of the game that open during play. Whether one is open the scripts decide.</summary>
public static class ConfigSystemOpen
{
    public const string GAME_CONFIG_SYSTEMOPEN_FILE = "Config/SystemOpen.xml";

    public static readonly Dictionary<int, List<SystemOpenVO>> SystemOpenVODict = [];
    public static readonly List<SystemOpenVO> SystemOpenVOList = [];
    public static Dictionary<int, List<SystemOpenVO>>? SystemOpenVOOrder;

    public static void PreCacheSystemOpenXmlNodesOld() => XmlTable.Load(GAME_CONFIG_SYSTEMOPEN_FILE, Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string textContent, string xmlName, string resName)
    {
        XmlTable.Fill<SystemOpenVO>(textContent, "System", xmlName, resName, static row =>
        {
            SystemOpenVODict.ListOf(row.ID).Add(row);
            SystemOpenVOList.Add(row);
        });
        foreach (var rows in SystemOpenVODict.Values)
            rows.Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    public static void InitOrCheckSystemOpenVODict()
    {
        if (SystemOpenVODict.Count == 0)
            PreCacheSystemOpenXmlNodesOld();
    }

    public static Dictionary<int, List<SystemOpenVO>> GetSystemOpenVODict()
    {
        InitOrCheckSystemOpenVODict();
        return SystemOpenVODict;
    }

    public static List<SystemOpenVO> GetSystemOpenVOList()
    {
        InitOrCheckSystemOpenVODict();
        return SystemOpenVOList;
    }

    public static SystemOpenVO? GetSystemOpenVOByID(int id) => GetSystemOpenVOListByID(id)?.FirstOrDefault();

    public static List<SystemOpenVO>? GetSystemOpenVOListByID(int id)
    {
        if (GetSystemOpenVODict().TryGetValue(id, out var rows))
            return rows;
        OBDebug.Log("该功能没有在SystemOpens中配置，ID 为" + id);
        return null;
    }

    /// <summary>By place in the order of opening; functions whose id is their place are left out.</summary>
    public static List<SystemOpenVO>? GetSystemOpenByOrder(int order)
    {
        SystemOpenVOOrder ??= GetSystemOpenVOList().Where(static row => row.ID != row.Order)
            .GroupBy(static row => row.Order).ToDictionary(static group => group.Key, static group => group.ToList());
        return SystemOpenVOOrder.GetValueOrDefault(order);
    }

    public static void ResetSystemOpenVOs()
    {
        foreach (var row in SystemOpenVOList)
            row.IsOpened = false;
    }

    /// <summary>Kept for the scripts; nothing has to be done.</summary>
    public static void UpdateGongNengOpen(int id)
    {
    }
}
