using System.Numerics;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Teams;

/// <summary>Team window: the members and their health, and other players to invite or join.</summary>
public sealed class TeamPart : DockedWindow
{
    private const int RowHeight = 54, CaptionHeight = 34;

    /// <summary>In seconds between two requests for the list of players.</summary>
    private const double RefreshInterval = 3;

    public Repeater Members = null!, NearbyPlayers = null!;

    /// <summary>Heading of the other players, or a note that the team is full.</summary>
    public UILabel Caption = null!;

    /// <summary>Says how to find other players, if there are none.</summary>
    public UILabel NoPlayersLabel = null!;

    /// <summary>Buttons for the selected member.</summary>
    public SceneObject MemberActions = null!;
    public GButton GoBtn = null!, TalkBtn = null!, PromoteBtn = null!, RemoveBtn = null!;
    public GButton LeaveBtn = null!, CreateBtn = null!;

    /// <summary>Shows how friends can join this server.</summary>
    public GButton InviteFriendsBtn = null!;

    private static readonly PerRole<int> SelectedID = new();

    private Vector3 _nearbyTop, _noPlayersTop;
    private double _nextUpdate, _nextRequest;

    /// <summary>Number of team members at the last update.</summary>
    private int _memberCount;

    /// <summary>Players to invite or join; null until the server has sent the list.</summary>
    private List<RoleData>? _nearby;

    private static TeamData? Team => TeamState.Team;

    private TeamMemberData? SelectedMember => Team?.TeamRoles?.Find(member => member.RoleID == SelectedID.Value);

    /// <summary>Opens the window with a member selected.</summary>
    internal static void Open(int member)
    {
        SelectedID.Value = member;
        if (!UIManager.Instance.UIIsOpen(UIDefine.eTeamPart)) UIManager.Instance.OpenUI(UIDefine.eTeamPart);
    }

