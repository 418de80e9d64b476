using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Maps;

/// <summary>One place: a mark on the map, or its row in the list beside it.</summary>
public sealed class MapMarker : Behaviour
{
    private const int DotSize = 18;

    private static readonly Color ReadyColor = new(1, 0.76f, 0.26f), WaitingColor = new(0.66f, 0.7f, 0.7f);
    /// <summary>Where a name may stand, the best place first.</summary>
    private static readonly Vector2[] NameDirections = [new(1, 0), new(-1, 0), new(0, -1), new(0, 1)];

    private static readonly Color[] KindColors = [new(0.46f, 0.9f, 0.27f), new(0.43f, 0.79f, 0.93f), new(1, 0.53f, 0.18f), ReadyColor];

    public GButton Button = null!;
    public UISprite Dot = null!;
    public UILabel NameLabel = null!, QuestSign = null!;

    /// <summary>Only rows have room for it.</summary>
    public UILabel? Note;

    /// <summary>Under the name, so that it is read on any ground. Rows have a ground of their own.</summary>
    public UISprite? NamePlate;

    internal MapPlace Place { get; private set; } = null!;

    /// <summary>Whom a click on its button means: on the map others lie over it.</summary>
    internal Func<MapMarker, MapMarker> ResolveClick { get; set; } = static mark => mark;

    private Action<MapPlace> _onClick = static _ => { };

    /// <summary>What the mark covers without its name.</summary>
    internal Rectangle Bounds => RectangleAt(Vector2.Zero, DotSize, DotSize);

    /// <summary>What its name covers.</summary>
    internal Rectangle NameBounds { get; private set; }

    internal void Show(MapPlace place, Action<MapPlace> click)
    {
        Place = place;
        _onClick = click;
        Host.SetActive(true);
        Dot.color = NameLabel.color = KindColors[(int)place.Kind];
        // On the map a monster is its level: the land is full of them. Where a quest leads its title says more.
        NameLabel.text = Note.Exists() || place.Kind != MapPlaceKind.Monster ? place.Name
            : place.Quests.FirstOrDefault() is { } mark ? Global.GetLang(mark.Quest.Row.Title) : place.Note;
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
        var (sign, isReady) = Place.QuestMark;
        (QuestSign.text, QuestSign.color) = (sign, isReady ? ReadyColor : WaitingColor);
        QuestSign.Host.SetActive(sign.Length > 0);
        // On the map it stands in the place of the dot.
        Dot.Host.SetActive(Note.Exists() || sign.Length == 0);
    }

    /// <summary>Puts the name on the side where it covers least of what is taken, and takes that place.</summary>
    internal void PositionName(List<Rectangle> taken)
    {
        var sides = NameDirections.Select(side => side * new Vector2((DotSize + NameLabel.width) / 2f + 1, (DotSize + NameLabel.height) / 2f - 2))
            .Select(way => (Way: way, Box: RectangleAt(way, NameLabel.width, NameLabel.height)));
        // Above and below it touches its own mark, which is no reason to cover another one.
        var own = Bounds;
        var (best, box) = sides.MinBy(side => taken.Count(other => other != own && other.IntersectsWith(side.Box)));
        NameLabel.Transform.LocalPosition = new Vector3(best, 0);
        if (NamePlate.Exists())
        {
            NamePlate.Resize(NameLabel.width + 6, NameLabel.height);
            UITools.FitCollider(NamePlate.Host);
        }
        taken.Add(NameBounds = box);
    }

    private Rectangle RectangleAt(Vector2 way, int width, int height)
    {
        var middle = Transform.LocalPosition + new Vector3(way, 0);
        return new Rectangle((int)middle.X - width / 2, (int)middle.Y - height / 2, width, height);
    }
}
