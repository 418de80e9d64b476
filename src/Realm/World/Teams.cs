using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>Decides who goes together, and tells the members of a team how the others fare. Whoever loses the connection keeps his place for a while, and
/// the lead for a short one.</summary>
internal sealed class Teams(WorldSimulation life)
{
    /// <summary>Texts of the client.</summary>
    public const int NobodyThere = 3, Alone = 4, OnlyLeader = 5, HasTeam = 6, Full = 7, NotAnswered = 8, TooLate = 9, Busy = 10;

    /// <summary>That one player asks at a time. Whoever is asked has no such limit: a few who pester him would keep his friends out.</summary>
    private const int MostQuestions = 5;

    /// <summary>That players of another house ask one player at a time, or have asked in vain a moment ago. Five may live there.</summary>
    private const int MostOfAHouse = 5;

    private const int MostNear = 20;

    /// <summary>In place of a land, for clients.</summary>
    private const int Elsewhere = -1;

    private static readonly TimeSpan TimeToAnswer = TimeSpan.FromSeconds(30), ShortestRest = TimeSpan.FromSeconds(30),
        Memory = TimeSpan.FromHours(1), Patience = TimeSpan.FromMinutes(3), ShortBreak = TimeSpan.FromSeconds(20);

    /// <summary>By each of their members. In a crowd many ask for them.</summary>
    private readonly Dictionary<int, Team> _teams = [];

    /// <summary>Who plays, where he was last. Whoever is on the way to another map can be asked, too.</summary>
    private readonly Dictionary<int, Hero> _players = [];

    /// <summary>Who asks whom for what, and who has asked in vain. Accounts are meant: nobody asks on as another hero.</summary>
    private readonly Dictionary<(Account From, Account To), TeamInvite> _questions = [];

    private int _last;
    private AccountStore? _registry;

    /// <summary>Brings back who went together when the realm ended a moment ago. From now on it is written down.</summary>
    public void Restore(AccountStore from)
    {
        _registry = from;
        // Somebody may have copied one by hand.
        var roles = from.Roles.DistinctBy(static role => role.Data.RoleID).ToDictionary(static role => role.Data.RoleID, static role => role.Data);
        foreach (var saved in from.Teams)
        {
            var team = new Team(saved.ID, life.Clock);
            foreach (var role in saved.Members.Where(roles.ContainsKey))
                if (_teams.TryAdd(role, team)) team.Members.Add(new Member(roles[role]));
            _last = Math.Max(_last, saved.ID);
        }
    }

    public Team? Find(int role) => _teams.GetValueOrDefault(role);

    /// <summary>Who plays and could go together with a hero: the nearest first, then those in other lands. Where they are they tell only whom they ask.</summary>
    public List<RoleDataMini> Near(Hero hero) =>
        _players.Values.Where(other => other.Visitor.Stage != SessionState.Gone && WishFor(hero, other) is var (about, asked) && WhyNot(about, hero, asked) == 0)
        .OrderBy(other => other.Ground != hero.Ground).ThenBy(other => other.At(life.Now).To(hero.At(life.Now))).Take(MostNear).Select(other => new RoleDataMini
        {
            MapCode = other.Ground == hero.Ground ? 0 : Elsewhere,
            RoleID = other.ID,
            RoleName = other.Data.RoleName,
            RoleSex = other.Data.RoleSex,
            Occupation = other.Data.Occupation,
            Level = other.Data.Level,
            TeamID = other.Data.TeamID,
            TeamLeaderRoleID = other.Data.TeamLeaderRoleID,
        }).ToList();

    /// <summary>What a role remembers from its last visit may be over.</summary>
    public void Prepare(RoleData role) => (role.TeamID, role.TeamLeaderRoleID) = Find(role.RoleID) is { } team ? (team.ID, team.Followed) : (0, 0);

    /// <summary>A role has come into the world or to another map. While it was on its way its client has heard nothing: it is told who waits for its
    /// answer, and then how its team is.</summary>
    public void Greet(Hero hero)
    {
        _players[hero.ID] = hero;
        foreach (var (key, question) in _questions.ToList())
            if (question.Asker.ID == hero.ID)
            {
                _questions[key] = question with { Asker = hero };
                TellAsker(key);
            }
            else if (question.IsOpen && question.Asked.ID == hero.ID)
            {
                _questions[key] = question with { Asked = hero, End = life.Now + TimeToAnswer };
                Send(question.About, question.Asker, hero, question.Rest);
            }
        if (Find(hero.ID) is not { } team)
        {
            hero.Visitor.Send(CMD_SPR_TEAMDATA, new TeamData());
            return;
        }
        var member = team.Find(hero.ID)!;
        member.Hero = hero;
        member.MissedAt = null;
        Tell(team, CMD_SPR_TEAMDATA, team.Told = DataHelper.ObjectToBytes(team.ToSend(life)));
    }

