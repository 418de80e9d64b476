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
    private const float ButtonCornerDistance = 22;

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
    private readonly List<(SceneObject Dot, Point Position, float DistanceLeft)> _routeDots = [];

    /// <summary>The state for which the places were last built.</summary>
    private (IReadOnlyList<QuestMarker> Quests, int Npcs, int Level) _shownState;

    private GMapData? _map;
    private float _zoom = 1;
    private Vector2 _center;
    private double _nextUpdate;
    private bool _showsRoute;
    private StoryBoard? _plottedWalk;

    /// <summary>What the places depend on: quest goals, the NPCs that the server has sent, and the hero's level, which unlocks
    /// gates.</summary>
    private (IReadOnlyList<QuestMarker> Quests, int Npcs, int Level) CurrentState =>
        (QuestMarker.Current, _map!.CurrMapNpcs.Count, Global.Data.roleData!.Level);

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
            var marker = UITools.AddChild(MarkerTemplate.Transform.Parent!.Host, MarkerTemplate.Host).GetComponent<MapMarker>()!;
            marker.ResolveClick = FindClickedMarker;
            _markers.Add(marker);
        }
        for (var i = 0; i < _markers.Count; i++)
        {
            if (i >= places.Count)
            {
                _markers[i].Host.SetActive(false);
                continue;
            }
            var marker = _markers[i];
            marker.Show(places[i], place => PlaceClicked?.Invoke(place, marker.Transform.Position));
        }
        Arrange();
    }

    /// <summary>Returns the marker that a click means: the nearest dot under the pointer, else the name there, else the nearest
    /// marker.</summary>
    private MapMarker FindClickedMarker(MapMarker pressed)
    {
        var pointer = new Vector3(PointerPosition, 0);
        if (DistanceToPointer(pressed) > ButtonCornerDistance)
            return pressed;
        var visibleMarkers = _markers.FindAll(static marker => marker.Host.ActiveSelf);
        var point = new Point((int)pointer.X, (int)pointer.Y);
        var nearest = visibleMarkers.MinBy(DistanceToPointer)!;
        return nearest.Bounds.Contains(point) ? nearest : visibleMarkers.Find(marker => marker.NameBounds.Contains(point)) ?? nearest;

        float DistanceToPointer(MapMarker marker) => Vector3.Distance(marker.Transform.LocalPosition, pointer);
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

    private void Drag(SceneObject source, Vector2 movement) =>
        Pan(movement / Global.UICamera!.GetComponent<MyAnchorCamera>()!.resolutionScale);

    protected override void OnUpdate()
    {
        if (_map == null || Global.Data.GameScene?.Leader is not { } leader)
            return;
        Arrow.Transform.LocalPosition = ToView(leader.cx, leader.cy);
        Arrow.Transform.LocalEulerAngles = new Vector3(0, 0, 45 - leader.YAngle);
        if (Input.Wheel != 0 && UIPointer.hoveredObject is { } under && under.Transform.IsBelow(Transform)) Zoom(Input.Wheel);
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        if (_showsRoute && StoryBoard.FindStoryBoard(leader.RoleID) is { IsOver: false } storyBoard && storyBoard != _plottedWalk)
            PlotRoute(storyBoard, leader);
        while (_routeDots is [var (dot, _, left), ..] && left + RouteDotSpacing > RemainingDistance(_plottedWalk!, leader))
        {
            UITools.Destroy(dot);
            _routeDots.RemoveAt(0);
        }
        if (_shownState != CurrentState) ShowPlaces(MapPlace.FindAll(Global.Data.roleData!.MapCode));
        else foreach (var marker in _markers)
            if (marker.Host.ActiveSelf) marker.UpdateQuestSign();
        ShowTeamMates();
    }

    /// <summary>Uses the exact position of team mates in sight. The team data of the others is updated less often.</summary>
    private void ShowTeamMates()
    {
        var teamMates = (TeamState.Team?.TeamRoles ?? []).FindAll(static member => TeamState.IsOnSameMap(member)
            && member.RoleID != TeamState.OwnID);
        var dots = TeamMates.Show<UISprite>(teamMates.Count);
        for (var i = 0; i < dots.Count; i++)
        {
            var sprite = ObjectsManager.FindSprite(teamMates[i].RoleID);
            dots[i].Transform.LocalPosition = ToView(sprite?.cx ?? teamMates[i].PosX, sprite?.cy ?? teamMates[i].PosY);
            dots[i].GetComponentInChildren<UILabel>()!.text = TextSanitizer.ForLabel(teamMates[i].RoleName);
        }
    }

    private void PlotRoute(StoryBoard storyBoard, GSprite leader)
    {
        HideRoute();
        _showsRoute = true;
        _plottedWalk = storyBoard;
        var position = new Vector2(leader.cx, leader.cy) / 100;
        var distanceToDot = RouteDotSpacing;
        var totalDistance = RemainingDistance(storyBoard, leader);
        foreach (var cell in storyBoard.Path.Skip(storyBoard.GetCurPathIndex()))
        {
            var waypoint = CentreOf(cell);
            while (Vector2.Distance(position, waypoint) is var length && length >= distanceToDot && _routeDots.Count < MaxRouteDots)
            {
                position += (waypoint - position) / length * distanceToDot;
                distanceToDot = RouteDotSpacing;
                var dot = UITools.AddChild(RouteDot.Transform.Parent!.Host, RouteDot);
                dot.SetActive(true);
                _routeDots.Add((dot, new Point((int)(position.X * 100), (int)(position.Y * 100)),
                    totalDistance - (_routeDots.Count + 1) * RouteDotSpacing));
            }
            distanceToDot -= Vector2.Distance(position, waypoint);
            position = waypoint;
        }
        PlaceRouteDots();
    }

    /// <summary>Length of the remaining route in metres.</summary>
    private static float RemainingDistance(StoryBoard storyBoard, GSprite leader)
    {
        var position = new Vector2(leader.cx, leader.cy) / 100;
        var length = 0f;
        for (var i = storyBoard.GetCurPathIndex(); i < storyBoard.Path.Count; i++)
        {
            var waypoint = CentreOf(storyBoard.Path[i]);
            length += Vector2.Distance(position, waypoint);
            position = waypoint;
        }
        return length;
    }

    private static Vector2 CentreOf(ANode cell) => new(cell.x + 0.5f, cell.y + 0.5f);

    /// <summary>Converts a map position in centimetres to a position in the view.</summary>
    private Vector3 ToView(int x, int y)
    {
        var offset = new Vector2(x - _map!.MapWidth / 2f, y - _map.MapHeight / 2f) / 100;
        return new Vector3((new Vector2(offset.X - offset.Y, offset.X + offset.Y) * Diagonal - _center) * Scale, 0);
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
    private void Pan(Vector2 movement)
    {
        var limit = new Vector2(Math.Max(0, Height * _zoom - Width), Height * (_zoom - 1)) / 2 / Scale;
        _center = Vector2.Clamp(_center - movement / Scale, -limit, limit);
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
        var visibleMarkers = _markers.Where(static marker => marker.Host.ActiveSelf).ToList();
        // Only a zoomed map can be dragged. Otherwise a click with a slight movement would count as a drag. Names must not block dragging.
        Action<SceneObject, Vector2>? drag = _zoom > 1 ? Drag : null;
        UIEventListener.Get(ClickArea).onDrag = drag;
        foreach (var marker in visibleMarkers)
        {
            marker.Transform.LocalPosition = ToView(marker.Place.Position.X, marker.Place.Position.Y);
            UIEventListener.Get(marker.NamePlate!.Host).onDrag = drag;
        }
        // Names avoid markers and each other.
        var occupied = visibleMarkers.ConvertAll(static marker => marker.Bounds);
        foreach (var marker in visibleMarkers) marker.PositionName(occupied);
        PlaceRouteDots();
    }

    private void PlaceRouteDots()
    {
        foreach (var (dot, position, _) in _routeDots) dot.Transform.LocalPosition = ToView(position.X, position.Y);
    }
}
