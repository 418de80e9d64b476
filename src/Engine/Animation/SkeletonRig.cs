using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>A part's place under the part it hangs on.</summary>
public struct BonePose(Vector3 position, Quaternion rotation, float scale)
{
    public Vector3 Position = position;
    public Quaternion Rotation = rotation;
    public float Scale = scale;

    internal static BonePose Lerp(in BonePose from, in BonePose to, float share) => share >= 1 ? to
        : new(Vector3.Lerp(from.Position, to.Position, share), AnimationClip.Nlerp(from.Rotation, to.Rotation, share), float.Lerp(from.Scale, to.Scale, share));
}

/// <summary>The parts of a model as its file gives them, parents before children. All instances share it.</summary>
public sealed class SkeletonRig(string name, string[] names, int[] parents, BonePose[] rest, int[] joints, Matrix4x4[] bindings)
{
    private readonly Dictionary<string, int> _byName = ByName(names);

    /// <summary>Bodies with the same bones carry the same name.</summary>
    public string Name { get; } = name;

    public string[] Names { get; } = names;

    /// <summary>The part above each, -1 at the top.</summary>
    public int[] Parents { get; } = parents;

    public BonePose[] Rest { get; } = rest;

    /// <summary>The parts that bend the mesh, in the order of the mesh's bone numbers.</summary>
    public int[] Joints { get; } = joints;

    /// <summary>From the mesh's rest space into each joint's own.</summary>
    public Matrix4x4[] Bindings { get; } = bindings;

    public int IndexOf(string bone) => _byName.GetValueOrDefault(bone, -1);

    /// <summary>A part is carried by another one, or is that one.</summary>
    internal bool IsSameOrBelow(int part, int on)
    {
        while (part > on) part = Parents[part];
        return part == on;
    }

    private static Dictionary<string, int> ByName(string[] names)
    {
        var byName = new Dictionary<string, int>(names.Length);
        for (var i = 0; i < names.Length; i++)
            byName.TryAdd(names[i], i);
        return byName;
    }
}