    public int Found(Hero hero)
    {
        if (Find(hero.ID) != null)
            return HasTeam;
        Add(new Team(++_last, life.Clock), hero);
        return 0;
    }

    /// <summary>Somebody wants to go together with another player, wherever that one is.</summary>
    public int Ask(Hero hero, int role)
    {
        if (_players.GetValueOrDefault(role) is not { Visitor.Stage: not SessionState.Gone } other)
            return NobodyThere;
        var (about, asked) = WishFor(hero, other);
        if (WhyNot(about, hero, asked) is var reason and not 0)
            return reason;
        // Both want it: nobody has to answer any more.
        if (Accept(hero, asked.ID) == 0)
        {
            Send(TeamCmds.Over, asked, hero);
            return 0;
        }
        var key = (hero.Visitor.Account!, asked.Visitor.Account!);
        var last = _questions.GetValueOrDefault(key);
        if (last.IsOpen)
            return NotAnswered;
        if (last.End > life.Now)
        {
            Send(last.About, asked, hero, last.End - life.Now);
            return 0;
        }
        if (_questions.Values.Count(one => one.IsOpen && one.Asker.ID == hero.ID) >= MostQuestions)
            return Busy;
        var neighbours = hero.Visitor.Address.Equals(asked.Visitor.Address) ? []
            : _questions.Where(one => one.Key.To == key.Item2 && one.Value.Asker.Visitor.Address.Equals(hero.Visitor.Address)).Select(static one => one.Value).ToList();
        if (neighbours.Count(one => one.End > life.Now) >= MostOfAHouse)
            return Busy;
        // Whoever asks with ever new accounts waits like one who asks again.
        var rest = neighbours.Count < MostOfAHouse ? last.Rest : neighbours.Max(static one => one.Rest);
        _questions[key] = new TeamInvite(about, hero, asked, life.Now + TimeToAnswer, rest);
        Send(about, hero, asked, rest);
        Send(TeamCmds.Asked, asked, hero);
        return 0;
    }

    /// <summary>Whoever has asked may be on the way to another map now, or without a line for a moment: he finds his friend when he is back.</summary>
    public int Accept(Hero hero, int asker)
    {
        if (FindOpen(hero, asker) is not { } key)
            return TooLate;
        var about = _questions[key].About;
        var other = _questions[key].Asker;
        if (WhyNot(about, other, hero) is var reason and not 0)
            return reason;
        var (host, guest) = about == TeamCmds.Invite ? (other, hero) : (hero, other);
        if (Find(host.ID) == null) Found(host);
        Add(Find(host.ID)!, guest);
        _questions.Remove(key);
        CloseQuestions();
        // Both wanted it.
        _questions.Remove((key.To, key.From));
        return 0;
    }

    public int Refuse(Hero hero, int asker)
    {
        if (FindOpen(hero, asker) is { } key) Settle(key, TeamCmds.Refuse);
        return 0;
    }

    public int Leave(Hero hero)
    {
        if (Find(hero.ID) is not { } team)
            return Alone;
        Remove(team, team.Find(hero.ID)!);
        return 0;
    }

    /// <summary>The leader sends a member away, or lets him lead.</summary>
    public int Order(Hero hero, TeamCmds order, int role)
    {
        if (Find(hero.ID) is not { } team)
            return Alone;
        if (team.Leader != hero.ID)
            return OnlyLeader;
        // He may have left by himself while the leader was asked whether he is sure.
        if (team.Find(role) is not { } member)
            return 0;
        if (order == TeamCmds.Remove)
        {
            foreach (var one in team.Members)
                if (one.Hero is { } hearer) Send(TeamCmds.Remove, member.Data, hearer);
            Remove(team, member);
        }
        else if (member.IsHere)
        {
            team.Follow(member);
            Show(team);
        }
        return 0;
    }

    /// <summary>Sends something to all members who can hear it.</summary>
    public static void Tell(Team team, TCPGameServerCmds command, byte[] body)
    {
        foreach (var member in team.Members)
            if (member.Hero is { Visitor: { Stage: SessionState.Playing } visitor }) visitor.SendBody(command, body);
    }

