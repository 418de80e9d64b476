using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Maps;

/// <summary>The whole land, turned like the small map. The wheel brings it nearer; then it can be dragged.</summary>
public sealed class MapView : Behaviour
{
    private const float Nearest = 3, WheelStep = 1.25f, StepLength = 1.6f;
    private const int MostSteps = 120;

    /// <summary>From the middle of a mark's button to its corner.</summary>
    private const float OnButton = 22;

    /// <summary>Half a right angle: how far the land is turned.</summary>
    private static readonly float Slant = MathF.Sqrt(0.5f);

    /// <summary>The land, and the country around it, so that no corner is empty.</summary>
    public URLImage Ground = null!, Around = null!;

    public SceneObject Turned = null!, Arrow = null!, Click = null!, Dot = null!;
    public UISprite Border = null!;
    public MapMark Mark = null!;

    /// <summary>The dots of team mates, with their names.</summary>
    public Repeater Mates = null!;

    /// <summary>Units of the window in which the land shows.</summary>
    public int Width = 640, Height = 428;

    /// <summary>The player has clicked a mark; the place where it stands, in the world of widgets.</summary>
    internal Action<MapPlace, Vector3>? Chosen;

    /// <summary>These are the places that the map names now.</summary>
    internal Action<List<MapPlace>>? Named;

    private readonly List<MapMark> _marks = [];

    /// <summary>The dots ahead of him, and how many metres before the end of his way each one lies.</summary>
    private readonly List<(SceneObject Dot, Point At, float Left)> _way = [];

    /// <summary>What was known when the places were named.</summary>
    private (IReadOnlyList<QuestMarker> Quests, int Villagers, int Level) _named;

    private GMapData? _map;
    private float _nearness = 1;
    private Vector2 _middle;
    private double _nextLook;
    private bool _showsWay;
    private StoryBoard? _walk;

    /// <summary>With its step a quest's place comes and goes, who lives there is told a little after the arrival, and a higher level opens gates.</summary>
    private (IReadOnlyList<QuestMarker> Quests, int Villagers, int Level) Known => (QuestMarker.Here, _map!.CurrMapNpcs.Count, Global.Data.roleData!.Level);

    /// <summary>Units a metre.</summary>
    private float Scale => Height / ((_map!.MapWidth + _map.MapHeight) / 100f * Slant) * _nearness;

    internal void Show(int map)
    {
        _map = Global.CurrentMapData;
        _nearness = 1;
        _middle = Vector2.Zero;
        Ground.ShowImage($"NetImages/Map/above_{ConfigSettings.GetMapPicCodeByCode(map)}.png");
        Around.ShowImage($"NetImages/Map/around_{ConfigSettings.GetMapPicCodeByCode(map)}.png");
        Put(MapPlace.On(map));
        _showsWay = Global.Data.AutoRoadItemsList is { Count: > 0 };
    }

    private void Put(List<MapPlace> places)
    {
        _named = Known;
        Named?.Invoke(places);
        while (_marks.Count < places.Count)
        {
            var mark = UITools.AddChild(Mark.Transform.Parent!.Host, Mark.Host).GetComponent<MapMark>()!;
            mark.Meant = MeantBy;
            _marks.Add(mark);
        }
        for (var i = 0; i < _marks.Count; i++)
        {
            if (i >= places.Count)
            {
                _marks[i].Host.SetActive(false);
                continue;
            }
            var mark = _marks[i];
            mark.Show(places[i], place => Chosen?.Invoke(place, mark.Transform.Position));
        }
        Arrange();
    }

    /// <summary>The button of a mark covers dots and names of others: the pointer means whose dot or name is there, or else the nearest.</summary>
    private MapMark MeantBy(MapMark pressed)
    {
        var pointer = new Vector3(Pointer, 0);
        if (Way(pressed) > OnButton)
            return pressed;
        var marks = _marks.FindAll(static mark => mark.Host.ActiveSelf);
        var at = new Point((int)pointer.X, (int)pointer.Y);
        var nearest = marks.MinBy(Way)!;
        return nearest.Box.Contains(at) ? nearest : marks.Find(mark => mark.NameBox.Contains(at)) ?? nearest;

        float Way(MapMark mark) => Vector3.Distance(mark.Transform.LocalPosition, pointer);
    }

    /// <summary>Marks the hero's way with dots for as long as he follows a route.</summary>
    internal void DrawWay() => _showsWay = true;

    internal void HideWay()
    {
        _showsWay = false;
        _walk = null;
        foreach (var (dot, _, _) in _way) UITools.Destroy(dot);
        _way.Clear();
    }

    protected override void OnStarted() => UIEventListener.Get(Click).onClick = _ => GoThere();

    private void Drag(SceneObject thing, Vector2 way) => Move(way / Global.UICamera!.GetComponent<MyAnchorCamera>()!.resolutionScale);

    protected override void OnUpdate()
    {
        if (_map == null || Global.Data.GameScene?.Leader is not { } leader)
            return;
        Arrow.Transform.LocalPosition = PlaceOf(leader.cx, leader.cy);
        Arrow.Transform.LocalEulerAngles = new Vector3(0, 0, 45 - leader.YAngle);
        if (Input.Wheel != 0 && UIPointer.hoveredObject is { } under && under.Transform.IsBelow(Transform)) Zoom(Input.Wheel);
        if (!UpdateThrottle.IsDue(ref _nextLook))
            return;
        if (_showsWay && StoryBoard.FindStoryBoard(leader.RoleID) is { IsOver: false } walk && walk != _walk) PlotWay(walk, leader);
        while (_way is [var (dot, _, left), ..] && left + StepLength > LengthOf(_walk!, leader))
        {
            UITools.Destroy(dot);
            _way.RemoveAt(0);
        }
        if (_named != Known) Put(MapPlace.On(Global.Data.roleData!.MapCode));
        else foreach (var mark in _marks)
            if (mark.Host.ActiveSelf) mark.ShowSign();
        ShowMates();
    }

