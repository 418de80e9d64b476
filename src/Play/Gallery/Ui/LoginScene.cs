namespace Dawnmere.Play.Gallery;

/// <summary>What the player meets first.</summary>
public sealed class LoginScene : GalleryScene
{
    public override string Name => "login";

    public override void Build() => UIManager.Instance.OpenUI(UIDefine.UserLogin);
}