    /// <summary>Once a second: sees who is missing, and tells what has changed.</summary>
    public void Step()
    {
        foreach (var team in _teams.Values.Distinct().ToList())
        {
            foreach (var member in team.Members.Where(static member => !member.IsHere).ToList())
                if (life.Now - (member.MissedAt ??= life.Now) > Patience) Remove(team, member);
            if (team.Members is [{ IsHere: false } leader, ..] && (leader.HasQuit || life.Now - leader.MissedAt > ShortBreak)
                && team.Members.Find(static member => member.IsHere) is { } next)
                team.Follow(next);
            if (team.Members.Count > 0) Show(team);
        }
        foreach (var player in _players.Values.Where(static player => player.Visitor.Stage == SessionState.Gone).ToList()) _players.Remove(player.ID);
        CloseQuestions();
    }

    /// <summary>A question goes when its time is over, and when nothing can come of it any more.</summary>
    private void CloseQuestions()
    {
        foreach (var (key, question) in _questions.ToList())
            if (question.About == TeamCmds.Invite && question.End > life.Now && HasCompany(question.Asked) && !HasCompany(question.Asker)) AskForAPlace(key);
            else if (question.IsOpen && (question.End <= life.Now || WhyNot(question.About, question.Asker, question.Asked) != 0)) Settle(key, TeamCmds.Unanswered);
            else if (question.End + Memory <= life.Now) _questions.Remove(key);
    }

    /// <summary>Whom he has invited goes with others now, which is no answer to him: he wants to come along if that one leads them, and need not wait if not.</summary>
    private void AskForAPlace((Account From, Account To) key)
    {
        var question = _questions[key];
        var asker = question.Asker;
        var asked = question.Asked;
        Send(TeamCmds.Over, asker, asked);
        if (WhyNot(TeamCmds.Join, asker, asked) == 0)
        {
            // To that one it is new.
            _questions[key] = question with { About = TeamCmds.Join, End = life.Now + TimeToAnswer };
            Send(TeamCmds.Join, asker, asked, question.Rest);
            return;
        }
        _questions[key] = question with { About = TeamCmds.Unanswered, End = life.Now, IsTold = true };
        // Who has asked the leader, too, still waits for that answer.
        if (asker.Visitor.Stage == SessionState.Playing && !_questions.Values.Any(other => other.IsOpen && other.Asker.ID == asker.ID && Find(other.Asked.ID) == Find(asked.ID)))
            asker.Refuse(HasTeam);
    }

    /// <summary>Whatever has ended a question but a yes, whoever has asked waits before he asks again, and each time twice as long.</summary>
    private void Settle((Account From, Account To) key, TeamCmds how)
    {
        var question = _questions[key];
        var rest = question.Rest == default ? ShortestRest : 2 * question.Rest;
        _questions[key] = question with { About = how, End = life.Now + rest, Rest = rest, IsTold = false };
        if (how != TeamCmds.Refuse) Send(TeamCmds.Over, question.Asker, question.Asked);
        TellAsker(key);
    }

    /// <summary>Says once how his question has ended. On the way to another map he could not hear it.</summary>
    private void TellAsker((Account, Account) key)
    {
        var question = _questions[key];
        if (question.IsOpen || question.IsTold || question.Asker.Visitor.Stage != SessionState.Playing)
            return;
        _questions[key] = question with { IsTold = true };
        // Who goes with him, or with others, waits for no answer.
        if (question.End > life.Now && (Find(question.Asker.ID) is not { } team || team.Leader == question.Asker.ID && team.Find(question.Asked.ID) == null))
            Send(question.About, question.Asked, question.Asker, question.End - life.Now);
    }

    private (Account From, Account To)? FindOpen(Hero asked, int asker)
    {
        foreach (var (key, question) in _questions)
            if (question.IsOpen && question.Asked.ID == asked.ID && question.Asker.ID == asker) return key;
        return null;
    }

    /// <summary>Whoever has no company asks for a place where there is a team, and its leader answers. All others invite.</summary>
    private (TeamCmds About, Hero Asked) WishFor(Hero hero, Hero other) =>
        !HasCompany(hero) && Find(other.ID) is { } team ? (TeamCmds.Join, team.Members[0].Hero ?? other) : (TeamCmds.Invite, other);

