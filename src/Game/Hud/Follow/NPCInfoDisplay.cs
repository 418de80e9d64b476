namespace Dawnmere.Game;

/// <summary>Writes a name over a thing of the scenery that is no villager of the tables.</summary>
public sealed class NPCInfoDisplay : Behaviour
{
    public Transform? Target;
    public string NPCNameText = "";

    public void ShowDisplayInfo()
    {
        if (Target.Exists()) HeadPlates.Instance?.Get(this, Target, UIFollowTarget.HeightOf(Target, GspriteDisplay.NPC))?.SetName(Global.GetLang(NPCNameText), Colors.GetWithColor(Colors.HUDNPCName));
    }

    public void HideDisplayInfo() => HeadPlates.Instance?.Release(this);

    protected override void OnEnabled() => ShowDisplayInfo();

    protected override void OnDisabled() => HideDisplayInfo();
}
