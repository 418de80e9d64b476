namespace Dawnmere.Engine;

public enum TextureFilter { Smooth, Point }

public enum TextureWrap { Clamp, Repeat }

/// <summary>An image that materials can show.</summary>
public abstract class Texture : EngineObject
{
    public int Width { get; protected set; }

    public int Height { get; protected set; }

    public TextureFilter Filter { get; set { field = value; Version++; } }

    public TextureWrap Wrap { get; set { field = value; Version++; } }

    /// <summary>Increases whenever pixels or settings change, so that the texture is uploaded again.</summary>
    public int Version { get; protected set; }

    internal GpuHandle? Handle { get; set; }

    internal int UploadedVersion { get; set; }

    protected internal override void FreeAsset()
    {
        Handle?.Free();
        Handle = null;
    }
}
