namespace Dawnmere.Game;

/// <summary>Shows the destination of a gate that is part of the scenery.</summary>
public sealed class TeleportInfoDisplay : NameDisplay
{
    public string TeleNameText = "";

    public UILabel? TeleName => Label;

    private protected override (SceneObject?, string) Source =>
        (Resources.Load<SceneObject>("Prefabs/FollowInfo/TeleportInfo"), "Label_TeleName");

    private protected override void Write(UILabel label) => label.text = Global.GetLang(TeleNameText);
}
