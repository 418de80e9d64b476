using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Next to a renderer that distorts the view, such as hot air: the camera captures its image while the renderer is
/// visible.</summary>
public sealed class FxGrabPass : Behaviour
{
    /// <summary>The camera that captures its image; by default the scene's.</summary>
    public Camera? cam;

    /// <summary>The camera component that currently counts this renderer as visible.</summary>
    private FxGrabPassObject? _countedBy;

    public FxGrabPassObject? GrabPassObj => (cam.OrNull() ?? Global.MainCamera.OrNull())?.Host.GetOrAddComponent<FxGrabPassObject>();

    protected override void OnEnabled() => Count(true);

    protected override void OnBecameVisible() => Count(Enabled);

    protected override void OnDisabled() => Count(false);

    protected override void OnBecameInvisible() => Count(false);

    private void Count(bool visible)
    {
        if (visible == _countedBy.Exists())
            return;
        _countedBy.OrNull()?.SetGrabPassDisable();
        _countedBy = visible ? GrabPassObj : null;
        _countedBy?.SetGrabPassEnable();
    }
}

/// <summary>On a camera: captures its image before transparent objects are drawn, while any visible renderer distorts it.</summary>
public sealed class FxGrabPassObject : Behaviour
{
    private int _users;
    private MeshRenderer? _renderer;

    public void SetGrabPassEnable()
    {
        _users++;
        // A map change removes everything that was attached to the camera.
        if (!_renderer.Exists()) _renderer = MakeRenderer();
        _renderer.Enabled = true;
    }

    public void SetGrabPassDisable()
    {
        _users--;
        if (_users <= 0 && _renderer.Exists())
            _renderer.Enabled = false;
    }

    protected override void OnDestroyed()
    {
        if (_renderer.Exists())
            Destroy(_renderer.Host);
    }

    /// <summary>A renderer with a single point in front of the camera. It draws nothing and only marks the moment of the capture.</summary>
    private MeshRenderer MakeRenderer()
    {
        var point = new SceneObject("GrabPassObject", Host) { Layer = Layers.ByName("Water") };
        point.Transform.LocalPosition = Vector3.UnitZ;
        return point.AddComponent(new MeshRenderer
        {
            Mesh = new Mesh { Bounds = new Bounds(Vector3.Zero, Vector3.Zero) },
            SharedMaterial = new Material("Hidden/GrabPass"),
            CastsShadows = false,
        });
    }
}
