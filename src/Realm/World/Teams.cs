using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.World;

/// <summary>Manages teams and invites, and sends changes to the members. A disconnected member stays in the team for a while, and keeps the
/// lead for a shorter time.</summary>
internal sealed class Teams(WorldSimulation world)
{
    /// <summary>IDs of texts that clients show.</summary>
    public const int PlayerOffline = 3, NoTeam = 4, LeaderOnly = 5, AlreadyInTeam = 6, TeamFull = 7, InvitePending = 8, InviteExpired = 9,
        TooManyInvites = 10;

    /// <summary>The maximum number of open invites by one player. There is no total limit for the invited player, or a few others could
    /// block the invites of his friends.</summary>
    private const int MaxOpenInvites = 5;

    /// <summary>The maximum number of open and recently failed invites to one player from one other IP address. Five players may share an
    /// address.</summary>
    private const int MaxInvitesPerAddress = 5;

    private const int MaxCandidates = 20;

    /// <summary>Sent to clients instead of a map code.</summary>
    private const int OtherMap = -1;

    private static readonly TimeSpan AnswerTimeout = TimeSpan.FromSeconds(30), FirstInviteCooldown = TimeSpan.FromSeconds(30),
        InviteCooldownMemory = TimeSpan.FromHours(1), ReconnectWindow = TimeSpan.FromMinutes(3),
            LeaderReconnectWindow = TimeSpan.FromSeconds(20);

    /// <summary>How long a leader keeps the lead after quitting. The host's server ends within this time, so that he is still the leader
    /// after a restart.</summary>
    private static readonly TimeSpan QuitLeaderWindow = TimeSpan.FromSeconds(5);

    /// <summary>By member ID, because many callers look teams up.</summary>
    private readonly Dictionary<int, Team> _teams = [];

    /// <summary>The latest hero object of each player, including those who are changing maps.</summary>
    private readonly Dictionary<int, Hero> _players = [];

    /// <summary>Open invites, and failed ones until <see cref="InviteCooldownMemory"/> after their cooldown. By account, so that a player
    /// cannot repeat an invite with another hero.</summary>
    private readonly Dictionary<(Account From, Account To), TeamInvite> _invites = [];

    private int _lastTeamID;
    private AccountStore? _accounts;

    /// <summary>Restores the teams after a server restart. From now on changes are saved.</summary>
    public void Restore(AccountStore from)
    {
        _accounts = from;
        // Two characters may have the same ID if the database was edited by hand.
        var roles = from.Roles.DistinctBy(static role => role.Data.RoleID)
            .ToDictionary(static role => role.Data.RoleID, static role => role.Data);
        foreach (var saved in from.Teams)
        {
            var team = new Team(saved.ID, world.Clock);
            foreach (var role in saved.Members.Where(roles.ContainsKey))
                if (_teams.TryAdd(role, team)) team.Members.Add(new TeamMember(roles[role]));
            _lastTeamID = Math.Max(_lastTeamID, saved.ID);
        }
    }

    public Team? Find(int role) => _teams.GetValueOrDefault(role);

    /// <summary>Lists players that the hero can invite or join: the nearest first, then those on other maps, without telling which
    /// map.</summary>
    public List<RoleDataMini> FindCandidates(Hero hero)
    {
        return _players.Values.Where(CanBeAsked).OrderBy(other => other.Map != hero.Map)
            .ThenBy(other => other.PositionAt(world.Now).DistanceTo(hero.PositionAt(world.Now)))
            .Take(MaxCandidates).Select(ToMessage).ToList();

        bool CanBeAsked(Hero other)
        {
            if (other.Session.State == SessionState.Disconnected)
                return false;
            var (kind, asked) = ChooseRequest(hero, other);
            return GetInviteError(kind, hero, asked) == 0;
        }

        RoleDataMini ToMessage(Hero other) => new()
        {
            MapCode = other.Map == hero.Map ? 0 : OtherMap,
            RoleID = other.ID,
            RoleName = other.Data.RoleName,
            RoleSex = other.Data.RoleSex,
            Occupation = other.Data.Occupation,
            Level = other.Data.Level,
            TeamID = other.Data.TeamID,
            TeamLeaderRoleID = other.Data.TeamLeaderRoleID,
        };
    }

