using System.Numerics;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Teams;

/// <summary>The members of the team and how they fare, and who else plays and could come along.</summary>
public sealed class TeamPart : DockedWindow
{
    private const int RowHeight = 54, CaptionHeight = 34;

    /// <summary>In seconds. So often the server is asked who is there.</summary>
    private const double BetweenLooks = 3;

    public Repeater Members = null!, Near = null!;

    /// <summary>Above those who are near, or below those who fill the team.</summary>
    public UILabel Caption = null!;
    public UILabel Nobody = null!;

    /// <summary>What can be done with the chosen member.</summary>
    public SceneObject Deeds = null!;
    public GButton GoBtn = null!, TalkBtn = null!, LeadBtn = null!, RemoveBtn = null!;
    public GButton LeaveBtn = null!, FoundBtn = null!;

    /// <summary>For friends who do not play yet.</summary>
    public GButton InviteBtn = null!;

    private static readonly PerRole<int> Picked = new();

    private Vector3 _top;
    private double _nextLook, _nextQuestion;

    /// <summary>How many went together when the server was asked last.</summary>
    private int _members;

    /// <summary>Null until the server has told it.</summary>
    private List<RoleData>? _near;

    private static TeamData? Team => TeamState.Team;

    private TeamMemberData? Chosen => Team?.TeamRoles?.Find(member => member.RoleID == Picked.Value);

    /// <summary>Shows the window with a member chosen.</summary>
    internal static void Open(int member)
    {
        Picked.Value = member;
        if (!UIManager.Instance.UIIsOpen(UIDefine.eTeamPart)) UIManager.Instance.OpenUI(UIDefine.eTeamPart);
    }

    /// <summary>The server has told who plays, the nearest first. Whoever is shown already keeps his place: no row slips away under the pointer.</summary>
    internal void Show(List<RoleDataMini> people)
    {
        var shown = (_near ?? []).ConvertAll(static role => role.RoleID);
        _near = people.ConvertAll(Global.ClientDataToRoleDataMini).OrderBy(role => shown.IndexOf(role.RoleID) is >= 0 and var place ? place : shown.Count).ToList();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        _top = Near.Transform.LocalPosition;
        InviteBtn.OnClick = static _ => HostStatus.ShowInvitation();
        // Where friends can come there are two buttons beside each other.
        InviteBtn.Host.SetActive(HostStatus.GetInvitation() != null);
        if (InviteBtn.Host.ActiveSelf)
            foreach (var button in new[] { FoundBtn, LeaveBtn }) button.Transform.LocalPosition -= new Vector3(InviteBtn.Transform.LocalPosition.X, 0, 0);
        FoundBtn.OnClick = static _ => TeamState.Wish(TeamCmds.CreateTeam);
        LeaveBtn.OnClick = static _ => Ask(Global.GetLang("离开队伍吗？"), static () => TeamState.Wish(TeamCmds.Leave));
        LeadBtn.OnClick = _ => TeamState.Wish(TeamCmds.MakeLeader, Picked.Value);
        RemoveBtn.OnClick = _ =>
        {
            if (Chosen is { } member)
                Ask(string.Format(Global.GetLang("让{0}离开队伍吗？"), TextSanitizer.ForLabel(member.RoleName)), () => TeamState.Wish(TeamCmds.Remove, member.RoleID));
        };
        TalkBtn.OnClick = _ =>
        {
            if (Chosen is { } member) ChatInput.TalkTo(member.RoleName ?? "");
        };
        GoBtn.OnClick = _ =>
        {
            if (Chosen is not { } member)
                return;
            if (TeamState.IsApart(member)) Super.HintMainText(string.Format(Global.GetLang(TeamState.AloneText), TextSanitizer.ForLabel(member.RoleName)));
            else if (member.FuBenSeqID >= 0 || TeamState.IsHere(member)) GoTo(member, () => TeamState.GoTo(member));
            else Ask(string.Format(Global.GetLang("你到不了{0}身边。你会进入另一个副本，也算一次。还是去吗？"), TextSanitizer.ForLabel(member.RoleName)),
                () => GoTo(member, () => Global.Data.GameScene?.AutoFindRoad(member.MapCode,
                    MapPlace.EntranceOf(member.MapCode) ?? new Point(member.PosX, member.PosY), ArrivalAction.None) == true));
        };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (UpdateThrottle.IsDue(ref _nextLook)) Redraw();
        if (GameTime.RealTime < _nextQuestion)
            return;
        _nextQuestion = GameTime.RealTime + BetweenLooks;
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_LISTROLES, $"{TeamState.Self}", inWorld: true);
    }

    private static void Ask(string question, Action deed) => UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("队伍"), question, (answer, _) =>
    {
        if (answer == 0) deed();
    });

    private static void GoTo(TeamMemberData member, Func<bool> setOut) => DungeonStatePart.LeaveFor(member.MapCode, () =>
    {
        if (member.OnlineState > 0 && setOut()) UIManager.Close(UIDefine.eTeamPart);
        // For whom a land is too high hears of its level instead.
        else if (member.OnlineState <= 0 || ConfigSettings.VerfyEnterMap(member.MapCode, false)) Super.HintMainText(Global.GetLang("去不了那里。"));
    });

    private void Redraw()
    {
        var members = Team?.TeamRoles ?? [];
        if (members.Count != _members)
        {
            // Others can be asked now. Until the server has told them, that nobody could be says nothing.
            _members = members.Count;
            _nextQuestion = 0;
            if (_near is { Count: 0 }) _near = null;
        }
        // Nothing can be done with oneself.
        if (Chosen == null || Picked.Value == TeamState.Self) Picked.Value = members.Find(static member => member.RoleID != TeamState.Self)?.RoleID ?? 0;
        var rows = Members.Show<TeamRow>(members.Count);
        for (var i = 0; i < rows.Count; i++)
        {
            var id = members[i].RoleID;
            rows[i].Show(members[i], id == Team!.LeaderRoleID, id == Picked.Value, () => Choose(id));
        }
        ShowNear(members.Count);
        var isOther = Chosen != null;
        var isLeader = TeamState.IsLeader;
        var isThere = isOther && Chosen!.OnlineState > 0;
        (GoBtn.isEnabled, TalkBtn.isEnabled) = (isThere, isThere);
        (LeadBtn.isEnabled, RemoveBtn.isEnabled) = (isThere && isLeader, isOther && isLeader);
        Deeds.SetActive(Team != null);
        LeaveBtn.Host.SetActive(Team != null);
        FoundBtn.Host.SetActive(Team == null);
    }

    private void ShowNear(int members)
    {
        var near = !TeamState.MayAsk ? [] : _near?.FindAll(static role => Team?.TeamRoles?.Exists(member => member.RoleID == role.RoleID) != true) ?? [];
        Near.Transform.LocalPosition = _top - new Vector3(0, members * RowHeight + CaptionHeight, 0);
        var rows = Near.Show<TeamRow>(near.Count);
        for (var i = 0; i < rows.Count; i++) rows[i].Show(near[i], TeamState.WishFor(near[i]));
        var isFull = members >= TeamState.MostMembers;
        Caption.text = Global.GetLang(isFull ? "队伍满了，最多五个人。" : "也在玩的人");
        Caption.Host.SetActive(isFull || near.Count > 0);
        Nobody.Host.SetActive(members == 0 && _near is { Count: 0 });
    }

    /// <summary>Whoever is in sight is chosen there too, to be healed or followed.</summary>
    private void Choose(int member)
    {
        Picked.Value = member;
        TeamState.Choose(member);
        Redraw();
    }
}
