using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>The bones of one model in a flat array, posed by an animator; hang points follow it as objects of their own.</summary>
[Pending]
public sealed class Skeleton : Behaviour
{
    /// <summary>One matrix a bone, from the mesh's rest space into the model's, ready for the shader.</summary>
    [NotBound] public Matrix4x4[] Palette = [];
}

internal static class Animators
{
    /// <summary>Poses every skeleton: after all updates, before anything is drawn.</summary>
    [Pending]
    public static void Evaluate()
    {
    }
}
