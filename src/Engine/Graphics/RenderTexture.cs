namespace Dawnmere.Engine;

/// <summary>Depth alone serves shadow maps.</summary>
public enum RenderFormat { Color, OneChannel, Depth }

/// <summary>A picture that cameras and full-screen passes draw into.</summary>
public sealed class RenderTexture : Texture
{
    private static readonly List<RenderTexture> Pool = [];
    private int _releasedInFrame;

    public RenderTexture(int width, int height, int depthBits = 0, RenderFormat format = RenderFormat.Color)
    {
        Width = Math.Max(1, width);
        Height = Math.Max(1, height);
        DepthBits = depthBits;
        Format = format;
    }

    /// <summary>0, 16 or 24.</summary>
    public int DepthBits { get; }

    public RenderFormat Format { get; }

    /// <summary>Its content is never lost, so it is always there.</summary>
    public bool IsCreated => !IsDestroyed;

    /// <summary>Brings it back into memory. Slow: for pictures that are saved.</summary>
    public Texture2D Read() => new(Width, Height, Framebuffers.Read(this)) { Name = Name };

    /// <summary>What cameras draw has smooth edges: several samples a pixel, brought together when the picture is read.</summary>
    internal bool IsMultisampled => Rendering.SmoothEdges && !SkipsMultisampling && DepthBits > 0 && Format == RenderFormat.Color;

    /// <summary>Drawn without samples for the rest of the frame: what comes now has no edges to smooth.</summary>
    internal bool SkipsMultisampling { get; set; }

    /// <summary>Its colours and depth while they are still samples, and the place to draw them.</summary>
    internal (GpuHandle Color, GpuHandle Depth, GpuHandle Frame)? MultisampleBuffers { get; set; }

    /// <summary>Whether samples were drawn since they were last brought together.</summary>
    internal bool HasNewColors, HasNewDepth;

    internal GpuHandle? DepthHandle { get; set; }

    /// <summary>What the driver needs to draw into it, for each depth picture it was used with.</summary>
    internal List<(GpuHandle? Depth, GpuHandle Frame)> FramebufferHandles { get; } = [];

    /// <summary>Takes one from the pool, or makes it; give it back with <see cref="ReleaseTemporary"/>.</summary>
    public static RenderTexture GetTemporary(int width, int height, int depthBits = 0, RenderFormat format = RenderFormat.Color)
    {
        for (var i = Pool.Count - 1; i >= 0; i--)
            if (Pool[i] is var free && free.Width == width && free.Height == height && free.DepthBits == depthBits &&
                free.Format == format)
            {
                Pool.RemoveAt(i);
                free.Filter = TextureFilter.Smooth;
                return free;
            }
        return new RenderTexture(width, height, depthBits, format) { Name = "temporary" };
    }

    public static void ReleaseTemporary(RenderTexture? texture)
    {
        if (texture.Exists() && !Pool.Contains(texture))
        {
            texture._releasedInFrame = GameTime.Frame;
            Pool.Add(texture);
        }
    }

    /// <summary>Gives back to the card what nobody has asked for in a while: after a resize, sizes change.</summary>
    internal static void FreeUnused()
    {
        for (var i = Pool.Count - 1; i >= 0; i--)
            if (GameTime.Frame - Pool[i]._releasedInFrame > 120)
            {
                Pool[i].FreeAsset();
                Pool.RemoveAt(i);
            }
    }

    protected internal override void FreeAsset()
    {
        base.FreeAsset();
        DepthHandle?.Free();
        DepthHandle = null;
        if (MultisampleBuffers is var (color, depth, place))
        {
            color.Free();
            depth.Free();
            place.Free();
        }
        MultisampleBuffers = null;
        foreach (var (_, frame) in FramebufferHandles)
            frame.Free();
        FramebufferHandles.Clear();
    }
}
