namespace Dawnmere.Game;

/// <summary>Restarts a UI tween each time its object is shown.</summary>
public sealed class FxTweenerInvoker : Behaviour
{
    public UITween? tweener;

    protected override void OnEnabled()
    {
        if (!tweener.Exists())
            return;
        tweener.ResetToBeginning();
        tweener.PlayForward();
    }
}
