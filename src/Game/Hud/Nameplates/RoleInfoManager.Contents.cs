/*
 * Copies the state of a GSprite into its RoleInfoDisplay, part by part. UpdateRoleInfo drives
 * this: SetHide first stores the values that the current map permits, then the later steps turn
 * those stored values into names, icon names and titles. Remains take a separate path that shows
 * only a countdown. The two title limits depend on counters of the manager, so what one character
 * shows can depend on how many others already have a title.
 */
using System.Globalization;

namespace Dawnmere.Game;

// Fills the nameplates of players and similar characters.
public sealed partial class RoleInfoManager
{
    private const int AnonymousNameText = 10001046;
    private const int CapitalGuildPrefixText = 5010009;
    private const int NameSize = 24;
    private const int GuildSize = 20;
    private const string TeamLeaderIcon = "zjm_duizhang";
    private const string TeamMemberIcon = "zjm_duiyuan";
    private const string GMIcon = "zjm_gm";
    private const string AllyIcon = "hqrq_meng2";
    private const string OfficeIconPrefix = "gytd_1060000";
    private const string TimeColor = "5AAC46";
    private const string White = "FFFFFF";

    /// <summary>Icons by rank in a battle.</summary>
    private static readonly string?[] RankIcons = [null, "rc_paim1", "rc_paim2", "rc_paim3"];

    /// <summary>
    /// SetHide must run first, because the guild, team, office, battle and title steps read the
    /// filtered values from the display, not from the sprite. Reading the sprite there instead
    /// would show what the map hides.
    /// </summary>
    public void UpdateRoleInfo(GSprite sprite, RoleInfoDisplay display)
    {
        SetHide(sprite, display);
        if (IsRemains(sprite))
        {
            ShowCountdown(sprite, display);
            return;
        }
        ShowChests(sprite, display);
        // The name is set again only after something has raised this flag, so code that changes
        // the name or its colour must raise it too.
        if (sprite.RoleInfoBasicUpdated)
        {
            sprite.RoleInfoBasicUpdated = false;
            display.SetName(sprite.DisplayName, sprite.NameColor, sprite.RoleID, NameSize);
        }
        display.Team = display.TeamIcon switch
        {
            FlagsTypes.TeamLeader => TeamLeaderIcon,
            FlagsTypes.TeamMember => TeamMemberIcon,
            _ => null,
        };
        var guild = display.HangHuiName;
        // The holder ID must be above 0, otherwise a holder of 0 would match a sprite whose guild
        // ID is also 0. With holder 7, only sprites of guild 7 get the prefix.
        if (!string.IsNullOrEmpty(guild) && Global.Data.roleData is { WangDuGongHuiID: > 0 and var holder } && holder == sprite.HangHuiID)
            guild = $"{LangVO.GetContent(CapitalGuildPrefixText)}•{guild}";
        display.SetHangHuiName(guild, sprite.HangHuiNameColor, GuildSize);
        ShowTitles(sprite, display);
        var isBattle = Global.CurrentSceneUIClass == SceneUIClasses.Battle;
        // The ID is appended to the prefix, so 3 gives "gytd_10600003". A hidden title arrives
        // here as 0 and gives no icon.
        var officeIcon = display.GuanYinTitleID > 0 ? OfficeIconPrefix + display.GuanYinTitleID : null;
        // Rank 0 and ranks outside the array both give null, so no range check is needed.
        display.GuanZhi = isBattle ? RankIcons.ElementAtOrDefault(sprite.BiQiBattleRank) : officeIcon;
        display.Buffer = isBattle && display.BiQiBattleBuffer > 0 ? display.BiQiBattleBuffer.ToString(CultureInfo.InvariantCulture) : null;
        display.GM = display.GMAuth == 1 ? GMIcon : null;
        if (sprite.SpriteType == GSpriteTypes.Other) display.Ally = IsAlly(sprite) && !IsHideAlly(sprite) ? AllyIcon : null;
        // Nothing reports the end of an effect, so check the buffs again.
        if (sprite.JingMaiIDs.Count > 0 && Global.FindRoleDataByID(sprite.RoleID) is { } record)
            sprite.JingMaiIDs = ConfigJingYuanXiaoGuoIcon.Instance.GetBufferXiaoGuoType(record);
        display.hudRoleInfo.SetJingMaiBuffer(sprite.JingMaiIDs);
        if (Global.Data.OtherRoles.TryGetValue(sprite.RoleID, out var role)) Global.Data.GameScene?.UpdateNameColor(sprite, role);
        // Outside tower maps both numbers are 0, since SetHide has already cleared the sprite's
        // count.
        display.SetHuYueTaKillNum(sprite.HuYueTaKillNum, IsTowerMap ? ConfigHuYueTaInfo.Instance.KillNumByCeng : 0);
    }

