namespace ZaVidaRideva.GameEngine.Scene;

// The colour of a name shows whether the player can attack the character, or is on the same side.
public partial class GScene
{
    private const string Neutral = "FFFFFF";
    private const string Attackable = "FF882D";
    private const string GuildBlue = "6ECAEC";
    private const string TeamGreen = "5AAC46";

    private static readonly Color EnemyColor = new(0.99f, 0.004f, 0.047f);
    private static readonly Color BattleAllyColor = new(0.2588f, 0.55686f, 0.6902f);
    private static readonly Color DungeonAllyColor = new(0.364f, 0.725f, 0.04f);
    private static readonly Color BattleEnemyColor = new(0.8f, 0.204f, 0.039f);
    private static readonly Color OtherGuildColor = new(0.9765f, 0.2431f, 0.937f);
    private static readonly Color OwnGuildColor = new(0, 1, 0);

    /// <summary>Sets the name colour of a character, depending on the map and the player's PK mode. May also change the colour of the
    /// player's own name.</summary>
    public void UpdateNameColor(GSprite? sprite, RoleData? roleData)
    {
        if (sprite == null || Leader is not { } leader || Global.Data.roleData is not { } own)
            return;
        if (TunnelManager.Instance.IsLinked((int)TunnelDefine.SpriteUpdateNameColor)
            && TunnelManager.Instance.UseSingle((int)TunnelDefine.SpriteUpdateNameColor,
            TunnelData.Make((int)Global.CurrentSceneUIClass, leader, sprite))
            is { } answer && answer.GetData<bool>())
        {
            ChangeNameColor(roleData, sprite, answer.GetData<string>(1) ?? Neutral);
            return;
        }
        if (roleData != null && GetSceneColor(sprite, roleData, leader, own) is { } colour)
        {
            sprite.NameColor = colour;
            return;
        }
        if (Global.CurrentSceneUIClass is SceneUIClasses.HJWangDu or SceneUIClasses.HJWangDuHG && roleData?.RoleID == own.RoleID)
        {
            leader.NameColor = Colors.GetWithColor(GuildBlue);
            leader.PKMode = GPKModes.Faction;
            return;
        }
        if (roleData == null)
            return;
        SetColorByPKMode(sprite, roleData, leader, own);
        SetColorBySide(sprite, roleData, leader, own);
    }

    /// <summary>Sets a name colour. Players marked as enemies get the colour of attackable characters instead.</summary>
    public void ChangeNameColor(RoleData? roleData, GSprite sprite, string NameColor) =>
        sprite.NameColor = Colors.GetWithColor(roleData != null && Global.Data.OtherIDList?.Contains(roleData.RoleID) == true
            ? Attackable : NameColor);

    public void UpdatePKValue(RoleData roleData, GSprite sprite)
    {
        sprite.ShowName = sprite is { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.MuBei }
            ? roleData.RoleName : Global.FormatRoleName(roleData);
        sprite.ZhenYingName = Global.FormatZhenYingName(roleData);
        sprite.UpdateHUDInfoLayout();
    }

    public void UpdateBattleSideImage(GSprite sprite, RoleData roleData)
    {
        if (Global.IsBattleMap()) UpdatePKValue(roleData, sprite);
    }

    /// <summary>Returns the colour on maps where only the side matters, else null.</summary>
    private static Color? GetSceneColor(GSprite sprite, RoleData role, GSprite leader, RoleData own)
    {
        var isOwn = role.RoleID == own.RoleID;
        var isAlly = role.BattleWhichSide == own.BattleWhichSide;
        var isGuild = role.HangHuiID == own.HangHuiID;
        switch (Global.CurrentSceneUIClass)
        {
            case SceneUIClasses.PKKing or SceneUIClasses.RaidersLostVault:
                return isOwn ? null : EnemyColor;
            case SceneUIClasses.RobMap or SceneUIClasses.Nightmare:
                return isAlly ? BattleAllyColor : EnemyColor;
            case SceneUIClasses.Battle:
                return sprite.ZhenYingNameColor = isAlly ? BattleAllyColor : EnemyColor;
            case SceneUIClasses.HuanYingSiYuan:
                return isOwn || isAlly ? DungeonAllyColor : EnemyColor;
            case SceneUIClasses.WangDuCheng or SceneUIClasses.WangDuHuangGong when ConfigDuChengZhengBa.Instance.InActivity:
                return isGuild && (role.HangHuiID != 0 || isOwn) ? BattleAllyColor : EnemyColor;
            default:
                return null;
        }
    }

    private void SetColorByPKMode(GSprite sprite, RoleData role, GSprite leader, RoleData own)
    {
        var isOther = sprite.SpriteType != GSpriteTypes.Leader;
        switch (leader.PKMode)
        {
            case GPKModes.Normal:
                ChangeNameColor(role, sprite, Neutral);
                leader.NameColor = Colors.GetWithColor(Neutral);
                break;
            case GPKModes.Whole:
                Colour(Neutral, isFriend: false);
                break;
            case GPKModes.Faction:
                Colour(GuildBlue, own.HangHuiID > 0 && (role.HangHuiID == own.HangHuiID || sprite.Ally == own.HangHuiID));
                break;
            case GPKModes.Team:
                Colour(TeamGreen, own.TeamID > 0 && role.TeamID == own.TeamID);
                break;
        }

        void Colour(string ours, bool isFriend)
        {
            leader.NameColor = Colors.GetWithColor(ours);
            if (!isOther)
                return;
            if (isFriend) ChangeNameColor(role, sprite, ours);
            else sprite.NameColor = Colors.GetWithColor(Attackable);
        }
    }

    private static void SetColorBySide(GSprite sprite, RoleData role, GSprite leader, RoleData own)
    {
        if (sprite.SpriteType is not (GSpriteTypes.Other or GSpriteTypes.FakeRole))
            return;
        if (Global.IsBattleMap())
        {
            sprite.NameColor = role.BattleWhichSide == own.BattleWhichSide ? Color.White : BattleEnemyColor;
            return;
        }
        if (Global.IsInArenaBattleMap() || leader.PKMode == GPKModes.Team)
            return;
        var isGuild = own.HangHuiID > 0 && role.HangHuiID == own.HangHuiID;
        if (Global.IsInWangChengOrHuangGong()) sprite.NameColor = isGuild ? OwnGuildColor : OtherGuildColor;
        else if (isGuild) sprite.HangHuiNameColor = Color.White;
    }
}
