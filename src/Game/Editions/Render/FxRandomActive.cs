using System.Collections;

namespace Dawnmere.Game;

/// <summary>Lets things flicker: shown for a moment, then away for as long as chance wants.</summary>
public sealed class FxRandomActive : Behaviour
{
    /// <summary>Seconds that they are away.</summary>
    public float maxInterval = 10, minInterval = 1;

    /// <summary>Seconds that they are there.</summary>
    public float activeLength = 1;

    public SceneObject[] controlObjects = [];

    public IEnumerator Control()
    {
        while (Enabled)
        {
            yield return new WaitForSeconds(activeLength);
            Show(false);
            yield return new WaitForSeconds(float.Lerp(minInterval, maxInterval, Random.Shared.NextSingle()));
            Show(true);
        }
    }

    protected override void OnStarted()
    {
        if (controlObjects.Length > 0)
            StartTask(Control());
    }

    private void Show(bool on)
    {
        foreach (var thing in controlObjects)
            thing.OrNull()?.SetActive(on);
    }
}
