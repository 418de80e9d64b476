namespace ZaVidaRideva.GameEngine.Scene;

// What all sprites have in common: their initial values, their life and their death.
public partial class GScene
{
    /// <summary>Share of the maximum life at which the player is warned.</summary>
    private const float LowLifeShare = 0.1f;

    /// <summary>Sets the initial values of a new sprite.</summary>
    /// <param name="name">Unique name on the map.</param>
    /// <param name="sname">The name that players see.</param>
    public void LoadSprite(GSprite sprite, int roleID, int roleSex = 0, string name = "", string faction = "", string otherName = "",
        string sname = "", int occupation = 0,
        int extensionID = -1, uint factionColor = 0, uint otherNameColor = 0, uint snameColor = 0, double life = 0, int pkMode = 0,
            int pkValue = 0, double currentMagic = -1,
        int equipmentBody = -1, int equipmentWeapon = -1, Point coordinate = default, int direction = 0, double lifeTotalWidth = 0,
            double moveSpeed = 1, int factionID = 0,
        bool addToCanvas = true, int zoneId = -1, int currAction = 0)
    {
        sprite.Name = name;
        sprite.RoleID = roleID;
        sprite.RoleSex = roleSex;
        sprite.HangHuiID = factionID;
        sprite.ZoneID = zoneId;
        if (faction.Length > 0) sprite.HangHuiName = faction;
        sprite.VSName = sname;
        sprite.ShowName = sname;
        sprite.Occupation = occupation;
        sprite.ExtensionID = extensionID;
        sprite.NameColor = ColorSL.ParseArgb(snameColor);
        sprite.VLife = life;
        sprite.PKMode = (GPKModes)pkMode;
        sprite.CurrentMagic = (int)currentMagic;
        sprite.EquipmentBody = equipmentBody;
        sprite.EquipmentWeapon = equipmentWeapon;
        sprite.Coordinate = coordinate;
        sprite.OrigCoordinate = coordinate;
        sprite.Direction = direction;
        sprite.SpriteMoveSpeed = moveSpeed;
        if (addToCanvas) Add(sprite);
        sprite.Action = GActions.Stand;
        var isLongAction = (GActions)currAction is GActions.Collect or GActions.CollectChuTou or GActions.CollectDig or GActions.Zuoxia
            or GActions.Shuijiao;
        sprite.currAction = isLongAction ? (GActions)currAction : GActions.Stand;
    }

    /// <summary>Sets the life of a character, monster, companion, cart or banner, both in its data and on the map. Use it for all changes
    /// that the server reports.</summary>
    /// <param name="maximum">New maximum; null keeps the old one.</param>
    /// <param name="isRevival">Whether a dead sprite becomes alive again.</param>
    /// <returns>The sprite, or null if it is not on the map or stays dead.</returns>
    private static GSprite? SetLife(int id, double life, double? maximum = null, bool isRevival = false)
    {
        var data = Global.Data;
        if (RoleDataOf(id) is { } role)
        {
            role.LifeV = (int)life;
            role.MaxLifeV = (int)(maximum ?? role.MaxLifeV);
        }
        if (data.SystemMonsters.TryGetValue(id, out var monster))
        {
            monster.LifeV = (long)life;
            monster.MaxLifeV = (long)(maximum ?? monster.MaxLifeV);
        }
        if (data.Heros.TryGetValue(id, out var hero))
        {
            hero.LifeV = (long)life;
            hero.MaxLifeV = (long)(maximum ?? hero.MaxLifeV);
        }
        if (data.BiaoChes.TryGetValue(id, out var cart)) cart.CurrentLifeV = (int)life;
        if (data.JunQis.TryGetValue(id, out var banner)) banner.CurrentLifeV = (int)life;
        if (data.FakeRoles.GetValueOrDefault(id)?.MyRoleDataMini is { } likeness) likeness.LifeV = (int)life;
        if (ObjectsManager.FindSprite(id) is not { } sprite || sprite.VLife <= 0 && !isRevival)
            return null;
        sprite.VLife = Math.Max(0, life);
        sprite.VLifeMax = maximum ?? sprite.VLifeMax;
        return sprite;
    }

    /// <summary>Updates the life that is shown above a sprite.</summary>
    public void RefreshSpriteLife(GSprite? sprite)
    {
        if (sprite == null)
            return;
        sprite.UpdateHUDInfoLayout();
        var isSafe = sprite.VLife >= 0 && sprite.VLife <= sprite.VLifeMax && (float)(sprite.VLife / sprite.VLifeMax) > LowLifeShare;
        if (isSafe && sprite.RoleID == Leader?.RoleID) PlayZone.CloseRoleLowLifeWindow_Proxy();
    }

    /// <summary>Returns the name of a character's guild, with his rank.</summary>
    private static string GuildTitleOf(RoleData role) =>
        role.BHZhiWu < 1 ? role.BHName : $"{role.BHName}{Global.GetLang("•")}{Global.GetBHZhiWu(role.BHZhiWu)}";

    /// <summary>Called when a sprite has died. Nothing targets it any more, and the listeners are notified.</summary>
    private void NotifyDead(GSprite dead, SpriteNotifyEventArgs.EventType kind = SpriteNotifyEventArgs.EventType.None)
    {
        Targets.Forget(dead);
        var args = ToNotifyArgs(dead);
        args.GetEventType = kind;
        SpriteDeadNotify?.Invoke(this, args);
    }

    private static void ClearPoison(int roleID)
    {
        if (RoleDataOf(roleID) is { } role)
        {
            role.ZhongDuStart = 0;
            role.ZhongDuSeconds = 0;
        }
    }

    /// <summary>Puts a character's weapons into its hands, or onto its back in a safe zone.</summary>
    private static void UpdateWeaponPlacement(GSprite sprite)
    {
        if (InSafeRegion(sprite) is var isSafe && isSafe != sprite.IsInSafeRegion) sprite.ChangeWeaponsPosition(isSafe);
    }

    public void UpdateRoleEvent(GSprite sprite)
    {
        if (!EnableChangMap)
            return;
        var before = (sprite.OldGridX, sprite.OldGridY);
        sprite.MoveOnGrid();
        if (before != (sprite.OldGridX, sprite.OldGridY)) UpdateWeaponPlacement(sprite);
    }
}
