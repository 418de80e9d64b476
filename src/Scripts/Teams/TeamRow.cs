using Dawnmere.Scripts.Chat;

namespace Dawnmere.Scripts.Teams;

/// <summary>A member of the team, or somebody near who could become one.</summary>
public sealed class TeamRow : Behaviour
{
    public GButton Button = null!, AskBtn = null!;
    public UISprite Face = null!;
    public SceneObject Sign = null!;
    public UILabel PersonName = null!, Calling = null!, Place = null!, LifeText = null!, Note = null!;
    public GImgProgressBar Life = null!;

    internal void Show(TeamMemberData member, bool isLeader, bool isChosen, Action chosen)
    {
        var isHere = member.OnlineState > 0;
        var share = TeamState.LifeOf(member);
        Show(member.RoleName, member.RoleSex, isHere ? TextColour.Good : TextColour.Muted);
        (Calling.text, Place.text, Note.text) = (PlayerLabel.Describe(member.Level, member.Occupation), TeamState.PlaceOf(member), "");
        (Life.Percent, LifeText.text) = (share, isHere ? $"{Math.Ceiling(share * 100):0}%" : "");
        Life.Host.SetActive(true);
        Sign.SetActive(isLeader);
        Face.GrayScale = !isHere;
        AskBtn.Host.SetActive(false);
        Button.Pressed = isChosen;
        Button.OnClick = _ => chosen();
    }

    internal void Show(RoleData other, TeamCmds wish)
    {
        Show(other.RoleName, other.RoleSex, TextColour.Plain);
        var calling = PlayerLabel.Describe(other.Level, other.Occupation);
        if (other.TeamLeaderRoleID > 0) calling += $" · {Global.GetLang("已有队伍")}";
        if (other.MapCode < 0) calling += $" · {Global.GetLang("在别处")}";
        (Calling.text, Place.text, LifeText.text, Note.text) = ("", "", "", calling);
        Life.Host.SetActive(false);
        Sign.SetActive(other.TeamLeaderRoleID == other.RoleID);
        Face.GrayScale = false;
        AskBtn.Host.SetActive(true);
        AskBtn.Text = TeamState.NameOf(wish);
        AskBtn.OnClick = Button.OnClick = _ => TeamState.Wish(wish, other.RoleID);
        Button.Pressed = false;
    }

    private void Show(string? name, int sex, Color colour) =>
        (PersonName.text, PersonName.color, Face.spriteName) = (TextSanitizer.ForLabel(name), colour, Hair.PortraitOf(name ?? "", sex));
}
