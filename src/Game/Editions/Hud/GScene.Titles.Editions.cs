/*
 * Refreshes the titles and icons above characters. The UpdateLeader methods pair the Leader sprite
 * with the player's own role data, while the UpdateOther methods look up both sprite and role data
 * by role ID. Both kinds end in the same shared method for each title. The two icon methods set a
 * flag on the sprite and then have it lay out its HUD again.
 */
namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>
    /// Key of the city's entry in BangHuiLingDiItemsDict.
    /// </summary>
    private const int CityLordsLand = 7;

    public void UpdateLeaderChengJiuImage() => UpdateChengJiuImage(Leader, Global.Data.roleData);

    public void UpdateLeaderSkillTitle() => UpdateSkillTitleImg(Leader, Global.Data.roleData);

    public void UpdateLeaderShenGeChengHao() => UpdateShenGeChengHao(Leader, Global.Data.roleData);

    public void UpdateLeaderLiLianTitle() => UpdateLiLianTitle(Leader, Global.Data.roleData);

    public void UpdateLeaderGuanYinTitle() => UpdateGuanYinTitle(Leader, Global.Data.roleData);

    public void UpdateLeaderShaZhuImage() => UpdateLinhaiImg(Leader, Global.Data.roleData);

    public void UpdatePKKING() => UpdatePKKINGImg(Leader, Global.Data.roleData);

    /// <summary>
    /// Either lookup may find nothing, so the shared method has to cope with a missing sprite or
    /// role.
    /// </summary>
    public void UpdateOtherSkillTitle(int roleID) =>
        UpdateSkillTitleImg(ObjectsManager.FindSprite(roleID), Global.FindRoleDataByID(roleID));

    public void UpdateOtherShenGeChengHao(int roleID) =>
        UpdateShenGeChengHao(ObjectsManager.FindSprite(roleID), Global.FindRoleDataByID(roleID));

    public void UpdateOtherLiLianTitle(int roleID) => UpdateLiLianTitle(ObjectsManager.FindSprite(roleID), Global.FindRoleDataByID(roleID));

    public void UpdateOtherGuanYinTitle(int roleID) =>
        UpdateGuanYinTitle(ObjectsManager.FindSprite(roleID), Global.FindRoleDataByID(roleID));

    /// <summary>Hides the icon of the duel champion. Nothing in this game shows it.</summary>
    public void UpdatePKKINGImg(GSprite? sprite, RoleData? roleData)
    {
        if (sprite == null)
            return;
        // The flag must be set before the layout call, which is what brings the change to the HUD.
        sprite.HasPKKingIcon = false;
        sprite.UpdateHUDInfoLayout();
    }

    /// <summary>Shows the icon of the city's lord on members of the guild that holds the city.</summary>
    public void UpdateLinhaiImg(GSprite? sprite, RoleData? roleData)
    {
        // The chain yields null if the role data, its dictionary or the city's entry is missing,
        // so one pattern covers all three cases.
        if (sprite == null || roleData?.BangHuiLingDiItemsDict?.GetValueOrDefault(CityLordsLand) is not { } city)
            return;
        // The test for a positive ID matters when nobody holds the city: a BHID of 0 would
        // otherwise equal the HangHuiID of a role that has 0 there too, and the icon would appear.
        sprite.HasCityLordIcon = city.BHID > 0 && city.BHID == roleData.HangHuiID;
        sprite.UpdateHUDInfoLayout();
    }
}
