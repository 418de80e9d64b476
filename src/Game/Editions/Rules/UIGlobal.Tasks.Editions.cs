namespace Dawnmere.Game;

public static partial class UIGlobal
{
    /// <summary>Returns the arrival action for a quest. Scripts pass it back when they start the route.</summary>
    public static ExtActionTypes GetMainTaskExtActionTypes(TaskData? task, int taskClass) =>
        (Global.Data.AutoTravel.ArrivalAction = GetArrivalAction(task, taskClass)).Action;
}
