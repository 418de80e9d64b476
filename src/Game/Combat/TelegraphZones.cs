namespace Dawnmere.Game;

/// <summary>
/// Where the ground is about to be struck, and until when. What the leader does by himself in a fight asks here: he goes neither into such a
/// place nor through one, but waits before it until the blow has fallen. Who stands in it already is not led out.
/// </summary>
public sealed class TelegraphZones(GScene scene)
{
    /// <summary>The circle of a metre on the ground has the number 9100.</summary>
    private const int Circle = 9000;

    private const string Picture = "yujing";

    /// <summary>Milliseconds that a blow may come late, and centimetres from look to look along a way.</summary>
    private const int Late = 200, Stride = 20;

    private readonly Dictionary<int, TelegraphCircle> _circles = [];
    private readonly PriorityQueue<int, long> _falls = new();
    private (Point Place, ExtActionTypes Action, Point End)? _goal;
    private PooledEffect? _picture;
    private TelegraphRenderer? _shape;

    /// <summary>A blow is to fall somewhere in sight.</summary>
    public bool AreThere
    {
        get
        {
            if (_circles.Count == 0)
                return false;
            var now = Global.GetCorrectLocalTime();
            foreach (var (id, circle) in _circles)
                if (now > circle.Falls + Late) _circles.Remove(id);
            return _circles.Count > 0;
        }
    }

    /// <summary>He has stopped before one, or will. His way has to be begun anew.</summary>
    public bool HoldHim { get; private set; }

    /// <summary>Where they are, in centimetres. The player must see them all.</summary>
    public IEnumerable<(Point Middle, int Radius)> Places => AreThere ? _circles.Values.Select(static circle => (circle.Middle, circle.Radius)) : [];

    /// <summary>Whoever stands there will be struck, by this monster or by any.</summary>
    public bool Threaten(Point place, int? monster = null) => AreThere && _circles.Values.Any(circle => (monster ?? circle.Owner) == circle.Owner && circle.Covers(place));

    /// <summary>This monster has announced a blow that is still to fall.</summary>
    public bool ComeFrom(int monster)
    {
        var now = Global.GetCorrectLocalTime();
        foreach (var circle in _circles.Values)
            if (circle.Owner == monster && now < circle.Falls) return true;
        return false;
    }

    /// <summary>False when the mark is something else, which stands by itself.</summary>
    public bool Add(DecorationData mark)
    {
        if (mark.DecoID <= Circle)
            return false;
        if (mark.MapCode != scene.MapCode)
            return true;
        var danger = new TelegraphCircle(new Point(mark.PosX, mark.PosY), mark.DecoID - Circle, mark.StartTicks, mark.StartTicks + mark.MaxLiveTicks, mark.OwnerID);
        _circles[mark.AutoID] = danger;
        _falls.Enqueue(mark.AutoID, danger.Falls);
        GoAnew();
        return true;
    }

    public void Remove(int id) => _circles.Remove(id);

    public void Clear()
    {
        _circles.Clear();
        _falls.Clear();
        Show();
    }

    /// <summary>Once a frame. When a blow falls, the server waits for a word of the hero: his steps out of it may still be on their way.</summary>
    public void Step()
    {
        var hasFallen = false;
        while (_falls.TryPeek(out _, out var due) && due <= Global.GetCorrectLocalTime())
        {
            _falls.Dequeue();
            hasFallen = true;
        }
        if (hasFallen) GameInstance.Game.SpriteHeart();
        Show();
    }

    private void Show()
    {
        if (AreThere)
        {
            // What could not be had is asked for again with the next danger, not in each frame.
            if (_picture == null || _picture.IsOver && _shape != null)
            {
                _shape = null;
                _picture = new PooledEffect(new FxResLoaderData { assetName = Picture }, player => _shape = player.Host.GetComponentInChildren<TelegraphRenderer>());
            }
            _shape?.Show(_circles.Values, Global.GetCorrectLocalTime());
        }
        else if (_picture != null)
        {
            _picture.Dispose();
            _picture = null;
            _shape = null;
        }
    }

    /// <summary>He does not go straight there by himself now. What he stands in already is no reason.</summary>
    public bool Bar(Point place) => scene.Leader is { Coordinate: var here } && Ahead(here).Exists(circle => Crosses(circle, here, place));

    /// <summary>Something has come between on the way that he goes by himself. False when he is on none.</summary>
    public bool GoAnew() => _goal is { } goal && scene.Leader is { Action: GActions.Walk or GActions.Run, FindRoadType: not AutoFindRoadType.HandMove } leader
        && leader.Destination == goal.End && Go(goal.Place, goal.Action);

    /// <summary>A step that the player has not asked for. False when no way leads there; who has to wait has one.</summary>
    public bool Go(Point place, ExtActionTypes action = ExtActionTypes.EXTACTION_NONE)
    {
        if (scene.Leader is not { VLife: > 0 } leader)
            return false;
        if (SafePart(leader, place) is { } part)
        {
            HoldHim = true;
            var from = leader.Coordinate;
            if (part.Count > 2 && scene.AStarMove(leader, place, GActions.Run, action, part, noMouseHint: true))
                GameInstance.Game.SpriteMoveTo(from, leader.Destination, GActions.Run, (int)action);
            else scene.StopHere(leader);
        }
        else
        {
            HoldHim = false;
            if (!scene.LinearMove(leader, place, GActions.Run, action, noMouseHint: true))
                return false;
        }
        _goal = (place, action, leader.Destination);
        return true;
    }

    /// <summary>The corners of the way there, column and row of each, up to the last cell before a danger; null when nothing is in the way.</summary>
    private List<int>? SafePart(GSprite leader, Point place)
    {
        if (Ahead(leader.Coordinate) is not { Count: > 0 } ahead)
            return null;
        var cell = GScene.CellOf(leader.Coordinate);
        var begin = leader.Coordinate;
        var way = new List<int> { cell.X, cell.Y };
        if (scene.FindPath(leader, cell, GScene.CellOf(place)) is not { } corners)
            return way;
        foreach (var corner in corners)
        {
            var last = cell;
            while (cell.X != corner.x || cell.Y != corner.y)
            {
                cell = new Point(cell.X + Math.Sign(corner.x - cell.X), cell.Y + Math.Sign(corner.y - cell.Y));
                if (ahead.Exists(circle => Crosses(circle, begin, GScene.CentreOf(cell))))
                {
                    if (last.X != way[^2] || last.Y != way[^1]) way.AddRange([last.X, last.Y]);
                    return way;
                }
                last = cell;
            }
            if (cell.X == way[^2] && cell.Y == way[^1])
                continue;
            way.AddRange([cell.X, cell.Y]);
            begin = GScene.CentreOf(cell);
        }
        return null;
    }

    private List<TelegraphCircle> Ahead(Point here) => AreThere ? [.. _circles.Values.Where(circle => !circle.Covers(here))] : [];

    private static bool Crosses(TelegraphCircle circle, Point from, Point to)
    {
        for (var far = Global.GetTwoPointDistance(from, to); far > 0; far -= Stride)
            if (circle.Covers(Global.GetExtensionPoint(from, to, far))) return true;
        return false;
    }
}
