using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Names somebody who belongs to the scenery.</summary>
public sealed class NPCInfoDisplay : NameDisplay
{
    public string NPCNameText = "";

    private Vector3 _place;

    private protected override GspriteDisplay Kind => GspriteDisplay.NPC;

    /// <summary>Where the name stands from its usual place, in units of the interface.</summary>
    public void SetPostion(Vector3 position)
    {
        _place = position;
        if (IsActiveAndEnabled) ShowDisplayInfo();
    }

    private protected override void Write(HUDNpcInfo plate)
    {
        plate.lookAtCamera!.Aside = new Vector2(_place.X, _place.Y);
        plate.SetName(Global.GetLang(NPCNameText), Colors.GetWithColor(Colors.HUDNPCName));
    }
}
