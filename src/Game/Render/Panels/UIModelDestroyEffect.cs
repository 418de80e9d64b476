namespace Dawnmere.Game;

/// <summary>Effects of a model that are only shown in panels.</summary>
public sealed class UIModelDestroyEffect : Behaviour
{
    public List<SceneObject> effectObj = [];

    public void DestroyEffect() => Destroy(this);

    protected override void OnDestroyed()
    {
        foreach (var effect in effectObj)
            Destroy(effect);
    }
}
