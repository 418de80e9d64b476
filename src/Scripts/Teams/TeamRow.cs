using Dawnmere.Scripts.Chat;

namespace Dawnmere.Scripts.Teams;

/// <summary>A team member in the team window, or a player to invite or join.</summary>
public sealed class TeamRow : Behaviour
{
    public GButton Button = null!, InviteBtn = null!;
    public UISprite Portrait = null!;
    public SceneObject LeaderIcon = null!;
    public UILabel PlayerName = null!, LevelAndClass = null!, Location = null!, LifeText = null!, Note = null!;
    public GImgProgressBar Life = null!;

    internal void Show(TeamMemberData member, bool isLeader, bool isSelected, Action onClick)
    {
        var isOnline = member.OnlineState > 0;
        var health = TeamState.LifeShareOf(member);
        Show(member.RoleName, member.RoleSex, isOnline ? TextColour.Good : TextColour.Muted);
        LevelAndClass.text = PlayerLabel.LevelAndClass(member.Level, member.Occupation);
        Location.text = TeamState.DescribeLocation(member);
        Note.text = "";
        Life.Percent = health;
        LifeText.text = isOnline ? $"{Math.Ceiling(health * 100):0}%" : "";
        Life.Host.SetActive(true);
        LeaderIcon.SetActive(isLeader);
        Portrait.GrayScale = !isOnline;
        InviteBtn.Host.SetActive(false);
        Button.Pressed = isSelected;
        Button.OnClick = _ => onClick();
    }

    internal void Show(RoleData other, TeamCmds command)
    {
        Show(other.RoleName, other.RoleSex, TextColour.Plain);
        var note = PlayerLabel.LevelAndClass(other.Level, other.Occupation);
        if (other.TeamLeaderRoleID > 0) note += $" · {Global.GetLang("已有队伍")}";
        if (other.MapCode < 0) note += $" · {Global.GetLang("在别处")}";
        LevelAndClass.text = "";
        Location.text = "";
        LifeText.text = "";
        Note.text = note;
        Life.Host.SetActive(false);
        LeaderIcon.SetActive(other.TeamLeaderRoleID == other.RoleID);
        Portrait.GrayScale = false;
        InviteBtn.Host.SetActive(true);
        InviteBtn.Text = TeamState.InviteCaptionOf(command);
        InviteBtn.OnClick = Button.OnClick = _ => TeamState.SendOnce(command, other.RoleID);
        Button.Pressed = false;
    }

    private void Show(string? name, int sex, Color nameColour)
    {
        PlayerName.text = TextSanitizer.ForLabel(name);
        PlayerName.color = nameColour;
        Portrait.spriteName = Hair.PortraitOf(name ?? "", sex);
    }
}
