using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Maps;

/// <summary>A place as a marker on the map, or as a row in the list beside it.</summary>
public sealed class MapMarker : Behaviour
{
    private const int DotSize = 18;

    private static readonly Color ReadyColor = new(1, 0.76f, 0.26f), WaitingColor = new(0.66f, 0.7f, 0.7f);
    /// <summary>Sides where the name can stand, in order of preference.</summary>
    private static readonly Vector2[] NameDirections = [new(1, 0), new(-1, 0), new(0, -1), new(0, 1)];

    private static readonly Color[] KindColors = [new(0.46f, 0.9f, 0.27f), new(0.43f, 0.79f, 0.93f), new(1, 0.53f, 0.18f), ReadyColor];

    public GButton Button = null!;
    public UISprite Dot = null!;
    public UILabel NameLabel = null!, QuestSign = null!;

    /// <summary>The note beside the name in a row of the list; null for a marker on the map.</summary>
    public UILabel? Note;

    /// <summary>Background of the name on the map; null in rows.</summary>
    public UISprite? NamePlate;

    internal MapPlace Place { get; private set; } = null!;

    /// <summary>Returns the marker that a click on this button is meant for, because buttons on the map overlap.</summary>
    internal Func<MapMarker, MapMarker> ResolveClick { get; set; } = static marker => marker;

    private Action<MapPlace> _onClick = static _ => { };

    /// <summary>The marker's area on the map, without its name.</summary>
    internal Rectangle Bounds => RectangleAt(Vector2.Zero, DotSize, DotSize);

    /// <summary>The area of the marker's name on the map.</summary>
    internal Rectangle NameBounds { get; private set; }

    internal void Show(MapPlace place, Action<MapPlace> onClick)
    {
        Place = place;
        _onClick = onClick;
        Host.SetActive(true);
        Dot.color = NameLabel.color = KindColors[(int)place.Kind];
        // On the map a monster's marker shows only its level, because there are many. If a quest leads there, it shows the quest's title.
        NameLabel.text = Note.Exists() || place.Kind != MapPlaceKind.Monster ? place.Name
            : place.Quests.FirstOrDefault() is { } marker ? Global.GetLang(marker.Quest.Row.Title) : place.Note;
        if (Note.Exists()) Note.text = place.Note;
        Button.OnClick = _ => ResolveClick(this).Select();
        Button.Host.GetOrAddComponent<TooltipText>().GetText = () => ResolveClick(this).DescribeQuests();
        if (NamePlate.Exists())
        {
            UIEventListener.Get(NamePlate.Host).onClick = _ => Select();
            NamePlate.Host.GetOrAddComponent<TooltipText>().GetText = DescribeQuests;
        }
        UpdateQuestSign();
    }

    private void Select() => _onClick(Place);

    private string DescribeQuests() => QuestMarker.Describe(Place.Quests);

    internal void UpdateQuestSign()
    {
        var (questMark, isReady) = Place.QuestMark;
        QuestSign.text = questMark;
        QuestSign.color = isReady ? ReadyColor : WaitingColor;
        QuestSign.Host.SetActive(questMark.Length > 0);
        // On the map the quest mark replaces the dot.
        Dot.Host.SetActive(Note.Exists() || questMark.Length == 0);
    }

    /// <summary>Places the name on the side with the fewest overlaps and adds its area to `occupied`.</summary>
    internal void PositionName(List<Rectangle> occupied)
    {
        var distance = new Vector2((DotSize + NameLabel.width) / 2f + 1, (DotSize + NameLabel.height) / 2f - 2);
        var sides = NameDirections.Select(side => side * distance)
            .Select(offset => (Offset: offset, Bounds: RectangleAt(offset, NameLabel.width, NameLabel.height)));
        // The name may touch its own marker.
        var ownBounds = Bounds;
        var (bestOffset, bounds) = sides.MinBy(side => occupied.Count(other => other != ownBounds && other.IntersectsWith(side.Bounds)));
        NameLabel.Transform.LocalPosition = new Vector3(bestOffset, 0);
        if (NamePlate.Exists())
        {
            NamePlate.Resize(NameLabel.width + 6, NameLabel.height);
            UITools.FitCollider(NamePlate.Host);
        }
        occupied.Add(NameBounds = bounds);
    }

    private Rectangle RectangleAt(Vector2 offset, int width, int height)
    {
        var center = Transform.LocalPosition + new Vector3(offset, 0);
        return new Rectangle((int)center.X - width / 2, (int)center.Y - height / 2, width, height);
    }
}
