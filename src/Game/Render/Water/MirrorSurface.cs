using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A flat surface that shows what stands before it: a second eye on its other side draws that into a picture, at half the
/// size of the screen, while anybody sees the surface.</summary>
public abstract class MirrorSurface : Behaviour
{
    /// <summary>What is mirrored.</summary>
    public int MirrorLayer = Layers.Everything;

    /// <summary>The picture.</summary>
    [NotSerialized] public RenderTexture? rt;

    /// <summary>The surface.</summary>
    [NotSerialized] public MeshRenderer? render;

    private readonly List<Material> _surfaces = [];
    private Camera? _seen;
    private Camera? _mirror;
    private (Vector3 Place, Quaternion Turn, float Opening) _shown;
    private bool _isVisible;

    /// <summary>The camera whose view is mirrored.</summary>
    protected abstract Camera? Seen { get; }

    /// <summary>Part of the name of the shaders that show the picture.</summary>
    protected abstract string Shader { get; }

    protected virtual Color Background => Color.Black;

    protected override void OnStarted()
    {
        render = GetComponent<MeshRenderer>();
        foreach (var material in render?.SharedMaterials ?? [])
            if (material.OrNull()?.Shader?.Name.Contains(Shader, StringComparison.Ordinal) == true)
                _surfaces.Add(material!);
        if (Seen.OrNull() is not { } seen || _surfaces.Count == 0)
        {
            Enabled = false;
            return;
        }
        _seen = seen;
        _mirror = new SceneObject("MirrorCamera").AddComponent(new Camera { Enabled = false });
        _mirror.CopyFrom(seen);
        // Before the one that shall see its picture, and nothing that this one does not see: the interface stands somewhere in the world, too.
        (_mirror.Depth, _mirror.Orthographic, _mirror.Clear, _mirror.Background, _mirror.CullingMask) =
            (seen.Depth - 1, false, ClearMode.Color, Background, MirrorLayer & seen.CullingMask);
        _mirror.BeforeRender += _ => Follow();
        _mirror.Enabled = _isVisible;
    }

    protected override void OnEnabled() => Show(GetComponent<MeshRenderer>()?.IsVisible == true);

    protected override void OnBecameVisible() => Show(true);

    protected override void OnBecameInvisible() => Show(false);

    protected override void OnDisabled() => Show(false);

    protected override void OnDestroyed()
    {
        Destroy(_mirror.OrNull()?.Host);
        Destroy(rt);
    }

    private void Show(bool visible)
    {
        _isVisible = visible;
        if (_mirror.Exists())
            _mirror.Enabled = visible;
    }

    /// <summary>Looks at the surface from below as the other camera does from above, once all have moved.</summary>
    private void Follow()
    {
        var width = Math.Max(1, Screen.Width / 2);
        var height = Math.Max(1, Screen.Height / 2);
        var isNew = !rt.Exists() || rt.Width != width || rt.Height != height;
        if (isNew)
        {
            Destroy(rt);
            _mirror!.Target = rt = new RenderTexture(width, height, 16) { Name = "mirrored" };
        }
        if (!_seen.Exists() || !isNew && _shown == (_seen.Transform.Position, _seen.Transform.Rotation, _seen.FieldOfView))
            return;
        _shown = (_seen.Transform.Position, _seen.Transform.Rotation, _seen.FieldOfView);
        // The mesh of a lake may have its own middle anywhere.
        var middle = render!.WorldBounds.Center;
        var up = Transform.Up;
        _mirror!.Transform.Position = middle - Mirrored(middle - _shown.Place, up);
        _mirror.Transform.Rotation = Angles.Look(Mirrored(_seen.Transform.Forward, up));
        _mirror.FieldOfView = _shown.Opening;
        if (Cut(_seen.Projection, Vector3.Transform(middle, _mirror.View), Vector3.TransformNormal(up, _mirror.View)) is not { } lens)
            return;
        _mirror.ProjectionOverride = Matrix4x4.Transpose(lens);
        foreach (var material in _surfaces)
        {
            material.SetTexture("_ReflectTex", rt);
            material.SetMatrix("_ProjMat", lens);
            material.SetMatrix("_ProjMat1", _mirror.View);
        }
    }

    private static Vector3 Mirrored(Vector3 way, Vector3 up) => way - 2 * Vector3.Dot(way, up) * up;

    /// <summary>The same lens, whose near end is the surface: what lies behind it is not mirrored. Null for an eye in the surface.</summary>
    private static Matrix4x4? Cut(Matrix4x4 lens, Vector3 middle, Vector3 up)
    {
        var plane = new Vector4(up, -Vector3.Dot(middle, up));
        if (MathF.Abs(plane.W) < 1e-4f || !Matrix4x4.Invert(lens, out var back))
            return null;
        // The corner of the view that is farthest from the surface stays the far end.
        var corner = Vector4.Transform(new Vector4(MathF.Sign(plane.X), MathF.Sign(plane.Y), 1, 1), back);
        plane *= 2 / Vector4.Dot(plane, corner);
        lens.M13 = plane.X - lens.M14;
        lens.M23 = plane.Y - lens.M24;
        lens.M33 = plane.Z - lens.M34;
        lens.M43 = plane.W - lens.M44;
        return lens;
    }
}

/// <summary>Water that mirrors the shore.</summary>
public sealed class ReflectWater : MirrorSurface
{
    public Camera? mCamera;

    /// <summary>Where nothing is mirrored. Without any alpha the water shows its own sky there.</summary>
    public Color reflectBGColor = Color.Black;

    protected override Camera? Seen => mCamera;

    protected override string Shader => nameof(ReflectWater);

    protected override Color Background => reflectBGColor;
}
