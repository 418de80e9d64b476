using SkiaSharp;

namespace Dawnmere.Widgets;

/// <summary>The kerning of a typeface: pairs like "AV" stand closer than their widths say.</summary>
internal sealed class PairSpacing(SKTypeface typeface)
{
    private readonly Dictionary<uint, float> _known = [];

    /// <summary>In parts of the size, negative for closer.</summary>
    public float Between(ushort left, ushort right)
    {
        var pair = (uint)left << 16 | right;
        if (_known.TryGetValue(pair, out var kern))
            return kern;
        var adjustments = typeface.GetKerningPairAdjustments([left, right]);
        return _known[pair] = adjustments is { Length: > 0 } ? (float)adjustments[0] / typeface.UnitsPerEm : 0;
    }
}
