namespace Dawnmere.Game;

/// <summary>Tells where a passage of the scenery leads.</summary>
public sealed class TeleportInfoDisplay : NameDisplay
{
    public string TeleNameText = "";

    public UILabel? TeleName => Label;

    private protected override (SceneObject?, string) Source => (Resources.Load<SceneObject>("Prefabs/FollowInfo/TeleportInfo"), "Label_TeleName");

    private protected override void Write(UILabel label) => label.text = Global.GetLang(TeleNameText);
}
