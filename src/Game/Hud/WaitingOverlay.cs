namespace Dawnmere.Game;

/// <summary>Lies over everything while the game waits for something, and takes all clicks.</summary>
public sealed class WaitingOverlay : BaseComponent
{
    /// <summary>Shown only to those who have waited for long.</summary>
    public GButton Skip = null!;

    /// <summary>Null, with a line in the log, when the package has no template for it.</summary>
    public static WaitingOverlay? Open(Action skipped)
    {
        if (UIRoot.list is not [var root, ..]
            || GameLoader.Instance.LoadForceLocalUIFullPathSync("Prefabs/UI/Common/Waiting") is not SceneObject made)
            return null;
        made.Transform.SetParent(root.Transform, keepWorld: false);
        var overlay = made.GetComponent<WaitingOverlay>()!;
        overlay.Skip.OnClick = _ => skipped();
        return overlay;
    }

    public void Close() => GameLoader.Instance.UnLoad(Host);
}
