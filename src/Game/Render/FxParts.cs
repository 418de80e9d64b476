namespace Dawnmere.Game;

/// <summary>Switches the parts of an effect; those that are gone are passed over.</summary>
internal static class FxParts
{
    public static void Switch(IEnumerable<Behaviour> parts, bool on)
    {
        foreach (var part in parts)
            if (part.Exists())
                part.Enabled = on;
    }

    public static void Play(List<ParticleSystem> systems)
    {
        foreach (var particles in systems)
            if (particles.Exists())
                particles.Play();
    }

    public static void Stop(List<ParticleSystem> systems)
    {
        foreach (var particles in systems)
            if (particles.Exists())
                particles.Stop();
    }

    /// <summary>Switches clips on and plays them from their beginning.</summary>
    public static void Restart(List<Animator> animators, List<ClipPlayer> players)
    {
        Switch(animators, true);
        Switch(players, true);
        foreach (var animator in animators)
            if (animator.Exists() && animator.CurrentClip is { } clip)
                animator.Play(clip.Name);
        foreach (var player in players)
            if (player.Exists())
                player.Play();
    }
}
