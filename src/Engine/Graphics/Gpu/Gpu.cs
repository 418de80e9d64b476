using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>Access to the graphics driver. Remembers its state to avoid redundant calls. Without a window, <see cref="Gl"/> is null and
/// only the statistics are counted.</summary>
internal static unsafe class Gpu
{
    private const int TextureUnitCount = 16;

    private static readonly ConcurrentQueue<(HandleKind Kind, uint Name, int Session)> Discarded = new();
    private static readonly uint[] BoundTextures = new uint[TextureUnitCount];
    private static RenderState _state;
    private static bool _isStateKnown;
    private static uint _program, _vertexArray;
    private static int _activeUnit;
    private static GpuHandle? _emptyVertexArray;

    public static GL? Gl { get; private set; }

    /// <summary>The current framebuffer.</summary>
    public static uint Framebuffer { get; private set; }

    /// <summary>Increases when a window opens or closes. Handles from an earlier session are invalid.</summary>
    public static int Session { get; private set; }

    /// <summary>False if there is no window, or if the driver is llvmpipe, which renders on the CPU.</summary>
    public static bool HasGraphicsCard { get; private set; }

    public static void Open(Func<string, nint> findFunction)
    {
        Gl = GL.GetApi(findFunction);
        Session++;
        Device.GraphicsName = Gl.GetStringS(StringName.Renderer) ?? "";
        HasGraphicsCard = !Device.GraphicsName.Contains("llvmpipe");
        ResetState();
        Gl.FrontFace(FrontFaceDirection.CW);
        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        Gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
    }

    public static void Close()
    {
        Gl?.Dispose();
        Gl = null;
        HasGraphicsCard = false;
        Device.GraphicsName = "";
        Session++;
        ResetState();
    }

    public static GpuHandle Create(HandleKind kind) => new(kind, Gl == null ? 0 : kind switch
    {
        HandleKind.Texture => Gl.GenTexture(),
        HandleKind.Buffer => Gl.GenBuffer(),
        HandleKind.VertexArray => Gl.GenVertexArray(),
        HandleKind.Renderbuffer => Gl.GenRenderbuffer(),
        _ => Gl.GenFramebuffer(),
    });

    /// <summary>Queues a driver object for deletion on the main thread. Thread-safe.</summary>
    public static void Discard(HandleKind kind, uint name, int session)
    {
        if (name != 0)
            Discarded.Enqueue((kind, name, session));
    }

    public static void FreeDiscarded()
    {
        while (Discarded.TryDequeue(out var item))
        {
            if (Gl == null || item.Session != Session)
                continue;
            switch (item.Kind)
            {
                case HandleKind.Texture:
                    for (var i = 0; i < TextureUnitCount; i++)
                        if (BoundTextures[i] == item.Name)
                            BoundTextures[i] = 0;
                    Gl.DeleteTexture(item.Name);
                    break;
                case HandleKind.Buffer:
                    Gl.DeleteBuffer(item.Name);
                    break;
                case HandleKind.VertexArray:
                    _vertexArray = _vertexArray == item.Name ? 0 : _vertexArray;
                    Gl.DeleteVertexArray(item.Name);
                    break;
                case HandleKind.Renderbuffer:
                    Gl.DeleteRenderbuffer(item.Name);
                    break;
                default:
                    Framebuffer = Framebuffer == item.Name ? 0 : Framebuffer;
                    Gl.DeleteFramebuffer(item.Name);
                    break;
            }
        }
    }

    /// <summary>Whether draw calls reach the driver. Otherwise they are only counted.</summary>
    public static bool IsDrawing { get; set; } = true;

    public static void UseProgram(uint program)
    {
        if (_program == program)
            return;
        _program = program;
        Gl?.UseProgram(program);
    }

    public static void UseVertexArray(uint array)
    {
        if (_vertexArray == array)
            return;
        _vertexArray = array;
        Gl?.BindVertexArray(array);
    }

    public static void UseTexture(int unit, TextureTarget target, uint texture)
    {
        if (BoundTextures[unit] == texture)
            return;
        BoundTextures[unit] = texture;
        UseUnit(unit);
        Gl?.BindTexture(target, texture);
    }

    /// <summary>Binds a texture for writing, on the last unit, which no shader reads.</summary>
    public static void EditTexture(uint texture) => EditTexture(TextureUnitCount - 1, TextureTarget.Texture2D, texture);