    /// <summary>Who is in sight is known more exactly than the team is told.</summary>
    private void ShowMates()
    {
        var mates = (TeamState.Team?.TeamRoles ?? []).FindAll(static member => TeamState.IsHere(member) && member.RoleID != TeamState.Self);
        var dots = Mates.Show<UISprite>(mates.Count);
        for (var i = 0; i < dots.Count; i++)
        {
            var sprite = ObjectsManager.FindSprite(mates[i].RoleID);
            dots[i].Transform.LocalPosition = PlaceOf(sprite?.cx ?? mates[i].PosX, sprite?.cy ?? mates[i].PosY);
            dots[i].GetComponentInChildren<UILabel>()!.text = TextSanitizer.ForLabel(mates[i].RoleName);
        }
    }

    private void PlotWay(StoryBoard walk, GSprite leader)
    {
        HideWay();
        _showsWay = true;
        _walk = walk;
        var at = new Vector2(leader.cx, leader.cy) / 100;
        var left = StepLength;
        var whole = LengthOf(walk, leader);
        foreach (var cell in walk.Path.Skip(walk.GetCurPathIndex()))
        {
            var corner = CentreOf(cell);
            while (Vector2.Distance(at, corner) is var length && length >= left && _way.Count < MostSteps)
            {
                at += (corner - at) / length * left;
                left = StepLength;
                var dot = UITools.AddChild(Dot.Transform.Parent!.Host, Dot);
                dot.SetActive(true);
                _way.Add((dot, new Point((int)(at.X * 100), (int)(at.Y * 100)), whole - (_way.Count + 1) * StepLength));
            }
            left -= Vector2.Distance(at, corner);
            at = corner;
        }
        PlaceWay();
    }

    /// <summary>How many metres he still has to run.</summary>
    private static float LengthOf(StoryBoard walk, GSprite leader)
    {
        var at = new Vector2(leader.cx, leader.cy) / 100;
        var length = 0f;
        for (var i = walk.GetCurPathIndex(); i < walk.Path.Count; i++)
        {
            var corner = CentreOf(walk.Path[i]);
            (at, length) = (corner, length + Vector2.Distance(at, corner));
        }
        return length;
    }

    private static Vector2 CentreOf(ANode cell) => new(cell.x + 0.5f, cell.y + 0.5f);

    /// <summary>Where a place of the land stands in the view.</summary>
    private Vector3 PlaceOf(int x, int y)
    {
        var way = new Vector2(x - _map!.MapWidth / 2f, y - _map.MapHeight / 2f) / 100;
        return new Vector3((new Vector2(way.X - way.Y, way.X + way.Y) * Slant - _middle) * Scale, 0);
    }

    private Vector2 Pointer
    {
        get
        {
            var at = Transform.InverseTransformPoint(Global.UICamera!.ScreenRay(UIPointer.lastTouchPosition).Origin);
            return new Vector2(at.X, at.Y);
        }
    }

    private void GoThere()
    {
        var at = Pointer / Scale + _middle;
        var place = new Vector2(at.X + at.Y, at.Y - at.X) * Slant * 100 + new Vector2(_map!.MapWidth, _map.MapHeight) / 2;
        MapPlace.GoTo(new Point((int)place.X, (int)place.Y));
    }

    /// <summary>What is under the pointer stays there.</summary>
    private void Zoom(float notches)
    {
        var pointer = Pointer;
        var before = Scale;
        _nearness = Math.Clamp(_nearness * MathF.Pow(WheelStep, notches), 1, Nearest);
        Move(pointer - pointer / before * Scale);
    }

    /// <summary>The land never leaves the view.</summary>
    private void Move(Vector2 way)
    {
        var most = new Vector2(Math.Max(0, Height * _nearness - Width), Height * (_nearness - 1)) / 2 / Scale;
        _middle = Vector2.Clamp(_middle - way / Scale, -most, most);
        Arrange();
    }

    private void Arrange()
    {
        Turned.Transform.LocalPosition = new Vector3(-_middle * Scale, 0);
        var width = (int)(_map!.MapWidth / 100f * Scale);
        var height = (int)(_map.MapHeight / 100f * Scale);
        Ground.Texture!.Resize(width, height);
        Around.Texture!.Resize(width * 3, height * 3);
        Border.Resize(width + 4, height + 4);
        var marks = _marks.Where(static mark => mark.Host.ActiveSelf).ToList();
        // Names are in the way of whoever moves the map. While all of it is seen a hand that slips has clicked.
        Action<SceneObject, Vector2>? drag = _nearness > 1 ? Drag : null;
        UIEventListener.Get(Click).onDrag = drag;
        foreach (var mark in marks)
        {
            mark.Transform.LocalPosition = PlaceOf(mark.Place.At.X, mark.Place.At.Y);
            UIEventListener.Get(mark.Plate!.Host).onDrag = drag;
        }
        // Names give way to the marks and to each other.
        var taken = marks.ConvertAll(static mark => mark.Box);
        foreach (var mark in marks) mark.PutName(taken);
        PlaceWay();
    }

    private void PlaceWay()
    {
        foreach (var (dot, at, _) in _way) dot.Transform.LocalPosition = PlaceOf(at.X, at.Y);
    }
}
