using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Beside the renderer of hot air and shock waves: while it is seen, the camera keeps the picture that it pushes aside.</summary>
public sealed class FxGrabPass : Behaviour
{
    /// <summary>The camera it is made for; the scene's without one.</summary>
    public Camera? cam;

    /// <summary>Where it counts as seen; a camera that comes later counts anew.</summary>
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

/// <summary>On a camera: takes its picture before the glass things are drawn, as long as any of them distorts it.</summary>
public sealed class FxGrabPassObject : Behaviour
{
    private int _users;
    private MeshRenderer? _renderer;

    public void SetGrabPassEnable()
    {
        _users++;
        // A change of map takes everything from the camera that the game has hung there.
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

    /// <summary>A single point before the lens: it has no looks, only its turn among what is drawn.</summary>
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
