namespace Dawnmere.Game;

/// <summary>Disables and enables its object when the window's tween has finished, so that its animations restart.</summary>
public sealed class RefreshPanel : Behaviour
{
    private const int MaxParentDepth = 5;

    /// <summary>By default the nearest tween on the object itself or its parents.</summary>
    public UITween? Tween;

    public void RefeshPanel()
    {
        Host.SetActive(false);
        Host.SetActive(true);
    }

    protected override void OnCreated()
    {
        var at = Transform;
        for (var i = 0; !Tween.Exists() && at != null && i <= MaxParentDepth; i++, at = at.Parent)
            Tween = at.Host.GetComponent<UITween>();
        Tween.OrNull()?.AddOnFinished(RefeshPanel);
    }
}
