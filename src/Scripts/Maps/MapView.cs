using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Maps;

/// <summary>The map image with markers, rotated like the minimap. It can be zoomed with the mouse wheel and then dragged.</summary>
public sealed class MapView : Behaviour
{
    private const float MaxZoom = 3, ZoomStep = 1.25f, RouteDotSpacing = 1.6f;
    private const int MaxRouteDots = 120;

    /// <summary>Distance from the centre of a marker's button to its corner.</summary>
    private const float ButtonReach = 22;

    /// <summary>Cosine of 45°, the angle by which the map is rotated.</summary>
    private static readonly float Diagonal = MathF.Sqrt(0.5f);

    /// <summary>The map, and the landscape around it that fills the corners.</summary>
    public URLImage MapImage = null!, Surroundings = null!;

    public SceneObject RotatedLayer = null!, Arrow = null!, ClickArea = null!, RouteDot = null!;
    public UISprite Border = null!;
    public MapMarker MarkerTemplate = null!;

    /// <summary>Dots with the names of team mates.</summary>
    public Repeater TeamMates = null!;

    /// <summary>Size of the visible area, in interface units.</summary>
    public int Width = 640, Height = 428;

    /// <summary>Called with the place that was clicked and the world position of its marker.</summary>
    internal Action<MapPlace, Vector3>? PlaceClicked;

    /// <summary>Called when the places on the map have changed.</summary>
    internal Action<List<MapPlace>>? PlacesChanged;

    private readonly List<MapMarker> _markers = [];

    /// <summary>The dots of the route ahead, and how many metres of the route are left at each.</summary>
    private readonly List<(SceneObject Dot, Point At, float Left)> _routeDots = [];

    /// <summary>The state for which the places were last built.</summary>
    private (IReadOnlyList<QuestMarker> Quests, int Villagers, int Level) _shownState;

    private GMapData? _map;
    private float _zoom = 1;
    private Vector2 _center;
    private double _nextUpdate;
    private bool _showsRoute;
    private StoryBoard? _plottedWalk;

    /// <summary>What the places depend on: quest goals, the NPCs that the server has sent, and the hero's level, which unlocks
    /// gates.</summary>
    private (IReadOnlyList<QuestMarker> Quests, int Villagers, int Level) CurrentState => (QuestMarker.Current, _map!.CurrMapNpcs.Count, Global.Data.roleData!.Level);

    /// <summary>In interface units per metre.</summary>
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

    /// <summary>Returns the marker that a click means: the nearest dot under the pointer, else the name there, else the nearest
    /// marker.</summary>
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

    /// <summary>Shows the hero's route as dots until it ends.</summary>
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

    /// <summary>Uses the exact position of team mates in sight. The team data of the others is updated less often.</summary>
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

    /// <summary>Length of the remaining route in metres.</summary>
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

    /// <summary>Converts a map position in centimetres to a position in the view.</summary>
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

    /// <summary>Zooms at the pointer: the point under it stays in place.</summary>
    private void Zoom(float notches)
    {
        var pointer = PointerPosition;
        var before = Scale;
        _zoom = Math.Clamp(_zoom * MathF.Pow(ZoomStep, notches), 1, MaxZoom);
        Pan(pointer - pointer / before * Scale);
    }

    /// <summary>Moves the map, but never out of the view.</summary>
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
        // Only a zoomed map can be dragged. Otherwise a click with a slight movement would count as a drag. Names must not block dragging.
        Action<SceneObject, Vector2>? drag = _zoom > 1 ? Drag : null;
        UIEventListener.Get(ClickArea).onDrag = drag;
        foreach (var mark in marks)
        {
            mark.Transform.LocalPosition = ToView(mark.Place.Position.X, mark.Place.Position.Y);
            UIEventListener.Get(mark.NamePlate!.Host).onDrag = drag;
        }
        // Names must not cover markers or each other.
        var taken = marks.ConvertAll(static mark => mark.Bounds);
        foreach (var mark in marks) mark.PositionName(taken);
        PlaceRouteDots();
    }

    private void PlaceRouteDots()
    {
        foreach (var (dot, at, _) in _routeDots) dot.Transform.LocalPosition = ToView(at.X, at.Y);
    }
}
