namespace Dawnmere.Game;

/// <summary>Keeps its object when the rest of its scene is unloaded.</summary>
public sealed class DontUnloadObject : Behaviour
{
    /// <summary>Whether the object is disabled until it is used.</summary>
    public bool IntantDisable;

    protected override void OnStarted()
    {
        Host!.SurvivesSceneChange = true;
        if (IntantDisable) Host.SetActive(false);
    }
}
