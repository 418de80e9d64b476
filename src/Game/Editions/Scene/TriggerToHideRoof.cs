namespace Dawnmere.Game;

/// <summary>Hides the roof while the player is below it: the sibling objects whose names end with "_hide".</summary>
public sealed class TriggerToHideRoof : Behaviour
{
    private const string Roof = "_hide";

    private readonly List<SceneObject> _hidden = [];

    protected override void OnTriggerEnter(Collider other)
    {
        for (var i = 0; i < (Transform.Parent?.ChildCount ?? 0); i++)
            if (Transform.Parent!.GetChild(i).Host is { ActiveSelf: true } part && part.Name.EndsWith(Roof, StringComparison.Ordinal))
            {
                part.SetActive(false);
                _hidden.Add(part);
            }
    }

    protected override void OnTriggerExit(Collider other)
    {
        foreach (var part in _hidden)
            if (part.Exists()) part.SetActive(true);
        _hidden.Clear();
    }
}
