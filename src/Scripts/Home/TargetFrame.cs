using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Home;

/// <summary>Unit frame at the top: the selected target, else the boss or elite that the hero fights, until it is back at full health.
/// During auto-fight a selected team mate does not replace the enemy. A click on a player's frame starts a private chat.</summary>
public sealed class TargetFrame : Behaviour
{
    public SceneObject Panel = null!;
    public UILabel TargetName = null!, Description = null!, LifeText = null!;
    public GImgProgressBar Life = null!;

    /// <summary>Invites the selected player to the team, or asks to join his.</summary>
    public GButton InviteBtn = null!;

    private double _nextUpdate;
    private GSprite? _target;
    private (TeamCmds Command, int Player) _invitation;

    protected override void OnStarted()
    {
        InviteBtn.OnClick = _ => TeamState.SendOnce(_invitation.Command, _invitation.Player);
        UIEventListener.Get(Panel).onClick += _ =>
        {
            if (_target is { SpriteType: GSpriteTypes.Other } player
                && Global.Data.OtherRoles.TryGetValue(player.RoleID, out var role))
                ChatInput.StartPrivateChat(role.RoleName);
        };
    }

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        var boss = BossTracker.Update();
        var selected = Global.Data.GameScene?.Targets.Selected;
        // Keep showing the enemy during auto-fight. The health of team mates is already visible in the team frames.
        if (Global.IsAutoFighting() && selected != null && TeamState.IsTeamMate(selected))
            selected = Global.Data.GameScene!.Targets.Attacked;
        var target = _target = selected ?? boss;
        Panel.SetActive(target != null);
        if (target == null)
            return;
        var isPeaceful = target.SpriteType == GSpriteTypes.NPC || Gathering.IsPlant(target) || Gathering.IsCorpse(target);
        TargetName.text = target.DisplayName;
        Description.text = target.SpriteType switch
        {
            GSpriteTypes.NPC => Global.GetLang(ConfigNPCs.GetNPCVOByID(target.ExtensionID)?.Function ?? ""),
            _ when isPeaceful => "",
            GSpriteTypes.Monster =>
                string.Format(Global.GetLang("{0}级"), ConfigMonsters.GetMonsterXmlNodeByID(target.ExtensionID)?.Level ?? 1),
            // The level of a sprite is old if it changed out of sight. The role data is current.
            _ => PlayerLabel.LevelAndClass(
                Global.Data.OtherRoles.GetValueOrDefault(target.RoleID)?.Level ?? target.VLevel, target.Occupation),
        };
        Life.Host.SetActive(!isPeaceful);
        Life.Percent = target.VLifeMax > 0 ? target.VLife / target.VLifeMax : 0;
        LifeText.text = isPeaceful ? "" : $"{Math.Ceiling(Life.Percent * 100):0}%";
        ShowInviteButton(target.SpriteType == GSpriteTypes.Other && !TeamState.IsTeamMate(target)
            ? Global.Data.OtherRoles.GetValueOrDefault(target.RoleID) : null);
    }

    private void ShowInviteButton(RoleData? player)
    {
        // Players in another team cannot be invited.
        var canInvite = player != null && TeamState.HasInviteRight
            && (player.TeamLeaderRoleID == 0 || TeamState.InviteCommandFor(player) == TeamCmds.Join);
        InviteBtn.Host.SetActive(canInvite);
        if (!canInvite)
            return;
        _invitation = (TeamState.InviteCommandFor(player!), player!.RoleID);
        InviteBtn.Text = TeamState.InviteCaptionOf(_invitation.Command);
    }
}
