namespace Dawnmere.Game;

/// <summary>On a model: effects that are only for looking at it in a window.</summary>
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
