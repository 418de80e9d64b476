using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>A mesh as the card has it: corners side by side in one buffer, all sub-meshes in another, the lighter ones last.</summary>
internal sealed unsafe class MeshBuffers
{
    [StructLayout(LayoutKind.Sequential, Pack = 4)]
    private struct Vertex
    {
        public Vector3 Position;
        public uint Normal;
        public Vector2 Uv, Uv2;
        public uint Color, Bones, Weights;
    }

    private const uint NormalUp = 127 << 8;

    private static Vertex[] _corners = new Vertex[1024];
    private static int[] _indices = new int[4096];

    private readonly GpuHandle _array = Gpu.Create(HandleKind.VertexArray);
    private readonly GpuHandle _vertices = Gpu.Create(HandleKind.Buffer);
    private readonly GpuHandle _triangles = Gpu.Create(HandleKind.Buffer);
    private readonly List<(int First, int Count)> _parts = [];
    private int _version = -1, _cornerCount = -1;

    /// <summary>Brings the card's copy up to date.</summary>
    public static MeshBuffers Prepare(Mesh mesh)
    {
        var buffers = mesh.Buffers;
        if (buffers == null || !buffers._array.IsCurrent)
            mesh.Buffers = buffers = new MeshBuffers();
        if (buffers._version != mesh.Version)
            buffers.Upload(mesh);
        return buffers;
    }

    public void Draw(int subMesh, int instances)
    {
        if (subMesh >= _parts.Count || _parts[subMesh] is not { Count: > 0 } part)
            return;
        Gpu.UseArray(_array.Name);
        Gpu.Draw(part.First, part.Count, instances);
    }

    public void Free()
    {
        _array.Free();
        _vertices.Free();
        _triangles.Free();
    }

    private void Upload(Mesh mesh)
    {
        _version = mesh.Version;
        var changed = mesh.ChangedCorners;
        mesh.ChangedCorners = (0, 0);
        if (changed is var (first, end) && _cornerCount == mesh.Positions.Count)
        {
            UploadCorners(mesh, first, end);
            return;
        }
        var corners = _cornerCount = mesh.Positions.Count;
        Interleave(mesh, 0, corners);
        _parts.Clear();
        var indices = 0;
        foreach (var part in mesh.SubMeshes) indices = Append(part, indices);
        foreach (var part in mesh.Lighter) indices = Append(part, indices);
        RenderStats.CountUpload((long)corners * sizeof(Vertex) + indices * 4L);
        if (Gpu.Gl is not { } gl)
            return;
        var usage = mesh.IsDynamic ? BufferUsageARB.StreamDraw : BufferUsageARB.StaticDraw;
        Gpu.UseArray(_array.Name);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices.Name);
        fixed (Vertex* data = _corners)
            gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(corners * sizeof(Vertex)), data, usage);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _triangles.Name);
        fixed (int* data = _indices)
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indices * 4), data, usage);
        Describe(gl);
    }

    /// <summary>Returns where the next part begins.</summary>
    private int Append(List<int> part, int first)
    {
        var end = first + part.Count;
        if (_indices.Length < end)
            Array.Resize(ref _indices, Math.Max(end, _indices.Length * 2));
        part.CopyTo(_indices, first);
        _parts.Add((first, part.Count));
        return end;
    }

    private void UploadCorners(Mesh mesh, int first, int end)
    {
        Interleave(mesh, first, end);
        RenderStats.CountUpload((long)(end - first) * sizeof(Vertex));
        if (Gpu.Gl is not { } gl)
            return;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices.Name);
        fixed (Vertex* data = _corners)
            gl.BufferSubData(BufferTargetARB.ArrayBuffer, first * sizeof(Vertex), (nuint)((end - first) * sizeof(Vertex)), data);
    }

    private static void Describe(GL gl)
    {
        var stride = (uint)sizeof(Vertex);
        Float(0, 3, VertexAttribPointerType.Float, false, nameof(Vertex.Position));
        Float(1, 4, VertexAttribPointerType.Byte, true, nameof(Vertex.Normal));
        Float(2, 2, VertexAttribPointerType.Float, false, nameof(Vertex.Uv));
        Float(3, 2, VertexAttribPointerType.Float, false, nameof(Vertex.Uv2));
        Float(4, 4, VertexAttribPointerType.UnsignedByte, true, nameof(Vertex.Color));
        gl.EnableVertexAttribArray(5);
        gl.VertexAttribIPointer(5, 4, VertexAttribIType.UnsignedByte, stride, (void*)Marshal.OffsetOf<Vertex>(nameof(Vertex.Bones)));
        Float(6, 4, VertexAttribPointerType.UnsignedByte, true, nameof(Vertex.Weights));

        void Float(uint place, int size, VertexAttribPointerType type, bool normalized, string field)
        {
            gl.EnableVertexAttribArray(place);
            gl.VertexAttribPointer(place, size, type, normalized, stride, (void*)Marshal.OffsetOf<Vertex>(field));
        }
    }

    /// <summary>Puts the corners from first to end (not included) side by side.</summary>
    private static void Interleave(Mesh mesh, int first, int end)
    {
        var positions = CollectionsMarshal.AsSpan(mesh.Positions);
        var normals = CollectionsMarshal.AsSpan(mesh.Normals);
        var uv = CollectionsMarshal.AsSpan(mesh.Uv);
        var uv2 = CollectionsMarshal.AsSpan(mesh.Uv2);
        var colors = CollectionsMarshal.AsSpan(mesh.Colors);
        var bones = CollectionsMarshal.AsSpan(mesh.BoneIndices);
        var weights = CollectionsMarshal.AsSpan(mesh.BoneWeights);
        if (_corners.Length < end - first)
            _corners = new Vertex[Math.Max(end - first, _corners.Length * 2)];
        for (var i = first; i < end; i++)
        {
            ref var corner = ref _corners[i - first];
            corner.Position = positions[i];
            corner.Normal = i < normals.Length ? Pack(normals[i]) : NormalUp;
            corner.Uv = i < uv.Length ? uv[i] : default;
            corner.Uv2 = i < uv2.Length ? uv2[i] : default;
            corner.Color = i < colors.Length ? colors[i] : uint.MaxValue;
            corner.Bones = i < bones.Length ? bones[i] : 0;
            corner.Weights = i < weights.Length ? weights[i] : 255;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Pack(Vector3 normal)
    {
        return Byte(normal.X) | Byte(normal.Y) << 8 | Byte(normal.Z) << 16;

        static uint Byte(float value) => (byte)(sbyte)MathF.Round(Math.Clamp(value, -1, 1) * 127);
    }
}
