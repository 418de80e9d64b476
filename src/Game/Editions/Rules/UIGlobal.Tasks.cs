namespace Dawnmere.Game;

public static partial class UIGlobal
{
    /// <summary>For scripts, which say the same action again when they begin the route.</summary>
    public static ExtActionTypes GetMainTaskExtActionTypes(TaskData? task, int taskClass) => (Global.Data.AutoTravel.ArrivalAction = GetArrivalAction(task, taskClass)).Action;
}
