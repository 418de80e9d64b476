namespace Dawnmere.Game;

/// <summary>Events that start after a server merge.</summary>
public sealed class ConfigHeFuHuoDongInFo : ListTable<ConfigHeFuHuoDongInFo, HeFuHuoDongInFoVO>
{
    public List<HeFuHuoDongInFoVO>? ListHeFuHuoDongInFoVOCfg => Rows;

    public Dictionary<int, HeFuHuoDongInFoVO> DictHeFuHuoDongInFoVOCfg => RowsById;

    public HeFuHuoDongInFoVO? GetHeFuHuoDongInFoVODataById(int id) => Find(id);

    public HeFuHuoDongInFoVO? GetHeFuHuoDongInFoVODataByHuoDongID(int id)
    {
        var row = RowsById.Values.FirstOrDefault(row => row.HuoDongID == id);
        if (row == null)
            OBDebug.LogError("GetHeFuHuoDongInFoVODataByHuoDongID(int id)" + id);
        return row;
    }

    /// <summary>Number of days from the merge until the last of these events stops giving rewards.</summary>
    public int GetHeFuActivityLongDay() => RowsById.Values.Select(static row => row.AwardEndDate).Append(0).Max();
}
