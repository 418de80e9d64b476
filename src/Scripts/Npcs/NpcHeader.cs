namespace Dawnmere.Scripts.Npcs;

/// <summary>Who speaks: portrait, name and trade.</summary>
public sealed class NpcHeader : Behaviour
{
    public UISprite Face = null!;
    public UILabel VillagerName = null!, Trade = null!;

    internal void Show(NPCInfoVO villager) =>
        (Face.spriteName, VillagerName.text, Trade.text) = ($"face_{villager.ResName}", Global.GetLang(villager.SName), Global.GetLang(villager.Function));
}
