namespace ZaVidaRideva.GameEngine.Scene;

// Sprites that represent a character: statues, stalls, graves and bodies. Veins of ore are handled in the same way.
public partial class GScene
{
    /// <summary>Called when a statue, stall, grave, body or vein of ore has appeared or changed.</summary>
    public void ServerNewFakeRole(FakeRoleData fakeRoleData) => RunIfMapLoaded(() =>
    {
        var fakeRoles = Global.Data.FakeRoles;
        if (fakeRoles.Count >= GData.MaxObjectsOfOneKind && !fakeRoles.ContainsKey(fakeRoleData.FakeRoleID))
            return;
        fakeRoles[fakeRoleData.FakeRoleID] = fakeRoleData;
        var isOre = (FakeRoleTypes)fakeRoleData.FakeRoleType == FakeRoleTypes.BaoKuang;
        if (isOre) PlayZone.SetYeWaiKuangModelShow_Proxy(fakeRoleData.ToExtensionID > 0, fakeRoleData.BossID);
        if ((isOre || fakeRoleData.isFirst == 1) && ObjectsManager.FindSprite(fakeRoleData.FakeRoleID) == null)
            LoadFakeRole(fakeRoleData, true);
    });

    public void ServerHideFakeRole(int FakeRoleID)
    {
        ObjectsManager.FindSprite(FakeRoleID)?.Sink();
        ServerRoleLeave(FakeRoleID);
    }

    public void ServerFakeRoleChageLife(int FakeRoleID, int currentLifeV) =>
        RunIfMapLoaded(() => RefreshSpriteLife(SetLife(FakeRoleID, currentLifeV)));

    /// <summary>Places a sprite on the map that represents a character.</summary>
    public GSprite? LoadFakeRole(FakeRoleData fakeRoleData, bool addToCanvas)
    {
        if (fakeRoleData.MyRoleDataMini is not { } likeness)
            return null;
        var role = Global.ClientDataToRoleDataMini(likeness);
        if (role.RoleName is not { Length: > 0 }) role.RoleName = ConfigMonsters.GetMonsterSNameByID(fakeRoleData.BossID);
        var sprite = new GSprite
        {
            LParam1 = fakeRoleData.lParam1,
            BattleWhichSide = role.BattleWhichSide,
            FakeRoleType = (FakeRoleTypes)fakeRoleData.FakeRoleType,
            SpriteType = GSpriteTypes.FakeRole,
            FakeRoleID = fakeRoleData.FakeRoleID,
        };
        sprite.CoordinateChanged += UpdateFakeRoleEvent;
        sprite.SpriteDead += ProcessFakeRoleDead;
        LoadSprite(sprite, fakeRoleData.FakeRoleID, role.RoleSex, $"Role_{fakeRoleData.FakeRoleID}", GuildTitleOf(role),
            sname: role.RoleName, occupation: role.Occupation,
            extensionID: fakeRoleData.ToExtensionID, snameColor: Global.Data.SnameBrushColor, life: role.LifeV, pkMode: role.PKMode,
            equipmentBody: role.BodyCode,
            equipmentWeapon: role.WeaponCode, coordinate: new Point(likeness.PosX, likeness.PosY), direction: likeness.RoleDirection,
            factionID: role.HangHuiID,
            addToCanvas: addToCanvas, zoneId: role.ZoneID);
        InitRoleInfo(sprite, role);
        sprite.VLifeMax = role.LifeV;
        sprite.Start();
        sprite.ChangeWeaponsPosition(InSafeRegion(sprite));
        return sprite;
    }

    public void UpdateFakeRoleEvent(GSprite sprite) => UpdateRoleEvent(sprite);

    /// <summary>Called when the body is loaded. Shows the active effects.</summary>
    public void InitFakeRoleDec(GSprite spriteFakeRole)
    {
        if (!Global.Data.OtherRoles.TryGetValue(spriteFakeRole.RoleID, out var role))
            return;
        ShowActiveEffects(spriteFakeRole, role, []);
        UIEventCenter.Instance.Execute(EventType.Init_FakeRoleDec, spriteFakeRole, role);
    }

    private void ProcessFakeRoleDead(object? sender, EventArgs e)
    {
        var sprite = (GSprite)sender!;
        NotifyDead(sprite);
        ClearPoison(sprite.RoleID);
    }

    /// <summary>Runs a command of the server if a map is loaded. Errors are logged and stop nothing else.</summary>
    private void RunIfMapLoaded(Action command)
    {
        if (!EnableChangMap)
            return;
        try
        {
            command();
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }
}
