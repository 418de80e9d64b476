using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Draws a mesh at the position of its object.</summary>
public class MeshRenderer : Renderer
{
    public Mesh? Mesh;

    private Bounds _localBounds = Bounds.Empty, _worldBounds = Bounds.Empty;
    private int _boundsVersion = -1;

    public override Bounds WorldBounds
    {
        get
        {
            if (!Mesh.Exists())
                return Bounds.Empty;
            var space = MeshTransform;
            if (_boundsVersion != space.Version || _localBounds != Mesh.Bounds)
            {
                _localBounds = Mesh.Bounds;
                _worldBounds = _localBounds.Transform(space.ToWorld);
                _boundsVersion = space.Version;
            }
            return _worldBounds;
        }
    }

    /// <summary>The transform that the mesh's vertices are relative to.</summary>
    internal virtual Transform MeshTransform => Transform;

    internal override void AddTo(DrawList list, Material? replacement, float distance)
    {
        var mesh = Mesh!;
        var parts = Math.Min(mesh.SubMeshes.Count, SharedMaterials.Count);
        for (var i = 0; i < parts; i++)
            if ((replacement ?? SharedMaterials[i]) is { IsDestroyed: false } material)
                list.Add(this, mesh, i, material, distance);
    }

    internal override int WriteInstances(StreamBuffer instances, StreamBuffer bones) =>
        Write(instances, MeshTransform.ToWorld, -1, Presence);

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
