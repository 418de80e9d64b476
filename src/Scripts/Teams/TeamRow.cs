using Dawnmere.Scripts.Chat;

namespace Dawnmere.Scripts.Teams;

/// <summary>A member of the team, or somebody near who could become one.</summary>
public sealed class TeamRow : Behaviour
{
    public GButton Button = null!, InviteBtn = null!;
    public UISprite Portrait = null!;
    public SceneObject LeaderIcon = null!;
    public UILabel PlayerName = null!, LevelAndClass = null!, Location = null!, LifeText = null!, Note = null!;
    public GImgProgressBar Life = null!;

    internal void Show(TeamMemberData member, bool isLeader, bool isChosen, Action chosen)
    {
        var isHere = member.OnlineState > 0;
        var share = TeamState.LifeShareOf(member);
        Show(member.RoleName, member.RoleSex, isHere ? TextColour.Good : TextColour.Muted);
        (LevelAndClass.text, Location.text, Note.text) = (PlayerLabel.LevelAndClass(member.Level, member.Occupation), TeamState.DescribeLocation(member), "");
        (Life.Percent, LifeText.text) = (share, isHere ? $"{Math.Ceiling(share * 100):0}%" : "");
        Life.Host.SetActive(true);
        LeaderIcon.SetActive(isLeader);
        Portrait.GrayScale = !isHere;
        InviteBtn.Host.SetActive(false);
        Button.Pressed = isChosen;
        Button.OnClick = _ => chosen();
    }

    internal void Show(RoleData other, TeamCmds wish)
    {
        Show(other.RoleName, other.RoleSex, TextColour.Plain);
        var calling = PlayerLabel.LevelAndClass(other.Level, other.Occupation);
        if (other.TeamLeaderRoleID > 0) calling += $" · {Global.GetLang("已有队伍")}";
        if (other.MapCode < 0) calling += $" · {Global.GetLang("在别处")}";
        (LevelAndClass.text, Location.text, LifeText.text, Note.text) = ("", "", "", calling);
        Life.Host.SetActive(false);
        LeaderIcon.SetActive(other.TeamLeaderRoleID == other.RoleID);
        Portrait.GrayScale = false;
        InviteBtn.Host.SetActive(true);
        InviteBtn.Text = TeamState.InviteCaptionOf(wish);
        InviteBtn.OnClick = Button.OnClick = _ => TeamState.SendOnce(wish, other.RoleID);
        Button.Pressed = false;
    }

    private void Show(string? name, int sex, Color colour) =>
        (PlayerName.text, PlayerName.color, Portrait.spriteName) = (TextSanitizer.ForLabel(name), colour, Hair.PortraitOf(name ?? "", sex));
}
