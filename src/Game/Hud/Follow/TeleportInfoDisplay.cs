namespace Dawnmere.Game;

/// <summary>Tells where a passage of the scenery leads.</summary>
public sealed class TeleportInfoDisplay : Behaviour
{
    public Transform? Target;
    public string TeleNameText = "";

    public void ShowDisplayInfo()
    {
        if (Target.Exists()) HeadPlates.Instance?.Get(this, Target, UIFollowTarget.HeightOf(Target, GspriteDisplay.Role))?.SetName(Global.GetLang(TeleNameText), Colors.GetWithColor(Colors.HUDTeleportName));
    }

    public void HideDisplayInfo() => HeadPlates.Instance?.Release(this);

    protected override void OnEnabled() => ShowDisplayInfo();

    protected override void OnDisabled() => HideDisplayInfo();
}
