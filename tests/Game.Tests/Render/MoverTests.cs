using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Effects that go their own ways: along markers, on curves, round an axis, toward somebody.</summary>
public sealed class MoverTests : IDisposable
{
    public MoverTests() => World.Clear(survivorsToo: true);

    public void Dispose() => GameHost.End();

    private static void Step(int tenths)
    {
        for (var i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.02f, $"{actual} in place of {expected}");

    [Theory]
    [InlineData(false, eWrapMode.ONCE, 20, 0, 0)]   // at the second marker
    [InlineData(false, eWrapMode.ONCE, 60, 4, 4)]   // stays at the last one
    [InlineData(false, eWrapMode.LOOP, 41, 0, -4)]  // from the start again
    [InlineData(true, eWrapMode.ONCE, 50, 0, -4)]   // back where it began
    public void A_spline_leads_through_its_markers_in_the_order_of_their_names(bool closes, eWrapMode wrap, int tenths, float x, float z)
    {
        var root = new SceneObject("way");
        foreach (var (name, place) in new[] { ("c", new Vector3(4, 0, 4)), ("a", new Vector3(0, 0, -4)), ("b", Vector3.Zero) })
            new SceneObject(name, root).Transform.Position = place;
        var spark = new SceneObject("spark");
        spark.AddComponent<FxSplineInterpolator>();
        spark.AddComponent(new FxSplineController { SplineRoot = root, Duration = 4, AutoClose = closes, WrapMode = wrap });
        Step(tenths);
        Assert.False(root.ActiveSelf);
        Near(new Vector3(x, 0, z), spark.Transform.Position);
    }

    [Fact]
    public void Markers_cannot_be_added_on_the_way()
    {
        var way = new SceneObject("way").AddComponent<FxSplineInterpolator>();
        Assert.Throws<InvalidOperationException>(() => way.StartInterpolation(null, false, 0));
        way.AddPoint(Vector3.Zero, Quaternion.Identity, 0, Vector2.UnitY);
        way.AddPoint(Vector3.UnitX, Quaternion.Identity, 1, Vector2.UnitY);
        var ends = 0;
        way.StartInterpolation(() => ends++, true, 0);
        Assert.Throws<InvalidOperationException>(() => way.AddPoint(default, default, 2, default));
        Near(Vector3.UnitX / 2, way.GetHermiteAtTime(0.5f));
        Step(30);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_curve_takes_its_time_and_a_new_one_replaces_it()
    {
        var mover = new SceneObject("coin").AddComponent<BezierMove>();
        mover.Move(Vector3.Zero, Vector3.UnitX * 9, Vector3.Zero, Vector3.Zero, 5);
        Step(3);
        mover.Move(Vector3.Zero, Vector3.UnitY * 4, Vector3.Zero, Vector3.Zero, 1);
        Step(5);
        Near(Vector3.UnitY * 2, mover.Transform.LocalPosition);
        Step(30);
        Near(Vector3.UnitY * 4, mover.Transform.LocalPosition);
    }

    [Fact]
    public void A_screw_line_keeps_its_distance_climbs_and_begins_anew()
    {
        var spark = new SceneObject("spark", new SceneObject("hero"));
        spark.AddComponent<PathEffects>();
        Step(26);
        var place = spark.Transform.Position;
        Assert.Equal(2, new Vector2(place.X, place.Z).Length(), 0.01f);
        Assert.Equal(2.5f * 1.6f, place.Y, 0.2f);
        Step(26);
        Assert.InRange(spark.Transform.Position.Y, 0, 0.4f);
    }

    [Fact]
    public void What_is_drawn_to_somebody_is_with_him_after_a_second_also_the_second_time()
    {
        var soul = new SceneObject("soul").AddComponent<EffectMoveManager>();
        var hero = new SceneObject("hero");
        for (var round = 0; round < 2; round++)
        {
            soul.Transform.Position = new Vector3(20, 0, 20);
            soul.SetTarget(hero);
            Step(1);
            Assert.True(soul.Transform.Position.X > 5);
            Step(10);
            Near(new Vector3(0, 1.2f, 0), soul.Transform.Position);
        }
    }
}
