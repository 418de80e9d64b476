using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>How drawn pixels are combined with those below: replace them, cover them by alpha, or add to them.</summary>
public enum Blend { Opaque, Alpha, Add }

/// <summary>Blend factors with the numbers that materials use in "_SrcBlend" and "_DstBlend".</summary>
internal enum BlendFactor : byte { Zero = 0, One = 1, DestinationColor = 2, SourceAlpha = 5, OneMinusSourceAlpha = 10 }

/// <summary>Driver settings of a draw call besides program and values.</summary>
internal readonly record struct RenderState(
    BlendFactor Source, BlendFactor Destination, bool DepthWrite, bool DepthTest, bool TwoSided)
{
    public bool IsBlended => Source != BlendFactor.One || Destination != BlendFactor.Zero;

    /// <summary>Returns the blend factors in the form that materials store.</summary>
    public static (Vector4 Source, Vector4 Destination) FactorsOf(Blend blend) => blend switch
    {
        Blend.Alpha => (Value(BlendFactor.SourceAlpha), Value(BlendFactor.OneMinusSourceAlpha)),
        Blend.Add => (Value(BlendFactor.SourceAlpha), Value(BlendFactor.One)),
        _ => (Value(BlendFactor.One), Value(BlendFactor.Zero)),
    };

    private static Vector4 Value(BlendFactor factor) => new((float)factor, 0, 0, 0);
}
