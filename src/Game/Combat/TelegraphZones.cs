namespace Dawnmere.Game;

/// <summary>The areas that attacks are about to hit. Automatic movement in a fight never enters or crosses them, but waits in front until
/// the attack is over. It does not lead the leader out of an area in which he stands: dodging is left to the player.</summary>
public sealed class TelegraphZones(GScene scene)
{
    /// <summary>A decoration with a larger id is a telegraph. The difference is its radius in cm.</summary>
    private const int CircleDecorationBase = 9000;

    private const string EffectName = "yujing";

    /// <summary>How long a circle is kept after its hit, in ms, because the hit may come late.</summary>
    private const int HitTolerance = 200;

    /// <summary>Distance in cm between two checked points of a path.</summary>
    private const int SampleStep = 20;

    private readonly Dictionary<int, TelegraphCircle> _circles = [];
    private readonly PriorityQueue<int, long> _hitTimes = new();
    private (Point Place, ExtActionTypes Action, Point End)? _move;
    private PooledEffect? _effect;
    private TelegraphRenderer? _renderer;

    /// <summary>Whether there are any telegraphs.</summary>
    public bool HasAny => _circles.Count > 0 && ActiveCircles.Any();

    /// <summary>Telegraphs whose hit is not over yet. Allocates nothing if there are none, because callers run in each frame.</summary>
    private IEnumerable<TelegraphCircle> ActiveCircles => _circles.Count == 0 ? [] : FindActiveCircles();

    /// <summary>Whether the last automatic move leads only up to a telegraph. It has to be started again when the attack is over.</summary>
    public bool IsBlockingLeader { get; private set; }

    /// <summary>Centre and radius of each telegraph, in cm. The camera keeps them all visible. It asks in every frame, so nothing is
    /// allocated without telegraphs.</summary>
    public IEnumerable<(Point Middle, int Radius)> Circles =>
        _circles.Count == 0 ? [] : ActiveCircles.Select(static circle => (circle.Center, circle.Radius));

    /// <summary>Whether an attack will hit this place, by any monster or by the given one.</summary>
    public bool Covers(Point place, int? monster = null) =>
        ActiveCircles.Any(circle => (monster ?? circle.OwnerID) == circle.OwnerID && circle.Contains(place));

    /// <summary>Whether this monster has announced an attack that is still to come.</summary>
    public bool HasPendingFrom(int monster)
    {
        var now = Global.GetCorrectLocalTime();
        foreach (var circle in _circles.Values)
            if (circle.OwnerID == monster && now < circle.HitTime) return true;
        return false;
    }

    /// <summary>Returns false if the decoration is no telegraph.</summary>
    public bool Add(DecorationData decoration)
    {
        if (decoration.DecoID <= CircleDecorationBase)
            return false;
        if (decoration.MapCode != scene.MapCode
            || _circles.Count >= GData.MaxObjectsOfOneKind && !_circles.ContainsKey(decoration.AutoID))
            return true;
        var circle = new TelegraphCircle(new Point(decoration.PosX, decoration.PosY), decoration.DecoID - CircleDecorationBase,
            decoration.StartTicks, decoration.StartTicks + decoration.MaxLiveTicks, decoration.OwnerID);
        _circles[decoration.AutoID] = circle;
        _hitTimes.Enqueue(decoration.AutoID, circle.HitTime);
        Repath();
        return true;
    }

    public void Remove(int id) => _circles.Remove(id);

    public void Clear()
    {
        _circles.Clear();
        _hitTimes.Clear();
        UpdateEffect();
    }

    /// <summary>
    /// Called once per frame. At each hit the server waits for the leader's position, because his steps out of the area may still be on
    /// their way.
    /// </summary>
    public void Update()
    {
        var hasHit = false;
        while (_hitTimes.TryPeek(out _, out var due) && due <= Global.GetCorrectLocalTime())
        {
            _hitTimes.Dequeue();
            hasHit = true;
        }
        if (hasHit) GameInstance.Game.SpriteHeart();
        RemoveExpired();
        UpdateEffect();
    }

    private void RemoveExpired()
    {
        var now = Global.GetCorrectLocalTime();
        foreach (var (id, circle) in _circles)
            if (now > circle.HitTime + HitTolerance) _circles.Remove(id);
    }

