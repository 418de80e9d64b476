namespace Dawnmere.Engine;

internal enum HandleKind { Texture, Buffer, VertexArray, Renderbuffer, Framebuffer }

/// <summary>Something that lives in the driver. It is given back when nobody holds this any more, or with <see cref="Free"/>.</summary>
internal sealed class GpuHandle(HandleKind kind, uint name)
{
    private readonly int _session = Gpu.Session;

    public uint Name { get; } = name;

    /// <summary>False after the window was closed: a new one starts with an empty driver.</summary>
    public bool IsCurrent => _session == Gpu.Session;

    ~GpuHandle() => Gpu.Discard(kind, Name, _session);

    public void Free()
    {
        GC.SuppressFinalize(this);
        Gpu.Discard(kind, Name, _session);
    }
}
