namespace ZaVidaRideva.GameEngine.Scene;

// Heroes, who follow their players.
public partial class GScene
{
    private const int HeroOf = 5025006;

    /// <summary>Puts the hero of a role on the map, in place of the one that was there.</summary>
    public GSprite? LoadHero(HeroData? data, int roleID, string roleName)
    {
        if (data == null)
            return null;
        ObjectsManager.RemoveSprite(data.RoleID, isDestroy: true);
        RemoveWaitingLoadHero(data.RoleID);
        var hero = data.ConvertToMini(roleID, roleName);
        hero.LifeV = data.LifeV;
        hero.MaxLifeV = data.MaxLifeV;
        return LoadHero(hero, true);
    }

    public GSprite LoadHero(HeroDataMini heroData, bool addToCanvas)
    {
        var sprite = new GSprite { SpriteType = GSpriteTypes.Hero, FightState = heroData.GetStateTicks(FightStateKey), MasterRoleID = heroData.OwnerID };
        sprite.CoordinateChanged += UpdateHeroEvent;
        sprite.SpriteChangeAction += ProcessOtherChangeAction;
        sprite.SpriteDead += ProcessStandInDead;
        LoadSprite(sprite, heroData.RoleID, ConfigFaShenStarInfo.GetSex(heroData), $"Hero_{heroData.RoleID}",
            sname: LangVO.GetContent(HeroOf, heroData.OwnerName, ConfigFaShenStarInfo.GetName(heroData)), occupation: ConfigFaShenStarInfo.GetOccupation(heroData), extensionID: 0,
            snameColor: Global.Data.SnameBrushColor, life: heroData.LifeV, equipmentBody: 0, equipmentWeapon: 0, coordinate: new Point(heroData.PosX, heroData.PosY),
            direction: heroData.RoleDirection, addToCanvas: addToCanvas, zoneId: 0);
        (sprite.HasPKKingIcon, sprite.VLifeMax) = (false, heroData.MaxLifeV);
        RefreshSpriteLife(sprite);
        sprite.LoadRoleRoot();
        AddWaitingLoadHero(sprite);
        sprite.ChangeWeaponsPosition(InSafeRegion(sprite));
        return sprite;
    }

    public void UpdateHeroEvent(GSprite hero) => UpdateRoleEvent(hero);

    /// <summary>Once its body is there.</summary>
    public static void InitHeroDec(GSprite spriteFakeRole) => UIEventCenter.Instance.Execute(EventType.Init_HeroRoleDec, spriteFakeRole);
}
