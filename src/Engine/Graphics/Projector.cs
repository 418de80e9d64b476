using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Throws a material along its forward direction: whatever stands in its way is drawn once more with it, before anything
/// transparent. Its shader finds the way into the thrown picture in "_Projector".</summary>
public sealed class Projector : Behaviour
{
    public Material? Material;

    /// <summary>Things on these layers stay as they are.</summary>
    public int IgnoreLayers;

    /// <summary>Half the sides of the square that it throws, in units.</summary>
    public float OrthographicSize = 5;

    public float Near = 0.1f, Far = 100;

    private static readonly List<Projector> Shining = [];

    private Frustum _reach;

    /// <summary>Those that throw something, with their way into the picture as it is now.</summary>
    internal static ReadOnlySpan<Projector> Aimed()
    {
        foreach (var projector in Shining)
            projector.Aim();
        return System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Shining);
    }

    internal void AddTo(DrawList list, Renderer renderer, in Bounds box, float distance)
    {
        if (Material.Exists() && (IgnoreLayers & 1 << renderer.Host.Layer) == 0 && _reach.Sees(box))
            renderer.AddTo(list, Material, distance);
    }

    protected internal override void OnEnabled() => Shining.Add(this);

    protected internal override void OnDisabled() => Shining.Remove(this);

    private void Aim()
    {
        var seen = Matrix4x4.CreateTranslation(-Transform.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Transform.Rotation)) *
            new Matrix4x4(
                1 / OrthographicSize, 0, 0, 0,
                0, 1 / OrthographicSize, 0, 0,
                0, 0, 2 / (Far - Near), 0,
                0, 0, -(Far + Near) / (Far - Near), 1);
        _reach = new Frustum(seen);
        Material.OrNull()?.SetMatrix("_Projector", seen * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f));
    }
}
