/*
 * Describes one step of a scripted scene as plain column values; there is no Complete override, so
 * the Lua file names and the content stay as text, and whoever reads the row has to interpret
 * them.
 */
namespace Dawnmere.Game;

/// <summary>A step of a scripted scene.</summary>
[Table("TaskPlot", "help", Bundle = Consts.ISOLATE_RES_NAME)]
public sealed class TaskPlotVO : XmlRow
{
    [Column] public int ID;
    [Column] public int OccupCondition;
    [Column] public int TriggerCondition;
    [Column] public int NextTaskID;
    [Column] public int TimeParameters;
    [Column] public int Logic;
    [Column] public int PostWizardID;
    [Column] public int PostOpenID;
    [Column] public string StartLuaFile = "";
    [Column] public string EndLuaFile = "";
    [Column] public string Content = "";
    [Column] public int DuiHuaXuanZeid;
    [Column] public int IsAutoFindRoad;
    [Column] public int CGplay;
    [Column] public int ExecID;
    [Column] public int ScreeTune;
    [Column] public string HotExtended = "";
}
