using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>GPU buffers of a mesh: interleaved vertices, and the indices of all sub-meshes followed by the levels of detail.</summary>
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

    private static Vertex[] _vertexScratch = new Vertex[1024];
    private static int[] _indexScratch = new int[4096];

    private readonly GpuHandle _vertexArray = Gpu.Create(HandleKind.VertexArray);
    private readonly GpuHandle _vertexBuffer = Gpu.Create(HandleKind.Buffer);
    private readonly GpuHandle _indexBuffer = Gpu.Create(HandleKind.Buffer);
    private readonly List<(int First, int Count)> _subMeshes = [];
    private int _version = -1, _vertexCount = -1;

    /// <summary>Uploads the mesh if it has changed, and returns its buffers.</summary>
    public static MeshBuffers Prepare(Mesh mesh)
    {
        var buffers = mesh.Buffers;
        if (buffers == null || !buffers._vertexArray.IsCurrent)
            mesh.Buffers = buffers = new MeshBuffers();
        if (buffers._version != mesh.Version)
            buffers.Upload(mesh);
        return buffers;
    }

    public void Draw(int subMesh, int instances)
    {
        if (subMesh >= _subMeshes.Count || _subMeshes[subMesh] is not { Count: > 0 } part)
            return;
        Gpu.UseVertexArray(_vertexArray.Name);
        Gpu.Draw(part.First, part.Count, instances);
    }

    public void Free()
    {
        _vertexArray.Free();
        _vertexBuffer.Free();
        _indexBuffer.Free();
    }

    private void Upload(Mesh mesh)
    {
        _version = mesh.Version;
        var changed = mesh.ChangedVertices;
        mesh.ChangedVertices = (0, 0);
        if (changed is var (first, end) && _vertexCount == mesh.Positions.Count)
        {
            UploadVertices(mesh, first, end);
            return;
        }
        var corners = _vertexCount = mesh.Positions.Count;
        Interleave(mesh, 0, corners);
        _subMeshes.Clear();
        var indices = 0;
        foreach (var part in mesh.SubMeshes) indices = AppendIndices(part, indices);
        foreach (var part in mesh.LodTriangles) indices = AppendIndices(part, indices);
        RenderStats.CountUpload((long)corners * sizeof(Vertex) + indices * 4L);
        if (Gpu.Gl is not { } gl)
            return;
        var usage = mesh.IsDynamic ? BufferUsageARB.StreamDraw : BufferUsageARB.StaticDraw;
        Gpu.UseVertexArray(_vertexArray.Name);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertexBuffer.Name);
        fixed (Vertex* data = _vertexScratch)
            gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(corners * sizeof(Vertex)), data, usage);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indexBuffer.Name);
        fixed (int* data = _indexScratch)
            gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indices * 4), data, usage);
        SetAttributes(gl);
    }

    /// <summary>Adds the indices of a sub-mesh. Returns where the next one begins.</summary>
    private int AppendIndices(List<int> part, int first)
    {
        var end = first + part.Count;
        if (_indexScratch.Length < end)
            Array.Resize(ref _indexScratch, Math.Max(end, _indexScratch.Length * 2));
        part.CopyTo(_indexScratch, first);
        _subMeshes.Add((first, part.Count));
        return end;
    }

    private void UploadVertices(Mesh mesh, int first, int end)
    {
        Interleave(mesh, first, end);
        RenderStats.CountUpload((long)(end - first) * sizeof(Vertex));
        if (Gpu.Gl is not { } gl)
            return;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertexBuffer.Name);
        fixed (Vertex* data = _vertexScratch)
            gl.BufferSubData(BufferTargetARB.ArrayBuffer, first * sizeof(Vertex), (nuint)((end - first) * sizeof(Vertex)), data);
    }

    private static void SetAttributes(GL gl)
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

    /// <summary>Copies the vertices from `first` to `end` (exclusive) to the interleaved format.</summary>
    private static void Interleave(Mesh mesh, int first, int end)
    {
        var positions = CollectionsMarshal.AsSpan(mesh.Positions);
        var normals = CollectionsMarshal.AsSpan(mesh.Normals);
        var uv = CollectionsMarshal.AsSpan(mesh.Uv);
        var uv2 = CollectionsMarshal.AsSpan(mesh.Uv2);
        var colors = CollectionsMarshal.AsSpan(mesh.Colors);
        var bones = CollectionsMarshal.AsSpan(mesh.BoneIndices);
        var weights = CollectionsMarshal.AsSpan(mesh.BoneWeights);
        if (_vertexScratch.Length < end - first)
            _vertexScratch = new Vertex[Math.Max(end - first, _vertexScratch.Length * 2)];
        for (var i = first; i < end; i++)
        {
            ref var corner = ref _vertexScratch[i - first];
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
