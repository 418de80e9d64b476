using System.Collections;

namespace Dawnmere.Game;

/// <summary>Flickers objects: shows them for a moment, then hides them for a random time.</summary>
public sealed class FxRandomActive : Behaviour
{
    /// <summary>In seconds; range of the hidden time.</summary>
    public float maxInterval = 10, minInterval = 1;

    /// <summary>In seconds; visible time.</summary>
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
        foreach (var sceneObject in controlObjects)
            sceneObject.OrNull()?.SetActive(on);
    }
}
