using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Maps;

/// <summary>The whole land, turned like the small map. The wheel brings it nearer; then it can be dragged.</summary>
public sealed class MapView : Behaviour
{
    private const float MaxZoom = 3, ZoomStep = 1.25f, RouteDotSpacing = 1.6f;
    private const int MaxRouteDots = 120;

    /// <summary>From the middle of a mark's button to its corner.</summary>
    private const float ButtonReach = 22;

    /// <summary>Half a right angle: how far the land is turned.</summary>
    private static readonly float Diagonal = MathF.Sqrt(0.5f);

    /// <summary>The land, and the country around it, so that no corner is empty.</summary>
    public URLImage MapImage = null!, Surroundings = null!;

    public SceneObject RotatedLayer = null!, Arrow = null!, ClickArea = null!, RouteDot = null!;
    public UISprite Border = null!;
    public MapMarker MarkerTemplate = null!;

    /// <summary>The dots of team mates, with their names.</summary>
    public Repeater TeamMates = null!;

    /// <summary>Units of the window in which the land shows.</summary>
    public int Width = 640, Height = 428;

    /// <summary>The player has clicked a mark; the place where it stands, in the world of widgets.</summary>
    internal Action<MapPlace, Vector3>? PlaceClicked;

    /// <summary>These are the places that the map names now.</summary>
    internal Action<List<MapPlace>>? PlacesChanged;

    private readonly List<MapMarker> _markers = [];

    /// <summary>The dots ahead of him, and how many metres before the end of his way each one lies.</summary>
    private readonly List<(SceneObject Dot, Point At, float Left)> _routeDots = [];

    /// <summary>What was known when the places were named.</summary>
    private (IReadOnlyList<QuestMarker> Quests, int Villagers, int Level) _shownState;

    private GMapData? _map;
    private float _zoom = 1;
    private Vector2 _center;
    private double _nextUpdate;
    private bool _showsRoute;
    private StoryBoard? _plottedWalk;

    /// <summary>With its step a quest's place comes and goes, who lives there is told a little after the arrival, and a higher level opens gates.</summary>
    private (IReadOnlyList<QuestMarker> Quests, int Villagers, int Level) CurrentState => (QuestMarker.Current, _map!.CurrMapNpcs.Count, Global.Data.roleData!.Level);

    /// <summary>Units a metre.</summary>
    private float Scale => Height / ((_map!.MapWidth + _map.MapHeight) / 100f * Diagonal) * _zoom;

    internal void Show(int map)
    {
        _map = Global.CurrentMapData;
        _zoom = 1;
        _center = Vector2.Zero;
        MapImage.ShowImage($"NetImages/Map/above_{ConfigSettings.GetMapPicCodeByCode(map)}.png");
        Surroundings.ShowImage($"NetImages/Map/around_{ConfigSettings.GetMapPicCodeByCode(map)}.png");
        ShowPlaces(MapPlace.FindAll(map));
        _showsRoute = Global.Data.AutoRoadItemsList is { Count: > 0 };
    }

    private void ShowPlaces(List<MapPlace> places)
    {
        _shownState = CurrentState;
        PlacesChanged?.Invoke(places);
        while (_markers.Count < places.Count)
        {
            var mark = UITools.AddChild(MarkerTemplate.Transform.Parent!.Host, MarkerTemplate.Host).GetComponent<MapMarker>()!;
            mark.ResolveClick = FindClickedMarker;
            _markers.Add(mark);
        }
        for (var i = 0; i < _markers.Count; i++)
        {
            if (i >= places.Count)
            {
                _markers[i].Host.SetActive(false);
                continue;
            }
            var mark = _markers[i];
            mark.Show(places[i], place => PlaceClicked?.Invoke(place, mark.Transform.Position));
        }
        Arrange();
    }

    /// <summary>The button of a mark covers dots and names of others: the pointer means whose dot or name is there, or else the nearest.</summary>
    private MapMarker FindClickedMarker(MapMarker pressed)
    {
        var pointer = new Vector3(PointerPosition, 0);
        if (Way(pressed) > ButtonReach)
            return pressed;
        var marks = _markers.FindAll(static mark => mark.Host.ActiveSelf);
        var at = new Point((int)pointer.X, (int)pointer.Y);
        var nearest = marks.MinBy(Way)!;
        return nearest.Bounds.Contains(at) ? nearest : marks.Find(mark => mark.NameBounds.Contains(at)) ?? nearest;

        float Way(MapMarker mark) => Vector3.Distance(mark.Transform.LocalPosition, pointer);
    }

    /// <summary>Marks the hero's way with dots for as long as he follows a route.</summary>
    internal void ShowRoute() => _showsRoute = true;

    internal void HideRoute()
    {
        _showsRoute = false;
        _plottedWalk = null;
        foreach (var (dot, _, _) in _routeDots) UITools.Destroy(dot);
        _routeDots.Clear();
    }

    protected override void OnStarted() => UIEventListener.Get(ClickArea).onClick = _ => WalkToClick();

    private void Drag(SceneObject thing, Vector2 way) => Pan(way / Global.UICamera!.GetComponent<MyAnchorCamera>()!.resolutionScale);

