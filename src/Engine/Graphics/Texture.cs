namespace Dawnmere.Engine;

public enum TextureFilter { Smooth, Point }

public enum TextureWrap { Clamp, Repeat }

/// <summary>Any picture that a material can show.</summary>
public abstract class Texture : EngineObject
{
    public int Width { get; protected set; }

    public int Height { get; protected set; }

    public TextureFilter Filter { get; set { field = value; Version++; } }

    public TextureWrap Wrap { get; set { field = value; Version++; } }

    /// <summary>Raised by one whenever the pixels or settings change; the renderer uploads by it.</summary>
    public int Version { get; protected set; }

    internal GpuHandle? Handle { get; set; }

    internal int UploadedVersion { get; set; }

    protected internal override void FreeAsset()
    {
        Handle?.Free();
        Handle = null;
    }
}