    /// <summary>Updates the team in a saved role, which may be outdated.</summary>
    public void RestoreMembership(RoleData role)
    {
        var team = Find(role.RoleID);
        role.TeamID = team?.ID ?? 0;
        role.TeamLeaderRoleID = team?.VisibleLeader ?? 0;
    }

    /// <summary>Runs when a hero enters a map. His client has missed all messages meanwhile, so it gets the open invites and the state of
    /// the team.</summary>
    public void OnHeroEntered(Hero hero)
    {
        _players[hero.ID] = hero;
        foreach (var (key, invite) in _invites.ToList())
            if (invite.Asker.ID == hero.ID)
            {
                _invites[key] = invite with { Asker = hero };
                NotifyAsker(key);
            }
            else if (invite.IsOpen && invite.Asked.ID == hero.ID)
            {
                _invites[key] = invite with { Asked = hero, ExpiresAt = world.Now + AnswerTimeout };
                Send(invite.Kind, invite.Asker, hero, invite.Cooldown);
            }
        if (Find(hero.ID) is not { } team)
        {
            hero.Session.Send(CMD_SPR_TEAMDATA, new TeamData());
            return;
        }
        var member = team.Find(hero.ID)!;
        member.Hero = hero;
        member.MissingSince = null;
        Broadcast(team, CMD_SPR_TEAMDATA, team.LastSentData = DataHelper.ObjectToBytes(team.ToMessage(world)));
    }

    public int CreateTeam(Hero hero)
    {
        if (Find(hero.ID) != null)
            return AlreadyInTeam;
        Add(new Team(++_lastTeamID, world.Clock), hero);
        return 0;
    }

    /// <summary>Invites a player on any map, or asks to join his team.</summary>
    public int Invite(Hero hero, int role)
    {
        if (_players.GetValueOrDefault(role) is not { Session.State: not SessionState.Disconnected } other)
            return PlayerOffline;
        var (kind, asked) = ChooseRequest(hero, other);
        if (GetInviteError(kind, hero, asked) is var reason and not 0)
            return reason;
        // The other player has already invited the hero, so both join at once.
        if (Accept(hero, asked.ID) == 0)
        {
            Send(TeamCmds.InviteClosed, asked, hero);
            return 0;
        }
        var key = (hero.Session.Account!, asked.Session.Account!);
        var last = _invites.GetValueOrDefault(key);
        if (last.IsOpen)
            return InvitePending;
        if (last.ExpiresAt > world.Now)
        {
            Send(last.Kind, asked, hero, last.ExpiresAt - world.Now);
            return 0;
        }
        if (_invites.Values.Count(one => one.IsOpen && one.Asker.ID == hero.ID) >= MaxOpenInvites)
            return TooManyInvites;
        var neighbours = hero.Session.Address.Equals(asked.Session.Address) ? [] : InvitesFromAddressOf(hero, asked);
        if (neighbours.Count(one => one.ExpiresAt > world.Now) >= MaxInvitesPerAddress)
            return TooManyInvites;
        // Many new accounts from one address wait as long as a single one.
        var cooldown = neighbours.Count < MaxInvitesPerAddress ? last.Cooldown : neighbours.Max(static one => one.Cooldown);
        _invites[key] = new TeamInvite(kind, hero, asked, world.Now + AnswerTimeout, cooldown);
        Send(kind, hero, asked, cooldown);
        Send(TeamCmds.InviteDelivered, asked, hero);
        return 0;
    }

    /// <summary>Returns the invites to a player that have come from the sender's IP address.</summary>
    private List<TeamInvite> InvitesFromAddressOf(Hero sender, Hero asked) => [.. _invites
        .Where(one => one.Key.To == asked.Session.Account && one.Value.Asker.Session.Address.Equals(sender.Session.Address))
        .Select(static one => one.Value)];

