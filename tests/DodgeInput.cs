using Dawnmere.Engine;
using Dawnmere.Game;
using Server.Data;

namespace Dawnmere;

/// <summary>Steps out of what glows as a player does: a moment after he has seen it he holds the keys of the shortest way out, and lets them go as
/// soon as the hero stands outside. Then he thinks himself safe, and looks at that circle no more.</summary>
public sealed class DodgeInput
{
    /// <summary>Seconds until he has understood what he sees.</summary>
    public const double ReactionTime = 0.4;

    /// <summary>Seconds by which a blow may come late.</summary>
    private const double LateHitTime = 0.1;

    /// <summary>The circle of a metre on the ground has the number 9100.</summary>
    private const int CircleDecorationBase = 9000;

    /// <summary>In centimetres: how far he looks for a way out, and what a way is longer that leads to the foe's feet.</summary>
    private const int MaxDistance = 900, StepLength = 25, TowardsEnemyPenalty = 150;

    /// <summary>The keys that lead each eighth of a turn on, from the right to the left of the screen and back.</summary>
    private static readonly Key[][] DirectionKeys = [[Key.D], [Key.W, Key.D], [Key.W], [Key.W, Key.A], [Key.A], [Key.S, Key.A], [Key.S], [Key.S, Key.D]];

    private readonly List<(int Mark, Point Middle, int Radius, double From, double To)> _circles = [];
    private Key[] _heldKeys = [];

    /// <summary>Something is about to strike, wherever he stands.</summary>
    public bool HasWarning => _circles.Count > 0;

    public bool IsWalking => _heldKeys.Length > 0;

    public void AddCircle(DecorationData mark, double now)
    {
        _circles.RemoveAll(circle => circle.To <= now);
        if (mark.DecoID > CircleDecorationBase) _circles.Add((mark.AutoID, new Point(mark.PosX, mark.PosY), mark.DecoID - CircleDecorationBase, now + ReactionTime, now + mark.MaxLiveTicks / 1000.0 + LateHitTime));
    }

    public void RemoveCircle(int mark) => _circles.RemoveAll(circle => circle.Mark == mark);

    /// <summary>Once a frame.</summary>
    /// <param name="foe">Whom he does not run to.</param>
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
            HoldKeys(DirectionKeys[Enumerable.Range(0, DirectionKeys.Length).MinBy(way => EscapeDistance(leader.Coordinate, way) + (foe is { } there && IsTowards(leader.Coordinate, there, way) ? TowardsEnemyPenalty : 0))]);
    }

    /// <summary>He holds the keys that lead there.</summary>
    public void RunTo(Point from, Point to) => HoldKeys(DirectionKeys[Enumerable.Range(0, DirectionKeys.Length).MinBy(way => Global.GetTwoPointDistance(PointAlong(from, way, StepLength), to))]);

    /// <summary>He lets all keys go.</summary>
    public void ReleaseKeys() => HoldKeys([]);

    public bool IsOutside(Point place) => !_circles.Exists(circle => IsInside(place, circle));

    private static bool IsInside(Point place, (int, Point Middle, int Radius, double, double) circle) => Global.GetTwoPointDistance(place, circle.Middle) <= circle.Radius;

    /// <summary>How far it is that way until nothing glows. Before a wall the way is longer the nearer that is.</summary>
    private double EscapeDistance(Point from, int way)
    {
        for (var far = StepLength; far < MaxDistance; far += StepLength)
            if (PointAlong(from, way, far) is var place && Global.OnObstruction(place, Global.CurrentMapData)) return 2 * MaxDistance - far;
            else if (IsOutside(place)) return far;
        return MaxDistance;
    }

    private static bool IsTowards(Point from, Point foe, int way) => Global.GetTwoPointDistance(PointAlong(from, way, StepLength), foe) < Global.GetTwoPointDistance(from, foe);

    /// <summary>The map's directions run the other way round, and are turned against the screen.</summary>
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
