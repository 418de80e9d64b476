using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Maps;

/// <summary>One place: a mark on the map, or its row in the list beside it.</summary>
public sealed class MapMark : Behaviour
{
    private const int Size = 18;

    private static readonly Color Open = new(1, 0.76f, 0.26f), Closed = new(0.66f, 0.7f, 0.7f);
    /// <summary>Where a name may stand, the best place first.</summary>
    private static readonly Vector2[] Sides = [new(1, 0), new(-1, 0), new(0, -1), new(0, 1)];

    private static readonly Color[] Colors = [new(0.46f, 0.9f, 0.27f), new(0.43f, 0.79f, 0.93f), new(1, 0.53f, 0.18f), Open];

    public GButton Button = null!;
    public UISprite Dot = null!;
    public UILabel PlaceName = null!, Sign = null!;

    /// <summary>Only rows have room for it.</summary>
    public UILabel? Note;

    /// <summary>Under the name, so that it is read on any ground. Rows have a ground of their own.</summary>
    public UISprite? Plate;

    internal MapPlace Place { get; private set; } = null!;

    /// <summary>Whom a click on its button means: on the map others lie over it.</summary>
    internal Func<MapMark, MapMark> Meant { get; set; } = static mark => mark;

    private Action<MapPlace> _click = static _ => { };

    /// <summary>What the mark covers without its name.</summary>
    internal Rectangle Box => Around(Vector2.Zero, Size, Size);

    /// <summary>What its name covers.</summary>
    internal Rectangle NameBox { get; private set; }

    internal void Show(MapPlace place, Action<MapPlace> click)
    {
        Place = place;
        _click = click;
        Host.SetActive(true);
        Dot.color = PlaceName.color = Colors[(int)place.Kind];
        // On the map a monster is its level: the land is full of them. Where a quest leads its title says more.
        PlaceName.text = Note.Exists() || place.Kind != MapPlaceKind.Monster ? place.Name
            : place.Quests.FirstOrDefault() is { } mark ? Global.GetLang(mark.Quest.Row.Title) : place.Note;
        if (Note.Exists()) Note.text = place.Note;
        Button.OnClick = _ => Meant(this).Choose();
        Button.Host.GetOrAddComponent<TooltipText>().Say = () => Meant(this).Tell();
        if (Plate.Exists())
        {
            UIEventListener.Get(Plate.Host).onClick = _ => Choose();
            Plate.Host.GetOrAddComponent<TooltipText>().Say = Tell;
        }
        ShowSign();
    }

    private void Choose() => _click(Place);

    private string Tell() => QuestMarker.Tell(Place.Quests);

    internal void ShowSign()
    {
        var (sign, isReady) = Place.Mark;
        (Sign.text, Sign.color) = (sign, isReady ? Open : Closed);
        Sign.Host.SetActive(sign.Length > 0);
        // On the map it stands in the place of the dot.
        Dot.Host.SetActive(Note.Exists() || sign.Length == 0);
    }

    /// <summary>Puts the name on the side where it covers least of what is taken, and takes that place.</summary>
    internal void PutName(List<Rectangle> taken)
    {
        var sides = Sides.Select(side => side * new Vector2((Size + PlaceName.width) / 2f + 1, (Size + PlaceName.height) / 2f - 2))
            .Select(way => (Way: way, Box: Around(way, PlaceName.width, PlaceName.height)));
        // Above and below it touches its own mark, which is no reason to cover another one.
        var own = Box;
        var (best, box) = sides.MinBy(side => taken.Count(other => other != own && other.IntersectsWith(side.Box)));
        PlaceName.Transform.LocalPosition = new Vector3(best, 0);
        if (Plate.Exists())
        {
            Plate.Resize(PlaceName.width + 6, PlaceName.height);
            UITools.FitCollider(Plate.Host);
        }
        taken.Add(NameBox = box);
    }

    private Rectangle Around(Vector2 way, int width, int height)
    {
        var middle = Transform.LocalPosition + new Vector3(way, 0);
        return new Rectangle((int)middle.X - width / 2, (int)middle.Y - height / 2, width, height);
    }
}
