using Dawnmere.Scripts.Chat;

namespace Dawnmere.Scripts.Teams;

/// <summary>Unit frame of a team mate. Grey if he cannot be healed: dead, on another map or offline. A click selects him, or opens the team
/// window if he is dead or too far away.</summary>
public sealed class TeamMemberFrame : Behaviour
{
    public GButton Button = null!;
    public UISprite Portrait = null!, LifeFill = null!;
    public UILabel MemberName = null!, StatusText = null!;
    public GImgProgressBar Life = null!;

    private TeamMemberData _member = null!;

    internal void Show(TeamMemberData member)
    {
        if (_member?.RoleName != member.RoleName)
        {
            MemberName.text = TextSanitizer.ForLabel(member.RoleName);
            Portrait.spriteName = Hair.PortraitOf(member.RoleName ?? "", member.RoleSex);
        }
        _member = member;
        var health = TeamState.LifeShareOf(member);
        var isHere = TeamState.IsOnSameMap(member);
        var isDead = TeamState.IsDead(member);
        Life.Percent = health;
        if (isDead) StatusText.text = Global.GetLang("倒下了");
        else StatusText.text = isHere ? $"{Math.Ceiling(health * 100):0}%" : TeamState.DescribeLocation(member);
        StatusText.color = isDead ? TextColour.Bad : TextColour.Plain;
        Portrait.GrayScale = LifeFill.GrayScale = !isHere || isDead;
        LifeFill.color = LifeFill.GrayScale ? TextColour.Disabled : Color.White;
        Button.Pressed = Global.Data.GameScene?.Targets.SelectedID == member.RoleID;
    }

    protected override void OnStarted() => Button.OnClick = _ =>
    {
        if (!TeamState.TrySelect(_member.RoleID)) TeamPart.Open(_member.RoleID);
    };
}
