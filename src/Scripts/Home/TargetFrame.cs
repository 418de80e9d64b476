using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Home;

/// <summary>Whom the player has chosen, above the middle of the screen; else the great foe whom he fights, until that is whole. A click on another
/// player's plate begins a private talk.</summary>
public sealed class TargetFrame : Behaviour
{
    public SceneObject Panel = null!;
    public UILabel TargetName = null!, Description = null!, LifeText = null!;
    public GImgProgressBar Life = null!;

    /// <summary>Asks a player to go together.</summary>
    public GButton InviteBtn = null!;

    private double _nextUpdate;
    private (TeamCmds Wish, int Player) _invitation;

    protected override void OnStarted()
    {
        InviteBtn.OnClick = _ => TeamState.SendOnce(_invitation.Wish, _invitation.Player);
        UIEventListener.Get(Panel).onClick += static _ =>
        {
            if (Global.Data.GameScene?.Targets.Selected is { SpriteType: GSpriteTypes.Other } player && Global.Data.OtherRoles.TryGetValue(player.RoleID, out var role))
                ChatInput.StartPrivateChat(role.RoleName);
        };
    }

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        var great = BossTracker.Update();
        var target = Global.Data.GameScene?.Targets.Selected ?? great;
        Panel.SetActive(target != null);
        if (target == null)
            return;
        var isPeaceful = target.SpriteType == GSpriteTypes.NPC || Gathering.IsPlant(target) || Gathering.IsCorpse(target);
        TargetName.text = target.DisplayName;
        Description.text = target.SpriteType switch
        {
            GSpriteTypes.NPC => Global.GetLang(ConfigNPCs.GetNPCVOByID(target.ExtensionID)?.Function ?? ""),
            _ when isPeaceful => "",
            GSpriteTypes.Monster => string.Format(Global.GetLang("{0}级"), ConfigMonsters.GetMonsterXmlNodeByID(target.ExtensionID)?.Level ?? 1),
            // What he has learnt while he was hidden is only written down.
            _ => PlayerLabel.LevelAndClass(Global.Data.OtherRoles.GetValueOrDefault(target.RoleID)?.Level ?? target.VLevel, target.Occupation),
        };
        Life.Host.SetActive(!isPeaceful);
        Life.Percent = target.VLifeMax > 0 ? target.VLife / target.VLifeMax : 0;
        LifeText.text = isPeaceful ? "" : $"{Math.Ceiling(Life.Percent * 100):0}%";
        ShowInviteButton(target.SpriteType == GSpriteTypes.Other && !TeamState.IsTeamMate(target) ? Global.Data.OtherRoles.GetValueOrDefault(target.RoleID) : null);
    }

    private void ShowInviteButton(RoleData? player)
    {
        // Whoever goes with others already does not come along.
        var canAsk = player != null && TeamState.HasInviteRight && (player.TeamLeaderRoleID == 0 || TeamState.InviteCommandFor(player) == TeamCmds.Join);
        InviteBtn.Host.SetActive(canAsk);
        if (!canAsk)
            return;
        _invitation = (TeamState.InviteCommandFor(player!), player!.RoleID);
        InviteBtn.Text = TeamState.InviteCaptionOf(_invitation.Wish);
    }
}
