namespace Dawnmere.Scripts.Npcs;

/// <summary>Who speaks: portrait, name and trade.</summary>
public sealed class NpcHeader : Behaviour
{
    public UISprite Portrait = null!;
    public UILabel NpcName = null!, Profession = null!;

    internal void Show(NPCInfoVO villager) =>
        (Portrait.spriteName, NpcName.text, Profession.text) = ($"face_{villager.ResName}", Global.GetLang(villager.SName), Global.GetLang(villager.Function));
}
