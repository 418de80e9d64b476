using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Base class of flat mirrors. While the surface is visible, a second camera on its other side renders the reflection, at half the
/// screen size.</summary>
public abstract class MirrorSurface : Behaviour
{
    /// <summary>The layers that are reflected.</summary>
    public int MirrorLayer = Layers.Everything;

    /// <summary>Texture with the reflection.</summary>
    [NotSerialized] public RenderTexture? rt;

    /// <summary>Renderer of the surface.</summary>
    [NotSerialized] public MeshRenderer? render;

    private readonly List<Material> _surfaces = [];
    private Camera? _viewCamera;
    private Camera? _mirrorCamera;
    private (Vector3 Position, Quaternion Rotation, float FieldOfView) _lastView;
    private bool _isVisible;

    /// <summary>The camera whose view is reflected.</summary>
    protected abstract Camera? ViewCamera { get; }

    /// <summary>Part of the name of the shaders that show the reflection.</summary>
    protected abstract string ShaderName { get; }

    protected virtual Color Background => Color.Black;

    protected override void OnStarted()
    {
        render = GetComponent<MeshRenderer>();
        foreach (var material in render?.SharedMaterials ?? [])
            if (material.OrNull()?.Shader?.Name.Contains(ShaderName, StringComparison.Ordinal) == true)
                _surfaces.Add(material!);
        if (ViewCamera.OrNull() is not { } viewCamera || _surfaces.Count == 0)
        {
            Enabled = false;
            return;
        }
        _viewCamera = viewCamera;
        _mirrorCamera = new SceneObject("MirrorCamera").AddComponent(new Camera { Enabled = false });
        _mirrorCamera.CopyFrom(viewCamera);
        // Render before the main camera. Use only layers that the main camera shows, because the interface is also somewhere in the world
        // and must not be reflected.
        (_mirrorCamera.Depth, _mirrorCamera.Orthographic, _mirrorCamera.Clear, _mirrorCamera.Background, _mirrorCamera.CullingMask) =
            (viewCamera.Depth - 1, false, ClearMode.Color, Background, MirrorLayer & viewCamera.CullingMask);
        _mirrorCamera.BeforeRender += _ => UpdateMirror();
        _mirrorCamera.Enabled = _isVisible;
    }

    protected override void OnEnabled() => SetVisible(GetComponent<MeshRenderer>()?.IsVisible == true);

    protected override void OnBecameVisible() => SetVisible(true);

    protected override void OnBecameInvisible() => SetVisible(false);

    protected override void OnDisabled() => SetVisible(false);

    protected override void OnDestroyed()
    {
        Destroy(_mirrorCamera.OrNull()?.Host);
        Destroy(rt);
    }

    private void SetVisible(bool visible)
    {
        _isVisible = visible;
        if (_mirrorCamera.Exists())
            _mirrorCamera.Enabled = visible;
    }

    /// <summary>Updates the mirror camera. Called before rendering, when all objects have moved.</summary>
    private void UpdateMirror()
    {
        var width = Math.Max(1, Screen.Width / 2);
        var height = Math.Max(1, Screen.Height / 2);
        var isNew = !rt.Exists() || rt.Width != width || rt.Height != height;
        if (isNew)
        {
            Destroy(rt);
            _mirrorCamera!.Target = rt = new RenderTexture(width, height, 16) { Name = "mirrored" };
        }
        if (!_viewCamera.Exists() || !isNew
            && _lastView == (_viewCamera.Transform.Position, _viewCamera.Transform.Rotation, _viewCamera.FieldOfView))
            return;
        _lastView = (_viewCamera.Transform.Position, _viewCamera.Transform.Rotation, _viewCamera.FieldOfView);
        // The pivot of a lake mesh may be anywhere, so use the centre of its bounds.
        var middle = render!.WorldBounds.Center;
        var up = Transform.Up;
        _mirrorCamera!.Transform.Position = middle - Reflect(middle - _lastView.Position, up);
        _mirrorCamera.Transform.Rotation = Angles.LookAlong(Reflect(_viewCamera.Transform.Forward, up));
        _mirrorCamera.FieldOfView = _lastView.FieldOfView;
        if (ClipAtSurface(_viewCamera.Projection, Vector3.Transform(middle, _mirrorCamera.View),
            Vector3.TransformNormal(up, _mirrorCamera.View)) is not { } lens)
            return;
        _mirrorCamera.ProjectionOverride = Matrix4x4.Transpose(lens);
        foreach (var material in _surfaces)
        {
            material.SetTexture("_ReflectTex", rt);
            material.SetMatrix("_ProjMat", lens);
            material.SetMatrix("_ProjMat1", _mirrorCamera.View);
        }
    }

    private static Vector3 Reflect(Vector3 delta, Vector3 up) => delta - 2 * Vector3.Dot(delta, up) * up;

    /// <summary>Returns the projection with its near plane moved to the surface, so that objects behind it are not reflected. Null if the
    /// camera is in the plane of the surface.</summary>
    private static Matrix4x4? ClipAtSurface(Matrix4x4 lens, Vector3 middle, Vector3 up)
    {
        var plane = new Vector4(up, -Vector3.Dot(middle, up));
        if (MathF.Abs(plane.W) < 1e-4f || !Matrix4x4.Invert(lens, out var back))
            return null;
        // Keep the far plane at the corner of the view that is farthest from the surface.
        var corner = Vector4.Transform(new Vector4(MathF.Sign(plane.X), MathF.Sign(plane.Y), 1, 1), back);
        plane *= 2 / Vector4.Dot(plane, corner);
        lens.M13 = plane.X - lens.M14;
        lens.M23 = plane.Y - lens.M24;
        lens.M33 = plane.Z - lens.M34;
        lens.M43 = plane.W - lens.M44;
        return lens;
    }
}

/// <summary>Water that reflects its surroundings.</summary>
public sealed class ReflectWater : MirrorSurface
{
    public Camera? mCamera;

    /// <summary>Colour where nothing is reflected. With an alpha of 0 the water shader shows its own sky there.</summary>
    public Color reflectBGColor = Color.Black;

    protected override Camera? ViewCamera => mCamera;

    protected override string ShaderName => nameof(ReflectWater);

    protected override Color Background => reflectBGColor;
}
