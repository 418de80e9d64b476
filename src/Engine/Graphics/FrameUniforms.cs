using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>Values that all shaders of a camera share. The layout must match the uniform block "Frame" in common.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
internal unsafe struct FrameUniforms
{
    public const uint Binding = 0;

    private static GpuHandle? _buffer;

    public Matrix4x4 ViewProjection, View, ShadowView;

    /// <summary>Position of the camera. w is 1 for an orthographic projection.</summary>
    public Vector4 Eye;

    public Vector4 Forward;

    /// <summary>x is the game time in seconds, which starts again at 0 every hour. y is unused. z and w are the width and height of the
    /// target in pixels.</summary>
    public Vector4 Clock;

    /// <summary>Direction to the main light. w is the strength of its shadows.</summary>
    public Vector4 KeyDirection;

    public Vector4 KeyColor, SkyLight, GroundLight, FogColor;

    /// <summary>Start of the fog, and 1 / the distance from there until it is full. 0 means no fog.</summary>
    public Vector4 FogRange;

    /// <summary>Near and far plane of the camera, and the depth up to which bodies in front of the subject are cut open.</summary>
    public Vector4 DepthLimits;

    /// <summary>Hole through which the camera's subject is seen: centre in pixels, depth up to which objects are cut open, and 1 / radius
    /// in pixels. A depth of 0 means no hole, 1 / radius = 0 one without an edge.</summary>
    public Vector4 Opening;

    /// <summary>Hole through which the subject's opponent is seen, in the form of <see cref="Opening"/>.</summary>
    public Vector4 OpponentOpening;

    /// <summary>Cloud shadows: darkness, 1 / size, and speed in m/s. 0 means none.</summary>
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
