using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Quests;

/// <summary>Quest list below the minimap. A click sends the hero to the next step. In a dungeon <see cref="DungeonStatePart"/> is shown
/// instead.</summary>
public sealed class QuestList : Behaviour
{
    public List<QuestRow> Rows = [];

    /// <summary>Number of quests without a row here. The quest window shows them all.</summary>
    public UILabel MoreLabel = null!;

    private double _nextUpdate;

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        QuestLog.Update();
        var isOutside = DungeonStatePart.Current == null && Global.Data.roleData != null;
        List<Quest> shown = isOutside ? [.. QuestLog.SortedQuests()] : [];
        // After the main story the first row suggests a dungeon in which the player can get a better grade.
        var isStoryFinished = isOutside && shown.FirstOrDefault()?.Row.TaskClass != (int)TaskClasses.Main;
        var showsDungeon = isStoryFinished && (shown.Count == 0 || DungeonGrades.FindNextToImprove() != null);
        var firstRow = showsDungeon ? 1 : 0;
        if (showsDungeon) Rows[0].ShowDungeonGoal();
        for (var i = firstRow; i < Rows.Count; i++) Rows[i].Show(shown.ElementAtOrDefault(i - firstRow));
        var hiddenCount = shown.Count + firstRow - Rows.Count;
        MoreLabel.text = hiddenCount > 0 ? string.Format(Global.GetLang("另外还有{0}个任务"), hiddenCount) : "";
    }
}
