namespace Dawnmere.Game;

/// <summary>Tells where a passage of the scenery leads.</summary>
public sealed class TeleportInfoDisplay : NameDisplay
{
    public string TeleNameText = "";

    private protected override void Write(HUDNpcInfo plate) => plate.SetName(Global.GetLang(TeleNameText), Colors.GetWithColor(Colors.HUDTeleportName));
}
