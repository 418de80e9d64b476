using System.Collections;

namespace Dawnmere.Game;

/// <summary>Called when an effect ends, once per playback.</summary>
public delegate void EndEventHandler(object sender, SceneObject obj);

/// <summary>On the root of an effect: plays all its parts while it is enabled. After its duration it returns the effect to the
/// pool.</summary>
public sealed partial class FxPlayController : FxParts
{
    public float duration;
    public bool autoDestory;
    [NotSerialized] public ManagedObject? manager;
    [NotSerialized] public EndEventHandler? onEnd;
    [NotSerialized] public bool isLeader;

    /// <summary>Whether the effect counts towards the limit for effects of other players.</summary>
    [NotSerialized] public bool isLimitedEffect;

    private FrameCoroutine? _currentWait;

    /// <summary>The original duration, if it was changed for this playback.</summary>
    private float? _originalDuration;

    public void SetFxAnimatorDuration(float time)
    {
        SetDuration(time);
        AskForBloom();
    }

    /// <summary>Sets the remaining time in seconds. 0 plays until the effect is released.</summary>
    public void SetDuration(float t)
    {
        _currentWait?.Stop();
        _currentWait = null;
        _originalDuration ??= duration;
        duration = t;
        if (t > 0)
            _currentWait = StartTask(EndAfter(t));
    }

    /// <summary>Marks the effect as the player's own. Its particles are then visible regardless of the quality settings.</summary>
    public void isLeaderParticleSystem(bool isLe)
    {
        isLeader = true;
        foreach (var delayed in Host.GetComponentsInChildren<FxDelayActiveObj>(includeInactive: true))
            delayed.ParticleisLeader = true;
        PlayParticles();
    }

    /// <summary>Keeps the wing model and disables its effects.</summary>
    public void DisableWingsEffect()
    {
        SetEnabled(mFxAnimatorList.Where(animator => animator.Exists() && animator.Host != Host), false);
        SetEnabled(mFxAnimationList, false);
        SetEnabled(mMonoLst.Where(behaviour => behaviour != this), false);
        StopParticles();
        SetEnabled(mRendererLst.Where(static renderer => renderer is not SkinnedMeshRenderer), false);
    }

    public void DisableWeaponParticle() => StopParticles();

    /// <summary>Disables everything below the effect. Colliders and particle systems stay enabled, because the next playback would not
    /// enable them again.</summary>
    public void DisableAllFx()
    {
        foreach (var particles in Host.GetComponentsInChildren<ParticleSystem>(includeInactive: true))
            particles.PlayOnAwake = false;
        SetEnabled(Host.GetComponentsInChildren<Behaviour>(includeInactive: true)
            .Where(static part => part is not (Collider or ParticleSystem)), false);
    }

    protected override void OnEnabled()
    {
        PlayParts();
        if (duration <= 0)
            return;
        AskForBloom();
        _currentWait = StartTask(EndAfter(duration));
    }

    protected override void OnDisabled()
    {
        StopAllTasks();
        _currentWait = null;
        RaiseEnd();
        if (isLimitedEffect)
        {
            isLimitedEffect = false;
            FxResLoader.PlayerMagicCount--;
        }
        StopParts();
        isLeader = false;
        // Restore the original duration for the next use from the pool.
        duration = _originalDuration ?? duration;
        _originalDuration = null;
    }

    private IEnumerator EndAfter(float seconds)
    {
        yield return new WaitForSeconds(seconds);
        RaiseEnd();
        if (autoDestory)
            Destroy(Host);
        else if (manager.Exists())
            manager.Release();
        else
            Enabled = false;
    }

    private void RaiseEnd()
    {
        var handler = onEnd;
        onEnd = null;
        // An exception in a handler must not keep the effect alive forever.
        try
        {
            handler?.Invoke(this, Host);
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }

    partial void AskForBloom();
}
