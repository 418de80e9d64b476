namespace ZaVidaRideva.GameEngine.Scene;

// Those who stand in for somebody: statues, stalls, graves, bodies, and veins of ore.
public partial class GScene
{
    /// <summary>Somebody who stands in for a role is there, or has changed.</summary>
    public void ServerNewFakeRole(FakeRoleData fakeRoleData) => RunIfMapLoaded(() =>
    {
        Global.Data.FakeRoles[fakeRoleData.FakeRoleID] = fakeRoleData;
        var isOre = (FakeRoleTypes)fakeRoleData.FakeRoleType == FakeRoleTypes.BaoKuang;
        if (isOre) PlayZone.SetYeWaiKuangModelShow_Proxy(fakeRoleData.ToExtensionID > 0, fakeRoleData.BossID);
        if ((isOre || fakeRoleData.isFirst == 1) && ObjectsManager.FindSprite(fakeRoleData.FakeRoleID) == null) LoadFakeRole(fakeRoleData, true);
    });

    public void ServerHideFakeRole(int FakeRoleID)
    {
        ObjectsManager.FindSprite(FakeRoleID)?.Sink();
        ServerRoleLeave(FakeRoleID);
    }

    public void ServerFakeRoleChageLife(int FakeRoleID, int currentLifeV) => RunIfMapLoaded(() => RefreshSpriteLife(SetLife(FakeRoleID, currentLifeV)));

    /// <summary>Puts somebody on the map who looks like a role.</summary>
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
        sprite.SpriteDead += ProcessStandInDead;
        LoadSprite(sprite, fakeRoleData.FakeRoleID, role.RoleSex, $"Role_{fakeRoleData.FakeRoleID}", FactionOf(role), sname: role.RoleName, occupation: role.Occupation,
            extensionID: fakeRoleData.ToExtensionID, snameColor: Global.Data.SnameBrushColor, life: role.LifeV, pkMode: role.PKMode, equipmentBody: role.BodyCode,
            equipmentWeapon: role.WeaponCode, coordinate: new Point(likeness.PosX, likeness.PosY), direction: likeness.RoleDirection, factionID: role.HangHuiID,
            addToCanvas: addToCanvas, zoneId: role.ZoneID);
        Introduce(sprite, role);
        sprite.VLifeMax = role.LifeV;
        sprite.Start();
        sprite.ChangeWeaponsPosition(InSafeRegion(sprite));
        return sprite;
    }

    public void UpdateFakeRoleEvent(GSprite somebody) => UpdateRoleEvent(somebody);

    /// <summary>Shows what works on it, once its body is there.</summary>
    public void InitFakeRoleDec(GSprite spriteFakeRole)
    {
        if (!Global.Data.OtherRoles.TryGetValue(spriteFakeRole.RoleID, out var role))
            return;
        ShowStates(spriteFakeRole, role, []);
        UIEventCenter.Instance.Execute(EventType.Init_FakeRoleDec, spriteFakeRole, role);
    }

    private void ProcessStandInDead(object? sender, EventArgs e)
    {
        var sprite = (GSprite)sender!;
        ForgetDead(sprite);
        ForgetPoison(sprite.RoleID);
    }

    /// <summary>What the server tells counts only while there is a map, and what fails there stops nothing else.</summary>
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
