namespace Dawnmere.Game;

/// <summary>Covers the screen and blocks all clicks while the game waits for the server or a download.</summary>
public sealed class WaitingOverlay : BaseComponent
{
    /// <summary>Only shown after a long wait.</summary>
    public GButton Skip = null!;

    /// <summary>Returns null if there is no interface, or if the package does not contain the template.</summary>
    public static WaitingOverlay? Open(Action skipped)
    {
        if (UIRoot.list is not [var root, ..]
            || GameLoader.Instance.LoadForceLocalUIFullPathSync("Prefabs/UI/Common/Waiting") is not SceneObject created)
            return null;
        created.Transform.SetParent(root.Transform, keepWorld: false);
        var overlay = created.GetComponent<WaitingOverlay>()!;
        overlay.Skip.OnClick = _ => skipped();
        return overlay;
    }

    public void Close() => GameLoader.Instance.UnLoad(Host);
}
