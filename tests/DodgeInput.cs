using Dawnmere.Engine;
using Dawnmere.Game;
using Server.Data;

namespace Dawnmere;

/// <summary>Dodges telegraphed attacks like a player: after a short reaction time it holds the keys for the shortest way out, and releases
/// them outside. From then on it ignores that circle.</summary>
public sealed class DodgeInput
{
    /// <summary>Reaction time in seconds.</summary>
    public const double ReactionTime = 0.4;

    /// <summary>How much later than announced an attack may hit, in seconds.</summary>
    private const double LateHitTime = 0.1;

    /// <summary>The ID of a telegraph's decoration is this number plus the radius in cm.</summary>
    private const int CircleDecorationBase = 9000;

    /// <summary>In cm: how far to look for a way out, the step of that search, and how much longer a way counts if it leads towards the
    /// enemy.</summary>
    private const int MaxDistance = 900, StepLength = 25, TowardsEnemyPenalty = 150;

    /// <summary>The keys for each direction in steps of 45 degrees, from the right of the screen over the top.</summary>
    private static readonly Key[][] DirectionKeys = [[Key.D], [Key.W, Key.D], [Key.W], [Key.W, Key.A], [Key.A], [Key.S, Key.A], [Key.S],
        [Key.S, Key.D]];

    private readonly List<(int Mark, Point Middle, int Radius, double From, double To)> _circles = [];
    private Key[] _heldKeys = [];

    /// <summary>Whether any telegraph is active, wherever it is.</summary>
    public bool HasWarning => _circles.Count > 0;

    public bool IsWalking => _heldKeys.Length > 0;

    public void AddCircle(DecorationData mark, double now)
    {
        _circles.RemoveAll(circle => circle.To <= now);
        if (mark.DecoID > CircleDecorationBase)
            _circles.Add((mark.AutoID, new Point(mark.PosX, mark.PosY), mark.DecoID - CircleDecorationBase, now + ReactionTime,
                now + mark.MaxLiveTicks / 1000.0 + LateHitTime));
    }

    public void RemoveCircle(int mark) => _circles.RemoveAll(circle => circle.Mark == mark);

    /// <summary>Call it once a frame.</summary>
    /// <param name="foe">Position of the enemy, which is avoided.</param>
    public void Update(double now, Point? foe)
    {
        _circles.RemoveAll(circle => circle.To <= now);
        if (Global.Data.GameScene?.Leader is not { VLife: > 0 } leader || IsOutside(leader.Coordinate))
        {
            ReleaseKeys();
            for (var i = 0; i < _circles.Count; i++)
                if (_circles[i].From <= now) _circles[i] = _circles[i] with { From = double.PositiveInfinity };
        }
        else if (!IsWalking && !_circles.Exists(circle => circle.From <= now && IsInside(leader.Coordinate, circle)))
            return;
        else if (!IsWalking || !(EscapeDistance(leader.Coordinate, Array.IndexOf(DirectionKeys, _heldKeys)) < MaxDistance))
            HoldKeys(DirectionKeys[Enumerable.Range(0, DirectionKeys.Length)
                .MinBy(way => EscapeDistance(leader.Coordinate, way) + (foe is { } there && IsTowards(leader.Coordinate, there, way)
                    ? TowardsEnemyPenalty : 0))]);
    }

    /// <summary>Holds the keys that lead from one position to another.</summary>
    public void RunTo(Point from, Point to) =>
        HoldKeys(DirectionKeys[Enumerable.Range(0, DirectionKeys.Length)
            .MinBy(way => Global.GetTwoPointDistance(PointAlong(from, way, StepLength), to))]);

    /// <summary>Releases all keys.</summary>
    public void ReleaseKeys() => HoldKeys([]);

    public bool IsOutside(Point place) => !_circles.Exists(circle => IsInside(place, circle));

    private static bool IsInside(Point place, (int, Point Middle, int Radius, double, double) circle) =>
        Global.GetTwoPointDistance(place, circle.Middle) <= circle.Radius;

    /// <summary>Distance in a direction until the character is outside of all telegraphs. A wall in the way counts as a long distance, the
    /// longer the nearer it is.</summary>
    private double EscapeDistance(Point from, int way)
    {
        for (var far = StepLength; far < MaxDistance; far += StepLength)
            if (PointAlong(from, way, far) is var place && Global.OnObstruction(place, Global.CurrentMapData)) return 2 * MaxDistance - far;
            else if (IsOutside(place)) return far;
        return MaxDistance;
    }

    private static bool IsTowards(Point from, Point foe, int way) =>
        Global.GetTwoPointDistance(PointAlong(from, way, StepLength), foe) < Global.GetTwoPointDistance(from, foe);

    /// <summary>The map's directions are numbered the other way round and rotated relative to the screen.</summary>
    private static Point PointAlong(Point from, int way, int far)
    {
        var step = Global.GetDirectionSubPoint((DirectionKeys.Length + 3 - way) % DirectionKeys.Length);
        return Global.GetExtensionPoint(from, new Point(from.X + step.X * MaxDistance, from.Y + step.Y * MaxDistance), far);
    }

    private void HoldKeys(Key[] keys)
    {
        foreach (var key in _heldKeys.Except(keys)) Input.FeedKey(key, false);
        foreach (var key in keys.Except(_heldKeys)) Input.FeedKey(key, true);
        _heldKeys = keys;
    }
}
