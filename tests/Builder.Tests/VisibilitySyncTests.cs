/*
 * Checks that a game client which meets a scene late ends up with the same picture as one which
 * watched it. The single test leads simulated friends through one situation after another, and
 * later ones rely on the levels, skills and monsters of earlier ones. For each situation the guest
 * is sent in, both clients are dumped and compared, and he is usually sent away again. Lasting
 * differences are collected in _differences and asserted once at the end. Step advances the common
 * clock and runs one frame of both clients; WaitFor and Until are built on it.
 */
using Xunit;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Builder.Tests;

/// <summary>Two players side by side: one sees everything from its beginning, the other arrives in the middle. Soon after, both clients
/// must have the same state of all sprites in sight.</summary>
public sealed class VisibilitySyncTests : IDisposable
{
    private const int Warrior = 0, Mage = 1, Ranger = 2, Meadow = 2, Cast = 6;
    /// <summary>
    /// The friends stand at x = 4400. Here is 400 away from that, Away is 3500, which must be out
    /// of sight, or the wait for the guest to leave would time out.
    /// </summary>
    private const string Guest = "guest", Here = "-moveto 2 4000 4000", Away = "-moveto 2 900 4000";

    private readonly StoryBot _bot;
    /// <summary>
    /// Members are looked up at run time, so a misspelt name fails only when the test gets there.
    /// Dumps are cast before they are handed on.
    /// </summary>
    private readonly dynamic _guest;
    /// <summary>
    /// Filled by all comparisons, so that one run reports each situation that differs instead of
    /// stopping at the first.
    /// </summary>
    private readonly List<string> _differences = [];

