using System.Collections;

namespace Dawnmere.Game;

/// <summary>Ends its object after a while, but not before it has moved to the end.</summary>
public sealed class EffectWaitDestory : Behaviour
{
    public void WaitForDestory(Action<bool>? callBack, float waitTime)
    {
        var movement = Host.GetComponentInChildren<Animator>()?.CurrentClip?.Length ?? 0;
        StartTask(End(MathF.Max(waitTime, movement), callBack));
    }

    private IEnumerator End(float seconds, Action<bool>? callBack)
    {
        yield return new WaitForSeconds(seconds);
        Destroy(Host);
        callBack?.Invoke(true);
    }
}
