namespace Dawnmere.Game;

/// <summary>Names somebody who belongs to the scenery.</summary>
public sealed class NPCInfoDisplay : NameDisplay
{
    public string NPCNameText = "";

    private protected override GspriteDisplay Kind => GspriteDisplay.NPC;

    private protected override void Write(HUDNpcInfo plate) => plate.SetName(Global.GetLang(NPCNameText), Colors.GetWithColor(Colors.HUDNPCName));
}