    public VisibilitySyncTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _bot = new StoryBot(Mage, StoryBot.Account, Guest, "bert", "cilla", "dora", "emil");
        _guest = SecondClient.Open(_bot, Warrior, Guest);
    }

    [Fact]
    public void Player_who_arrives_later_sees_the_same_state()
    {
        _bot.TeleportTo(Meadow);
        _guest.SendGmCommand(Away);
        Until(() => _guest.IsInWorld && _guest.MapCode == Meadow, "the guest");
        using VisiblePlayer bert = new(_bot, "bert", Warrior, Meadow, new(4400, 4000)),
            cilla = new(_bot, "cilla", Ranger, Meadow, new(4400, 4200)),
            dora = new(_bot, "dora", Mage, Meadow, new(4400, 3800));
        // The host must know all three before the first comparison, because CompareOnArrival picks
        // one of them as the sign that the guest can see.
        Until(() => bert.Sprite is { Load3DResOK: true } && cilla.Sprite != null && dora.Sprite != null, "the friends");
        StoryBot.SendGmCommand($"-setlev {Global.Data.RoleName} 60");
        StoryBot.SendGmCommand($"-setlev {_guest.Name} 60");
        CompareOnArrival("friends");
        foreach (var gear in new[] { 3005, 3015, 3035, 6101 }) bert.GetItem(gear, isEquipped: true);
        cilla.GetItem(6202, isEquipped: true);
        CompareOnArrival("gear, wings, a set and a companion");
        bert.GetItem(6301, isEquipped: false);
        cilla.GetItem(6002, isEquipped: false);
        CompareOnArrival("a pet and a mount");
        bert.SendGmCommand("quest Bert 1025");
        dora.Send(CMD_SPR_TEAM, $"{dora.ID}:{(int)TeamCmds.CreateTeam}:0");
        CompareOnArrival("a title and a team");
        bert.Act(37);
        dora.Act(38);
        CompareOnArrival("emotes");
        bert.LearnSkill(104);
        bert.Act(Cast, 104);
        cilla.LearnSkill(304);
        cilla.Act(Cast, 304);
        CompareOnArrival("buffs of heroes");
        // The guest is away at this point and is away again when the method returns, as the next
        // CompareOnArrival expects.
        CheckReturnOfGuest(bert);
        var boss = Summon(bert, 110);
        cilla.LearnSkill(303);
        dora.LearnSkill(202);
        WaitFor(1);
        cilla.Act(Cast, 303, boss);
        CompareOnArrival("poison");
        dora.Act(Cast, 202, boss);
        CompareOnArrival("frost");
        Until(() => boss.AnnouncedAttack != null, "a special attack");
        // No delay here: the guest has to arrive while the announcement is still running.
        CompareOnArrival("a special attack", 0);
        var first = boss.AnnouncedAttack;
        Until(() => boss.AnnouncedAttack != first, "another special attack");
        // At the same position they would be moved aside, in any direction.
        foreach (var (friend, x) in new[] { (cilla, 4350), (bert, 4450), (dora, 4550) }) friend.SendGmCommand($"moveto 2 {x} 5200");
        Until(() => boss.IsStunned, "a stunned boss");
        // Wait until the effects of the hit are over.
        CompareOnArrival("a stunned boss", 1.2);
        bert.SendGmCommand("setlev Bert 100");
        for (var nextAttack = 0.0; boss.VLife > 0; Step())
            if (_bot.Seconds >= nextAttack)
            {
                // One attack and one recovery of all three friends per second of game time. The
                // frames in between only let the fight go on.
                nextAttack = _bot.Seconds + 1;
                bert.Act(Cast, 100, boss);
                foreach (var name in new[] { "Bert", "Cilla", "Dora" }) bert.SendGmCommand($"recover {name}");
            }
        CompareOnArrival("a dead boss", 0, 7);
        Summon(bert, 106);
        Until(() => bert.Sprite!.DingShenEndTime > Global.GetCorrectLocalTime(), "a web");
        // The web has an end time, so the guest is sent in at once, before it runs out.
        CompareOnArrival("a rooted player", 0);
        // He is created at level 2 instead of the default 40, and the monster summoned next has to
        // kill him.
        using var emil = new VisiblePlayer(_bot, "emil", Mage, Meadow, new(4400, 4400), level: 2);
        Until(() => emil.Sprite != null, "one more friend");
        Summon(emil, 119);
        Until(() => emil.Sprite!.VLife <= 0, "a death");
        CompareOnArrival("a dead player");
        bert.SendGmCommand("addexp Emil 1000");
        // Bert and Emil use different connections, which have no common order. Waiting here makes
        // sure that the experience has been handled before Emil asks to be revived.
        bert.WaitUntilHandled();
        emil.Send(CMD_SPR_REALIVE, $"{emil.ID}:4200:3900:0");
        CompareOnArrival("a revived player");
        // The guest arrives several times in the middle of a fight with many monsters.
        foreach (var monsterID in new[] { 107, 109, 111, 113, 119, 120, 122, 105, 112, 114, 115, 116, 117, 118, 123 })
            Summon(monsterID % 2 == 0 ? bert : cilla, monsterID);
        for (var i = 0; i < 3; i++)
        {
            // The friends are healed before each round, as they must survive the fight to be
            // compared.
            foreach (var name in new[] { "Bert", "Cilla", "Dora" }) bert.SendGmCommand($"recover {name}");
            CompareOnArrival($"a fight, for the {i + 1}. time", 0.5);
        }
        Assert.True(_differences.Count == 0, string.Join('\n', _differences));
    }

    public void Dispose()
    {
        _guest.Dispose();
        _bot.Dispose();
    }

    /// <summary>The guest stays, loses his connection and visits another map. After each, his own state must be as before, and he must see
    /// the same as the host.</summary>
    private void CheckReturnOfGuest(VisiblePlayer friend)
    {
        const int WarCry = 104, Horse = 6002, Pet = 6301;
        // Unlike CompareOnArrival this leaves the guest in place, so what follows happens in sight
        // of the host.
        CompareStates(() => _guest.SendGmCommand(Here), "the arrival of the guest", friend.ID);
        _guest.SendGmCommand($"-addmoney {_guest.Name} 1000");
        foreach (var item in new[] { Pet, Horse }) _guest.SendGmCommand($"-additem {_guest.Name} {item} 1");
        _guest.LearnSkill(WarCry);
        // The server adds the items later than the commands are sent, and an item can only be used
        // once it is in the bag.
        Until(() => _guest.HasItem(Horse) && _guest.HasItem(Pet), "the mount");
        _guest.UseItem(Pet);
        WaitFor(0.5);
        _guest.CastSkill(WarCry);
        Until(() => _guest.HasBuff(1), "the buff");
        WaitFor(1.5);
        _guest.UseItem(Horse);
        WaitFor(1);
        // Taken once the pet, the buff and the mount are in effect. Both later calls of
        // CompareOwnState measure against this same snapshot.
        var ownState = (Dictionary<string, string>)_guest.DumpOwnState();
        _guest.LoseConnection();
        Until(() => !_guest.IsInWorld, "a lost connection");
        // Nothing is done to bring him back. CompareStates waits until he is in the world again,
        // so the client has to reconnect by itself.
        CompareStates(static () => { }, "a restored connection", friend.ID);
        CompareOwnState("a lost connection");
        _guest.SendGmCommand("-moveto 3 4000 4000");
        Until(() => _guest.IsInWorld && _guest.MapCode == 3, "another map");
        CompareStates(() => _guest.SendGmCommand(Here), "the return from another map", friend.ID);
        CompareOwnState("another map");
        _guest.SendGmCommand(Away);
        Until(() => !_guest.CanSee(friend.ID), "the guest to leave");

        void CompareOwnState(string situation) =>
            _differences.AddRange(ClientStateDump.Compare(ownState, (Dictionary<string, string>)_guest.DumpOwnState())
                .Select(one => $"own state after {situation}: {one}"));
    }

    /// <summary>Lets the guest arrive, compares both clients and sends him away again.</summary>
    /// <param name="delay">Time until he arrives in seconds, because messages about the latest changes may be on their way.</param>
    /// <param name="settlingTime">Time between his arrival and the comparison, in seconds.</param>
    private void CompareOnArrival(string situation, double delay = 0.7, double settlingTime = 0.2)
    {
        WaitFor(delay);
        // Any other player in the host's sight will do: once the guest sees him too, the arrival
        // counts as complete. First throws if there is none.
        var friend = ObjectsManager.SpriteList.Values.First(static one => one.SpriteType == GSpriteTypes.Other).RoleID;
        CompareStates(() => _guest.SendGmCommand(Here), situation, friend, settlingTime);
        _guest.SendGmCommand(Away);
        Until(() => !_guest.CanSee(friend), situation);
    }

    private void CompareStates(Action arrive, string situation, int friend, double settlingTime = 0.2)
    {
        arrive();
        Until(() => _guest.IsInWorld && _guest.MapCode == Meadow && _guest.CanSee(friend), situation);
        WaitFor(settlingTime);
        // Only differences that last count. Attacks are over soon, and one client may see the end of a stroll two thirds of a second later.
        // Models are loaded in real time.
        HashSet<string>? differences = null;
        var end = _bot.Seconds + 0.8;
        // The first pass always runs, because null does not match the pattern. The loop ends as
        // soon as no difference is left; otherwise it goes on for at least 70 passes and 0.8
        // seconds of game time, and what remains is reported.
        for (var i = 0; (i < 70 || _bot.Seconds < end) && differences is not { Count: 0 }; i++)
        {
            if (_bot.Seconds < end) Step();
            else
            {
                Step(StoryBot.WaitingTime);
                // Model loading needs real time, not game time. The first passes sleep 2 ms each,
                // those from the 51st on 50 ms, so they add up to one second at most.
                Thread.Sleep(i < 50 ? 2 : 50);
            }
            var current = ClientStateDump.Compare(ClientStateDump.Dump(), (Dictionary<string, string>)_guest.DumpState(),
                Global.Data.RoleID, (int)_guest.ID);
            // Only what was found in all passes survives. If the first pass finds {a, b} and the
            // second {b, c}, only b remains, and c is not added because it appeared later.
            if (differences == null) differences = [.. current];
            else differences.IntersectWith(current);
        }
        _differences.AddRange(differences!.Select(one => $"{situation}: {one}"));
    }

    private GSprite Summon(VisiblePlayer friend, int monsterID)
    {
        // Remembered before the command is sent, so that an older monster of the same kind is not
        // taken for the new one.
        var before = ObjectsManager.SpriteList.Keys.ToHashSet();
        friend.SendGmCommand($"summon {monsterID} 1");
        GSprite? enemy = null;
        // The condition also stores the sprite it finds, which is the host's copy. After Until has
        // returned, enemy cannot be null.
        Until(() => (enemy = ObjectsManager.SpriteList.Values
            .FirstOrDefault(one => one.ExtensionID == monsterID && !before.Contains(one.RoleID))) != null, $"{monsterID}");
        return enemy!;
    }

    private void Step(double frame = StoryBot.FrameTime)
    {
        // If either client is waiting, both take the waiting step. They get the same length in
        // each frame, so their states stay comparable.
        var seconds = _bot.IsWaiting || _guest.IsWaiting ? StoryBot.WaitingTime : frame;
        // The clock is advanced once for both clients; doing it per client would make time run
        // twice as fast as the frames.
        _bot.AdvanceClock(seconds);
        _bot.RunFrame(seconds);
        _guest.RunFrame(seconds);
    }

    private void WaitFor(double seconds)
    {
        for (var end = _bot.Seconds + seconds; _bot.Seconds < end;) Step();
    }

    private void Until(Func<bool> condition, string situation)
    {
        // A condition that already holds costs no frame. The limit is 60 seconds of game time, and
        // the differences found so far go into the message, because the final assertion is not
        // reached.
        for (var end = _bot.Seconds + 60; !condition(); Step())
            if (_bot.Seconds > end)
                throw new TimeoutException($"timeout while waiting for {situation}: {_bot}\n{string.Join('\n', _differences)}");
    }
}
