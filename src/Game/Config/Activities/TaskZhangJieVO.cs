namespace Dawnmere.Game;

/// <summary>A chapter of the main story.</summary>
[Table("TaskZhangJie", "ZhangJie", SortedColumns = "EndTaskID", Bundle = Consts.ISOLATE_RES_NAME_VO)]
public sealed class TaskZhangJieVO : XmlRow
{
    [Column] public int ID;
    [Column, Required] public string ZhangJieName = "";
    [Column] public string ZhangJieMiaoShu = "";
    [Column, ForeignKey("SystemTasks")] public int EndTaskID;
    [Column] public int NeedTaskNum;
    [Column] public int GlGoodsID;
    [Column] public string ZhangJieAward = "";
    [Column] public string HotExtended = "";

    public string MuBiaoName = "", MuBiao2D = "", PowerName = "", PowerDescribe = "";
    public int PowerType, PowerValue, TaskClass;

    /// <summary>Number of main quests in the chapter.</summary>
    public int TaskCount;
}
