using Xunit;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Builder.Tests;

/// <summary>Two players side by side: one sees each thing begin, the other comes in the middle. Soon after, both know the same of everybody in sight.</summary>
public sealed class VisibilitySyncTests : IDisposable
{
    private const int Warrior = 0, Mage = 1, Ranger = 2, Meadow = 2, Cast = 6;
    private const string Guest = "guest", Here = "-moveto 2 4000 4000", Away = "-moveto 2 900 4000";

    private readonly StoryBot _life;
    private readonly dynamic _guest;
    private readonly List<string> _found = [];

    public VisibilitySyncTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _life = new StoryBot(Mage, StoryBot.Account, Guest, "bert", "cilla", "dora", "emil");
        _guest = SecondClient.Open(_life, Warrior, Guest);
    }

    [Fact]
    public void Who_comes_later_sees_what_is()
    {
        _life.TeleportTo(Meadow);
        _guest.Order(Away);
        Until(() => _guest.IsInWorld && _guest.Land == Meadow, "the guest");
        using VisiblePlayer bert = new(_life, "bert", Warrior, Meadow, new(4400, 4000)), cilla = new(_life, "cilla", Ranger, Meadow, new(4400, 4200)),
            dora = new(_life, "dora", Mage, Meadow, new(4400, 3800));
        Until(() => bert.Shown is { Load3DResOK: true } && cilla.Shown != null && dora.Shown != null, "his friends");
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 60");
        StoryBot.SendGmCommand($"-setlev {_guest.Name} 60");
        Look("friends");
        foreach (var gear in new[] { 3005, 3015, 3035, 6101 }) bert.Take(gear, wears: true);
        cilla.Take(6202, wears: true);
        Look("gear, wings, a set and a companion");
        bert.Take(6301, wears: false);
        cilla.Take(6002, wears: false);
        Look("a pet and a mount");
        bert.Order("quest Bert 1025");
        dora.Send(CMD_SPR_TEAM, $"{dora.ID}:{(int)TeamCmds.CreateTeam}:0");
        Look("a title and a team");
        bert.Act(37);
        dora.Act(38);
        Look("who sits, and who sleeps");
        bert.Learn(104);
        bert.Act(Cast, 104);
        cilla.Learn(304);
        cilla.Act(Cast, 304);
        Look("a war cry and a blessing");
        ComeBack(bert);
        var boss = Summon(bert, 110);
        cilla.Learn(303);
        dora.Learn(202);
        Pass(1);
        cilla.Act(Cast, 303, boss);
        Look("venom");
        dora.Act(Cast, 202, boss);
        Look("frost");
        Until(() => boss.AnnouncedAttack != null, "a trick");
        Look("a trick", 0);
        var first = boss.AnnouncedAttack;
        Until(() => boss.AnnouncedAttack != first, "another trick");
        // In one place they would make room for each other, on any side.
        foreach (var (friend, x) in new[] { (cilla, 4350), (bert, 4450), (dora, 4550) }) friend.Order($"moveto 2 {x} 5200");
        Until(() => boss.IsExhausted, "a boss who is out of breath");
        // What flies up where the blow has landed is over then.
        Look("a boss who is out of breath", 1.2);
        bert.Order("setlev Bert 100");
        for (var blow = 0.0; boss.VLife > 0; Step())
            if (_life.Seconds >= blow)
            {
                blow = _life.Seconds + 1;
                bert.Act(Cast, 100, boss);
                foreach (var name in new[] { "Bert", "Cilla", "Dora" }) bert.Order($"recover {name}");
            }
        Look("a fallen boss", 0, 7);
        Summon(bert, 106);
        Until(() => bert.Shown!.DingShenEndTime > Global.GetCorrectLocalTime(), "a web");
        Look("who is held", 0);
        using var emil = new VisiblePlayer(_life, "emil", Mage, Meadow, new(4400, 4400), level: 2);
        Until(() => emil.Shown != null, "one more friend");
        Summon(emil, 119);
        Until(() => emil.Shown!.VLife <= 0, "a fall");
        Look("who has fallen");
        bert.Order("addexp Emil 1000");
        bert.Settle();
        emil.Send(CMD_SPR_REALIVE, $"{emil.ID}:4200:3900:0");
        Look("who wakes");
        // In the middle of a fight with many of them, again and again.
        foreach (var kind in new[] { 107, 109, 111, 113, 119, 120, 122, 105, 112, 114, 115, 116, 117, 118, 123 }) Summon(kind % 2 == 0 ? bert : cilla, kind);
        for (var i = 0; i < 3; i++)
        {
            foreach (var name in new[] { "Bert", "Cilla", "Dora" }) bert.Order($"recover {name}");
            Look($"a fight, for the {i + 1}. time", 0.5);
        }
        Assert.True(_found.Count == 0, string.Join('\n', _found));
    }

    public void Dispose()
    {
        _guest.Dispose();
        _life.Dispose();
    }

    /// <summary>The guest stays, loses his line, and goes to another land: he is the same after it, and sees the same.</summary>
    private void ComeBack(VisiblePlayer friend)
    {
        const int Cry = 104, Horse = 6002, Pet = 6301;
        Meet(() => _guest.Order(Here), "he comes to stay", friend.ID);
        _guest.Order($"-addmoney {_guest.Name} 1000");
        foreach (var thing in new[] { Pet, Horse }) _guest.Order($"-additem {_guest.Name} {thing} 1");
        _guest.Learn(Cry);
        Until(() => _guest.Has(Horse) && _guest.Has(Pet), "his horse");
        _guest.Use(Pet);
        Pass(0.5);
        _guest.Cast(Cry);
        Until(() => _guest.IsBlessed(1), "his cry");
        Pass(1.5);
        _guest.Use(Horse);
        Pass(1);
        var himself = (Dictionary<string, string>)_guest.KnowHimself();
        _guest.LoseLine();
        Until(() => !_guest.IsInWorld, "a lost line");
        Meet(static () => { }, "a line that is there again", friend.ID);
        Remain("a lost line");
        _guest.Order("-moveto 3 4000 4000");
        Until(() => _guest.IsInWorld && _guest.Land == 3, "another land");
        Meet(() => _guest.Order(Here), "a land that he enters anew", friend.ID);
        Remain("another land");
        _guest.Order(Away);
        Until(() => !_guest.Sees(friend.ID), "he leaves");

        void Remain(string what) => _found.AddRange(ClientStateDump.Compare(himself, (Dictionary<string, string>)_guest.KnowHimself()).Select(one => $"he himself, after {what}: {one}"));
    }

    /// <summary>The guest comes, looks around and leaves.</summary>
    /// <param name="pause">Seconds until he comes: what has just been told is under way.</param>
    /// <param name="stay">And until both know the same.</param>
    private void Look(string what, double pause = 0.7, double stay = 0.2)
    {
        Pass(pause);
        var friend = ObjectsManager.SpriteList.Values.First(static one => one.SpriteType == GSpriteTypes.Other).RoleID;
        Meet(() => _guest.Order(Here), what, friend, stay);
        _guest.Order(Away);
        Until(() => !_guest.Sees(friend), what);
    }

    private void Meet(Action come, string what, int friend, double stay = 0.2)
    {
        come();
        Until(() => _guest.IsInWorld && _guest.Land == Meadow && _guest.Sees(friend), what);
        Pass(stay);
        // A blow is soon over, and so is a stroll, whose end one of them may see two thirds of a second later; bodies come by the real clock.
        HashSet<string>? lasting = null;
        var end = _life.Seconds + 0.8;
        for (var i = 0; (i < 70 || _life.Seconds < end) && lasting is not { Count: 0 }; i++)
        {
            if (_life.Seconds < end) Step();
            else
            {
                Step(StoryBot.WaitingTime);
                Thread.Sleep(2);
            }
            var now = ClientStateDump.Compare(ClientStateDump.Take(), (Dictionary<string, string>)_guest.Know(), Global.Data.RoleID, (int)_guest.ID);
            if (lasting == null) lasting = [.. now];
            else lasting.IntersectWith(now);
        }
        _found.AddRange(lasting!.Select(one => $"{what}: {one}"));
    }

    private GSprite Summon(VisiblePlayer friend, int kind)
    {
        var before = ObjectsManager.SpriteList.Keys.ToHashSet();
        friend.Order($"summon {kind} 1");
        GSprite? foe = null;
        Until(() => (foe = ObjectsManager.SpriteList.Values.FirstOrDefault(one => one.ExtensionID == kind && !before.Contains(one.RoleID))) != null, $"{kind}");
        return foe!;
    }

    private void Step(double frame = StoryBot.FrameTime)
    {
        var seconds = _life.IsWaiting || _guest.IsWaiting ? StoryBot.WaitingTime : frame;
        _life.AdvanceClock(seconds);
        _life.RunFrame(seconds);
        _guest.Show(seconds);
    }

    private void Pass(double seconds)
    {
        for (var end = _life.Seconds + seconds; _life.Seconds < end;) Step();
    }

    private void Until(Func<bool> isThere, string what)
    {
        for (var end = _life.Seconds + 60; !isThere(); Step())
            if (_life.Seconds > end) throw new TimeoutException($"in vain: {what}, {_life}\n{string.Join('\n', _found)}");
    }
}
