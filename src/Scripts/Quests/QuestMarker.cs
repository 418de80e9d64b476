using System.Numerics;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Quests;

/// <summary>Where a quest goes on in the land around the hero, or the gate that leads on to it. Both maps show it, and the arrow at his feet points to the first.</summary>
/// <param name="GoalMap">Where it goes on.</param>
internal sealed record QuestMarker(Quest Quest, Point Position, int GoalMap, string Sign)
{
    /// <summary>What stands so near is what the quest is about; and from so near the hero sees it himself, or has found the place.</summary>
    private const int MatchRadius = 200, ArrowHideRadius = TaskData.FoundFrom, ArrowGridSize = 200;

    /// <summary>So many are named where they lie together: behind the one gate of a dungeon that may be all of them.</summary>
    private const int MaxNames = 4;

    private static List<QuestMarker> _current = [];
    private static double _nextUpdate;
    private static int _map;

    /// <summary>How far he goes straight on from a place to another: it is looked for once for each step.</summary>
    private static (Point From, Point To, Point Turn) _arrow;

    /// <summary>In the order of the list of quests. It stays the same object until something changes.</summary>
    public static IReadOnlyList<QuestMarker> Current
    {
        get
        {
            if (Global.Data.GameScene is { Leader: { } hero } scene && (UpdateThrottle.IsDue(ref _nextUpdate) || _map != scene.MapCode)) Refresh(scene.MapCode, hero);
            return _current;
        }
    }

    public bool IsAt(Point place) => Global.InCircle(Position, place, MatchRadius);

    /// <summary>The arrow at the hero's feet goes at once. Where his way ends before somebody it would flash up for another quest, until the next look.</summary>
    public static void HideArrow() => Super.GData.LeadInfo.MapCode = 0;

    /// <summary>What is said of those that lie together.</summary>
    public static string Describe(IEnumerable<QuestMarker> marks)
    {
        var all = marks.ToList();
        var named = string.Join('\n', all.Take(MaxNames).Select(static mark => mark.Describe()));
        return all.Count <= MaxNames ? named : $"{named}\n[{TextColour.Muted}]{string.Format(Global.GetLang("另外还有{0}个任务"), all.Count - MaxNames)}[-]";
    }

    private string Describe() => TooltipText.Format(Global.GetLang(Quest.Row.Title), "",
        Quest.StepText + (GoalMap == _map ? "" : "\n" + string.Format(Global.GetLang("从这里前往{0}。"), Global.GetLang(ConfigSettings.GetMapNameByCode(GoalMap)))));

    private static void Refresh(int map, GSprite hero)
    {
        _map = map;
        var here = QuestLog.SortedQuests().Select(quest => Create(map, quest)).OfType<QuestMarker>().ToList();
        if (!here.SequenceEqual(_current)) _current = here;
        var lead = Super.GData.LeadInfo;
        HideArrow();
        if (_current is not [var next, ..] || hero.VLife <= 0 || NpcDialog.IsOpen)
            return;
        if (next.GoalMap == map && Global.InCircle(next.Position, hero.Coordinate, ArrowHideRadius))
            return;
        var from = new Point(hero.cx / ArrowGridSize, hero.cy / ArrowGridSize);
        if ((_arrow.From, _arrow.To) != (from, next.Position)) _arrow = (from, next.Position, Global.Data.GameScene!.FindFirstTurn(next.Position));
        lead.MapCode = map;
        lead.TaskTargetPos = new Vector3(_arrow.Turn.X, 0, _arrow.Turn.Y) / 100;
    }

    private static QuestMarker? Create(int map, Quest quest)
    {
        // Nobody is sent out of a dungeon before it is done.
        if (QuestGoal.Find(quest) is not { } goal || goal.Map != map && DungeonStatePart.Current != null && !DungeonStatePart.IsCleared)
            return null;
        return Global.FindAutoRoadItemsEx(goal.Map, goal.Position) is [{ ToPos: var at }, ..] ? new QuestMarker(quest, at, goal.Map, quest.IsReadyToHandIn ? "?" : "!") : null;
    }
}
