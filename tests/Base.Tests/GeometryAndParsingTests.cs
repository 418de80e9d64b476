using System.Numerics;
using ZaVidaRideva.Drawing;
using ZaVidaRideva.GameEngine.Common;
using Xunit;

namespace Dawnmere.Base.Tests;

public class GeometryAndParsingTests
{
    [Fact]
    public void Point_is_rounded_or_truncated_from_fractions()
    {
        Assert.Equal(new Point(2, -2), Point.Round(new PointF(2.5f, -2.5f)));
        Assert.Equal(new Point(4, 0), Point.Round(new PointF(3.5f, 0.49f)));
        Assert.Equal(new Point(0, 1), Point.Ceiling(new PointF(-0.5f, 0.1f)));
        Assert.Equal(new Point(-1, 1), Point.Truncate(new PointF(-1.9f, 1.9f)));
        Assert.Equal(new Point(int.MinValue, 0), Point.Truncate(new PointF(-3e9f, float.NaN)));
        Assert.Throws<OverflowException>(() => Point.Truncate(new PointF(2147483648f, 0)));
        Assert.Equal(new Point(65535, -1), new Point(-1));
        Assert.Equal(new Point(1, 2), new Point(2 << 16 | 1));
    }

    [Fact]
    public void Touching_rectangles_share_only_an_edge()
    {
        var left = new Rectangle(0, 0, 10, 10);
        var right = new Rectangle(10, 2, 5, 5);
        Assert.False(left.Contains(10, 5));
        Assert.True(right.Contains(10, 5));
        Assert.False(left.IntersectsWith(right));
        Assert.True(left.IntersectsWithInclusive(right));
        Assert.Equal(new Rectangle(10, 2, 0, 5), Rectangle.Intersect(left, right));
        Assert.Equal(Rectangle.Empty, Rectangle.Intersect(left, new Rectangle(20, 20, 1, 1)));
        Assert.Equal(new Rectangle(0, 0, 6, 6), Rectangle.Union(Rectangle.Empty, new Rectangle(5, 5, 1, 1)));
    }

    [Fact]
    public void Table_cells_are_converted_to_numbers_lists_and_points()
    {
        Assert.Equal((42, 0, 0), (ConvertExt.SafeConvertToInt32(" 42 "), ConvertExt.SafeConvertToInt32("4.2"),
            ConvertExt.SafeConvertToInt32("99999999999")));
        Assert.Equal((1.5f, 0), (ConvertExt.SafeConvertToFloat("x", 1.5f), ConvertExt.SafeConvertToTicks("no date")));
        Assert.Equal([1, 0, 3], ConvertExt.String2IntArray("1,,3", ',')!);
        Assert.Null(ConvertExt.String2IntArray(" ", ','));
        Assert.Equal([1, 3], ConvertExt.String2IntList("1, ,3", ',')!);
        Assert.Equal([1.5, 0], ConvertExt.String2DoubleArray("1.5|x", '|')!);
        Assert.Equal([new(10, 20), new(0, 0), new(0, 0), new(3, 4)], ConvertExt.StrToPointArray("10:20,5:,7:8:9,3:4")!);
        Assert.Equal([new(10, 20)], ConvertExt.StrToPointArray2("10_20")!);
        Assert.Equal(("1|2|3", ""), (ConvertExt.IntArray2String([1, 2, 3], '|'), ConvertExt.IntArray2String([], '|')));
    }

    [Theory]
    [InlineData("12ab", 12)]
    [InlineData("-5", -5)]
    [InlineData("--5", -5)]
    [InlineData("0-5", -5)]
    [InlineData("1-2", 1)]
    [InlineData("abc", 0)]
    [InlineData("", 7)]
    [InlineData(null, 7)]
    public void Number_at_the_start_of_a_text_is_parsed(string? text, int value)
    {
        Assert.Equal(value, LibExt.SafeToInt32(text, 7));
        Assert.Equal(value, LibExt.SafeToInt64(text, 7));
    }

    [Fact]
    public void Error_list_keeps_the_latest()
    {
        GError.GetErrMsgList().Clear();
        for (var i = 0; i < 150; i++)
            GError.AddErrMsg($"{i}");
        Assert.Equal(150, GError.GetErrMsgList().Count);
        GError.AddErrMsg("150");
        Assert.Equal((100, "51", "150"), (GError.GetErrMsgList().Count, GError.GetErrMsgList()[0], GError.GetErrMsgList()[^1]));
    }

    [Fact]
    public void Bezier_and_easing_start_and_end_at_their_ends()
    {
        var line = new Bezier(Vector3.Zero, Vector3.Zero, Vector3.Zero, new Vector3(4, 0, 0));
        Assert.Equal([0, 2, 4], [line.GetPointAtTime(0).X, line.GetPointAtTime(0.5f).X, line.GetPointAtTime(1).X]);
        var arc = new Bezier(new Vector3(1, 0, 0), new Vector3(0, 4, 0), new Vector3(0, 4, 0), new Vector3(3, 0, 0));
        Assert.Equal(new Vector3(2, 3, 0), arc.GetPointAtTime(0.5f));
        foreach (var (k1, k2) in new[] { (0.2f, 0.7f), (0.5f, 0.5f), (0f, 1f) })
        {
            Assert.Equal(0, MathUtils.Ease(0, k1, k2), 5);
            Assert.Equal(1, MathUtils.Ease(1, k1, k2), 5);
            Assert.Equal(MathUtils.Ease(Math.Max(0, k1 - 1e-4f), k1, k2), MathUtils.Ease(k1 + 1e-4f, k1, k2), 0.001f);
        }
    }

    [Fact]
    public void Quaternion_functions_agree_with_known_rotations()
    {
        var start = Quaternion.Identity;
        var end = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 1);
        Near(Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.25f), MathUtils.Slerp(start, end, 0.25f));
        Near(start, MathUtils.Slerp(start, start, 0.3f));
        Near(new Quaternion(0, 0, -MathF.Sqrt(0.5f), MathF.Sqrt(0.5f)), MathUtils.Slerp(start, -start, 0.5f));
        Near(end, MathUtils.GetQuatExp(MathUtils.GetQuatLog(end)));
        Near(start, MathUtils.GetQuatExp(MathUtils.GetQuatLog(start)));
        // Between evenly spaced neighbours the control rotation equals the key.
        Near(end, MathUtils.GetSquadIntermediate(start, end, Quaternion.CreateFromAxisAngle(Vector3.UnitY, 2)));

        static void Near(Quaternion expected, Quaternion actual) => Assert.True((expected - actual).Length() < 1e-4f, $"{actual}");
    }
}
