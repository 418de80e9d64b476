/*
 * Wraps one private table of scene steps, so that scripts get either its whole index or a single
 * step.
 */
namespace Dawnmere.Game;

/// <summary>Steps of scripted scenes, for scripts.</summary>
public static class ConfigTaskPlot
{
    private static readonly Table<TaskPlotVO> Steps = new();

    public static Dictionary<int, TaskPlotVO> GetTaskPlot => Steps.ByKey;

    public static TaskPlotVO? GetTaskPlotDataByID(int ID) => Steps.Find(ID);
}
