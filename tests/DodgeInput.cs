using Dawnmere.Engine;
using Dawnmere.Game;
using Server.Data;

namespace Dawnmere;

/// <summary>Steps out of what glows as a player does: a moment after he has seen it he holds the keys of the shortest way out, and lets them go as
/// soon as the hero stands outside. Then he thinks himself safe, and looks at that circle no more.</summary>
public sealed class DodgeInput
{
    /// <summary>Seconds until he has understood what he sees.</summary>
    public const double Fright = 0.4;

    /// <summary>Seconds by which a blow may come late.</summary>
    private const double Late = 0.1;

    /// <summary>The circle of a metre on the ground has the number 9100.</summary>
    private const int Circle = 9000;

    /// <summary>In centimetres: how far he looks for a way out, and what a way is longer that leads to the foe's feet.</summary>
    private const int Farthest = 900, Stride = 25, Detour = 150;

    /// <summary>The keys that lead each eighth of a turn on, from the right to the left of the screen and back.</summary>
    private static readonly Key[][] Ways = [[Key.D], [Key.W, Key.D], [Key.W], [Key.W, Key.A], [Key.A], [Key.S, Key.A], [Key.S], [Key.S, Key.D]];

    private readonly List<(int Mark, Point Middle, int Radius, double From, double To)> _circles = [];
    private Key[] _held = [];

    /// <summary>Something is about to strike, wherever he stands.</summary>
    public bool IsWarned => _circles.Count > 0;

    public bool IsWalking => _held.Length > 0;

    public void See(DecorationData mark, double now)
    {
        _circles.RemoveAll(circle => circle.To <= now);
        if (mark.DecoID > Circle) _circles.Add((mark.AutoID, new Point(mark.PosX, mark.PosY), mark.DecoID - Circle, now + Fright, now + mark.MaxLiveTicks / 1000.0 + Late));
    }

    public void Forget(int mark) => _circles.RemoveAll(circle => circle.Mark == mark);

    /// <summary>Once a frame.</summary>
    /// <param name="foe">Whom he does not run to.</param>
    public void Step(double now, Point? foe)
    {
        _circles.RemoveAll(circle => circle.To <= now);
        if (Global.Data.GameScene?.Leader is not { VLife: > 0 } leader || IsOutside(leader.Coordinate))
        {
            Stand();
            for (var i = 0; i < _circles.Count; i++)
                if (_circles[i].From <= now) _circles[i] = _circles[i] with { From = double.PositiveInfinity };
        }
        else if (!IsWalking && !_circles.Exists(circle => circle.From <= now && IsIn(leader.Coordinate, circle)))
            return;
        else if (!IsWalking || !(Length(leader.Coordinate, Array.IndexOf(Ways, _held)) < Farthest))
            Hold(Ways[Enumerable.Range(0, Ways.Length).MinBy(way => Length(leader.Coordinate, way) + (foe is { } there && IsTowards(leader.Coordinate, there, way) ? Detour : 0))]);
    }

    /// <summary>He holds the keys that lead there.</summary>
    public void Go(Point from, Point to) => Hold(Ways[Enumerable.Range(0, Ways.Length).MinBy(way => Global.GetTwoPointDistance(At(from, way, Stride), to))]);

    /// <summary>He lets all keys go.</summary>
    public void Stand() => Hold([]);

    public bool IsOutside(Point place) => !_circles.Exists(circle => IsIn(place, circle));

    private static bool IsIn(Point place, (int, Point Middle, int Radius, double, double) circle) => Global.GetTwoPointDistance(place, circle.Middle) <= circle.Radius;

    /// <summary>How far it is that way until nothing glows. Before a wall the way is longer the nearer that is.</summary>
    private double Length(Point from, int way)
    {
        for (var far = Stride; far < Farthest; far += Stride)
            if (At(from, way, far) is var place && Global.OnObstruction(place, Global.CurrentMapData)) return 2 * Farthest - far;
            else if (IsOutside(place)) return far;
        return Farthest;
    }

    private static bool IsTowards(Point from, Point foe, int way) => Global.GetTwoPointDistance(At(from, way, Stride), foe) < Global.GetTwoPointDistance(from, foe);

    /// <summary>The map's directions run the other way round, and are turned against the screen.</summary>
    private static Point At(Point from, int way, int far)
    {
        var step = Global.GetDirectionSubPoint((Ways.Length + 3 - way) % Ways.Length);
        return Global.GetExtensionPoint(from, new Point(from.X + step.X * Farthest, from.Y + step.Y * Farthest), far);
    }

    private void Hold(Key[] keys)
    {
        foreach (var key in _held.Except(keys)) Input.FeedKey(key, false);
        foreach (var key in keys.Except(_held)) Input.FeedKey(key, true);
        _held = keys;
    }
}
