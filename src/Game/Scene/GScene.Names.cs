namespace ZaVidaRideva.GameEngine.Scene;

// Names over the heads of those who have one, and their lives once they are wounded.
public partial class GScene
{
    private static readonly Color LeaderColor = UITools.ParseColor("FFE19F"), OtherColor = UITools.ParseColor("F6ECD4"),
        NpcColor = UITools.ParseColor("8CF05A"), MonsterColor = UITools.ParseColor("FFB08A");

    private void FollowNames()
    {
        if (HeadPlates.Instance is not { } plates)
            return;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (!HasName(sprite) || sprite.CurrTrans is not { } place)
                plates.Release(sprite);
            else if ((plates.Find(sprite) ?? Name(plates, sprite, place)) is { } plate)
                plate.SetLife(ShowsLife(sprite) ? sprite.VLife / sprite.VLifeMax : null);
        }
    }

    private bool HasName(GSprite sprite) =>
        sprite.SpriteType != GSpriteTypes.Monster || Preferences.ShowNames || sprite.RoleID == SelectedTargetID || sprite == _hovered || ShowsLife(sprite);

    /// <summary>The leader's own stands in the corner of the screen.</summary>
    private static bool ShowsLife(GSprite sprite) => sprite != Global.Data.GameScene?.Leader && sprite.VLife > 0 && sprite.VLife < sprite.VLifeMax;

    private static HeadPlate? Name(HeadPlates plates, GSprite sprite, Transform place)
    {
        var name = Global.GetLang(sprite.VSName ?? "");
        if (sprite.SpriteType == GSpriteTypes.NPC && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { Function.Length: > 0 } row)
            name = $"[E2C8A4]{Global.GetLang(row.Function)}[-]\n{name}";
        var plate = plates.Get(sprite, place, HeightOf(sprite));
        plate?.SetName(name, sprite.SpriteType switch
        {
            GSpriteTypes.Leader => LeaderColor,
            GSpriteTypes.NPC => NpcColor,
            GSpriteTypes.Monster => MonsterColor,
            _ => OtherColor,
        });
        return plate;
    }

    private static float HeightOf(GSprite sprite) => sprite.SpriteType switch
    {
        GSpriteTypes.Monster => (float)(ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID)?.Height ?? 2) + 0.2f,
        GSpriteTypes.NPC => 2.35f * (float)ConfigNPCs.GetNPC3DResScaleByID(sprite.ExtensionID),
        _ => 2.35f,
    };
}
