namespace Dawnmere.Engine;

internal enum HandleKind { Texture, Buffer, VertexArray, Renderbuffer, Framebuffer }

/// <summary>An object in the graphics driver. Deleted by <see cref="Free"/>, or when this handle is garbage-collected.</summary>
internal sealed class GpuHandle
{
    private readonly HandleKind _kind;
    private readonly int _session = Gpu.Session;

    public GpuHandle(HandleKind kind, uint name)
    {
        _kind = kind;
        Name = name;
        if (kind == HandleKind.Texture) RenderStats.CountTextures(1);
    }

    ~GpuHandle() => Discard();

    public uint Name { get; }

    /// <summary>False if the window was closed since, because a new window has a new driver context.</summary>
    public bool IsCurrent => _session == Gpu.Session;

    public void Free()
    {
        GC.SuppressFinalize(this);
        Discard();
    }

    private void Discard()
    {
        if (_kind == HandleKind.Texture) RenderStats.CountTextures(-1);
        Gpu.Discard(_kind, Name, _session);
    }
}
