namespace Dawnmere.Engine;

/// <summary>Numbered as materials write them in "_SrcBlend" and "_DstBlend".</summary>
internal enum BlendFactor : byte { Zero = 0, One = 1, DestinationColor = 2, SourceAlpha = 5, OneMinusSourceAlpha = 10 }

/// <summary>How drawn pixels meet those that are there.</summary>
internal readonly record struct RenderState(
    BlendFactor Source, BlendFactor Destination, bool DepthWrite, bool DepthTest, bool TwoSided)
{
    public bool IsBlended => Source != BlendFactor.One || Destination != BlendFactor.Zero;
}
