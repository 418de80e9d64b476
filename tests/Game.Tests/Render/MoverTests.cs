/*
 * Tests the components that move effects: splines through markers, Bezier curves, a spiral, and
 * the pull towards a target. Each test places an object in a cleared world, runs the loop in steps
 * of a tenth of a second, and compares positions with a small tolerance. Expected positions
 * therefore follow from the number of steps and the duration of the movement.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Effects that move along markers, on curves, around an axis, or to a target.</summary>
public sealed class MoverTests : IDisposable
{
    public MoverTests() => World.Clear(survivorsToo: true);

    public void Dispose() => GameHost.End();

    private static void Step(int tenths)
    {
        for (var i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.02f, $"expected {expected}, got {actual}");

    [Theory]
    [InlineData(false, eWrapMode.ONCE, 20, 0, 0)]   // at the second marker
    [InlineData(false, eWrapMode.ONCE, 60, 4, 4)]   // stays at the last one
    [InlineData(false, eWrapMode.LOOP, 41, 0, -4)]  // from the start again
    [InlineData(true, eWrapMode.ONCE, 50, 0, -4)]   // back where it began
    public void Spline_passes_its_markers_in_the_order_of_their_names(bool isClosed, eWrapMode wrap, int tenths, float x, float z)
    {
        // The markers are created as c, a, b, so the order of creation would give a wrong path. By
        // name it runs from (0, 0, -4) through the origin to (4, 0, 4), and with a duration of 4
        // the middle marker is reached after 20 tenths.
        var root = new SceneObject("spline");
        foreach (var (name, position) in new[] { ("c", new Vector3(4, 0, 4)), ("a", new Vector3(0, 0, -4)), ("b", Vector3.Zero) })
            new SceneObject(name, root).Transform.Position = position;
        var spark = new SceneObject("spark");
        spark.AddComponent<FxSplineInterpolator>();
        spark.AddComponent(new FxSplineController { SplineRoot = root, Duration = 4, AutoClose = isClosed, WrapMode = wrap });
        Step(tenths);
        // The markers are hidden once the spline has taken their positions.
        Assert.False(root.ActiveSelf);
        AssertNear(new Vector3(x, 0, z), spark.Transform.Position);
    }

    [Fact]
    public void Spline_rejects_new_markers_during_the_movement()
    {
        var spline = new SceneObject("spline").AddComponent<FxSplineInterpolator>();
        // Starting without any points is an error.
        Assert.Throws<InvalidOperationException>(() => spline.StartInterpolation(null, false, 0));
        spline.AddPoint(Vector3.Zero, Quaternion.Identity, 0, Vector2.UnitY);
        spline.AddPoint(Vector3.UnitX, Quaternion.Identity, 1, Vector2.UnitY);
        var ends = 0;
        spline.StartInterpolation(() => ends++, true, 0);
        Assert.Throws<InvalidOperationException>(() => spline.AddPoint(default, default, 2, default));
        AssertNear(Vector3.UnitX / 2, spline.GetHermiteAtTime(0.5f));
        // Three seconds are far more than the one second between the points, so a callback that
        // ran again after the end would be counted.
        Step(30);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void New_curve_replaces_the_current_one()
    {
        var mover = new SceneObject("coin").AddComponent<BezierMove>();
        mover.Move(Vector3.Zero, Vector3.UnitX * 9, Vector3.Zero, Vector3.Zero, 5);
        Step(3);
        mover.Move(Vector3.Zero, Vector3.UnitY * 4, Vector3.Zero, Vector3.Zero, 1);
        Step(5);
        // Half of the new curve's one second gives half of its height of 4. If the first curve
        // were still running, it would pull the coin along x.
        AssertNear(Vector3.UnitY * 2, mover.Transform.LocalPosition);
        Step(30);
        AssertNear(Vector3.UnitY * 4, mover.Transform.LocalPosition);
    }

    [Fact]
    public void Spiral_keeps_its_radius_and_restarts()
    {
        var spark = new SceneObject("spark", new SceneObject("hero"));
        spark.AddComponent<PathEffects>();
        Step(26);
        var position = spark.Transform.Position;
        // Only x and z count for the radius, because the spiral climbs along y.
        Assert.Equal(2, new Vector2(position.X, position.Z).Length(), 0.01f);
        Assert.Equal(2.5f * 1.6f, position.Y, 0.2f);
        Step(26);
        // The climb is about 1.6 per second. After 5.2 seconds the height would be above 8 without
        // a restart, while 0.4 allows a quarter of a second of new climbing.
        Assert.InRange(spark.Transform.Position.Y, 0, 0.4f);
    }

    [Fact]
    public void Attracted_effect_reaches_its_target_each_time()
    {
        var soul = new SceneObject("soul").AddComponent<EffectMoveManager>();
        var hero = new SceneObject("hero");
        // The second round uses the same component, so reaching the target once must not stop it
        // from moving again.
        for (var round = 0; round < 2; round++)
        {
            soul.Transform.Position = new Vector3(20, 0, 20);
            soul.SetTarget(hero);
            Step(1);
            // After one step the effect must still be on its way, so it may not jump to the
            // target.
            Assert.True(soul.Transform.Position.X > 5);
            Step(10);
            // The effect ends 1.2 above the hero's position, not at its origin.
            AssertNear(new Vector3(0, 1.2f, 0), soul.Transform.Position);
        }
    }
}
