using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Home;

/// <summary>Whom the player has chosen, above the middle of the screen; else the great foe whom he fights, until that is whole. A click on another
/// player's plate begins a private talk.</summary>
public sealed class TargetFrame : Behaviour
{
    public SceneObject Plate = null!;
    public UILabel TargetName = null!, Calling = null!, LifeText = null!;
    public GImgProgressBar Life = null!;

    /// <summary>Asks a player to go together.</summary>
    public GButton AskBtn = null!;

    private double _nextLook;
    private (TeamCmds Wish, int Player) _asked;

    protected override void OnStarted()
    {
        AskBtn.OnClick = _ => TeamState.Wish(_asked.Wish, _asked.Player);
        UIEventListener.Get(Plate).onClick += static _ =>
        {
            if (Global.Data.GameScene?.Targets.Selected is { SpriteType: GSpriteTypes.Other } player && Global.Data.OtherRoles.TryGetValue(player.RoleID, out var role))
                ChatInput.TalkTo(role.RoleName);
        };
    }

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextLook))
            return;
        var great = BossTracker.Look();
        var target = Global.Data.GameScene?.Targets.Selected ?? great;
        Plate.SetActive(target != null);
        if (target == null)
            return;
        var isPeaceful = target.SpriteType == GSpriteTypes.NPC || Gathering.IsPlant(target) || Gathering.IsBody(target);
        TargetName.text = target.DisplayName;
        Calling.text = target.SpriteType switch
        {
            GSpriteTypes.NPC => Global.GetLang(ConfigNPCs.GetNPCVOByID(target.ExtensionID)?.Function ?? ""),
            _ when isPeaceful => "",
            GSpriteTypes.Monster => string.Format(Global.GetLang("{0}级"), ConfigMonsters.GetMonsterXmlNodeByID(target.ExtensionID)?.Level ?? 1),
            // What he has learnt while he was hidden is only written down.
            _ => PlayerLabel.Describe(Global.Data.OtherRoles.GetValueOrDefault(target.RoleID)?.Level ?? target.VLevel, target.Occupation),
        };
        Life.Host.SetActive(!isPeaceful);
        Life.Percent = target.VLifeMax > 0 ? target.VLife / target.VLifeMax : 0;
        LifeText.text = isPeaceful ? "" : $"{Math.Ceiling(Life.Percent * 100):0}%";
        ShowWish(target.SpriteType == GSpriteTypes.Other && !TeamState.IsMate(target) ? Global.Data.OtherRoles.GetValueOrDefault(target.RoleID) : null);
    }

    private void ShowWish(RoleData? player)
    {
        // Whoever goes with others already does not come along.
        var canAsk = player != null && TeamState.MayAsk && (player.TeamLeaderRoleID == 0 || TeamState.WishFor(player) == TeamCmds.Join);
        AskBtn.Host.SetActive(canAsk);
        if (!canAsk)
            return;
        _asked = (TeamState.WishFor(player!), player!.RoleID);
        AskBtn.Text = TeamState.NameOf(_asked.Wish);
    }
}
