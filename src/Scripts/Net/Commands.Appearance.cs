namespace Dawnmere.Scripts.Net;

// What roles wear and ride, and what is written over their heads.
internal static partial class Commands
{
    private const int HorcruxParameter = 57;

    private static void UpdateMount(int id, int on, int mount)
    {
        if (Global.FindRoleDataByID(id) is { } other) other.HorseDbID = mount;
        Scene.ServerHorse(id, on, mount, mount, 0);
        // A mount that he rides is offered no longer.
        if (id == Role.RoleID) RefreshGoods();
        if (ObjectsManager.FindSprite(id) is not { } rider)
            return;
        if (on == 1) rider.LoadHorseResource(playAdmin: true, force: false);
        else rider.UnLoadHorse(playAdmin: true, GspriteDestory: false);
    }

    /// <summary>Whole sets of gear glow.</summary>
    private static void UpdateGearSets(TaoZhuangData news)
    {
        if (FindRole(news.roleID) is { } role) role.TaoZhuangIDs = news.TaoZhuangIDs;
        ObjectsManager.FindSprite(news.roleID)?.UpdateTaoZhuangEffects();
    }

    /// <summary>Everybody around sees a new title, and what floats beside somebody.</summary>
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