    protected override void OnUpdate()
    {
        if (_map == null || Global.Data.GameScene?.Leader is not { } leader)
            return;
        Arrow.Transform.LocalPosition = ToView(leader.cx, leader.cy);
        Arrow.Transform.LocalEulerAngles = new Vector3(0, 0, 45 - leader.YAngle);
        if (Input.Wheel != 0 && UIPointer.hoveredObject is { } under && under.Transform.IsBelow(Transform)) Zoom(Input.Wheel);
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        if (_showsRoute && StoryBoard.FindStoryBoard(leader.RoleID) is { IsOver: false } walk && walk != _plottedWalk) PlotRoute(walk, leader);
        while (_routeDots is [var (dot, _, left), ..] && left + RouteDotSpacing > RemainingDistance(_plottedWalk!, leader))
        {
            UITools.Destroy(dot);
            _routeDots.RemoveAt(0);
        }
        if (_shownState != CurrentState) ShowPlaces(MapPlace.FindAll(Global.Data.roleData!.MapCode));
        else foreach (var mark in _markers)
            if (mark.Host.ActiveSelf) mark.UpdateQuestSign();
        ShowTeamMates();
    }

    /// <summary>Who is in sight is known more exactly than the team is told.</summary>
    private void ShowTeamMates()
    {
        var mates = (TeamState.Team?.TeamRoles ?? []).FindAll(static member => TeamState.IsOnSameMap(member) && member.RoleID != TeamState.OwnID);
        var dots = TeamMates.Show<UISprite>(mates.Count);
        for (var i = 0; i < dots.Count; i++)
        {
            var sprite = ObjectsManager.FindSprite(mates[i].RoleID);
            dots[i].Transform.LocalPosition = ToView(sprite?.cx ?? mates[i].PosX, sprite?.cy ?? mates[i].PosY);
            dots[i].GetComponentInChildren<UILabel>()!.text = TextSanitizer.ForLabel(mates[i].RoleName);
        }
    }

    private void PlotRoute(StoryBoard walk, GSprite leader)
    {
        HideRoute();
        _showsRoute = true;
        _plottedWalk = walk;
        var at = new Vector2(leader.cx, leader.cy) / 100;
        var left = RouteDotSpacing;
        var whole = RemainingDistance(walk, leader);
        foreach (var cell in walk.Path.Skip(walk.GetCurPathIndex()))
        {
            var corner = CentreOf(cell);
            while (Vector2.Distance(at, corner) is var length && length >= left && _routeDots.Count < MaxRouteDots)
            {
                at += (corner - at) / length * left;
                left = RouteDotSpacing;
                var dot = UITools.AddChild(RouteDot.Transform.Parent!.Host, RouteDot);
                dot.SetActive(true);
                _routeDots.Add((dot, new Point((int)(at.X * 100), (int)(at.Y * 100)), whole - (_routeDots.Count + 1) * RouteDotSpacing));
            }
            left -= Vector2.Distance(at, corner);
            at = corner;
        }
        PlaceRouteDots();
    }

    /// <summary>How many metres he still has to run.</summary>
    private static float RemainingDistance(StoryBoard walk, GSprite leader)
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
    private Vector3 ToView(int x, int y)
    {
        var way = new Vector2(x - _map!.MapWidth / 2f, y - _map.MapHeight / 2f) / 100;
        return new Vector3((new Vector2(way.X - way.Y, way.X + way.Y) * Diagonal - _center) * Scale, 0);
    }

    private Vector2 PointerPosition
    {
        get
        {
            var at = Transform.InverseTransformPoint(Global.UICamera!.ScreenRay(UIPointer.lastTouchPosition).Origin);
            return new Vector2(at.X, at.Y);
        }
    }

    private void WalkToClick()
    {
        var at = PointerPosition / Scale + _center;
        var place = new Vector2(at.X + at.Y, at.Y - at.X) * Diagonal * 100 + new Vector2(_map!.MapWidth, _map.MapHeight) / 2;
        MapPlace.WalkTo(new Point((int)place.X, (int)place.Y));
    }

    /// <summary>What is under the pointer stays there.</summary>
    private void Zoom(float notches)
    {
        var pointer = PointerPosition;
        var before = Scale;
        _zoom = Math.Clamp(_zoom * MathF.Pow(ZoomStep, notches), 1, MaxZoom);
        Pan(pointer - pointer / before * Scale);
    }

    /// <summary>The land never leaves the view.</summary>
    private void Pan(Vector2 way)
    {
        var most = new Vector2(Math.Max(0, Height * _zoom - Width), Height * (_zoom - 1)) / 2 / Scale;
        _center = Vector2.Clamp(_center - way / Scale, -most, most);
        Arrange();
    }

    private void Arrange()
    {
        RotatedLayer.Transform.LocalPosition = new Vector3(-_center * Scale, 0);
        var width = (int)(_map!.MapWidth / 100f * Scale);
        var height = (int)(_map.MapHeight / 100f * Scale);
        MapImage.Texture!.Resize(width, height);
        Surroundings.Texture!.Resize(width * 3, height * 3);
        Border.Resize(width + 4, height + 4);
        var marks = _markers.Where(static mark => mark.Host.ActiveSelf).ToList();
        // Names are in the way of whoever moves the map. While all of it is seen a hand that slips has clicked.
        Action<SceneObject, Vector2>? drag = _zoom > 1 ? Drag : null;
        UIEventListener.Get(ClickArea).onDrag = drag;
        foreach (var mark in marks)
        {
            mark.Transform.LocalPosition = ToView(mark.Place.Position.X, mark.Place.Position.Y);
            UIEventListener.Get(mark.NamePlate!.Host).onDrag = drag;
        }
        // Names give way to the marks and to each other.
        var taken = marks.ConvertAll(static mark => mark.Bounds);
        foreach (var mark in marks) mark.PositionName(taken);
        PlaceRouteDots();
    }

    private void PlaceRouteDots()
    {
        foreach (var (dot, at, _) in _routeDots) dot.Transform.LocalPosition = ToView(at.X, at.Y);
    }
}
