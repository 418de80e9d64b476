namespace Dawnmere.Game;

/// <summary>What goes on after servers have merged.</summary>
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

    /// <summary>How many days all of it lasts.</summary>
    public int GetHeFuActivityLongDay() => RowsById.Values.Select(static row => row.AwardEndDate).Append(0).Max();
}