    private void UpdateEffect()
    {
        if (HasAny)
        {
            // An effect that could not be loaded is requested again with the next telegraph, not in each frame.
            if (_effect == null || _effect.IsOver && _renderer != null)
            {
                _renderer = null;
                _effect = new PooledEffect(new FxResLoaderData { assetName = EffectName },
                    player => _renderer = player.Host.GetComponentInChildren<TelegraphRenderer>());
            }
            _renderer?.Show(_circles.Values, Global.GetCorrectLocalTime());
        }
        else if (_effect != null)
        {
            _effect.Dispose();
            _effect = null;
            _renderer = null;
        }
    }

    /// <summary>Whether the leader's straight way to a place leads through a telegraph. A telegraph in which he already stands does not
    /// count.</summary>
    public bool BlocksStraightPath(Point place) =>
        scene.Leader is { Coordinate: var here } && CirclesNotAround(here).Exists(circle => Crosses(circle, here, place));

    /// <summary>Searches the path of the current automatic move again, because a new telegraph may block it. Returns false if there is no
    /// such move.</summary>
    public bool Repath()
    {
        if (_move is not { } move || scene.Leader is not { Action: GActions.Walk or GActions.Run } leader)
            return false;
        var isUnderWay = leader.FindRoadType != AutoFindRoadType.HandMove && leader.Destination == move.End;
        return isUnderWay && MoveTo(move.Place, move.Action);
    }

    /// <summary>Starts an automatic move, up to the first telegraph in the way. Returns false if there is no path. But while there is a
    /// telegraph that the leader does not stand in, a missing path counts as blocked by it: he stops, and the result is true.</summary>
    public bool MoveTo(Point place, ExtActionTypes action = ExtActionTypes.EXTACTION_NONE)
    {
        if (scene.Leader is not { VLife: > 0 } leader)
            return false;
        if (SafePathPart(leader, place) is { } safePart)
        {
            IsBlockingLeader = true;
            var from = leader.Coordinate;
            if (safePart.Count > 2 && scene.AStarMove(leader, place, GActions.Run, action, safePart, noMouseHint: true))
                GameInstance.Game.SpriteMoveTo(from, leader.Destination, GActions.Run, (int)action);
            else scene.StopMoving(leader);
        }
        else
        {
            IsBlockingLeader = false;
            if (!scene.LinearMove(leader, place, GActions.Run, action, noMouseHint: true))
                return false;
        }
        _move = (place, action, leader.Destination);
        return true;
    }

    /// <summary>Returns the corners of the path up to the last cell before a telegraph, as column and row of each; null if no telegraph is
    /// in the way. Without any path it returns only the leader's cell.</summary>
    private List<int>? SafePathPart(GSprite leader, Point place)
    {
        if (CirclesNotAround(leader.Coordinate) is not { Count: > 0 } circles)
            return null;
        var cell = GScene.CellOf(leader.Coordinate);
        var legStart = leader.Coordinate;
        var path = new List<int> { cell.X, cell.Y };
        if (scene.FindPath(leader, cell, GScene.CellOf(place)) is not { } corners)
            return path;
        foreach (var corner in corners)
        {
            var previous = cell;
            while (cell.X != corner.x || cell.Y != corner.y)
            {
                cell = new Point(cell.X + Math.Sign(corner.x - cell.X), cell.Y + Math.Sign(corner.y - cell.Y));
                if (circles.Exists(circle => Crosses(circle, legStart, GScene.CenterOf(cell))))
                {
                    if (previous.X != path[^2] || previous.Y != path[^1]) path.AddRange([previous.X, previous.Y]);
                    return path;
                }
                previous = cell;
            }
            if (cell.X == path[^2] && cell.Y == path[^1])
                continue;
            path.AddRange([cell.X, cell.Y]);
            legStart = GScene.CenterOf(cell);
        }
        return null;
    }

    private IEnumerable<TelegraphCircle> FindActiveCircles()
    {
        var now = Global.GetCorrectLocalTime();
        foreach (var circle in _circles.Values)
            if (now <= circle.HitTime + HitTolerance) yield return circle;
    }

    private List<TelegraphCircle> CirclesNotAround(Point here) =>
        [.. ActiveCircles.Where(circle => !circle.Contains(here))];

    private static bool Crosses(TelegraphCircle circle, Point from, Point to)
    {
        for (var distance = Global.GetTwoPointDistance(from, to); distance > 0; distance -= SampleStep)
            if (circle.Contains(Global.GetExtensionPoint(from, to, distance))) return true;
        return false;
    }
}
