using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Draws a mesh that bends with the bones of a <see cref="Skeleton"/>.</summary>
public class SkinnedMeshRenderer : MeshRenderer
{
    // How many triangles a pixel of height is worth.
    private const float TrianglesPerPixel = 24;

    public Skeleton? Skeleton;

    /// <summary>Its bones are moved even while no camera sees it.</summary>
    public bool AnimatesOffscreen;

    /// <summary>A pose reaches farther than the mesh at rest: half its size more on every side.</summary>
    internal override Bounds ViewBounds
    {
        get
        {
            var rest = WorldBounds;
            var reach = rest.Size / 2;
            return rest.IsEmpty ? rest : new Bounds(rest.Min - reach, rest.Max + reach);
        }
    }

    /// <summary>How low and how high it reaches in the world in its present pose.</summary>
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

    /// <summary>A body that looks small is drawn with fewer triangles, and its shadow with the fewest.</summary>
    internal override void AddTo(DrawList list, Material? replacement, float distance)
    {
        var pixels = WorldBounds.Size.Y * list.PixelsPerMetre / Math.Max(distance, 0.1f);
        // Hair counts for more than its own height, and for less than its wearer.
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

    /// <summary>A skeleton's bones go to the card once a frame, however many meshes and cameras use them.</summary>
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
