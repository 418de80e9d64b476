using Dawnmere.Scripts.Chat;

namespace Dawnmere.Scripts.Teams;

/// <summary>How a friend fares. Grey is whom nobody can heal: he lies, is elsewhere, or has lost the connection. A click chooses him; who is out of sight
/// is shown in the team's window, with all that can be done.</summary>
public sealed class TeamMemberFrame : Behaviour
{
    public GButton Button = null!;
    public UISprite Portrait = null!, LifeFill = null!;
    public UILabel MemberName = null!, StatusText = null!;
    public GImgProgressBar Life = null!;

    private TeamMemberData _member = null!;

    internal void Show(TeamMemberData friend)
    {
        if (_member?.RoleName != friend.RoleName)
            (MemberName.text, Portrait.spriteName) = (TextSanitizer.ForLabel(friend.RoleName), Hair.PortraitOf(friend.RoleName ?? "", friend.RoleSex));
        _member = friend;
        var life = TeamState.LifeShareOf(friend);
        var isHere = TeamState.IsOnSameMap(friend);
        var hasFallen = TeamState.IsDead(friend);
        Life.Percent = life;
        StatusText.text = hasFallen ? Global.GetLang("倒下了") : isHere ? $"{Math.Ceiling(life * 100):0}%" : TeamState.DescribeLocation(friend);
        StatusText.color = hasFallen ? TextColour.Bad : TextColour.Plain;
        Portrait.GrayScale = LifeFill.GrayScale = !isHere || hasFallen;
        LifeFill.color = LifeFill.GrayScale ? TextColour.Disabled : Color.White;
        Button.Pressed = Global.Data.GameScene?.Targets.SelectedID == friend.RoleID;
    }

    protected override void OnStarted() => Button.OnClick = _ =>
    {
        if (!TeamState.TrySelect(_member.RoleID)) TeamPart.Open(_member.RoleID);
    };
}
