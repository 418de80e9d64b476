using System.Numerics;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>A GPU buffer of Vector4 rows that shaders read by index. Holds transforms of instances, and bones.</summary>
internal sealed unsafe class StreamBuffer(int unit)
{
    private Vector4[] _rows = new Vector4[4096];
    private GpuHandle? _buffer, _texture;
    private int _sentCount, _capacity;

    public int Count { get; private set; }

    /// <summary>Increases with each <see cref="Clear"/>. Row numbers from an earlier generation are invalid.</summary>
    public int Generation { get; private set; }

    public void Clear()
    {
        Count = _sentCount = 0;
        Generation++;
    }

    /// <summary>Adds rows and returns them to be filled. The span is valid until the next call.</summary>
    public Span<Vector4> Add(int rows)
    {
        if (Count + rows > _rows.Length)
            Array.Resize(ref _rows, Math.Max(Count + rows, _rows.Length * 2));
        Count += rows;
        return _rows.AsSpan(Count - rows, rows);
    }

    /// <summary>Uploads the rows added since the last call and binds the buffer to its texture unit.</summary>
    public void Send()
    {
        if (_buffer is not { IsCurrent: true })
        {
            (_buffer, _texture) = (Gpu.Create(HandleKind.Buffer), Gpu.Create(HandleKind.Texture));
            _sentCount = 0;
        }
        if (_capacity < Count)
            _sentCount = 0;
        if (_sentCount < Count)
            RenderStats.CountUpload((Count - _sentCount) * 16L);
        if (Gpu.Gl is { } gl && _sentCount < Count)
        {
            gl.BindBuffer(BufferTargetARB.TextureBuffer, _buffer.Name);
            fixed (Vector4* rows = _rows)
                if (_sentCount == 0)
                {
                    _capacity = _rows.Length;
                    gl.BufferData(BufferTargetARB.TextureBuffer, (nuint)_rows.Length * 16, null, BufferUsageARB.StreamDraw);
                    gl.BufferSubData(BufferTargetARB.TextureBuffer, 0, (nuint)Count * 16, rows);
                    Gpu.EditTexture(unit, TextureTarget.TextureBuffer, _texture!.Name);
                    gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, _buffer.Name);
                }
                else
                    gl.BufferSubData(BufferTargetARB.TextureBuffer, _sentCount * 16, (nuint)(Count - _sentCount) * 16, rows + _sentCount);
        }
        _sentCount = Count;
        Gpu.UseTexture(unit, TextureTarget.TextureBuffer, _texture!.Name);
    }
}
