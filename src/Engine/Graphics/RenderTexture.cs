namespace Dawnmere.Engine;

/// <summary>Format of a render texture. Depth is for shadow maps.</summary>
public enum RenderFormat { Color, OneChannel, Depth }

/// <summary>A texture that cameras and full-screen passes draw into.</summary>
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

    /// <summary>Always true for a live texture, because its content is never lost.</summary>
    public bool IsCreated => !IsDestroyed;

    /// <summary>Copies the pixels to main memory. Slow: only for images that are saved.</summary>
    public Texture2D Read() => new(Width, Height, Framebuffers.Read(this)) { Name = Name };

    /// <summary>Whether cameras draw into it with multisampling, which smooths edges. The samples are resolved before the texture is
    /// read.</summary>
    internal bool IsMultisampled => Rendering.SmoothEdges && !SkipsMultisampling && DepthBits > 0 && Format == RenderFormat.Color;

    /// <summary>Draws without multisampling for the rest of the frame, because only flat images and text follow.</summary>
    internal bool SkipsMultisampling { get; set; }

    /// <summary>Multisampled colour and depth buffers, and their framebuffer.</summary>
    internal (GpuHandle Color, GpuHandle Depth, GpuHandle Frame)? MultisampleBuffers { get; set; }

    /// <summary>Whether samples were drawn since the last resolve.</summary>
    internal bool HasNewColors, HasNewDepth;

    internal GpuHandle? DepthHandle { get; set; }

    /// <summary>Framebuffers for this texture, one for each depth texture it was used with.</summary>
    internal List<(GpuHandle? Depth, GpuHandle Frame)> FramebufferHandles { get; } = [];

    /// <summary>Takes a texture from the pool or creates one. Return it with <see cref="ReleaseTemporary"/>.</summary>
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

    /// <summary>Frees pooled textures that were not used for 120 frames, for example after the window was resized.</summary>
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
