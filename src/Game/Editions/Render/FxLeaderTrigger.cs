namespace Dawnmere.Game;

/// <summary>A room with a roof: while the player is inside, the roof fades and the area outside can become dark.</summary>
public sealed class FxLeaderTrigger : Behaviour
{
    private const float InvisibleAlpha = 0.001f, MinVisibleShade = 0.1f;

    public List<SceneObject> hideObjects = [];

    /// <summary>Objects that darken the area outside.</summary>
    public SceneObject? blackObjects;

    /// <summary>Remaining opacity of the roof.</summary>
    public float transparency = 0.3f;

    /// <summary>Whether the roof is completely invisible.</summary>
    [NotSerialized] public bool IsSettedInVisible;

    private SceneryFader? _scenery;
    private List<Renderer> _shades = [];
    private float _shade, _shadeTarget;

    protected override void OnStarted()
    {
        Host.Layer = Layers.ByName("Non-Visible");
        _scenery = new SceneryFader(hideObjects.Where(static sceneObject => sceneObject.Exists()));
        _shades = blackObjects.OrNull()?.GetComponentsInChildren<Renderer>() ?? [];
    }

    protected override void OnTriggerEnter(Collider other) => Fade(other, transparency, 1);

    protected override void OnTriggerExit(Collider other) => Fade(other, 1, 0);

    protected override void OnUpdate()
    {
        _scenery!.Step();
        if (IsSettedInVisible != _scenery.Alpha <= InvisibleAlpha)
            Hide(!IsSettedInVisible);
        if (_shade == _shadeTarget)
            return;
        _shade += Math.Clamp(_shadeTarget - _shade, -GameTime.Delta, GameTime.Delta);
        foreach (var renderer in _shades)
        {
            renderer.Enabled = _shade >= MinVisibleShade;
            foreach (var material in renderer.SharedMaterials)
                material?.SetColor("_Color", material.Color.WithAlpha(_shade));
        }
    }

    protected override void OnDestroyed()
    {
        _scenery?.RestoreMaterials();
        if (IsSettedInVisible)
            Hide(false);
    }

    private void Hide(bool gone)
    {
        IsSettedInVisible = gone;
        foreach (var sceneObject in hideObjects)
            sceneObject.OrNull()?.SetActive(!gone);
    }

    private void Fade(Collider other, float alpha, float shade)
    {
        if (_scenery != null && other.Host.Tag == "Leader")
            (_scenery.Target, _shadeTarget) = (alpha, shade);
    }
}
