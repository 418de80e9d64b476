using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>Decides who goes together, and tells the members of a team how the others fare. Whoever loses the connection keeps his place for a while, but not the lead.</summary>
internal sealed class Teams(Life life)
{
    /// <summary>Texts of the client.</summary>
    public const int NobodyThere = 3, Alone = 4, OnlyLeader = 5, HasTeam = 6, Full = 7, NotAnswered = 8, TooLate = 9, Busy = 10;

    private const int MostQuestions = 5;

    private static readonly TimeSpan TimeToAnswer = TimeSpan.FromSeconds(30), ShortestRest = TimeSpan.FromSeconds(30), Patience = TimeSpan.FromMinutes(3);

    private readonly List<Team> teams = [];

    /// <summary>Who has asked whom for what. Only open ones count. What is settled is remembered for a while, so that nobody can be asked without end.</summary>
    private readonly Dictionary<(int From, int To), Question> questions = [];

    private int last;

    public Team? Find(int role) => teams.Find(team => team.Find(role) != null);

    /// <summary>What a role remembers from its last visit may be over.</summary>
    public void Prepare(RoleData role) => (role.TeamID, role.TeamLeaderRoleID) = Find(role.RoleID) is { } team ? (team.ID, team.Leader) : (0, 0);

    /// <summary>A role has come into the world or to another map. While it was on its way its client has heard nothing: it is told who waits for its answer, and then how its team is.</summary>
    public void Greet(Hero hero)
    {
        foreach (var (key, question) in questions.ToList())
            if (key.From == hero.ID) questions[key] = question with { Asker = hero };
            else if (key.To == hero.ID)
            {
                questions[key] = question with { Asked = hero };
                if (question.IsOpen) Send(question.About, question.Asker, hero);
            }
        if (Find(hero.ID) is not { } team)
        {
            hero.Visitor.Send(CMD_SPR_TEAMDATA, new TeamData());
            return;
        }
        var member = team.Find(hero.ID)!;
        (member.Hero, member.MissedAt) = (hero, null);
        Tell(team, CMD_SPR_TEAMDATA, team.Told = DataHelper.ObjectToBytes(team.ToSend(life.Now)));
    }

    public int Found(Hero hero)
    {
        if (Find(hero.ID) != null)
            return HasTeam;
        var team = new Team(++last, life.Clock);
        teams.Add(team);
        Add(team, hero);
        return 0;
    }

    public int Invite(Hero hero, Hero other) => Ask(TeamCmds.Invite, hero, other);

    /// <summary>The question goes to the leader, whichever member was asked.</summary>
    public int Join(Hero hero, Hero other) => Ask(TeamCmds.Join, hero, Find(other.ID)?.Members[0].Hero ?? other);

    /// <summary>Whoever has asked may be on the way to another map now.</summary>
    public int Accept(Hero hero, int asker)
    {
        if (!questions.TryGetValue((asker, hero.ID), out var question) || !question.IsOpen)
            return TooLate;
        if (WhyNot(question.About, question.Asker, hero) is var reason and not 0)
            return reason;
        questions.Remove((asker, hero.ID));
        var other = question.Asker;
        if (other.Visitor.Stage == Stage.Gone)
            return NobodyThere;
        var (host, guest) = question.About == TeamCmds.Invite ? (other, hero) : (hero, other);
        if (Find(host.ID) == null) Found(host);
        teams.RemoveAll(own => own.Leader == guest.ID);
        Add(Find(host.ID)!, guest);
        CloseQuestions();
        return 0;
    }