    public static void EditTexture(int unit, TextureTarget target, uint texture)
    {
        UseTexture(unit, target, texture);
        // The texture may be bound already while another unit is active.
        UseUnit(unit);
    }

    private static void UseUnit(int unit)
    {
        if (_activeUnit == unit)
            return;
        _activeUnit = unit;
        Gl?.ActiveTexture(TextureUnit.Texture0 + unit);
    }

    public static void UseFramebuffer(uint framebuffer, int width, int height)
    {
        if (Framebuffer != framebuffer)
        {
            Framebuffer = framebuffer;
            Gl?.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
            RenderStats.StateChanges++;
        }
        Gl?.Viewport(0, 0, (uint)width, (uint)height);
    }

    public static void UseState(RenderState state)
    {
        if (_isStateKnown && state == _state)
            return;
        RenderStats.StateChanges++;
        var all = !_isStateKnown;
        var old = _state;
        _state = state;
        _isStateKnown = true;
        if (Gl == null)
            return;
        if (all || old.Source != state.Source || old.Destination != state.Destination)
        {
            SetEnabled(EnableCap.Blend, state.IsBlended);
            if (state.IsBlended)
                Gl.BlendFuncSeparate(Factor(state.Source), Factor(state.Destination), BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        }
        if (all || old.DepthWrite != state.DepthWrite)
            Gl.DepthMask(state.DepthWrite);
        if (all || old.DepthTest != state.DepthTest)
            Gl.DepthFunc(state.DepthTest ? DepthFunction.Lequal : DepthFunction.Always);
        if (all)
            Gl.Enable(EnableCap.DepthTest);
        if (all || old.TwoSided != state.TwoSided)
            SetEnabled(EnableCap.CullFace, !state.TwoSided);
    }

    /// <summary>Clears the whole current target.</summary>
    public static void Clear(Color? color, bool depth)
    {
        if (Gl == null || !IsDrawing)
            return;
        if (depth && (!_isStateKnown || !_state.DepthWrite))
        {
            Gl.DepthMask(true);
            _isStateKnown = false;
        }
        if (color is { } fill)
            Gl.ClearColor(fill.R, fill.G, fill.B, fill.A);
        Gl.Clear((color == null ? 0 : ClearBufferMask.ColorBufferBit) | (depth ? ClearBufferMask.DepthBufferBit : 0));
    }

    public static void Draw(int firstIndex, int indexCount, int instances)
    {
        RenderStats.DrawCalls++;
        RenderStats.Instances += instances;
        RenderStats.Triangles += indexCount / 3 * instances;
        if (!IsDrawing)
            return;
        Gl?.DrawElementsInstanced(PrimitiveType.Triangles, (uint)indexCount, DrawElementsType.UnsignedInt,
            (void*)(firstIndex * 4), (uint)instances);
    }

    /// <summary>Draws one triangle that covers the whole target. The shader computes its vertices.</summary>
    public static void DrawScreen()
    {
        RenderStats.DrawCalls++;
        RenderStats.Triangles++;
        if (!IsDrawing)
            return;
        // The driver needs a vertex array even if the shader reads no vertices.
        if (_emptyVertexArray is not { IsCurrent: true })
            _emptyVertexArray = Create(HandleKind.VertexArray);
        UseVertexArray(_emptyVertexArray.Name);
        Gl?.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    /// <summary>Without a graphics card, lets the driver start drawing on other cores while this thread prepares the rest.</summary>
    public static void Flush()
    {
        if (!HasGraphicsCard)
            Gl?.Flush();
    }

    private static void SetEnabled(EnableCap what, bool on)
    {
        if (on)
            Gl!.Enable(what);
        else
            Gl!.Disable(what);
    }

    private static BlendingFactor Factor(BlendFactor factor) => factor switch
    {
        BlendFactor.Zero => BlendingFactor.Zero,
        BlendFactor.One => BlendingFactor.One,
        BlendFactor.DestinationColor => BlendingFactor.DstColor,
        BlendFactor.SourceAlpha => BlendingFactor.SrcAlpha,
        _ => BlendingFactor.OneMinusSrcAlpha,
    };

    private static void ResetState()
    {
        _isStateKnown = false;
        _program = _vertexArray = Framebuffer = 0;
        _activeUnit = 0;
        Array.Clear(BoundTextures);
    }
}
