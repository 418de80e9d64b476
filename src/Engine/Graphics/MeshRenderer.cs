using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Draws a mesh where its object stands.</summary>
public class MeshRenderer : Renderer
{
    public Mesh? Mesh;

    private Bounds _inner = Bounds.Empty, _outer = Bounds.Empty;
    private int _version = -1;

    public override Bounds WorldBounds
    {
        get
        {
            if (!Mesh.Exists())
                return Bounds.Empty;
            var space = Space;
            if (_version != space.Version || _inner != Mesh.Bounds)
            {
                _inner = Mesh.Bounds;
                _outer = _inner.Transform(space.ToWorld);
                _version = space.Version;
            }
            return _outer;
        }
    }

    /// <summary>The space that the mesh's corners stand in.</summary>
    internal virtual Transform Space => Transform;

    internal override void AddTo(DrawList list, Material? replacement, float distance)
    {
        var mesh = Mesh!;
        var parts = Math.Min(mesh.SubMeshes.Count, SharedMaterials.Count);
        for (var i = 0; i < parts; i++)
            if ((replacement ?? SharedMaterials[i]) is { IsDead: false } material)
                list.Add(this, mesh, i, material, distance);
    }

    internal override int Write(StreamBuffer instances, StreamBuffer bones) => Write(instances, Space.ToWorld, -1, Presence);

    internal static int Write(StreamBuffer instances, in Matrix4x4 m, int firstBone, float presence = 1)
    {
        var rows = instances.Add(DrawList.InstanceRows);
        rows[0] = new Vector4(m.M11, m.M21, m.M31, m.M41);
        rows[1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
        rows[2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        rows[3] = new Vector4(firstBone, presence, 0, 0);
        return 1;
    }
}
