namespace Dawnmere.Game;

/// <summary>Reduces the particle size of an effect that is shown in the UI.</summary>
public class UIParticleSize : Behaviour
{
    public ParticleSystem[] ps = [];
    public float scale = 0.4f;

    protected override void OnStarted()
    {
        var root = Transform;
        while (root.Parent is { } above)
            root = above;
        if (root.Host.Layer != EngineUtils.OBUILayer)
            return;
        foreach (var particles in ps)
            if (particles.Exists())
                particles.StartSize *= scale;
    }
}
