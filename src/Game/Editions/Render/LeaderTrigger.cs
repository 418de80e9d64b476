namespace Dawnmere.Game;

/// <summary>An area of a map where scenery would hide the player. The listed objects become transparent while he is inside.</summary>
public sealed class LeaderTrigger : Behaviour
{
    private const float FadedAlpha = 0.3f;

    public List<string> hideObjectNames = [];

    private SceneryFader? _scenery;

    protected override void OnStarted()
    {
        Host.Layer = Layers.ByName("Non-Visible");
        _scenery = new SceneryFader(hideObjectNames.Select(static name => SceneObject.Find(name)).OfType<SceneObject>());
    }

    protected override void OnTriggerEnter(Collider other) => Fade(other, FadedAlpha);

    protected override void OnTriggerExit(Collider other) => Fade(other, 1);

    protected override void OnUpdate() => _scenery!.Step();

    protected override void OnDestroyed() => _scenery?.RestoreMaterials();

    private void Fade(Collider other, float alpha)
    {
        if (_scenery != null && other.Host.Name == "Leader")
            _scenery.Target = alpha;
    }
}
