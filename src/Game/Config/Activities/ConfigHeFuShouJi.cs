namespace Dawnmere.Game;

/// <summary>Items to collect and exchange after a server merge.</summary>
public sealed class ConfigHeFuShouJi : ListTable<ConfigHeFuShouJi, HeFuShouJiVO>
{
    private const int CollectionEvent = 7;

    public List<int> m_hefushoujiIDList = [];
    public int currentactivitydays = -1;

    public List<HeFuShouJiVO>? ListHeFuShouJiVOCfg => Rows;

    public Dictionary<int, HeFuShouJiVO> DictHeFuShouJiVOCfg => RowsById;

    public HeFuShouJiVO? GetHeFuShouJiVODataById(int id) => Find(id);

    public List<int> HefushoujiIdList()
    {
        if (m_hefushoujiIDList.Count == 0)
            m_hefushoujiIDList.AddRange(RowsById.Keys);
        return m_hefushoujiIDList;
    }

    /// <summary>Day of the collection event, starting at 1. 0 or less before it starts.</summary>
    public int Currentactivitydays
    {
        get
        {
            var begin = ConfigHeFuHuoDongInFo.Instance.GetHeFuHuoDongInFoVODataById(CollectionEvent)?.BeginDay ?? 0;
            var start = Global.GetServerMergeHuodongTimeDateTime(begin - 1, 0, 0, 0);
            return currentactivitydays = (int)Math.Ceiling((Global.GetCorrectDateTime() - start).TotalDays);
        }
    }

    public int GetCurrentDayVoCount(int currentday) => RowsById.Values.Count(row => row.BeginDay <= currentday && currentday <= row.EndDay);

    public List<HeFuShouJiVO> GetCurrentdayVolist()
    {
        var day = Currentactivitydays;
        return [.. RowsById.Values.Where(row => row.BeginDay <= day && day <= row.EndDay)];
    }
}
