using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Quests;

/// <summary>What there is to do, below the small map. A click leads the hero there. In a dungeon its state stands there instead.</summary>
public sealed class QuestList : Behaviour
{
    public List<QuestRow> Rows = [];

    private double _nextLook;

    protected override void OnUpdate()
    {
        if (!Pace.IsDue(ref _nextLook))
            return;
        QuestBook.LookOut();
        var shown = DungeonStatePart.Current != null ? [] : QuestBook.Listed().Take(Rows.Count).ToList();
        for (var i = 0; i < Rows.Count; i++) Rows[i].Show(shown.ElementAtOrDefault(i));
        if (shown.Count == 0 && DungeonStatePart.Current == null && Global.Data.roleData != null) Rows[0].ShowRest();
    }
}
