namespace Dawnmere.Game;

/// <summary>The names over villagers, and over gates: where they lead.</summary>
public sealed class HUDTextManager
{
    private const int DishesLeft = 2500239;
    private const float GateHeight = 2.5f;
    private const string TradeColor = "E2C8A4";

    public static HUDTextManager Instance { get; } = new();

    public void ShowTeleportInfo(GTeleport gate)
    {
        if (gate.Trans is { } place && gate.Tip.Length > 0)
            HeadPlates.Instance?.Get(gate, place, GateHeight)?.SetName(Global.GetLang(gate.Tip), Colors.GetWithColor(Colors.HUDTeleportName));
    }

    public void HideTeleportInfo(GTeleport gate) => HeadPlates.Instance?.Release(gate);

    /// <summary>A villager's trade stands above his name, his title above both. Tables tell how many dishes are left.</summary>
    public void ShowNPCInfo(GSprite? sprite)
    {
        if (sprite?.CurrTrans is not { } place || HeadPlates.Instance?.Get(sprite, place, HeadPlates.HeightOf(sprite)) is not { } plate)
            return;
        var row = ConfigNPCs.GetNPCVOByID(sprite.ExtensionID);
        if (row is { IsZhuoZiCaiJiNPC: true })
        {
            plate.SetName(StringUtil.substitute(LangVO.GetContent(DishesLeft), CommonFacade.GetCaiCount?.Invoke(sprite.ExtensionID) ?? 0), Color.White);
            return;
        }
        var name = Global.GetLang(sprite.VSName);
        plate.SetName(row is { Function.Length: > 0 } ? $"{Colors.Bracket(TradeColor, Global.GetLang(row.Function))}\n{name}" : name, Colors.GetWithColor(Colors.HUDNPCName));
        if (sprite.NPCChengHaoEffect < 1 && sprite.NPCChengHao.Length > 0) plate.SetTitles(Global.GetGoodsIconString(sprite.NPCChengHao));
        else plate.SetTitles();
        plate.SetEffect(HeadEffects.Title, sprite.NPCChengHaoEffect);
    }

    public void DeleteSprite(GSprite sprite) => HeadPlates.Instance?.Release(sprite);

    /// <summary>Shows or hides the names of all villagers; gates keep theirs.</summary>
    public void HideSpriteInfo(bool show)
    {
        foreach (var plate in HeadPlates.Instance?.Shown ?? [])
            if (plate.Owner is GSprite { SpriteType: GSpriteTypes.NPC }) plate.lookAtCamera!.IsHidden = !show;
    }

    public void RefreshHUDHeadInfo(int roleID, string text)
    {
        if (ObjectsManager.FindSprite(roleID) is { SpriteType: GSpriteTypes.NPC } sprite) HeadPlates.Instance?.Find(sprite)?.SetName(text, Color.White);
    }
}
