/*
 * Checks the conversion between packed colours and Color, and the coordinates that Canvas stores
 * on placed objects.
 */
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

public class ColorAndCanvasTests
{
    [Fact]
    public void Color_is_packed_as_ARGB()
    {
        var packed = ColorSL.FromArgb(255, 16, 32, 48);
        // The bytes are alpha, red, green, blue from the top: 255, 16, 32, 48 are FF, 10, 20, 30.
        Assert.Equal(0xFF102030, packed);
        Assert.Equal(new Color(16 / 255f, 32 / 255f, 48 / 255f), ColorSL.ParseArgb(packed));
    }

    /// <summary>
    /// A zero top byte is read as opaque, so None becomes solid black. In the last case the byte is
    /// 0x80, which is kept as 128/255.
    /// </summary>
    [Theory]
    [InlineData(SLColor.Gold, 1f, 215 / 255f, 0f, 1f)]
    [InlineData(SLColor.None, 0f, 0f, 0f, 1f)]
    [InlineData(0x80000000, 0f, 0f, 0f, 128 / 255f)]
    public void Text_color_without_alpha_is_opaque(uint packed, float r, float g, float b, float a) =>
        Assert.Equal(new Color(r, g, b, a), SLColor.Uint2Color(packed));

    [Fact]
    public void Text_color_is_unchanged_by_a_round_trip() =>
        Assert.Equal(SLColor.White, SLColor.Color2Uint(SLColor.Uint2Color(SLColor.White)));

    [Fact]
    public void Canvas_moves_only_placed_objects()
    {
        var placed = new Placed();
        // The fraction is cut off, not rounded: 12.7 reads back as 12.
        Canvas.SetLeft(placed, 12.7);
        Canvas.SetTop(placed, 8);
        Assert.Equal((12, 8), (Canvas.GetLeft(placed), Canvas.GetTop(placed)));
        // A string is no PlacedObject, so the value is dropped without an exception and reads as
        // 0.
        Canvas.SetLeft("text", 5);
        Assert.Equal(0, Canvas.GetLeft("text"));
    }

    private class Placed : PlacedObject
    {
        public override void Start()
        {
        }

        public override void Destroy()
        {
        }
    }
}
