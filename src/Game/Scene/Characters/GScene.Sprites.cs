namespace ZaVidaRideva.GameEngine.Scene;

// What all beings have in common when they come onto the map and when they die.
public partial class GScene
{
    /// <summary>The part of his life at which the player is warned.</summary>
    private const float LowLife = 0.1f;

    /// <summary>Gives a new being its identity, its place and its first values.</summary>
    /// <param name="name">By which the map knows it.</param>
    /// <param name="sname">By which players know it.</param>
    public void LoadSprite(GSprite sprite, int roleID, int roleSex = 0, string name = "", string faction = "", string otherName = "", string sname = "", int occupation = 0,
        int extensionID = -1, uint factionColor = 0, uint otherNameColor = 0, uint snameColor = 0, double life = 0, int pkMode = 0, int pkValue = 0, double currentMagic = -1,
        int equipmentBody = -1, int equipmentWeapon = -1, Point coordinate = default, int direction = 0, double lifeTotalWidth = 0, double moveSpeed = 1, int factionID = 0,
        bool addToCanvas = true, int zoneId = -1, int currAction = 0)
    {
        sprite.Name = name;
        sprite.RoleID = roleID;
        sprite.RoleSex = roleSex;
        sprite.HangHuiID = factionID;
        sprite.ZoneID = zoneId;
        if (faction.Length > 0) sprite.HangHuiName = faction;
        (sprite.VSName, sprite.ShowName, sprite.Occupation, sprite.ExtensionID, sprite.NameColor) = (sname, sname, occupation, extensionID, ColorSL.ParseArgb(snameColor));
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
        var lasts = (GActions)currAction is GActions.Collect or GActions.CollectChuTou or GActions.CollectDig or GActions.Zuoxia or GActions.Shuijiao;
        sprite.currAction = lasts ? (GActions)currAction : GActions.Stand;
    }

    /// <summary>Somebody's life has changed. It is written here alone, in whichever list he stands and on the map.</summary>
    /// <param name="most">Null while it stays what it was.</param>
    /// <param name="raises">Else who has fallen does not live again on the map.</param>
    /// <returns>Whom one sees with it.</returns>
    private static GSprite? SetLife(int id, double life, double? most = null, bool raises = false)
    {
        var data = Global.Data;
        if (RoleDataOf(id) is { } role) (role.LifeV, role.MaxLifeV) = ((int)life, (int)(most ?? role.MaxLifeV));
        if (data.SystemMonsters.TryGetValue(id, out var monster)) (monster.LifeV, monster.MaxLifeV) = ((long)life, (long)(most ?? monster.MaxLifeV));
        if (data.Heros.TryGetValue(id, out var hero)) (hero.LifeV, hero.MaxLifeV) = ((long)life, (long)(most ?? hero.MaxLifeV));
        if (data.BiaoChes.TryGetValue(id, out var cart)) cart.CurrentLifeV = (int)life;
        if (data.JunQis.TryGetValue(id, out var banner)) banner.CurrentLifeV = (int)life;
        if (data.FakeRoles.GetValueOrDefault(id)?.MyRoleDataMini is { } likeness) likeness.LifeV = (int)life;
        if (ObjectsManager.FindSprite(id) is not { } sprite || sprite.VLife <= 0 && !raises)
            return null;
        sprite.VLife = Math.Max(0, life);
        sprite.VLifeMax = most ?? sprite.VLifeMax;
        return sprite;
    }

    /// <summary>Shows a life that has changed.</summary>
    public void RefreshSpriteLife(GSprite? sprite)
    {
        if (sprite == null)
            return;
        sprite.UpdateHUDInfoLayout();
        var isSafe = sprite.VLife >= 0 && sprite.VLife <= sprite.VLifeMax && (float)(sprite.VLife / sprite.VLifeMax) > LowLife;
        if (isSafe && sprite.RoleID == Leader?.RoleID) PlayZone.CloseRoleLowLifeWindow_Proxy();
    }

    /// <summary>What a guild member is called, with the post that he has.</summary>
    private static string FactionOf(RoleData role) => role.BHZhiWu < 1 ? role.BHName : $"{role.BHName}{Global.GetLang("•")}{Global.GetBHZhiWu(role.BHZhiWu)}";

    /// <summary>Nobody fights the dead any more, and those who want to know of it are told.</summary>
    private void ForgetDead(GSprite dead, SpriteNotifyEventArgs.EventType kind = SpriteNotifyEventArgs.EventType.None)
    {
        Targets.Forget(dead);
        var news = ToNotifyArgs(dead);
        news.GetEventType = kind;
        SpriteDeadNotify?.Invoke(this, news);
    }

    private static void ForgetPoison(int roleID)
    {
        if (RoleDataOf(roleID) is { } role) (role.ZhongDuStart, role.ZhongDuSeconds) = (0, 0);
    }

    /// <summary>Roles hold their weapons in their hands where one may fight, and wear them on their backs elsewhere.</summary>
    private static void ArmByPlace(GSprite sprite)
    {
        if (InSafeRegion(sprite) is var isSafe && isSafe != sprite.IsInSafeRegion) sprite.ChangeWeaponsPosition(isSafe);
    }

    public void UpdateRoleEvent(GSprite sprite)
    {
        if (!EnableChangMap)
            return;
        var before = (sprite.OldGridX, sprite.OldGridY);
        sprite.MoveOnGrid();
        if (before != (sprite.OldGridX, sprite.OldGridY)) ArmByPlace(sprite);
    }
}