    /// <summary>Accepts an invite, even if its sender is changing maps or briefly disconnected.</summary>
    public int Accept(Hero hero, int asker)
    {
        if (FindOpenInvite(hero, asker) is not { } key)
            return InviteExpired;
        var kind = _invites[key].Kind;
        var other = _invites[key].Asker;
        if (GetInviteError(kind, other, hero) is var reason and not 0)
            return reason;
        var (host, guest) = kind == TeamCmds.Invite ? (other, hero) : (hero, other);
        if (Find(host.ID) == null) CreateTeam(host);
        Add(Find(host.ID)!, guest);
        _invites.Remove(key);
        UpdateInvites();
        // Remove an invite in the other direction, too.
        _invites.Remove((key.To, key.From));
        return 0;
    }

    public int Decline(Hero hero, int asker)
    {
        if (FindOpenInvite(hero, asker) is { } key) CloseInvite(key, TeamCmds.Decline);
        return 0;
    }

    public int Leave(Hero hero)
    {
        if (Find(hero.ID) is not { } team)
            return NoTeam;
        Remove(team, team.Find(hero.ID)!);
        return 0;
    }

    /// <summary>Lets the leader remove a member or hand over the lead.</summary>
    public int ManageMember(Hero hero, TeamCmds order, int role)
    {
        if (Find(hero.ID) is not { } team)
            return NoTeam;
        if (team.Leader != hero.ID)
            return LeaderOnly;
        // The member may have left while the leader confirmed the request.
        if (team.Find(role) is not { } member)
            return 0;
        if (order == TeamCmds.Remove)
        {
            foreach (var one in team.Members)
                if (one.Hero is { } recipient) Send(TeamCmds.Remove, member.Data, recipient);
            Remove(team, member);
        }
        else if (member.IsConnected)
        {
            team.MakeLeader(member);
            SendChanges(team);
        }
        return 0;
    }

    /// <summary>Sends a message to all members in the world.</summary>
    public static void Broadcast(Team team, TCPGameServerCmds command, byte[] body)
    {
        foreach (var member in team.Members)
            if (member.Hero is { Session: { State: SessionState.Playing } session }) session.SendBody(command, body);
    }

    /// <summary>Runs every second. Removes members who stay away, and sends changes.</summary>
    public void Update()
    {
        foreach (var team in _teams.Values.Distinct().ToList())
        {
            foreach (var member in team.Members.Where(static member => !member.IsConnected).ToList())
                if (world.Now - (member.MissingSince ??= world.Now) > ReconnectWindow) Remove(team, member);
            // After a restart the leader keeps the lead until he is back or removed. He may be the host, and has to log in first.
            if (team.Members is [{ IsConnected: false, Hero: not null } leader, ..]
                && world.Now - leader.MissingSince > (leader.HasQuit ? QuitLeaderWindow : LeaderReconnectWindow)
                && team.Members.Find(static member => member.IsConnected) is { } next)
                team.MakeLeader(next);
            if (team.Members.Count > 0) SendChanges(team);
        }
        foreach (var player in _players.Values.Where(static player => player.Session.State == SessionState.Disconnected).ToList())
            _players.Remove(player.ID);
        UpdateInvites();
    }

    /// <summary>Closes invites that have expired or become impossible.</summary>
    private void UpdateInvites()
    {
        foreach (var (key, invite) in _invites.ToList())
            if (invite.Kind == TeamCmds.Invite && invite.ExpiresAt > world.Now && HasTeammates(invite.Asked) && !HasTeammates(invite.Asker))
                ConvertToJoinRequest(key);
            else if (invite.IsOpen && (invite.ExpiresAt <= world.Now || GetInviteError(invite.Kind, invite.Asker, invite.Asked) != 0))
                CloseInvite(key, TeamCmds.InviteExpired);
            else if (invite.ExpiresAt + InviteCooldownMemory <= world.Now) _invites.Remove(key);
    }