    /// <summary>Why they cannot go together as one of them wishes; 0 when they can.</summary>
    private int WhyNot(TeamCmds about, Hero asker, Hero asked)
    {
        var (host, guest) = about == TeamCmds.Invite ? (asker, asked) : (asked, asker);
        var team = Find(host.ID);
        return asker.Visitor.HasQuit || asked.Visitor.HasQuit ? NobodyThere
            : team != null && team.Leader != host.ID ? OnlyLeader
            : host.ID == guest.ID || HasCompany(guest) ? HasTeam
            : team == null && about == TeamCmds.Join ? Alone
            : team is { IsFull: true } ? Full : 0;
    }

    /// <summary>Who wants something of somebody, and what one should know of him. Where he is he tells only whom he asks himself.</summary>
    /// <param name="rest">How long he cannot be asked, or how long he had to wait before he could ask again.</param>
    private static void Send(TeamCmds about, Hero from, Hero to, TimeSpan rest = default) =>
        Send(about, from.Data, to, rest, about is TeamCmds.Invite or TeamCmds.Join ? from.Ground.Land.Code : 0);

    private static void Send(TeamCmds about, RoleData role, Hero to, TimeSpan rest = default, int land = 0)
    {
        if (to.Visitor.Stage == SessionState.Playing)
            to.Visitor.Send(CMD_SPR_TEAM,
                $"{(int)about}:{role.RoleID}:{role.Occupation}:{role.Level}:{role.ChangeLifeCount}:{role.RoleSex}:{role.CombatForce}:{land}:{role.RoleName}"
                + (rest > default(TimeSpan) ? $":{Math.Ceiling(rest.TotalSeconds)}" : ""));
    }

    /// <summary>Whoever leads nobody but himself can still go with others.</summary>
    private bool HasCompany(Hero hero) => Find(hero.ID) is { Members.Count: > 1 };

    private void Add(Team team, Hero hero)
    {
        _teams[hero.ID] = team;
        team.Members.Add(new Member(hero.Data, hero));
        Show(team);
    }

    private void Remove(Team team, Member member)
    {
        _teams.Remove(member.ID);
        team.Members.Remove(member);
        Mark(member, 0, 0);
        if (member.Hero is { Visitor: { Stage: SessionState.Playing } visitor }) visitor.Send(CMD_SPR_TEAMDATA, new TeamData());
        if (team.Members.Count > 0) Show(team);
        else WriteDown();
    }

    /// <summary>Tells the members what they do not know yet, and everybody in sight who belongs to whom.</summary>
    private void Show(Team team)
    {
        foreach (var member in team.Members) Mark(member, team.ID, team.Followed);
        WriteDown();
        var news = DataHelper.ObjectToBytes(team.ToSend(life));
        if (!news.AsSpan().SequenceEqual(team.Told)) Tell(team, CMD_SPR_TEAMDATA, team.Told = news);
    }

    private void WriteDown()
    {
        if (_registry == null)
            return;
        var now = _teams.Values.Distinct().Select(static team => new SavedTeam(team.ID, [.. team.Members.Select(static member => member.ID)])).ToList();
        if (now.Count == _registry.Teams.Count && now.Zip(_registry.Teams)
            .All(static pair => pair.First.ID == pair.Second.ID && pair.First.Members.SequenceEqual(pair.Second.Members)))
            return;
        _registry.Teams = now;
        _registry.Change();
    }

    private static void Mark(Member member, int team, int leader)
    {
        var role = member.Data;
        if ((role.TeamID, role.TeamLeaderRoleID) == (team, leader))
            return;
        role.TeamID = team;
        role.TeamLeaderRoleID = leader;
        if (member.Hero is { } hero && hero.Ground.Find(hero.ID) == hero) hero.Ground.TellAll(hero, CMD_SPR_TEAMID, $"{hero.ID}:{team}:{leader}");
    }

    /// <param name="About">What he wants, or how it has ended.</param>
    /// <param name="End">Until when he can answer, or, once it is settled, when he can be asked again.</param>
    /// <param name="Rest">How long he could not be asked the last time.</param>
    /// <param name="IsTold">Whoever has asked knows how it has ended.</param>
    private readonly record struct TeamInvite(TeamCmds About, Hero Asker, Hero Asked, TimeSpan End, TimeSpan Rest, bool IsTold = false)
    {
        public bool IsOpen => About is TeamCmds.Invite or TeamCmds.Join;
    }
}
