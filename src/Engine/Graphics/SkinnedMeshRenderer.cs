using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Draws a mesh deformed by the bones of a <see cref="Skeleton"/>.</summary>
public class SkinnedMeshRenderer : MeshRenderer
{
    // Maximum number of triangles for each pixel of the body's height. Meshes with more are drawn with less detail.
    private const float TrianglesPerPixel = 24;

    public Skeleton? Skeleton;

    /// <summary>Updates the bones even if no camera sees it.</summary>
    public bool AnimatesOffscreen;

    /// <summary>Larger than the mesh at rest by half its size on every side, because a pose may reach farther.</summary>
    internal override Bounds ViewBounds
    {
        get
        {
            var rest = WorldBounds;
            var reach = rest.Size / 2;
            return rest.IsEmpty ? rest : new Bounds(rest.Min - reach, rest.Max + reach);
        }
    }

    /// <summary>Returns the lowest and highest y coordinate of the current pose, in world space.</summary>
    public (float Low, float High) FindHeightRange()
    {
        var low = float.MaxValue;
        var high = float.MinValue;
        if (!Mesh.Exists() || !Skeleton.Exists() || Skeleton.Palette.Length == 0)
            return (low, high);
        for (var i = 0; i < Mesh.BoneWeights.Count; i++)
        {
            var at = Vector3.Zero;
            for (var part = 0; part < 32; part += 8)
                if ((Mesh.BoneWeights[i] >> part & 255) is > 0 and var weight)
                    at += Vector3.Transform(Mesh.Positions[i], Skeleton.Palette[Mesh.BoneIndices[i] >> part & 255]) * (weight / 255f);
            var y = MeshTransform.TransformPoint(at).Y;
            low = Math.Min(low, y);
            high = Math.Max(high, y);
        }
        return (low, high);
    }

    internal override Transform MeshTransform => Skeleton.Exists() ? Skeleton.Transform : Transform;

    /// <summary>Uses the level of detail for its size on the screen, and the lowest one in shadow maps.</summary>
    internal override void AddTo(DrawList list, Material? replacement, float distance)
    {
        var pixels = WorldBounds.Size.Y * list.PixelsPerMetre / Math.Max(distance, 0.1f);
        // Small parts such as hair get more detail than their own height would give them, but less than the whole body.
        if (Skeleton.Exists() && Mesh!.Bounds.Size.Y > 0)
            pixels *= MathF.Sqrt(Skeleton.RestHeight / Mesh.Bounds.Size.Y);
        var level = 0;
        var lighter = Mesh!.LodTriangles;
        while (level < lighter.Count && (level == 0 ? Mesh.Triangles : lighter[level - 1]).Count / 3 > pixels * TrianglesPerPixel)
            level++;
        if (level == 0)
            base.AddTo(list, replacement, distance);
        else if ((replacement ?? SharedMaterial) is { IsDestroyed: false } material)
            list.Add(this, Mesh, level, material, distance);
    }

    internal override int WriteInstances(StreamBuffer instances, StreamBuffer bones) =>
        Write(instances, MeshTransform.ToWorld, Skeleton.Exists() ? PaletteRowOf(Skeleton, bones) : -1);

    /// <summary>Returns the first row of the skeleton's bones in the GPU buffer. They are written once a frame, even if several meshes and
    /// cameras use them.</summary>
    private static int PaletteRowOf(Skeleton skeleton, StreamBuffer bones)
    {
        if (skeleton.PaletteGeneration == bones.Generation)
            return skeleton.PaletteRow;
        skeleton.PaletteGeneration = bones.Generation;
        skeleton.PaletteRow = bones.Count;
        var palette = skeleton.Palette;
        var rows = bones.Add(palette.Length * 3);
        for (var i = 0; i < palette.Length; i++)
        {
            ref readonly var m = ref palette[i];
            rows[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
            rows[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
            rows[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        }
        return skeleton.PaletteRow;
    }
}
