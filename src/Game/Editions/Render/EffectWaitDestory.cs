using System.Collections;

namespace Dawnmere.Game;

/// <summary>Destroys its object after a delay, but not before its current animation has finished.</summary>
public sealed class EffectWaitDestory : Behaviour
{
    /// <summary>Called when the object is destroyed.</summary>
    [NotSerialized] public Action<bool>? OnDetoryCallBack;

    public void WaitForDestory(Action<bool>? callBack, float waitTime)
    {
        OnDetoryCallBack = callBack;
        var movement = Host.GetComponentInChildren<Animator>()?.CurrentClip?.Length ?? 0;
        StartTask(End(MathF.Max(waitTime, movement)));
    }

    private IEnumerator End(float seconds)
    {
        yield return new WaitForSeconds(seconds);
        Destroy(Host);
        OnDetoryCallBack?.Invoke(true);
    }
}
