using Dawnmere.Scripts.Chat;

namespace Dawnmere.Scripts.Teams;

/// <summary>How a friend fares. Grey is whom nobody can heal: he lies, is elsewhere, or has lost the connection. A click chooses him; who is out of sight
/// is shown in the team's window, with all that can be done.</summary>
public sealed class TeamMemberFrame : Behaviour
{
    public GButton Button = null!;
    public UISprite Face = null!, Fill = null!;
    public UILabel FriendName = null!, Note = null!;
    public GImgProgressBar Life = null!;

    private TeamMemberData _friend = null!;

    internal void Show(TeamMemberData friend)
    {
        if (_friend?.RoleName != friend.RoleName)
            (FriendName.text, Face.spriteName) = (TextSanitizer.ForLabel(friend.RoleName), Hair.PortraitOf(friend.RoleName ?? "", friend.RoleSex));
        _friend = friend;
        var life = TeamState.LifeOf(friend);
        var isHere = TeamState.IsHere(friend);
        var hasFallen = TeamState.HasFallen(friend);
        Life.Percent = life;
        Note.text = hasFallen ? Global.GetLang("倒下了") : isHere ? $"{Math.Ceiling(life * 100):0}%" : TeamState.PlaceOf(friend);
        Note.color = hasFallen ? TextColour.Bad : TextColour.Plain;
        Face.GrayScale = Fill.GrayScale = !isHere || hasFallen;
        Fill.color = Fill.GrayScale ? TextColour.Shade : Color.White;
        Button.Pressed = Global.Data.GameScene?.Targets.SelectedID == friend.RoleID;
    }

    protected override void OnStarted() => Button.OnClick = _ =>
    {
        if (!TeamState.Choose(_friend.RoleID)) TeamPart.Open(_friend.RoleID);
    };
}
