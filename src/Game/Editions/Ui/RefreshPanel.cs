namespace Dawnmere.Game;

/// <summary>Switches its object off and on when the window's tween has finished, so that all on it begins anew.</summary>
public sealed class RefreshPanel : Behaviour
{
    private const int Reach = 5;

    /// <summary>The nearest one above, unless set.</summary>
    public UITween? Tween;

    public void RefeshPanel()
    {
        Host.SetActive(false);
        Host.SetActive(true);
    }

    protected override void OnCreated()
    {
        var at = Transform;
        for (var i = 0; !Tween.Exists() && at != null && i <= Reach; i++, at = at.Parent)
            Tween = at.Host.GetComponent<UITween>();
        Tween.OrNull()?.AddOnFinished(RefeshPanel);
    }
}
