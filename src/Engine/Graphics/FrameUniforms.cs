using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>What all shaders of one camera share, laid out as the block "Frame" in common.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
internal unsafe struct FrameUniforms
{
    public const uint Binding = 0;

    private static GpuHandle? _buffer;

    public Matrix4x4 ViewProjection, View, ShadowView;

    /// <summary>Where the camera stands; w is 1 for an orthographic lens.</summary>
    public Vector4 Eye;

    public Vector4 Forward;

    /// <summary>Seconds of game time; size of the picture in pixels.</summary>
    public Vector4 Clock;

    /// <summary>Toward the key light; w is the strength of its shadows.</summary>
    public Vector4 KeyDirection;

    public Vector4 KeyColor, SkyLight, GroundLight, FogColor;

    /// <summary>Where fog starts, and one divided by the way until it is full; 0 is no fog.</summary>
    public Vector4 FogRange;

    /// <summary>The camera's near and far end, and the depth up to which bodies before its subject are thinned out.</summary>
    public Vector4 Lens;

    /// <summary>The opening through which the camera's subject is seen: its middle in pixels, the depth up to which things are thinned
    /// out, and one divided by its radius; 0 is none.</summary>
    public Vector4 Opening;

    /// <summary>The same for the one who stands against him.</summary>
    public Vector4 OpponentOpening;

    /// <summary>Shadows of clouds: how dark, one divided by their size, metres a second; 0 is a clear sky.</summary>
    public Vector4 Clouds;

    public void Send()
    {
        RenderStats.CountUpload(sizeof(FrameUniforms));
        if (Gpu.Gl is not { } gl)
            return;
        if (_buffer is not { IsCurrent: true })
        {
            _buffer = Gpu.Create(HandleKind.Buffer);
            gl.BindBufferBase(BufferTargetARB.UniformBuffer, Binding, _buffer.Name);
        }
        gl.BindBuffer(BufferTargetARB.UniformBuffer, _buffer.Name);
        fixed (FrameUniforms* values = &this)
            gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(FrameUniforms), values, BufferUsageARB.StreamDraw);
    }
}
