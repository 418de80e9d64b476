namespace Dawnmere.Game;

/// <summary>On a thing that stays when everything else of its scene goes.</summary>
public sealed class DontUnloadObject : Behaviour
{
    /// <summary>It is out of sight until somebody needs it.</summary>
    public bool IntantDisable;

    protected override void OnStarted()
    {
        Host!.SurvivesSceneChange = true;
        if (IntantDisable) Host.SetActive(false);
    }
}
