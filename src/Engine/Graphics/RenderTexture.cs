namespace Dawnmere.Engine;

public enum RenderFormat { Color, OneChannel }

/// <summary>A picture that cameras and full-screen passes draw into.</summary>
public sealed class RenderTexture : Texture
{
    private static readonly List<RenderTexture> Free = [];

    public RenderTexture(int width, int height, int depthBits = 0, RenderFormat format = RenderFormat.Color)
    {
        (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
        (DepthBits, Format) = (depthBits, format);
    }

    /// <summary>0, 16 or 24.</summary>
    public int DepthBits { get; }

    public RenderFormat Format { get; }

    /// <summary>Its content is never lost, so it is always there.</summary>
    public bool IsCreated => !IsDead;

    /// <summary>Takes one from the pool, or makes it; give it back with <see cref="ReleaseTemporary"/>.</summary>
    public static RenderTexture GetTemporary(int width, int height, int depthBits = 0, RenderFormat format = RenderFormat.Color)
    {
        for (var i = Free.Count - 1; i >= 0; i--)
            if (Free[i] is var free && free.Width == width && free.Height == height && free.DepthBits == depthBits &&
                free.Format == format)
            {
                Free.RemoveAt(i);
                free.Filter = TextureFilter.Smooth;
                return free;
            }
        return new RenderTexture(width, height, depthBits, format) { Name = "temporary" };
    }

    public static void ReleaseTemporary(RenderTexture? texture)
    {
        if (texture.Exists() && !Free.Contains(texture))
            Free.Add(texture);
    }
}
