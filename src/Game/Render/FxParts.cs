/*
 * Holds the lists of an effect's components and switches them as a group. Derived classes call
 * PlayParts and StopParts when a playback begins and ends, or the particle methods and SetEnabled
 * to change only some of the parts.
 */
namespace Dawnmere.Game;

/// <summary>The parts of an effect, which are started and stopped together. Destroyed parts are ignored.</summary>
public abstract class FxParts : Behaviour
{
    public List<Animator> mFxAnimatorList = [];
    public List<ClipPlayer> mFxAnimationList = [];
    /// <summary>
    /// May contain the effect's own controller. FxPlayController.DisableWingsEffect leaves itself
    /// out, as disabling it would end the playback.
    /// </summary>
    public List<Behaviour> mMonoLst = [];
    public List<Renderer> mRendererLst = [];
    public List<ParticleSystem> mParticleLst = [];

    /// <summary>Enables all parts and restarts their animations.</summary>
    protected void PlayParts(bool withParticles = true)
    {
        SetEnabled(mMonoLst, true);
        SetEnabled(mRendererLst, true);
        SetEnabled(mFxAnimatorList, true);
        SetEnabled(mFxAnimationList, true);
        // An animator without a current clip is enabled but not played.
        foreach (var animator in mFxAnimatorList)
            if (animator.Exists() && animator.CurrentClip is { } clip)
                animator.Play(clip.Name);
        foreach (var player in mFxAnimationList)
            if (player.Exists())
                player.Play();
        if (withParticles)
            PlayParticles();
    }

    protected void StopParts()
    {
        SetEnabled(mFxAnimatorList, false);
        SetEnabled(mFxAnimationList, false);
        SetEnabled(mMonoLst, false);
        SetEnabled(mRendererLst, false);
        StopParticles();
        // Remove the old particles, or they would be visible when the pooled effect is used again.
        foreach (var particles in mParticleLst)
            if (particles.Exists())
                particles.Clear();
    }

    protected void PlayParticles()
    {
        foreach (var particles in mParticleLst)
            if (particles.Exists())
                particles.Play();
    }

    /// <summary>
    /// Does not clear the particles already emitted. StopParts does that in addition.
    /// </summary>
    protected void StopParticles()
    {
        foreach (var particles in mParticleLst)
            if (particles.Exists())
                particles.Stop();
    }

    /// <summary>
    /// Chosen for the typed lists, which are then enumerated without allocation. The overload below
    /// takes filtered sequences, such as the Where results in FxPlayController.
    /// </summary>
    protected static void SetEnabled<T>(List<T> parts, bool on) where T : Behaviour
    {
        foreach (var part in parts)
            if (part.Exists())
                part.Enabled = on;
    }

    protected static void SetEnabled(IEnumerable<Behaviour> parts, bool on)
    {
        foreach (var part in parts)
            if (part.Exists())
                part.Enabled = on;
    }
}
