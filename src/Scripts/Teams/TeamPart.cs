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
    private const double RefreshInterval = 3;

    public Repeater Members = null!, NearbyPlayers = null!;

    /// <summary>Above those who are near, or below those who fill the team.</summary>
    public UILabel Caption = null!;
    public UILabel NoPlayersLabel = null!;

    /// <summary>What can be done with the chosen member.</summary>
    public SceneObject MemberActions = null!;
    public GButton GoBtn = null!, TalkBtn = null!, PromoteBtn = null!, RemoveBtn = null!;
    public GButton LeaveBtn = null!, CreateBtn = null!;

    /// <summary>For friends who do not play yet.</summary>
    public GButton InviteFriendsBtn = null!;

    private static readonly PerRole<int> SelectedID = new();

    private Vector3 _nearbyTop;
    private double _nextUpdate, _nextRequest;

    /// <summary>How many went together when the server was asked last.</summary>
    private int _memberCount;

    /// <summary>Null until the server has told it.</summary>
    private List<RoleData>? _nearby;

    private static TeamData? Team => TeamState.Team;

    private TeamMemberData? SelectedMember => Team?.TeamRoles?.Find(member => member.RoleID == SelectedID.Value);

    /// <summary>Shows the window with a member chosen.</summary>
    internal static void Open(int member)
    {
        SelectedID.Value = member;
        if (!UIManager.Instance.UIIsOpen(UIDefine.eTeamPart)) UIManager.Instance.OpenUI(UIDefine.eTeamPart);
    }

    /// <summary>The server has told who plays, the nearest first. Whoever is shown already keeps his place: no row slips away under the pointer.</summary>
    internal void Show(List<RoleDataMini> people)
    {
        var shown = (_nearby ?? []).ConvertAll(static role => role.RoleID);
        _nearby = people.ConvertAll(Global.ClientDataToRoleDataMini).OrderBy(role => shown.IndexOf(role.RoleID) is >= 0 and var place ? place : shown.Count).ToList();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        _nearbyTop = NearbyPlayers.Transform.LocalPosition;
        InviteFriendsBtn.OnClick = static _ => HostStatus.ShowInvitation();
        // Where friends can come there are two buttons beside each other.
        InviteFriendsBtn.Host.SetActive(HostStatus.GetInvitation() != null);
        if (InviteFriendsBtn.Host.ActiveSelf)
            foreach (var button in new[] { CreateBtn, LeaveBtn }) button.Transform.LocalPosition -= new Vector3(InviteFriendsBtn.Transform.LocalPosition.X, 0, 0);
        CreateBtn.OnClick = static _ => TeamState.SendOnce(TeamCmds.Found);
        LeaveBtn.OnClick = static _ => ConfirmAction(Global.GetLang("离开队伍吗？"), static () => TeamState.SendOnce(TeamCmds.Leave));
        PromoteBtn.OnClick = _ => TeamState.SendOnce(TeamCmds.Lead, SelectedID.Value);
        RemoveBtn.OnClick = _ =>
        {
            if (SelectedMember is { } member)
                ConfirmAction(string.Format(Global.GetLang("让{0}离开队伍吗？"), TextSanitizer.ForLabel(member.RoleName)), () => TeamState.SendOnce(TeamCmds.Remove, member.RoleID));
        };
        TalkBtn.OnClick = _ =>
        {
            if (SelectedMember is { } member) ChatInput.StartPrivateChat(member.RoleName ?? "");
        };
        GoBtn.OnClick = _ =>
        {
            if (SelectedMember is not { } member)
                return;
            if (TeamState.IsInOtherInstance(member)) Super.HintMainText(string.Format(Global.GetLang(TeamState.OtherInstanceText), TextSanitizer.ForLabel(member.RoleName)));
            else if (member.FuBenSeqID >= 0 || TeamState.IsOnSameMap(member)) TravelTo(member, () => TeamState.TryFollow(member));
            else ConfirmAction(string.Format(Global.GetLang("你到不了{0}身边。你会进入另一个副本，也算一次。还是去吗？"), TextSanitizer.ForLabel(member.RoleName)),
                () => TravelTo(member, () => Global.Data.GameScene?.AutoFindRoad(member.MapCode,
                    MapPlace.FindEntrance(member.MapCode) ?? new Point(member.PosX, member.PosY), ArrivalAction.None) == true));
        };
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (UpdateThrottle.IsDue(ref _nextUpdate)) Redraw();
        if (GameTime.RealTime < _nextRequest)
            return;
        _nextRequest = GameTime.RealTime + RefreshInterval;
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_LISTROLES, $"{TeamState.OwnID}", inWorld: true);
    }

    private static void ConfirmAction(string question, Action deed) => UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("队伍"), question, (answer, _) =>
    {
        if (answer == 0) deed();
    });

    private static void TravelTo(TeamMemberData member, Func<bool> setOut) => DungeonStatePart.TravelTo(member.MapCode, () =>
    {
        if (member.OnlineState > 0 && setOut()) UIManager.Close(UIDefine.eTeamPart);
        // For whom a land is too high hears of its level instead.
        else if (member.OnlineState <= 0 || ConfigSettings.VerfyEnterMap(member.MapCode, false)) Super.HintMainText(Global.GetLang("去不了那里。"));
    });

    private void Redraw()
    {
        var members = Team?.TeamRoles ?? [];
        if (members.Count != _memberCount)
        {
            // Others can be asked now. Until the server has told them, that nobody could be says nothing.
            _memberCount = members.Count;
            _nextRequest = 0;
            if (_nearby is { Count: 0 }) _nearby = null;
        }
        // Nothing can be done with oneself.
        if (SelectedMember == null || SelectedID.Value == TeamState.OwnID) SelectedID.Value = members.Find(static member => member.RoleID != TeamState.OwnID)?.RoleID ?? 0;
        var rows = Members.Show<TeamRow>(members.Count);
        for (var i = 0; i < rows.Count; i++)
        {
            var id = members[i].RoleID;
            rows[i].Show(members[i], id == Team!.LeaderRoleID, id == SelectedID.Value, () => Select(id));
        }
        ShowNearby(members.Count);
        var isOther = SelectedMember != null;
        var isLeader = TeamState.IsLeader;
        var isThere = isOther && SelectedMember!.OnlineState > 0;
        (GoBtn.isEnabled, TalkBtn.isEnabled) = (isThere, isThere);
        (PromoteBtn.isEnabled, RemoveBtn.isEnabled) = (isThere && isLeader, isOther && isLeader);
        MemberActions.SetActive(Team != null);
        LeaveBtn.Host.SetActive(Team != null);
        CreateBtn.Host.SetActive(Team == null);
    }

    private void ShowNearby(int members)
    {
        var near = !TeamState.HasInviteRight ? [] : _nearby?.FindAll(static role => Team?.TeamRoles?.Exists(member => member.RoleID == role.RoleID) != true) ?? [];
        NearbyPlayers.Transform.LocalPosition = _nearbyTop - new Vector3(0, members * RowHeight + CaptionHeight, 0);
        var rows = NearbyPlayers.Show<TeamRow>(near.Count);
        for (var i = 0; i < rows.Count; i++) rows[i].Show(near[i], TeamState.InviteCommandFor(near[i]));
        var isFull = members >= TeamState.MaxMembers;
        Caption.text = Global.GetLang(isFull ? "队伍满了，最多五个人。" : "也在玩的人");
        Caption.Host.SetActive(isFull || near.Count > 0);
        NoPlayersLabel.Host.SetActive(members == 0 && _nearby is { Count: 0 });
    }

    /// <summary>Whoever is in sight is chosen there too, to be healed or followed.</summary>
    private void Select(int member)
    {
        SelectedID.Value = member;
        TeamState.TrySelect(member);
        Redraw();
    }
}