    /// <summary>Shows the players that the server lists, nearest first. Players who are already listed keep their rows, so that none moves
    /// under the pointer.</summary>
    internal void Show(List<RoleDataMini> players)
    {
        var shownIDs = (_nearby ?? []).ConvertAll(static role => role.RoleID);
        _nearby = players.ConvertAll(Global.ClientDataToRoleDataMini)
            .OrderBy(role => shownIDs.IndexOf(role.RoleID) is >= 0 and var index ? index : shownIDs.Count).ToList();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        _nearbyTop = NearbyPlayers.Transform.LocalPosition;
        _noPlayersTop = NoPlayersLabel.Transform.LocalPosition;
        InviteFriendsBtn.OnClick = static _ => HostStatus.ShowInvitation();
        // The button shares a row with the button to create or leave a team, which makes room.
        InviteFriendsBtn.Host.SetActive(HostStatus.GetInvitation() != null);
        if (InviteFriendsBtn.Host.ActiveSelf)
            foreach (var button in new[] { CreateBtn, LeaveBtn })
                button.Transform.LocalPosition -= new Vector3(InviteFriendsBtn.Transform.LocalPosition.X, 0, 0);
        CreateBtn.OnClick = static _ => TeamState.SendOnce(TeamCmds.CreateTeam);
        LeaveBtn.OnClick = static _ => ConfirmAction(Global.GetLang("离开队伍吗？"), static () => TeamState.SendOnce(TeamCmds.Leave));
        PromoteBtn.OnClick = _ => TeamState.SendOnce(TeamCmds.MakeLeader, SelectedID.Value);
        RemoveBtn.OnClick = _ =>
        {
            if (SelectedMember is { } member)
                ConfirmAction(string.Format(Global.GetLang("让{0}离开队伍吗？"), TextSanitizer.ForLabel(member.RoleName)),
                    () => TeamState.SendOnce(TeamCmds.Remove, member.RoleID));
        };
        TalkBtn.OnClick = _ =>
        {
            if (SelectedMember is { } member) ChatInput.StartPrivateChat(member.RoleName ?? "");
        };
        GoBtn.OnClick = _ =>
        {
            if (SelectedMember is not { } member)
                return;
            if (TeamState.IsInOtherInstance(member))
                Super.HintMainText(string.Format(Global.GetLang(TeamState.OtherInstanceText(member)),
                    TextSanitizer.ForLabel(member.RoleName)));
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

    private static void ConfirmAction(string question, Action action) =>
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("队伍"), question, (answer, _) =>
    {
        if (answer == 0) action();
    });

    private static void TravelTo(TeamMemberData member, Func<bool> startTravel) => DungeonStatePart.TravelTo(member.MapCode, () =>
    {
        if (member.OnlineState > 0 && startTravel()) UIManager.Close(UIDefine.eTeamPart);
        // If the hero's level is too low, startTravel has already told the player.
        else if (member.OnlineState <= 0 || ConfigSettings.VerfyEnterMap(member.MapCode, false))
            Super.HintMainText(Global.GetLang("去不了那里。"));
    });

    private void Redraw()
    {
        var members = Team?.TeamRoles ?? [];
        if (members.Count != _memberCount)
        {
            // A player may have become available, so request the list again. Until it arrives, do not say that there are none.
            _memberCount = members.Count;
            _nextRequest = 0;
            if (_nearby is { Count: 0 }) _nearby = null;
        }
        // The player himself cannot be selected, because there is nothing to do with him.
        if (SelectedMember == null || SelectedID.Value == TeamState.OwnID)
            SelectedID.Value = members.Find(static member => member.RoleID != TeamState.OwnID)?.RoleID ?? 0;
        var rows = Members.Show<TeamRow>(members.Count);
        for (var i = 0; i < rows.Count; i++)
        {
            var id = members[i].RoleID;
            rows[i].Show(members[i], id == Team!.LeaderRoleID, id == SelectedID.Value, () => Select(id));
        }
        ShowNearby(members.Count);
        var isOther = SelectedMember != null;
        var isLeader = TeamState.IsLeader;
        var isOnline = isOther && SelectedMember!.OnlineState > 0;
        GoBtn.isEnabled = isOnline;
        TalkBtn.isEnabled = isOnline;
        PromoteBtn.isEnabled = isOnline && isLeader;
        RemoveBtn.isEnabled = isOther && isLeader;
        MemberActions.SetActive(Team != null);
        LeaveBtn.Host.SetActive(Team != null);
        CreateBtn.Host.SetActive(Team == null);
    }

    private void ShowNearby(int members)
    {
        var nearby = !TeamState.HasInviteRight
            ? [] : _nearby?.FindAll(static role => Team?.TeamRoles?.Exists(member => member.RoleID == role.RoleID) != true) ?? [];
        NearbyPlayers.Transform.LocalPosition = _nearbyTop - new Vector3(0, members * RowHeight + CaptionHeight, 0);
        var rows = NearbyPlayers.Show<TeamRow>(nearby.Count);
        for (var i = 0; i < rows.Count; i++) rows[i].Show(nearby[i], TeamState.InviteCommandFor(nearby[i]));
        var isFull = members >= TeamState.MaxMembers;
        Caption.text = Global.GetLang(isFull ? "队伍满了，最多五个人。" : "也在玩的人");
        Caption.Host.SetActive(isFull || nearby.Count > 0);
        ShowNoPlayersHint(members);
    }

    /// <summary>In a closed world a team also gets the hint if it has room and no other member is online.</summary>
    private void ShowNoPlayersHint(int members)
    {
        var isWorldOpen = HostStatus.IsFriendsWorld || InviteFriendsBtn.Host.ActiveSelf;
        var hasRoom = members < TeamState.MaxMembers;
        NoPlayersLabel.text = Global.GetLang(isWorldOpen ? "一个人走得快，一起走得远。这里现在没有别人。在聊天里点一个名字，或写“/名字 你好”，就能邀请他。"
            : "你的世界没有对朋友打开。想让他们进来，就用“./play --open”启动游戏。");
        NoPlayersLabel.Transform.LocalPosition = _noPlayersTop - new Vector3(0, members * RowHeight / 2f, 0);
        NoPlayersLabel.Host.SetActive(_nearby is { Count: 0 } && (members == 0 || !isWorldOpen && !TeamState.HasOnlineMates && hasRoom));
    }

    /// <summary>Selects a member, also as a target on the map if he is in sight.</summary>
    private void Select(int member)
    {
        SelectedID.Value = member;
        TeamState.TrySelect(member);
        Redraw();
    }
}