    /// <summary>Copies the values that may be shown on this map, and clears all others.</summary>
    public void SetHide(GSprite sprite, RoleInfoDisplay display)
    {
        display.AchievementIconIndex = IsHideAchievement(sprite) ? 0 : sprite.AchievementIconIndex;
        display.LiLianTitleID = IsHideLiLianTitle(sprite) ? 0 : sprite.LiLianTitleID;
        display.HangHuiName = IsHideAlliance(sprite) ? null : sprite.GangName;
        display.TeamIcon = IsHideTeam(sprite) ? FlagsTypes.TeamNone : sprite.TeamIcon;
        display.GuanYinTitleID = IsHideGuanYinTitle(sprite) ? 0 : sprite.GuanYinTitleID;
        // Hidden is -1 here and for GMAuth, while the other numbers use 0. The readers test for >
        // 0 and == 1, so -1 shows nothing.
        display.BiQiBattleBuffer = IsHideBuffer(sprite) ? -1 : sprite.BiQiBattleBuffer;
        display.FHVLifeMax = IsHideFangHu(sprite) ? 0 : sprite.FHVLifeMax;
        display.GMAuth = IsHideGM(sprite) ? -1 : sprite.GMAuth;
        // Unlike the lines above, this changes the sprite itself, so the count is lost and does
        // not return with the next tower map.
        if (!IsTowerMap) sprite.HuYueTaKillNum = 0;
    }

    /// <summary>Returns the countdown text for the remains of a boss that will respawn.</summary>
    public string GetTickText(GSprite sprite, long remainingTicks)
    {
        if (!Global.Data.FakeRoles.TryGetValue(sprite.FakeRoleID, out var fakeRole))
            return "";
        // Whole seconds, rounded down: 19,999,999 ticks give 1.
        var seconds = remainingTicks / TimeSpan.TicksPerSecond;
        if (ConfigBossYiLiu.GetBossYiLiuVOByBossID(fakeRole.BossID) == null)
            return FormatRespawnText(sprite, seconds);
        var time = Colors.Bracket(TimeColor, UITimer.GetTimeStrAutoChange1BySec(seconds));
        var boss = Colors.Bracket(White, Global.GetLang(ConfigMonsters.GetMonsterSNameByID(fakeRole.BossID)));
        return time + "\n" + boss;
    }

    private static string FormatRespawnText(GSprite sprite, long seconds) =>
        $"{Global.GetLang("【")}{sprite.DisplayName}{Global.GetLang("】")}{Global.GetLang("刷新：")}{UITimer.GetTimeStrAutoChange(seconds)}";

    /// <summary>
    /// Without player data the right side is null and the result is false.
    /// </summary>
    private static bool IsAlly(GSprite sprite) => sprite.Ally > 0 && sprite.Ally == Global.Data.roleData?.HangHuiID;

    /// <summary>Shows the countdown of a grave, a dead boss or an ore vein.</summary>
    private static void ShowCountdown(GSprite sprite, RoleInfoDisplay display)
    {
        // An unset target counts as expired, so both cases take the branch that clears the
        // countdown.
        var remaining = display.targetTicks > 0 ? display.targetTicks - TimeManager.GetCorrectDateTime().Ticks : 0;
        if (remaining <= 0)
        {
            display.hudRoleInfo.ClearActivityParts();
            display.hudRoleInfo.lookAtCamera!.Shift = default;
            if (sprite.FakeRoleType == FakeRoleTypes.MuBei) display.SetName(sprite.DisplayName, sprite.NameColor, sprite.RoleID, NameSize);
        }
        else if (sprite.FakeRoleType == FakeRoleTypes.MuBei) display.SetMuBeiName(sprite, remaining);
        else if (sprite.FakeRoleType == FakeRoleTypes.BaoKuang) display.SetYeWaiCaiKuang(sprite, remaining);
        else
        {
            display.SetName(null, Color.White, 0, NameSize);
            display.SetBossWaJue(sprite, remaining);
        }
    }

    /// <summary>Updates the carried treasure chests, which only one type of map has.</summary>
    private static void ShowChests(GSprite sprite, RoleInfoDisplay display)
    {
        var chests = Global.CurrentSceneUIClass == SceneUIClasses.RaidersLostVault
            && sprite is { VLife: > 0, ListHeadBox: { Count: > 0 } carried } ? carried : null;
        // The list is copied, because a shared reference would always equal itself and later
        // changes to the sprite's list would go unnoticed.
        if (chests == null || !Global.CompareListInt(chests, display.ListHeadBox))
            display.ListHeadBox = chests == null ? null : [.. chests];
    }

    /// <summary>Updates the training title and the chosen title. The number of visible titles is limited.</summary>
    private void ShowTitles(GSprite sprite, RoleInfoDisplay display)
    {
        if (display.LiLianTitleID < 1) display.LiLian = null;
        else if ((display.LiLian != null || mCurrentLiLianCount < MaxLiLianTitleCount)
            && ConfigMinistry.Instance.GetMinistryVODataById(display.LiLianTitleID) is { } ministry)
            display.LiLian = ministry.ZiYuan2;
        // The special title wins over the achievement, and boss fights show neither.
        var title = IsBossFight ? 0 : sprite.SpecialTitleID > 0 ? sprite.SpecialTitleID : display.AchievementIconIndex;
        // When the limit refuses a title, the return comes before ChengHaoID is stored. The next
        // update therefore still sees a difference and tries again, and the title appears once
        // there is room. Title 0 skips the limit, so removal always works.
        if (title == display.ChengHaoID || title > 0 && display.chengHao == null && mCurrentChengHaoCount >= MaxChengHaoCount)
            return;
        display.ChengHaoID = title;
        var row = title > 0 ? ConfigShiZhuang.GetFshionVOByID(title) : null;
        if (row is { ChengHaoEffect: > 0 }) display.ChengHaoEffect(row, row.ChengHaoEffect);
        else if (title < 1) display.ChengHao(null, null);
        else if (row != null)
            display.ChengHao(row, ConfigGoods.GetGoodsXmlNodeByID(row.GetGoodsId(sprite.RoleSex, sprite.Occupation))?.IconCode);
    }
}