    /// <summary>Called when the invited player has joined another team. If possible, the invite becomes a request to join that team.
    /// Otherwise it ends without a cooldown.</summary>
    private void ConvertToJoinRequest((Account From, Account To) key)
    {
        var invite = _invites[key];
        var asker = invite.Asker;
        var asked = invite.Asked;
        Send(TeamCmds.InviteClosed, asker, asked);
        if (GetInviteError(TeamCmds.Join, asker, asked) == 0)
        {
            // The invited player leads the other team, so he gets the request.
            _invites[key] = invite with { Kind = TeamCmds.Join, ExpiresAt = world.Now + AnswerTimeout };
            Send(TeamCmds.Join, asker, asked, invite.Cooldown);
            return;
        }
        _invites[key] = invite with { Kind = TeamCmds.InviteExpired, ExpiresAt = world.Now, IsAskerNotified = true };
        // An open request to the same team will be answered separately.
        if (asker.Session.State == SessionState.Playing
            && !_invites.Values.Any(other => other.IsOpen && other.Asker.ID == asker.ID && Find(other.Asked.ID) == Find(asked.ID)))
            asker.SendNotice(AlreadyInTeam);
    }

    /// <summary>Closes an invite that was not accepted. The sender has to wait before he can repeat it, and twice as long each
    /// time.</summary>
    private void CloseInvite((Account From, Account To) key, TeamCmds result)
    {
        var invite = _invites[key];
        var cooldown = invite.Cooldown == default ? FirstInviteCooldown : 2 * invite.Cooldown;
        _invites[key] = invite with { Kind = result, ExpiresAt = world.Now + cooldown, Cooldown = cooldown, IsAskerNotified = false };
        if (result != TeamCmds.Decline) Send(TeamCmds.InviteClosed, invite.Asker, invite.Asked);
        NotifyAsker(key);
    }

    /// <summary>Tells the sender once how his invite ended. Waits until he is in the world.</summary>
    private void NotifyAsker((Account, Account) key)
    {
        var invite = _invites[key];
        if (invite.IsOpen || invite.IsAskerNotified || invite.Asker.Session.State != SessionState.Playing)
            return;
        _invites[key] = invite with { IsAskerNotified = true };
        // No message if the sender has joined that player or another team meanwhile.
        if (invite.ExpiresAt > world.Now
            && (Find(invite.Asker.ID) is not { } team || team.Leader == invite.Asker.ID && team.Find(invite.Asked.ID) == null))
            Send(invite.Kind, invite.Asked, invite.Asker, invite.ExpiresAt - world.Now);
    }

    private (Account From, Account To)? FindOpenInvite(Hero asked, int asker)
    {
        foreach (var (key, invite) in _invites)
            if (invite.IsOpen && invite.Asked.ID == asked.ID && invite.Asker.ID == asker) return key;
        return null;
    }

    /// <summary>If the other player has a team and the hero has no teammates, the hero asks its leader to join. Otherwise he sends an
    /// invite.</summary>
    private (TeamCmds Kind, Hero Asked) ChooseRequest(Hero hero, Hero other)
    {
        if (HasTeammates(hero) || Find(other.ID) is not { } team)
            return (TeamCmds.Invite, other);
        return (TeamCmds.Join, team.Members[0].Hero ?? other);
    }

    /// <summary>Returns why an invite or request is impossible; 0 if it is possible.</summary>
    private int GetInviteError(TeamCmds kind, Hero asker, Hero asked)
    {
        var (host, guest) = kind == TeamCmds.Invite ? (asker, asked) : (asked, asker);
        var team = Find(host.ID);
        if (asker.Session.HasQuit || asked.Session.HasQuit)
            return PlayerOffline;
        if (team != null && team.Leader != host.ID)
            return LeaderOnly;
        if (host.ID == guest.ID || HasTeammates(guest))
            return AlreadyInTeam;
        if (team == null && kind == TeamCmds.Join)
            return NoTeam;
        return team is { IsFull: true } ? TeamFull : 0;
    }

