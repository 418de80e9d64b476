namespace Dawnmere.Game;

/// <summary>Game functions that unlock during play. Scripts decide whether a function is open.</summary>
public static class ConfigSystemOpen
{
    private static readonly Table<SystemOpenVO> Functions = new();

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) => Functions.Fill(textContent);

    /// <summary>Returns the rows of each function, in unlocking order.</summary>
    public static Dictionary<int, List<SystemOpenVO>> GetSystemOpenVODict() => Functions.GetDerived(static rows =>
        rows.OrderBy(static row => row.Order).GroupBy(static row => row.ID)
            .ToDictionary(static same => same.Key, static same => same.ToList()));

    public static List<SystemOpenVO> GetSystemOpenVOList() => Functions.Rows;

    public static SystemOpenVO? GetSystemOpenVOByID(int id) => GetSystemOpenVOListByID(id)?.FirstOrDefault();

    public static List<SystemOpenVO>? GetSystemOpenVOListByID(int id)
    {
        if (GetSystemOpenVODict().TryGetValue(id, out var rows))
            return rows;
        OBDebug.Log("该功能没有在SystemOpens中配置，ID 为" + id);
        return null;
    }

    /// <summary>Returns the rows at a position in the unlocking order. Functions whose ID equals their position are left out.</summary>
    public static List<SystemOpenVO>? GetSystemOpenByOrder(int order) => Functions.GetDerived(static rows =>
        rows.Where(static row => row.ID != row.Order).GroupBy(static row => row.Order)
            .ToDictionary(static same => same.Key, static same => same.ToList()))
            .GetValueOrDefault(order);

    public static void ResetSystemOpenVOs()
    {
        foreach (var row in Functions.Rows)
            row.IsOpened = false;
    }

    /// <summary>Does nothing. Kept for scripts.</summary>
    public static void UpdateGongNengOpen(int id)
    {
    }
}
