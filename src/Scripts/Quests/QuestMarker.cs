using System.Numerics;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Quests;

/// <summary>Position of a quest's next step on the current map, or of the gate that leads there. Shown on the map and minimap; the arrow at
/// the hero's feet points to the first one.</summary>
/// <param name="GoalMap">The map of the next step.</param>
internal sealed record QuestMarker(Quest Quest, Point Position, int GoalMap, string Sign)
{
    /// <summary>In centimetres: within this distance a place on the map belongs to the quest.</summary>
    private const int MatchRadius = 200;

    /// <summary>In centimetres: the arrow is hidden this close to the goal.</summary>
    private const int ArrowHideRadius = TaskData.DefaultFindRadius;

    /// <summary>In centimetres: the route for the arrow is computed again when the hero enters another square of this size.</summary>
    private const int ArrowGridSize = 200;

    /// <summary>Maximum number of quests in one tooltip, because many can share one gate.</summary>
    private const int MaxNames = 4;

    private static List<QuestMarker> _current = [];
    private static double _nextUpdate;
    private static int _map;

    /// <summary>The first turn of the route to the goal, kept until the hero or the goal moves.</summary>
    private static (Point From, Point To, Point Turn) _arrow;

    /// <summary>The markers on the current map, in the order of the quest list. Returns the same object until something changes.</summary>
    public static IReadOnlyList<QuestMarker> Current
    {
        get
        {
            if (Global.Data.GameScene is { Leader: { } hero } scene && (UpdateThrottle.IsDue(ref _nextUpdate) || _map != scene.MapCode))
                Refresh(scene.MapCode, hero);
            return _current;
        }
    }

    public bool IsAt(Point place) => Global.InCircle(Position, place, MatchRadius);

    /// <summary>Hides the arrow at once when a dialog begins. Otherwise it would point to another quest until the next update.</summary>
    public static void HideArrow() => Super.GData.LeadInfo.MapCode = 0;

    /// <summary>The tooltip of quests at the same place.</summary>
    public static string Describe(IEnumerable<QuestMarker> markers)
    {
        var all = markers.ToList();
        var descriptions = string.Join('\n', all.Take(MaxNames).Select(static marker => marker.Describe()));
        return all.Count <= MaxNames ? descriptions
            : $"{descriptions}\n[{TextColour.Muted}]{string.Format(Global.GetLang("另外还有{0}个任务"), all.Count - MaxNames)}[-]";
    }

    private string Describe() => TooltipText.Format(Global.GetLang(Quest.Row.Title), "",
        Quest.StepText + (GoalMap == _map
            ? "" : "\n" + string.Format(Global.GetLang("从这里前往{0}。"), Global.GetLang(ConfigSettings.GetMapNameByCode(GoalMap)))));

    private static void Refresh(int map, GSprite hero)
    {
        _map = map;
        var markers = QuestLog.SortedQuests().Select(quest => Create(map, quest)).OfType<QuestMarker>().ToList();
        if (!markers.SequenceEqual(_current)) _current = markers;
        var lead = Super.GData.LeadInfo;
        HideArrow();
        if (_current is not [var next, ..] || hero.VLife <= 0 || NpcDialog.IsOpen)
            return;
        if (next.GoalMap == map && Global.InCircle(next.Position, hero.Coordinate, ArrowHideRadius))
            return;
        var from = new Point(hero.cx / ArrowGridSize, hero.cy / ArrowGridSize);
        if ((_arrow.From, _arrow.To) != (from, next.Position))
            _arrow = (from, next.Position, Global.Data.GameScene!.FindFirstTurn(next.Position));
        lead.MapCode = map;
        lead.TaskTargetPos = new Vector3(_arrow.Turn.X, 0, _arrow.Turn.Y) / 100;
    }

    private static QuestMarker? Create(int map, Quest quest)
    {
        // Do not lead the hero out of an unfinished dungeon.
        if (QuestGoal.Find(quest) is not { } goal || goal.Map != map && DungeonStatePart.Current != null && !DungeonStatePart.IsCleared)
            return null;
        return Global.FindAutoRoadItemsEx(goal.Map, goal.Position) is [{ ToPos: var position }, ..]
            ? new QuestMarker(quest, position, goal.Map, quest.IsReadyToHandIn ? "?" : "!") : null;
    }
}
