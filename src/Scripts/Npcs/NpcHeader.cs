namespace Dawnmere.Scripts.Npcs;

/// <summary>Portrait, name and profession of an NPC.</summary>
public sealed class NpcHeader : Behaviour
{
    public UISprite Portrait = null!;
    public UILabel NpcName = null!, Profession = null!;

    internal void Show(NPCInfoVO npc) =>
        (Portrait.spriteName, NpcName.text, Profession.text) = ($"face_{npc.ResName}", Global.GetLang(npc.SName), Global.GetLang(npc.Function));
}
