using System.Collections;

namespace Dawnmere.Game;

/// <summary>The end of an effect, told to its owner once for each playing.</summary>
public delegate void EndEventHandler(object sender, SceneObject obj);

/// <summary>On the root of an effect: plays all its parts while it is switched on, and after its time hands it back to the pool.</summary>
public sealed partial class FxPlayController : FxParts
{
    public float duration;
    public bool autoDestory;
    [NotSerialized] public ManagedObject? manager;
    [NotSerialized] public EndEventHandler? onEnd;
    [NotSerialized] public bool isLeader;

    /// <summary>Counts against the number of effects that other players may show.</summary>
    [NotSerialized] public bool isLimitedEffect;

    private FrameCoroutine? _currentWait;

    /// <summary>The time that it was made with, while it has another one.</summary>
    private float? _originalDuration;

    public void SetFxAnimatorDuration(float time)
    {
        SetDuration(time);
        AskForBloom();
    }

    /// <summary>Plays on for so long from now; 0 plays until it is released.</summary>
    public void SetDuration(float t)
    {
        _currentWait?.Stop();
        _currentWait = null;
        _originalDuration ??= duration;
        duration = t;
        if (t > 0)
            _currentWait = StartTask(EndAfter(t));
    }

    /// <summary>Marks the leader's own effect: its particles show whatever the settings say.</summary>
    public void isLeaderParticleSystem(bool isLe)
    {
        isLeader = true;
        foreach (var delayed in Host.GetComponentsInChildren<FxDelayActiveObj>(includeInactive: true))
            delayed.ParticleisLeader = true;
        PlayParticles();
    }

    /// <summary>Leaves the wings themselves and silences what glitters on them.</summary>
    public void DisableWingsEffect()
    {
        SetEnabled(mFxAnimatorList.Where(animator => animator.Exists() && animator.Host != Host), false);
        SetEnabled(mFxAnimationList, false);
        SetEnabled(mMonoLst.Where(behaviour => behaviour != this), false);
        StopParticles();
        SetEnabled(mRendererLst.Where(static renderer => renderer is not SkinnedMeshRenderer), false);
    }

    public void DisableWeaponParticle() => StopParticles();

    public void DisableAllFx()
    {
        foreach (var particles in Host.GetComponentsInChildren<ParticleSystem>(includeInactive: true))
            particles.PlayOnAwake = false;
        SetEnabled(Host.GetComponentsInChildren<Behaviour>(includeInactive: true), false);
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
        // Whoever gets it next knows nothing of this one's time.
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
        // A listener that fails must not let the effect play for ever.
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
