using Dawnmere.Scripts.Chat;

namespace Dawnmere.Scripts.Teams;

/// <summary>How a friend fares. Grey is whom nobody can heal: he lies, is elsewhere, or has lost the connection. A click chooses him; who is out of sight
/// is shown in the team's window, with all that can be done.</summary>
public sealed class TeamFace : Behaviour
{
    public GButton Button = null!;
    public UISprite Face = null!, Fill = null!;
    public UILabel FriendName = null!, Note = null!;
    public GImgProgressBar Life = null!;

    private TeamMemberData _friend = null!;

    internal void Show(TeamMemberData friend)
    {
        if (_friend?.RoleName != friend.RoleName)
            (FriendName.text, Face.spriteName) = (PlainText.ForLabel(friend.RoleName), Hair.PortraitOf(friend.RoleName ?? "", friend.RoleSex));
        _friend = friend;
        var (life, isHere) = (TeamBook.LifeOf(friend), TeamBook.IsHere(friend));
        var hasFallen = TeamBook.HasFallen(friend);
        Life.Percent = life;
        Note.text = hasFallen ? Global.GetLang("倒下了") : isHere ? $"{Math.Ceiling(life * 100):0}%" : TeamBook.PlaceOf(friend);
        Note.color = hasFallen ? Tone.Bad : Tone.Plain;
        Face.GrayScale = Fill.GrayScale = !isHere || hasFallen;
        Fill.color = Fill.GrayScale ? Tone.Shade : Color.White;
        Button.Pressed = Global.Data.GameScene?.Targets.ChosenID == friend.RoleID;
    }

    protected override void OnStarted() => Button.OnClick = _ =>
    {
        if (!TeamBook.Choose(_friend.RoleID)) TeamPart.Open(_friend.RoleID);
    };
}
