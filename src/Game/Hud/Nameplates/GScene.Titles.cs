using System.Diagnostics.CodeAnalysis;

namespace ZaVidaRideva.GameEngine.Scene;

// Titles, icons and treasure chests in the nameplates of players.
public partial class GScene
{
    private const int CoupleBattleBuff = 65;
    private const int CoupleBattleRank = 66;

    public void UpdateTeamFlags(GSprite? sprite, bool flagsVisible, bool isTeamLeader)
    {
        if (sprite == null)
            return;
        sprite.FlagsVisible = flagsVisible;
        sprite.TeamIcon = !flagsVisible ? FlagsTypes.TeamNone : isTeamLeader ? FlagsTypes.TeamLeader : FlagsTypes.TeamMember;
        sprite.UpdateHUDInfoLayout();
    }

    public void UpdateChengJiuImage(GSprite? sprite, RoleData? roleData)
    {
        if (sprite == null)
            return;
        sprite.AchievementIconIndex = Math.Max(0, GetParameter(sprite, RoleCommonUseIntParamsIndexs.TitleID));
        sprite.UpdateHUDInfoLayout();
    }

    public void UpdateSkillTitleImg(GSprite? sprite, RoleData? roleData)
    {
        if (CanUpdateTitles(sprite, roleData))
            sprite.SkillTitleID = Math.Max(0, GetParameter(sprite, RoleCommonUseIntParamsIndexs.SkillTitle));
    }

    public void UpdateShenGeChengHao(GSprite? sprite, RoleData? roleData)
    {
        if (CanUpdateTitles(sprite, roleData)) sprite.ShenGeTitleID = Math.Max(0, roleData.ChangeLifeCount);
    }

    public void UpdateLiLianTitle(GSprite? sprite, RoleData? roleData)
    {
        if (CanUpdateTitles(sprite, roleData)) sprite.LiLianTitleID = Math.Max(0, roleData.LiLianLevel);
    }

    public void UpdateGuanYinTitle(GSprite? sprite, RoleData? roleData)
    {
        if (CanUpdateTitles(sprite, roleData)) sprite.GuanYinTitleID = Math.Max(0, roleData.GuanYinId);
    }

    /// <summary>Updates the buff and rank that a player has won in the couples' battle.</summary>
    public void UpdateBiQiBattleHUD(GSprite sprite, RoleData roleData)
    {
        if (!CanUpdateTitles(sprite, roleData))
            return;
        var buff = roleData.RoleCommonUseIntPamams.GetValueOrDefault(CoupleBattleBuff, -1);
        var rank = roleData.RoleCommonUseIntPamams.GetValueOrDefault(CoupleBattleRank, -1);
        sprite.BiQiBattleBuffer = buff;
        sprite.BiQiBattleRank = rank < 0 ? -1 : rank + 1;
    }

    public void UpdateMyHeadBox(List<int>? list) => UpdateHeadBox(Leader, list);

    public void UpdateOtherHeadBox(int roleID, List<int>? list) => UpdateHeadBox(ObjectsManager.FindSprite(roleID), list);

    /// <summary>Updates the treasure chests that a player carries.</summary>
    public void UpdateHeadBox(GSprite? sprite, List<int>? list)
    {
        if (sprite != null && !Global.CompareListInt(sprite.ListHeadBox, list)) sprite.ListHeadBox = list ?? [];
    }

    /// <summary>Whether to update titles. Dead players keep theirs unchanged.</summary>
    private static bool CanUpdateTitles([NotNullWhen(true)] GSprite? sprite, [NotNullWhen(true)] RoleData? role) =>
        sprite is { VLife: > 0 } && role != null;

    private static int GetParameter(GSprite sprite, RoleCommonUseIntParamsIndexs index) => sprite.SpriteType == GSpriteTypes.Leader
        ? Global.GetRoleCommonUseParamsValue(index) : Global.GetRoleCommonUseParamsValueForOtherRole(sprite.RoleID, (int)index);
}
