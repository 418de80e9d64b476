namespace Dawnmere.Game;

/// <summary>Plays a movement of the interface anew whenever its object is shown.</summary>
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
