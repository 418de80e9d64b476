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

    private static readonly List<Projector> Active = [];

    private Frustum _frustum;

    /// <summary>Those that throw something, with their way into the picture as it is now.</summary>
    internal static ReadOnlySpan<Projector> UpdateAll()
    {
        foreach (var projector in Active)
            projector.UpdateMatrix();
        return System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Active);
    }

    internal void AddTo(DrawList list, Renderer renderer, in Bounds box, float distance)
    {
        if (Material.Exists() && (IgnoreLayers & 1 << renderer.Host.Layer) == 0 && _frustum.Sees(box))
            renderer.AddTo(list, Material, distance);
    }

    protected internal override void OnEnabled() => Active.Add(this);

    protected internal override void OnDisabled() => Active.Remove(this);

    private void UpdateMatrix()
    {
        var seen = Matrix4x4.CreateTranslation(-Transform.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Transform.Rotation)) *
            new Matrix4x4(
                1 / OrthographicSize, 0, 0, 0,
                0, 1 / OrthographicSize, 0, 0,
                0, 0, 2 / (Far - Near), 0,
                0, 0, -(Far + Near) / (Far - Near), 1);
        _frustum = new Frustum(seen);
        Material.OrNull()?.SetMatrix("_Projector", seen * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f));
    }
}
