namespace Dawnmere.Engine;

internal enum HandleKind { Texture, Buffer, VertexArray, Renderbuffer, Framebuffer }

/// <summary>Something that lives in the driver. It is given back when nobody holds this any more, or with <see cref="Free"/>.</summary>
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

    /// <summary>False after the window was closed: a new one starts with an empty driver.</summary>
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
