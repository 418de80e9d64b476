/*
 * Turns colours between packed 0xAARRGGBB numbers and the engine's Color, in both directions. The
 * constants are plain numbers that become a Color only when they pass through one of the
 * conversions, and the brush just carries such a number.
 */
namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>Converts colours that are packed as 0xAARRGGBB.</summary>
public static class ColorSL
{
    /// <summary>
    /// Channels are not masked, so each must lie within 0 to 255. A blue of 256 would set the
    /// lowest bit of green.
    /// </summary>
    public static uint FromArgb(int a, int r, int g, int b) => (uint)(a << 24 | r << 16 | g << 8 | b);

    public static Color ParseArgb(uint packed) => Color.FromArgb(packed);
}

/// <summary>Text colours, packed as 0xAARRGGBB. Without an alpha byte a colour is opaque.</summary>
public static class SLColor
{
    public const uint None = 0x00000000;
    public const uint Black = 0xFF000000;
    public const uint Blue = 0xFF0000FF;
    public const uint Brown = 0xFFA52A2A;
    public const uint Cyan = 0xFF00FFFF;
    public const uint DarkGray = 0xFFA9A9A9;
    public const uint Gray = 0xFF808080;
    public const uint Green = 0xFF008000;
    public const uint LightGray = 0xFFD3D3D3;
    public const uint LightGreen = 0xFF00FF00;
    public const uint Magenta = 0xFFFF00FF;
    public const uint Orange = 0xFFFFA500;
    public const uint Purple = 0xFF800080;
    public const uint Red = 0xFFFF0000;
    public const uint Transparent = 0x00FFFFFF;
    public const uint White = 0xFFFFFFFF;
    public const uint Yellow = 0xFFFFFF00;
    public const uint Gold = 0x00FFD700;
    public const uint LightBlue = 0x00208DC1;

    /// <summary>
    /// Gold, 0x00FFD700, is below 0x1000000 and therefore becomes 0xFFFFD700.
    /// </summary>
    public static Color Uint2Color(uint packed) => Color.FromArgb(packed < 0x1000000 ? packed | 0xFF000000 : packed);

    public static uint Color2Uint(Color color)
    {
        return Byte(color.A) << 24 | Byte(color.R) << 16 | Byte(color.G) << 8 | Byte(color.B);

        // The cast drops the fraction instead of rounding: 0.5 * 255 = 127.5 gives 127.
        static uint Byte(float value) => (byte)(value * 255);
    }
}

/// <summary>A colour for fills and texts.</summary>
public class SolidColorBrush(uint color)
{
    public uint Color = color;
}
