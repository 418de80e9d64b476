using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Position, rotation and scale of a bone, relative to its parent or to the model.</summary>
public struct BonePose(Vector3 position, Quaternion rotation, float scale)
{
    public Vector3 Position = position;
    public Quaternion Rotation = rotation;
    public float Scale = scale;

    internal static BonePose Lerp(in BonePose from, in BonePose to, float share) => share >= 1 ? to
        : new(Vector3.Lerp(from.Position, to.Position, share),
            AnimationClip.Nlerp(from.Rotation, to.Rotation, share),
            float.Lerp(from.Scale, to.Scale, share));
}

/// <summary>The bones of a model, parents before children. Shared by all instances.</summary>
public sealed class SkeletonRig(string name, string[] names, int[] parents, BonePose[] rest, int[] joints, Matrix4x4[] bindings)
{
    private readonly Dictionary<string, int> _byName = ByName(names);

    /// <summary>Name of the model file that the skeleton was read from.</summary>
    public string Name { get; } = name;

    public string[] Names { get; } = names;

    /// <summary>Index of each bone's parent, -1 for the root.</summary>
    public int[] Parents { get; } = parents;

    public BonePose[] Rest { get; } = rest;

    /// <summary>Indices of the bones that deform the mesh, in the order of the mesh's bone numbers.</summary>
    public int[] Joints { get; } = joints;

    /// <summary>Inverse bind matrices: from the mesh in its rest pose to the space of each joint.</summary>
    public Matrix4x4[] Bindings { get; } = bindings;

    public int IndexOf(string bone) => _byName.GetValueOrDefault(bone, -1);

    /// <summary>Whether a bone is `ancestor` or one of its descendants.</summary>
    internal bool IsSameOrBelow(int bone, int ancestor)
    {
        while (bone > ancestor) bone = Parents[bone];
        return bone == ancestor;
    }

    private static Dictionary<string, int> ByName(string[] names)
    {
        var byName = new Dictionary<string, int>(names.Length);
        for (var i = 0; i < names.Length; i++)
            byName.TryAdd(names[i], i);
        return byName;
    }
}
