namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    public void ReloadSprite(int roleId)
    {
        if (ObjectsManager.FindSprite(roleId) is { VLife: > 0 } sprite) ChangeBodyCode(sprite);
    }

    public void ReloadShieldSprite(int roleId, bool isEquip, int level)
    {
        if (Global.FindRoleDataByID(roleId) is not { } role)
            return;
        role.MyShieldData ??= new ShieldData();
        role.MyShieldData.Level = level;
        role.MyShieldData.IsEquip = isEquip;
        ReloadSprite(roleId);
    }

    public void ReloadChiBangSprite(int roleId, bool isEquip, int chiBangId)
    {
        if (Global.FindRoleDataByID(roleId) is not { } role)
            return;
        role.MyWingData ??= new WingData();
        role.MyWingData.Using = isEquip ? 1 : 0;
        role.MyWingData.WingID = chiBangId;
        ReloadSprite(roleId);
    }

    public void ReloadForgeSprite(int roleId, int Category, int Forge_lv)
    {
        if (Global.FindRoleDataByID(roleId)?.GetRoleEquipPartDataDic(Category) is not { } part)
            return;
        part.byForge_lv = (byte)Forge_lv;
        ReloadSprite(roleId);
    }

    public void NotifyOtherLiLianSprite(int roleId, int liLianID)
    {
        if (Global.FindRoleDataByID(roleId) is not { } role || ObjectsManager.FindSprite(roleId) is not { LiLianTitleID: >= 0 } sprite)
            return;
        role.LiLianLevel = liLianID;
        if (sprite.LiLianTitleID < liLianID && !IsHiddenBySettings(GSpriteTypes.Other)) sprite.LiLianTitleID = liLianID;
    }

    public void NotifyOtherGuanYinTitle(int roleId, int id)
    {
        if (Global.FindRoleDataByID(roleId) is { } role && ObjectsManager.FindSprite(roleId) is { VLife: > 0 }) role.GuanYinId = id;
    }

    public void ServerUpdateRoleMagicData(int roleID, int maxMagicV, int currentMagicV)
    {
        if (RoleDataOf(roleID) is { } role) (role.MaxMagicV, role.MagicV) = (maxMagicV, currentMagicV);
    }
}
