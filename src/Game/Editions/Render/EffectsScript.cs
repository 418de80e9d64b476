namespace Dawnmere.Game;

/// <summary>Keeps an effect for a fixed time, or until its first part has finished. The part can be replayed.</summary>
public sealed class EffectsScript : Behaviour
{
    /// <summary>In seconds; 0 for no limit.</summary>
    public float TimeTotal;

    public bool AutoRepeat, AutoRemove = true;

    /// <summary>Whether the end of the target's animation ends the effect or, with <see cref="AutoRepeat"/>, restarts the
    /// animation.</summary>
    public bool CheckChildState;

    /// <summary>By default the first child.</summary>
    public SceneObject? Target;

    [NotSerialized] public bool isStoped;

    public float TimeElapse { get; private set; }

    public void SetParams(float timeTotal, float timeElapse, bool autoRepeat, bool autoRemove) =>
        (TimeTotal, TimeElapse, AutoRepeat, AutoRemove) = (timeTotal, timeElapse, autoRepeat, autoRemove);

    public bool Stop()
    {
        isStoped = true;
        return !AutoRemove || DestoryGameObject();
    }

    public bool DestoryGameObject()
    {
        Destroy(Host);
        return true;
    }

    public bool IsPlaying() => Target.Exists() &&
        (Target.GetComponent<ParticleSystem>() is { IsPlaying: true } || Target.GetComponent<ClipPlayer>() is { IsPlaying: true } ||
        Target.GetComponent<AudioSource>() is { IsPlaying: true });

    /// <summary>Restarts the target's particles, animation and sound, except those that are playing.</summary>
    public bool Replay()
    {
        if (Target.OrNull()?.GetComponent<ParticleSystem>() is { IsPlaying: false } particles)
            particles.Play();
        if (Target.OrNull()?.GetComponent<ClipPlayer>() is { IsPlaying: false } player)
            player.Play();
        if (Target.OrNull()?.GetComponent<AudioSource>() is { IsPlaying: false } source)
            source.Play();
        return true;
    }

    protected override void OnStarted() => FindTarget();

    protected override void OnUpdate()
    {
        TimeElapse += GameTime.Delta;
        if (TimeTotal > 0 && TimeElapse > TimeTotal)
        {
            Stop();
            return;
        }
        if (!CheckChildState || isStoped)
            return;
        FindTarget();
        if (!Target.Exists() || IsPlaying())
            return;
        if (AutoRepeat)
            Replay();
        else
            Stop();
    }

    private void FindTarget()
    {
        if (!Target.Exists())
            Target = Transform.ChildCount > 0 ? Transform.GetChild(0).Host : null;
    }
}
