/*
 * Writes the server's reports on PK, teams, titles and guilds into the stored role data and, where
 * one exists, into the character's sprite. Most handlers pass a small action to Change, which
 * skips unknown characters and, through RunIfMapLoaded, does nothing while no map is loaded. Data
 * is changed first, because the methods that update names and colours read it. Name colours depend
 * on the player's own guild, so news about his guild or rank can also recolour the others through
 * RefreshOtherGuilds.
 */
namespace ZaVidaRideva.GameEngine.Scene;

// Teams, guilds, sides and PK modes of characters, as the server reports them.
public partial class GScene
{
    private const int GuildMaster = 1;

    public void ServerChangePKMode(int roleID, int pkMode) => RunIfMapLoaded(() =>
    {
        // Data and sprite are looked up separately, so either may be missing and the other is
        // still updated.
        if (RoleDataOf(roleID) is { } role) role.PKMode = pkMode;
        if (ObjectsManager.FindSprite(roleID) is { } sprite) sprite.PKMode = (GPKModes)pkMode;
        if (roleID == Global.Data.RoleID) HomeUIFacade.CtrlBarChangeLockRoleBtn?.Invoke();
    });

    public void ServerChangePKValue(int roleID, int pkValue, int pkPoint) => RunIfMapLoaded(() =>
    {
        var role = RoleDataOf(roleID);
        if (role != null)
        {
            role.PKValue = pkValue;
            role.PKPoint = pkPoint;
        }
        // Without a sprite the new values stay in the role data only.
        if (ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        sprite.VPK = pkValue;
        // The sprite has its PK value by now, but the name colour also needs the role data.
        if (role == null)
            return;
        UpdateNameColor(sprite, role);
        UpdatePKValue(role, sprite);
    });

    public void RefreshNameColor(int roleID, int ID) => UpdateNameColor(ObjectsManager.FindSprite(roleID), RoleDataOf(roleID));

    /// <summary>Marks the name of a player for a while, because he has attacked another player.</summary>
    public void ServerPurpleNameTicks(int roleID, long startPurpleNameTicks) => Change(roleID, role =>
    {
        // Must be stored before the colour is updated, because UpdateNameColor gets the role and
        // not the time.
        role.StartPurpleNameTicks = startPurpleNameTicks;
        UpdateNameColor(ObjectsManager.FindSprite(roleID), role);
    });

    public void ServerChangeStallName(int roleID, string stallName) => Change(roleID, role => role.StallName = stallName);

    /// <summary>
    /// Changes only the data. The marks on the sprites are set by UpdateOthersTeamLabel.
    /// </summary>
    public void ServerChangeTeamID(int roleID, int teamID, int teamLeaderRoleID) =>
        Change(roleID, role => (role.TeamID, role.TeamLeaderRoleID) = (teamID, teamLeaderRoleID));

    public void ServerChangeBattleName(int roleID, long startTicks, int nameIndex) =>
        Change(roleID, role => (role.BattleNameStart, role.BattleNameIndex) = (startTicks, nameIndex));

    public void ServerChgHuangHou(int roleID, int huangHou) => Change(roleID, role => role.HuangHou = huangHou);

    /// <summary>Updates the team marks of all visible players.</summary>
    public void UpdateOthersTeamLabel()
    {
        if (Leader is not { } leader || Global.Data.roleData is not { } own)
            return;
        foreach (var (sprite, role) in VisiblePlayers()) Mark(sprite, role);
        Mark(leader, own);

        // A character leads if the team's leader id is its own. With TeamID 7 and TeamLeaderRoleID
        // 12, sprite 12 gets both flags and sprite 15 only the first.
        void Mark(GSprite sprite, RoleData role) => UpdateTeamFlags(sprite, role.TeamID > 0, role.TeamLeaderRoleID == sprite.RoleID);
    }

    /// <summary>Called when a character has joined a guild, or left it (guild 0).</summary>
    public void ServerChangeBangHuiInfo(int roleID, int faction, string bhName, int bhZhiWu) => Change(roleID, role =>
    {
        role.HangHuiID = faction;
        role.BHName = bhName;
        role.BHZhiWu = bhZhiWu;
        UpdateGuildName(role);
        if (role != Global.Data.roleData)
            return;
        if (bhZhiWu != GuildMaster) RefreshOtherGuilds();
        UIEventCenter.Instance.Execute(EventType.OBVoice_CheckRealVoiceRoom);
        CheckActivityTipStateManager_Proxy.CheckHangHuiJuanXianTipState();
    });

    /// <summary>Called when a character's rank in its guild has changed.</summary>
    public void ServerChangeBHZhiWu(int roleID, int bhid, int bhZhiWu) => Change(roleID, role =>
    {
        var isOwn = role == Global.Data.roleData;
        // A rank counts only in the guild it was given for. With another bhid the stored rank
        // stays, and the check at the end uses that one.
        if (bhid == role.HangHuiID)
        {
            role.BHZhiWu = bhZhiWu;
            UpdateGuildName(role);
            if (isOwn) GameInstance.Game.SpriteQueryBangHuiDetail(role.HangHuiID);
        }
        if (isOwn && role.BHZhiWu != GuildMaster) RefreshOtherGuilds();
    });

    public void UpdateBangHuiInfo(GSprite? sprite, RoleData roleData)
    {
        if (sprite == null)
            return;
        // A rank below 1 shows the guild name alone. From 1 on, the name of the rank follows after
        // a dot.
        sprite.HangHuiName = roleData.BHZhiWu < 1
            ? roleData.BHName : StringUtil.substitute("{0}·{1}", roleData.BHName, Global.GetBHZhiWu(roleData.BHZhiWu));
        sprite.SetGangNameColor();
        sprite.HangHuiID = roleData.HangHuiID;
        sprite.GangName = sprite.HangHuiName;
        sprite.UpdateHUDInfoLayout();
    }

    /// <summary>
    /// While the player's own data is missing, the comparison with null fails and the default
    /// colour is used.
    /// </summary>
    public void UpdateRoleNameColor(GSprite sprite, RoleData roleData) =>
        sprite.NameColor = roleData.HangHuiID == Global.Data.roleData?.HangHuiID
            ? OwnGuildColor : ColorSL.ParseArgb(Global.Data.SnameBrushColor);

    /// <summary>Changes the data of a character, even if it is not visible.</summary>
    private void Change(int roleID, Action<RoleData> change) => RunIfMapLoaded(() =>
    {
        // RunIfMapLoaded catches an exception from the action, but fields set before it keep their
        // new values.
        if (RoleDataOf(roleID) is { } role) change(role);
    });

    private void UpdateGuildName(RoleData role)
    {
        if (ObjectsManager.FindSprite(role.RoleID) is not { } sprite)
            return;
        UpdateBangHuiInfo(sprite, role);
        // Compared with his own guild, the leader would match himself and get OwnGuildColor, so he
        // is left out.
        if (sprite != Leader) UpdateRoleNameColor(sprite, role);
    }

    /// <summary>Updates the colours of all other players, because they depend on the leader's guild.</summary>
    private void RefreshOtherGuilds()
    {
        foreach (var (sprite, role) in VisiblePlayers())
        {
            sprite.HangHuiID = role.HangHuiID;
            sprite.SetGangNameColor();
            UpdateRoleNameColor(sprite, role);
        }
    }

    /// <summary>
    /// Runs lazily over OtherRoles, so a loop over it must not add characters there. Characters
    /// without a sprite are skipped.
    /// </summary>
    private static IEnumerable<(GSprite Sprite, RoleData Role)> VisiblePlayers()
    {
        foreach (var (id, role) in Global.Data.OtherRoles)
            if (ObjectsManager.FindSprite(id) is { } sprite) yield return (sprite, role);
    }
}
