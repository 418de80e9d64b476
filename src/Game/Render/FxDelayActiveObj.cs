using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Starts a part of an effect after a delay, and can stop it again later. Such parts can be nested.</summary>
public sealed class FxDelayActiveObj : FxParts
{
    public float delayTime;
    public float delayDisactiveTime; // in seconds; 0 or less for never
    public SceneObject? toBeActiveGameObj;
    public List<FxDelayActiveObj> mDelayLst = [];
    [NotSerialized] public bool ParticleisLeader;

    /// <summary>How fast the delay passes: with 2 it takes half as long.</summary>
    public float timeScale = 1;

    private Vector3? _startPosition;
    private bool _isPrepared;

    /// <summary>Clears the parts and collects them again from the first child.</summary>
    public void ResetComponentList()
    {
        toBeActiveGameObj = null;
        Collect();
    }

    protected override void OnCreated() => toBeActiveGameObj ??= FirstChild;

    protected override void OnEnabled()
    {
        if (!toBeActiveGameObj.Exists())
            return;
        _startPosition ??= toBeActiveGameObj.Transform.LocalPosition;
        if (delayTime > 0)
        {
            StopTarget();
            StartTask(PlayAfterDelay());
        }
        else
            PlayTarget();
        if (delayDisactiveTime > 0)
            StartTask(StopAfterDelay());
    }

    protected override void OnDisabled()
    {
        StopTarget();
        StopAllTasks();
    }

    private SceneObject? FirstChild => Transform.ChildCount > 0 ? Transform.GetChild(0).Host : null;

    private IEnumerator PlayAfterDelay()
    {
        for (var waited = 0f; waited < delayTime; waited += GameTime.Delta * timeScale)
            yield return null;
        PlayTarget();
    }

    private IEnumerator StopAfterDelay()
    {
        yield return new WaitForSeconds(delayDisactiveTime);
        StopTarget();
    }

    private void PlayTarget()
    {
        if (!toBeActiveGameObj.Exists())
            return;
        toBeActiveGameObj.Transform.LocalPosition = _startPosition ?? Vector3.Zero;
        CollectOnce();
        PlayParts(withParticles: QdQualityManager.ParticleEnabled || ParticleisLeader);
    }

    private void StopTarget()
    {
        CollectOnce();
        foreach (var nested in mDelayLst)
            if (nested.Exists())
                nested.StopTarget();
        StopParts();
        ParticleisLeader = false;
    }

    /// <summary>Collects the parts unless the template already lists them.</summary>
    private void CollectOnce()
    {
        if (_isPrepared)
            return;
        _isPrepared = true;
        var listedParts = mFxAnimatorList.Count + mFxAnimationList.Count + mMonoLst.Count + mRendererLst.Count + mParticleLst.Count
            + mDelayLst.Count;
        if (listedParts == 0)
            Collect();
    }

    private void Collect()
    {
        mFxAnimatorList = [];
        mFxAnimationList = [];
        mMonoLst = [];
        mRendererLst = [];
        mParticleLst = [];
        mDelayLst = [];
        toBeActiveGameObj ??= FirstChild;
        var nestedTargets = new HashSet<SceneObject>();
        if (toBeActiveGameObj.Exists())
            Walk(toBeActiveGameObj);

        void Walk(SceneObject current)
        {
            if (current.GetComponent<FxDelayActiveObj>() is { } nested && nested != this)
            {
                if ((nested.toBeActiveGameObj ?? nested.FirstChild) is { } target)
                    nestedTargets.Add(target);
                mDelayLst.Add(nested);
            }
            // The parts of a nested delay are controlled by that delay.
            if (nestedTargets.Contains(current))
                return;
            foreach (var component in current.Components)
                AddPart(component);
            for (var i = 0; i < current.Transform.ChildCount; i++)
                Walk(current.Transform.GetChild(i).Host);
        }
    }

    private void AddPart(Component component)
    {
        switch (component)
        {
            case Animator animator:
                mFxAnimatorList.Add(animator);
                break;
            case ClipPlayer player:
                mFxAnimationList.Add(player);
                break;
            case ParticleSystem particles:
                mParticleLst.Add(particles);
                break;
            case Renderer renderer:
                mRendererLst.Add(renderer);
                break;
            case Behaviour behaviour when behaviour != this && behaviour.GetType().Assembly != typeof(Behaviour).Assembly:
                mMonoLst.Add(behaviour);
                break;
        }
    }
}