    /// <summary>Sends an invite, a join request or its result, with data about the other player. Results do not contain his map.</summary>
    /// <param name="cooldown">The remaining cooldown, or for a repeated invite the last one.</param>
    private static void Send(TeamCmds kind, Hero from, Hero to, TimeSpan cooldown = default) =>
        Send(kind, from.Data, to, cooldown, kind is TeamCmds.Invite or TeamCmds.Join ? from.Map.Data.Code : 0);

    private static void Send(TeamCmds kind, RoleData role, Hero to, TimeSpan cooldown = default, int mapCode = 0)
    {
        if (to.Session.State != SessionState.Playing)
            return;
        var seconds = cooldown > default(TimeSpan) ? $":{Math.Ceiling(cooldown.TotalSeconds)}" : "";
        to.Session.Send(CMD_SPR_TEAM, $"{(int)kind}:{role.RoleID}:{role.Occupation}:{role.Level}:{role.ChangeLifeCount}:{role.RoleSex}:"
            + $"{role.CombatForce}:{mapCode}:{role.RoleName}{seconds}");
    }

    /// <summary>Whether a player has teammates. In a team of one he can still join others.</summary>
    private bool HasTeammates(Hero hero) => Find(hero.ID) is { Members.Count: > 1 };

    private void Add(Team team, Hero hero)
    {
        _teams[hero.ID] = team;
        team.Members.Add(new TeamMember(hero.Data, hero));
        SendChanges(team);
    }

    private void Remove(Team team, TeamMember member)
    {
        var wasLeader = team.Leader == member.ID;
        _teams.Remove(member.ID);
        team.Members.Remove(member);
        if (wasLeader && team.Members.Find(static other => other.IsConnected) is { } next) team.MakeLeader(next);
        SetMembership(member, 0, 0);
        if (member.Hero is { Session: { State: SessionState.Playing } session }) session.Send(CMD_SPR_TEAMDATA, new TeamData());
        if (team.Members.Count > 0) SendChanges(team);
        else Save();
    }

    /// <summary>Saves the team, and sends changes to its members and to players in view.</summary>
    private void SendChanges(Team team)
    {
        foreach (var member in team.Members) SetMembership(member, team.ID, team.VisibleLeader);
        Save();
        var data = DataHelper.ObjectToBytes(team.ToMessage(world));
        if (!data.AsSpan().SequenceEqual(team.LastSentData)) Broadcast(team, CMD_SPR_TEAMDATA, team.LastSentData = data);
    }

    private void Save()
    {
        if (_accounts == null)
            return;
        var teams = _teams.Values.Distinct()
            .Select(static team => new SavedTeam(team.ID, [.. team.Members.Select(static member => member.ID)])).ToList();
        if (teams.Count == _accounts.Teams.Count && teams.Zip(_accounts.Teams).All(static pair => AreEqual(pair.First, pair.Second)))
            return;
        _accounts.Teams = teams;
        _accounts.MarkChanged();

        static bool AreEqual(SavedTeam one, SavedTeam other) => one.ID == other.ID && one.Members.SequenceEqual(other.Members);
    }

    private static void SetMembership(TeamMember member, int team, int leader)
    {
        var role = member.Data;
        if ((role.TeamID, role.TeamLeaderRoleID) == (team, leader))
            return;
        role.TeamID = team;
        role.TeamLeaderRoleID = leader;
        if (member.Hero is { } hero && hero.Map.Find(hero.ID) == hero)
            hero.Map.Broadcast(hero, CMD_SPR_TEAMID, $"{hero.ID}:{team}:{leader}");
    }

    /// <param name="Kind">The request, or how it ended.</param>
    /// <param name="ExpiresAt">The end of the time to answer, or of the cooldown.</param>
    /// <param name="Cooldown">The last cooldown, which doubles each time.</param>
    private readonly record struct TeamInvite(TeamCmds Kind, Hero Asker, Hero Asked, TimeSpan ExpiresAt, TimeSpan Cooldown,
        bool IsAskerNotified = false)
    {
        public bool IsOpen => Kind is TeamCmds.Invite or TeamCmds.Join;
    }
}
