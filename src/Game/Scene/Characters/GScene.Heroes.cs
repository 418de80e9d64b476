/*
 * Builds the sprites of companions. The overload for HeroData clears away the old companion,
 * converts the data and calls the other overload, which creates the sprite, connects its events
 * and puts it on the waiting list for loading. InitHeroDec then tells the UI that the body is
 * there.
 */
namespace ZaVidaRideva.GameEngine.Scene;

// Companions that follow their players.
public partial class GScene
{
    private const int CompanionNameText = 5025006;

    /// <summary>Places a player's companion on the map, in place of the previous one.</summary>
    public GSprite? LoadHero(HeroData? data, int roleID, string roleName)
    {
        if (data == null)
            return null;
        // Both removals must come before the new load, which puts a sprite on the waiting list
        // again.
        ObjectsManager.RemoveSprite(data.RoleID, isDestroy: true);
        RemoveWaitingLoadHero(data.RoleID);
        var hero = data.ConvertToMini(roleID, roleName);
        hero.LifeV = data.LifeV;
        hero.MaxLifeV = data.MaxLifeV;
        return LoadHero(hero, true);
    }

    public GSprite LoadHero(HeroDataMini heroData, bool addToCanvas)
    {
        var sprite = new GSprite
        {
            SpriteType = GSpriteTypes.Hero,
            FightState = heroData.GetStateTicks(FightStateKey),
            MasterRoleID = heroData.OwnerID
        };
        // Connected before LoadSprite, so that no event raised during placement is missed.
        sprite.CoordinateChanged += UpdateHeroEvent;
        sprite.SpriteChangeAction += ProcessOtherChangeAction;
        sprite.SpriteDead += ProcessFakeRoleDead;
        LoadSprite(sprite, heroData.RoleID, ConfigFaShenStarInfo.GetSex(heroData), $"Hero_{heroData.RoleID}",
            sname: LangVO.GetContent(CompanionNameText, heroData.OwnerName, ConfigFaShenStarInfo.GetName(heroData)),
            occupation: ConfigFaShenStarInfo.GetOccupation(heroData), extensionID: 0,
            snameColor: Global.Data.SnameBrushColor, life: heroData.LifeV, equipmentBody: 0, equipmentWeapon: 0,
            coordinate: new Point(heroData.PosX, heroData.PosY),
            direction: heroData.RoleDirection, addToCanvas: addToCanvas, zoneId: 0);
        sprite.HasPKKingIcon = false;
        // LoadSprite gets only the current life. The maximum must be set before the refresh, so
        // that a companion with 300 of 400 is shown with the right share.
        sprite.VLifeMax = heroData.MaxLifeV;
        RefreshSpriteLife(sprite);
        sprite.LoadRoleRoot();
        AddWaitingLoadHero(sprite);
        sprite.ChangeWeaponsPosition(InSafeRegion(sprite));
        return sprite;
    }

    public void UpdateHeroEvent(GSprite hero) => UpdateRoleEvent(hero);

    /// <summary>Called when the body of a companion is loaded.</summary>
    public static void InitHeroDec(GSprite spriteFakeRole) => UIEventCenter.Instance.Execute(EventType.Init_HeroRoleDec, spriteFakeRole);
}
