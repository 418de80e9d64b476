using System.Numerics;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Quests;

/// <summary>Where a quest goes on in the land around the hero, or the gate that leads on to it. Both maps show it, and the arrow at his feet points to the first.</summary>
/// <param name="Land">Where it goes on.</param>
internal sealed record QuestMarker(Quest Quest, Point At, int Land, string Sign)
{
    /// <summary>What stands so near is what the quest is about; and from so near the hero sees it himself, or has found the place.</summary>
    private const int Beside = 200, InSight = TaskData.DefaultFindRadius, StepLength = 200;

    /// <summary>So many are named where they lie together: behind the one gate of a dungeon that may be all of them.</summary>
    private const int MostNamed = 4;

    private static List<QuestMarker> _here = [];
    private static double _nextLook;
    private static int _map;

    /// <summary>How far he goes straight on from a place to another: it is looked for once for each step.</summary>
    private static (Point From, Point To, Point Turn) _lead;

    /// <summary>In the order of the list of quests. It stays the same object until something changes.</summary>
    public static IReadOnlyList<QuestMarker> Here
    {
        get
        {
            if (Global.Data.GameScene is { Leader: { } hero } scene && (UpdateThrottle.IsDue(ref _nextLook) || _map != scene.MapCode)) Look(scene.MapCode, hero);
            return _here;
        }
    }

    public bool IsAt(Point place) => Global.InCircle(At, place, Beside);

    /// <summary>The arrow at the hero's feet goes at once. Where his way ends before somebody it would flash up for another quest, until the next look.</summary>
    public static void Hide() => Super.GData.LeadInfo.MapCode = 0;

    /// <summary>What is said of those that lie together.</summary>
    public static string Tell(IEnumerable<QuestMarker> marks)
    {
        var all = marks.ToList();
        var named = string.Join('\n', all.Take(MostNamed).Select(static mark => mark.Tell()));
        return all.Count <= MostNamed ? named : $"{named}\n[{TextColour.Muted}]{string.Format(Global.GetLang("另外还有{0}个任务"), all.Count - MostNamed)}[-]";
    }

    private string Tell() => TooltipText.Of(Global.GetLang(Quest.Row.Title), "",
        Quest.Step + (Land == _map ? "" : "\n" + string.Format(Global.GetLang("从这里前往{0}。"), Global.GetLang(ConfigSettings.GetMapNameByCode(Land)))));

    private static void Look(int map, GSprite hero)
    {
        _map = map;
        var here = QuestLog.Listed().Select(quest => On(map, quest)).OfType<QuestMarker>().ToList();
        if (!here.SequenceEqual(_here)) _here = here;
        var lead = Super.GData.LeadInfo;
        Hide();
        if (_here is not [var next, ..] || hero.VLife <= 0 || NpcDialog.IsOpen)
            return;
        if (next.Land == map && Global.InCircle(next.At, hero.Coordinate, InSight))
            return;
        var from = new Point(hero.cx / StepLength, hero.cy / StepLength);
        if ((_lead.From, _lead.To) != (from, next.At)) _lead = (from, next.At, Global.Data.GameScene!.FindFirstTurn(next.At));
        lead.MapCode = map;
        lead.TaskTargetPos = new Vector3(_lead.Turn.X, 0, _lead.Turn.Y) / 100;
    }

    private static QuestMarker? On(int map, Quest quest)
    {
        // Nobody is sent out of a dungeon before it is done.
        if (QuestGoal.Of(quest) is not { } goal || goal.Map != map && DungeonStatePart.Current != null && !DungeonStatePart.IsDone)
            return null;
        return Global.FindAutoRoadItemsEx(goal.Map, goal.At) is [{ ToPos: var at }, ..] ? new QuestMarker(quest, at, goal.Map, quest.IsToTell ? "?" : "!") : null;
    }
}
