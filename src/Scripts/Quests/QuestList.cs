using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Quests;

/// <summary>What there is to do, below the small map. A click leads the hero there. In a dungeon its state stands there instead.</summary>
public sealed class QuestList : Behaviour
{
    public List<QuestRow> Rows = [];

    /// <summary>How many have no row. The book of quests shows them.</summary>
    public UILabel MoreLabel = null!;

    private double _nextUpdate;

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        QuestLog.Update();
        var isOutside = DungeonStatePart.Current == null && Global.Data.roleData != null;
        List<Quest> shown = isOutside ? [.. QuestLog.SortedQuests()] : [];
        // Once the story is told a better grade stands in its place.
        var first = isOutside && shown.FirstOrDefault()?.Row.TaskClass != (int)TaskClasses.Main && (shown.Count == 0 || DungeonGrades.FindNextToImprove() != null) ? 1 : 0;
        if (first > 0) Rows[0].ShowDungeonGoal();
        for (var i = first; i < Rows.Count; i++) Rows[i].Show(shown.ElementAtOrDefault(i - first));
        var rest = shown.Count + first - Rows.Count;
        MoreLabel.text = rest > 0 ? string.Format(Global.GetLang("另外还有{0}个任务"), rest) : "";
    }
}
