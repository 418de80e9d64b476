/*
 * Refreshes how a single character is marked: other players get or lose the ally icon, and
 * companions may get a white name. Characters without a display are skipped.
 */
namespace Dawnmere.Game;

public sealed partial class RoleInfoManager
{
    /// <summary>Updates the ally icon, or the name colour of a companion.</summary>
    public void UpdateAlly(GSprite sprite)
    {
        if (FindDisplay(sprite) is not { } display)
            return;
        if (sprite.SpriteType == GSpriteTypes.Other) display.Ally = IsAlly(sprite) ? AllyIcon : null;
        else if (sprite.SpriteType == GSpriteTypes.Hero && Global.Data.Heros.TryGetValue(sprite.RoleID, out var hero)
            && (IsOfGuild(hero) || ObjectsManager.FindSprite(hero.OwnerID) != null))
            sprite.NameColor = Color.White;

        // Requiring a number above 0 keeps companions without a guild from matching a player
        // without one.
        static bool IsOfGuild(HeroDataMini hero) =>
            hero.JMBHID > 0 && hero.JMBHID == Global.Data.roleData?.HangHuiID && hero.OwnerID != Global.Data.RoleID
            && Global.CurrentSceneUIClass is not (SceneUIClasses.PKKing or SceneUIClasses.Battle or SceneUIClasses.RaidersLostVault);
    }
}
