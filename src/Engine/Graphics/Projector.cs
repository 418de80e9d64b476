using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Projects a material along its forward direction: every object in its range is drawn again with it. The shader gets the
/// projection in "_Projector".</summary>
public sealed class Projector : Behaviour
{
    public Material? Material;

    /// <summary>Objects on these layers are not affected.</summary>
    public int IgnoreLayers;

    /// <summary>Half the side of the projected square, in units.</summary>
    public float OrthographicSize = 5;

    public float Near = 0.1f, Far = 100;

    private static readonly List<Projector> Active = [];

    private Frustum _frustum;

    /// <summary>Returns all enabled projectors with their matrices brought up to date.</summary>
    internal static ReadOnlySpan<Projector> UpdateAll()
    {
        foreach (var projector in Active)
            projector.UpdateMatrix();
        return System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Active);
    }

    internal void AddTo(DrawList list, Renderer renderer, in Bounds box, float distance)
    {
        if (Material.Exists() && (IgnoreLayers & 1 << renderer.Host.Layer) == 0 && _frustum.Intersects(box))
            renderer.AddTo(list, Material, distance);
    }

    protected internal override void OnEnabled() => Active.Add(this);

    protected internal override void OnDisabled() => Active.Remove(this);

    private void UpdateMatrix()
    {
        var toLocal = Matrix4x4.CreateTranslation(-Transform.Position)
            * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Transform.Rotation));
        var seen = toLocal *
            new Matrix4x4(
                1 / OrthographicSize, 0, 0, 0,
                0, 1 / OrthographicSize, 0, 0,
                0, 0, 2 / (Far - Near), 0,
                0, 0, -(Far + Near) / (Far - Near), 1);
        _frustum = new Frustum(seen);
        Material.OrNull()?.SetMatrix("_Projector", seen * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f));
    }
}
