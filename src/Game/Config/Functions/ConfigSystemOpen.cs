namespace Dawnmere.Game;

/// <summary>The functions of the game that open during play. Whether one is open the scripts decide.</summary>
public static class ConfigSystemOpen
{
    private static readonly Dictionary<int, List<SystemOpenVO>> ById = [];
    private static readonly Dictionary<int, List<SystemOpenVO>> ByOrder = [];

    private static readonly Table<SystemOpenVO> Functions = new(store: static row =>
    {
        var same = ById.ListOf(row.ID);
        same.Add(row);
        same.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        if (row.ID != row.Order)
            ByOrder.ListOf(row.Order).Add(row);
    }, forget: static () =>
    {
        ById.Clear();
        ByOrder.Clear();
    });

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) => Functions.Fill(textContent);

    public static Dictionary<int, List<SystemOpenVO>> GetSystemOpenVODict()
    {
        Functions.Load();
        return ById;
    }

    public static List<SystemOpenVO> GetSystemOpenVOList() => Functions.Rows;

    public static SystemOpenVO? GetSystemOpenVOByID(int id) => GetSystemOpenVOListByID(id)?.FirstOrDefault();

    public static List<SystemOpenVO>? GetSystemOpenVOListByID(int id)
    {
        if (GetSystemOpenVODict().TryGetValue(id, out var rows))
            return rows;
        OBDebug.Log("该功能没有在SystemOpens中配置，ID 为" + id);
        return null;
    }

    /// <summary>By place in the order of opening; functions whose id is their place are left out.</summary>
    public static List<SystemOpenVO>? GetSystemOpenByOrder(int order) => Functions.IsThere ? ByOrder.GetValueOrDefault(order) : null;

    public static void ResetSystemOpenVOs()
    {
        foreach (var row in Functions.Rows)
            row.IsOpened = false;
    }

    /// <summary>Kept for the scripts; nothing has to be done.</summary>
    public static void UpdateGongNengOpen(int id)
    {
    }
}
