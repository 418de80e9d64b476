namespace Dawnmere.Scripts.Npcs;

/// <summary>Portrait, name and profession of an NPC.</summary>
public sealed class NpcHeader : Behaviour
{
    public UISprite Portrait = null!;
    public UILabel NpcName = null!, Profession = null!;

    internal void Show(NPCInfoVO npc)
    {
        Portrait.spriteName = $"face_{npc.ResName}";
        NpcName.text = Global.GetLang(npc.SName);
        Profession.text = Global.GetLang(npc.Function);
    }
}
