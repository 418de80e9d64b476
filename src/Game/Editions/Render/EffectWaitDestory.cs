using System.Collections;

namespace Dawnmere.Game;

/// <summary>Ends its object after a while, but not before it has moved to the end.</summary>
public sealed class EffectWaitDestory : Behaviour
{
    /// <summary>Hears of the end.</summary>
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
