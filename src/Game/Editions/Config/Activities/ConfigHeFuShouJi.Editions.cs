/*
 * Finds the rows of the collection event that cover a given day. The day counts from the BeginDay
 * of event 7 and is computed again at each read; a row matches from its BeginDay through its
 * EndDay.
 */
namespace Dawnmere.Game;

public sealed partial class ConfigHeFuShouJi
{
    private const int CollectionEvent = 7;

    public int currentactivitydays = -1;

    /// <summary>Day of the collection event, starting at 1. 0 or less before it starts.</summary>
    public int Currentactivitydays
    {
        get
        {
            var begin = ConfigHeFuHuoDongInFo.Instance.GetHeFuHuoDongInFoVODataById(CollectionEvent)?.BeginDay ?? 0;
            var start = Global.GetServerMergeHuodongTimeDateTime(begin - 1, 0, 0, 0);
            // Ceiling counts a started day as a whole one: 0.25 days after the start gives 1, 1.5
            // gives 2, and half a day before it gives 0.
            return currentactivitydays = (int)Math.Ceiling((Global.GetCorrectDateTime() - start).TotalDays);
        }
    }

    public int GetCurrentDayVoCount(int currentday) => RowsById.Values.Count(row => row.BeginDay <= currentday && currentday <= row.EndDay);

    public List<HeFuShouJiVO> GetCurrentdayVolist()
    {
        // Read once, because each read consults the clock and the rows must be compared with the
        // same day.
        var day = Currentactivitydays;
        return [.. RowsById.Values.Where(row => row.BeginDay <= day && day <= row.EndDay)];
    }
}