    /// <summary>Each time he has to wait twice as long before he can ask again.</summary>
    public int Refuse(Hero hero, int asker)
    {
        if (!questions.TryGetValue((asker, hero.ID), out var question) || !question.IsOpen)
            return 0;
        var rest = question.Rest == default ? ShortestRest : 2 * question.Rest;
        questions[(asker, hero.ID)] = question with { About = TeamCmds.Refuse, End = life.Now + rest, Rest = rest };
        Send(TeamCmds.Refuse, hero, question.Asker, rest);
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
        if (Find(hero.ID) is not { } team || team.Find(role) is not { } member)
            return Alone;
        if (team.Leader != hero.ID)
            return OnlyLeader;
        if (order == TeamCmds.Remove)
        {
            foreach (var one in team.Members) Send(TeamCmds.Remove, member.Hero, one.Hero);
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
            if (member.Hero.Visitor.Stage == Stage.Playing) member.Hero.Visitor.SendBody(command, body);
    }

    /// <summary>Once a second: sees who is missing, and tells what has changed.</summary>
    public void Step()
    {
        foreach (var team in teams.ToList())
        {
            foreach (var member in team.Members.Where(static member => !member.IsHere).ToList())
                if (life.Now - (member.MissedAt ??= life.Now) > Patience) Remove(team, member);
            if (team.Members is [{ IsHere: false }, ..] && team.Members.Find(static member => member.IsHere) is { } next) team.Follow(next);
            if (team.Members.Count > 0) Show(team);
        }
        CloseQuestions();
    }

    /// <summary>A question goes when its time is over, and when nothing can come of it any more.</summary>
    private void CloseQuestions()
    {
        foreach (var (key, question) in questions.ToList())
        {
            var (about, asker, asked) = (question.About, question.Asker, question.Asked);
            if (question.IsOpen && (question.End <= life.Now || asker.Visitor.HasQuit || asked.Visitor.HasQuit || WhyNot(about, asker, asked) != 0))
            {
                Send(TeamCmds.Over, asker, asked);
                questions[key] = question with { About = about = TeamCmds.Unanswered };
            }
            // On the way to another map he could not hear it.
            if (about == TeamCmds.Unanswered && asker.Visitor.Stage != Stage.Loading)
            {
                questions[key] = question with { About = TeamCmds.Over };
                // Who goes with him, or with others, waits for no answer.
                if (Find(asker.ID) is not { } team || team.Leader == asker.ID && team.Find(asked.ID) == null) Send(TeamCmds.Unanswered, asked, asker);
            }
            else if (about is TeamCmds.Refuse or TeamCmds.Over && question.End + question.Rest <= life.Now) questions.Remove(key);
        }
    }

    /// <summary>Why they cannot go together as one of them wishes; 0 when they can.</summary>
    private int WhyNot(TeamCmds about, Hero asker, Hero asked)
    {
        var (host, guest) = about == TeamCmds.Invite ? (asker, asked) : (asked, asker);
        var team = Find(host.ID);
        return team != null && team.Leader != host.ID ? OnlyLeader
            : host.ID == guest.ID || HasCompany(guest) ? HasTeam
            : team == null && about == TeamCmds.Join ? Alone
            : team is { IsFull: true } ? Full : 0;
    }

    private int Ask(TeamCmds about, Hero hero, Hero other)
    {
        if (WhyNot(about, hero, other) is var reason and not 0)
            return reason;
        // While a map is loading, nothing reaches its player.
        if (other.Visitor.Stage != Stage.Playing)
            return NobodyThere;
        var last = questions.GetValueOrDefault((hero.ID, other.ID));
        // Whoever makes his question pointless himself could else ask again with every breath.
        if (last.IsOpen || last.About != TeamCmds.Refuse && last.End > life.Now)
            return NotAnswered;
        if (last.End > life.Now)
        {
            Send(TeamCmds.Refuse, other, hero, last.End - life.Now);
            return 0;
        }
        var open = questions.Where(static one => one.Value.IsOpen).Select(static one => one.Key).ToList();
        if (open.Count(one => one.To == other.ID) >= MostQuestions || open.Count(one => one.From == hero.ID) >= MostQuestions)
            return Busy;
        questions[(hero.ID, other.ID)] = new Question(about, hero, other, life.Now + TimeToAnswer, last.Rest);
        Send(about, hero, other);
        Send(TeamCmds.Asked, other, hero);
        return 0;
    }

    /// <summary>Who wants something of somebody, and what one should know of him.</summary>
    /// <param name="rest">How long he cannot be asked.</param>
    private static void Send(TeamCmds about, Hero from, Hero to, TimeSpan rest = default)
    {
        var role = from.Data;
        if (to.Visitor.Stage == Stage.Playing) to.Visitor.Send(CMD_SPR_TEAM, $"{(int)about}:{role.RoleID}:{role.Occupation}:{role.Level}:{role.ChangeLifeCount}:{role.RoleSex}:{role.CombatForce}:{from.Ground.Land.Code}:{role.RoleName}" + (rest > default(TimeSpan) ? $":{Math.Ceiling(rest.TotalSeconds)}" : ""));
    }

    /// <summary>Whoever leads nobody but himself can still go with others.</summary>
    private bool HasCompany(Hero hero) => Find(hero.ID) is { Members.Count: > 1 };

    private void Add(Team team, Hero hero)
    {
        team.Members.Add(new Member(hero));
        Show(team);
    }

    private void Remove(Team team, Member member)
    {
        team.Members.Remove(member);
        Mark(member.Hero, 0, 0);
        if (member.Hero.Visitor.Stage == Stage.Playing) member.Hero.Visitor.Send(CMD_SPR_TEAMDATA, new TeamData());
        if (team.Members.Count == 0) teams.Remove(team);
        else Show(team);
    }

    /// <summary>Tells the members what they do not know yet, and everybody in sight who belongs to whom.</summary>
    private void Show(Team team)
    {
        foreach (var member in team.Members) Mark(member.Hero, team.ID, team.Leader);
        var news = DataHelper.ObjectToBytes(team.ToSend(life.Now));
        if (!news.AsSpan().SequenceEqual(team.Told)) Tell(team, CMD_SPR_TEAMDATA, team.Told = news);
    }

    private static void Mark(Hero hero, int team, int leader)
    {
        if ((hero.Data.TeamID, hero.Data.TeamLeaderRoleID) == (team, leader))
            return;
        (hero.Data.TeamID, hero.Data.TeamLeaderRoleID) = (team, leader);
        if (hero.Ground.Find(hero.ID) == hero) hero.Ground.TellAll(hero, CMD_SPR_TEAMID, $"{hero.ID}:{team}:{leader}");
    }

    /// <param name="End">Until when he can answer, or, once it is settled, when he can be asked again.</param>
    /// <param name="Rest">How long he could not be asked after he had refused last.</param>
    private readonly record struct Question(TeamCmds About, Hero Asker, Hero Asked, TimeSpan End, TimeSpan Rest)
    {
        public bool IsOpen => About is TeamCmds.Invite or TeamCmds.Join;
    }
}
