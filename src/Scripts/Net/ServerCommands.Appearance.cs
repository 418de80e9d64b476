namespace Dawnmere.Scripts.Net;

// Equipment, mounts and titles of players.
internal static partial class ServerCommands
{
    private const int HorcruxParameter = 57;

    private static void UpdateMount(int id, int isMounted, int mount)
    {
        if (Global.FindRoleDataByID(id) is { } other) other.HorseDbID = mount;
        Scene.ServerHorse(id, isMounted, mount, mount, 0);
        // Updates the loot notifications: a mount that the hero rides is no longer offered there.
        if (id == Role.RoleID) RefreshGoods();
        if (ObjectsManager.FindSprite(id) is not { } rider)
            return;
        if (isMounted == 1) rider.LoadHorseResource(playAdmin: true, force: false);
        else rider.UnLoadHorse(playAdmin: true, GspriteDestory: false);
    }

    /// <summary>Updates the effects of complete gear sets.</summary>
    private static void UpdateGearSets(TaoZhuangData data)
    {
        if (FindRole(data.roleID) is { } role) role.TaoZhuangIDs = data.TaoZhuangIDs;
        ObjectsManager.FindSprite(data.roleID)?.UpdateTaoZhuangEffects();
    }

    /// <summary>Updates a parameter of a player that others can see, such as his title.</summary>
    private static void UpdateRoleParameter(int id, int parameter, int value)
    {
        if (FindRole(id) is { } owner) owner.RoleCommonUseIntPamams[parameter] = value;
        if (parameter == HorcruxParameter) Scene.RefreshSpriteHorcrux(id);
        if (parameter != (int)RoleCommonUseIntParamsIndexs.TitleID)
            return;
        if (Global.Data.OtherRoles.GetValueOrDefault(id) is { } other) other.OtherFashionList = [value];
        if (ObjectsManager.FindSprite(id) is { } sprite) sprite.AchievementIconIndex = value;
    }

    private static void ShowSpecialTitle(int id, int title)
    {
        if (FindRole(id) is { } role) role.SpecialTitleID = title;
        if (ObjectsManager.FindSprite(id) is not { } sprite)
            return;
        sprite.SpecialTitleID = title;
        sprite.UpdateHUDInfoLayout();
    }

    private static RoleData? FindRole(int id) => id == Role.RoleID ? Role : Global.FindRoleDataByID(id);
}
