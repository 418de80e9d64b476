/*
 * Opens the login window through the UI manager and adds nothing itself.
 */
namespace Dawnmere.Play.Gallery;

/// <summary>The login screen.</summary>
public sealed class LoginScene : GalleryScene
{
    public override string Name => "login";

    public override void Build() => UIManager.Instance.OpenUI(UIDefine.UserLogin);
}
