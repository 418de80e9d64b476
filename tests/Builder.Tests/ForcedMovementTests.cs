using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Skills;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Attacks that move or root a sprite: charges, knockback, webs and claws. No sprite may jump from one place to another, and a
/// rooted hero must not move, whatever the player does.</summary>
public sealed class ForcedMovementTests : IDisposable
{
    private const int Warrior = 0, Meadow = 2, BasicAttack = 100, Charge = 102;

    /// <summary>The distance that the fastest sprite covers in a frame, in metres.</summary>
    private const float MaxFrameDistance = 1.3f;

    private readonly StoryBot _bot;

    public ForcedMovementTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _bot = new StoryBot(Warrior, StoryBot.Account, "friend");
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 30");
        StoryBot.SendGmCommand($"-addmoney {Global.Data.roleData.RoleName} 9000");
        StoryBot.SendGmCommand($"-moveto {Meadow} 3050 3050");
        _bot.PlayUntil(static () => StoryBot.IsInWorld && Scene.MapCode == Meadow, "the meadow");
        WaitFor(1);
    }

    private static GScene Scene => Global.Data.GameScene!;

    private static GSprite Hero => Scene.Leader!;

    public void Dispose()
    {
        HoldBackKey(false);
        _bot.Dispose();
    }

    [Theory]
    [InlineData(111, false)] // Old Tusker rushes
    [InlineData(109, true)] // the Spider Queen throws a web
    [InlineData(119, true)] // Old Pincer pulls him to its claw
    public void Special_attack_moves_no_sprite_by_leaps_and_roots_its_target(int bossID, bool isRooting)
    {
        const int AttackCount = 2, Timeout = 90;
        StoryBot.SendGmCommand($"-summon {bossID} 1");
        _bot.PlayUntil(() => FindMonster(bossID) != null, "the boss");
        var boss = FindMonster(bossID)!;
        var attacks = 0;
        var wasActive = false;
        Scene.SelectSprite(boss);
        Scene.ExternalSkillAttack(BasicAttack, false);
        for (var end = _bot.Seconds + Timeout; attacks < AttackCount && _bot.Seconds < end;)
        {
            var position = Hero.Coordinate;
            var isHeld = Hero is { IsRooted: true, canMove: true };
            var heroPosition = PositionOf(Hero);
            var bossPosition = PositionOf(boss);
            // The player tries to escape.
            HoldBackKey(Hero.IsRooted);
            _bot.Step();
            Assert.True(boss.VLife > 0 && Hero.VLife > 0, $"only {attacks} attacks: {_bot}");
            Assert.InRange(Vector2.Distance(heroPosition, PositionOf(Hero)), 0, MaxFrameDistance);
            Assert.InRange(Vector2.Distance(bossPosition, PositionOf(boss)), 0, MaxFrameDistance);
            if (isHeld && Hero is { IsRooted: true, canMove: true }) Assert.Equal(position, Hero.Coordinate);
            var isActive = isRooting ? Hero.IsRooted : !boss.canMove;
            if (isActive && !wasActive) attacks++;
            wasActive = isActive;
        }
        Assert.Equal(AttackCount, attacks);
    }

    [Theory]
    [InlineData(0, 0.05)]
    [InlineData(0.5, 0.35)] // the server answers after he has run on
    public void Hero_who_runs_on_after_a_charge_is_not_pulled_back(double delay, double pause)
    {
        LearnCharge();
        _bot.Latency = delay;
        WaitFor(1);
        Scene.ExternalSkillAttack(Charge, true, 0.7f, 0.7f);
        var end = new Vector2(Hero.cx, Hero.cy) / 100;
        var distance = 0f;
        WaitFor(pause);
        HoldBackKey(true);
        WaitFor(1.5, () =>
        {
            if (!Hero.canMove) return;
            Assert.InRange(Vector2.Distance(end, PositionOf(Hero)), distance, 100);
            distance = Vector2.Distance(end, PositionOf(Hero));
        });
        Assert.InRange(distance, 2, 100);
    }

    /// <summary>In a group, other enemies may be closer to the end of the charge.</summary>
    [Fact]
    public void Charge_hits_the_selected_enemy()
    {
        const int AttackCount = 5;
        LearnCharge();
        StoryBot.SendGmCommand($"-moveto {Meadow} 5150 1450");
        WaitFor(2);
        var hits = new List<int>();
        void OnPacket(object? sender, SVSocketConnectEventArgs packet)
        {
            if (packet.CmdID == (int)TCPGameServerCmds.CMD_SPR_HITED && packet.GetObject<SpriteHitedData>() is { magicCode: Charge } hit)
                hits.Add(hit.enemy);
        }
        GameInstance.Game.SocketCommand += OnPacket;
        var targets = new List<int>();
        for (var end = _bot.Seconds + 120; targets.Count < AttackCount && _bot.Seconds < end;)
        {
            var monsters = ObjectsManager.SpriteList.Values
                .Where(static sprite => sprite is { MonsterType: MonsterTypes.Normal, VLife: > 0 }).OrderBy(DistanceTo).ToList();
            if (monsters.Find(static sprite => DistanceTo(sprite) is > 300 and < 590) is { } enemy)
            {
                Scene.SelectSprite(enemy);
                Scene.ExternalSkillAttack(Charge, true);
                targets.Add(enemy.RoleID);
                WaitFor(1);
                Scene.AttackController.Cancel();
                WaitFor(8);
            }
            else
            {
                Scene.LinearMove(Hero, monsters[^1].Coordinate, GActions.Run);
                WaitFor(1);
            }
        }
        GameInstance.Game.SocketCommand -= OnPacket;
        Assert.Equal(AttackCount, targets.Count);
        Assert.Equal(targets, hits);

        static double DistanceTo(GSprite sprite) => Global.GetTwoPointDistance(sprite.Coordinate, Hero.Coordinate);
    }

    /// <summary>The server rejects the skill, because the hero has not learned it. He must return to his start position, and the server
    /// must accept all his movements from there.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(0.3, false)]
    [InlineData(0.3, true)]
    public void Rejected_charge_returns_the_hero_to_his_start(double delay, bool runsOn)
    {
        _bot.Latency = delay;
        WaitFor(1);
        var position = Hero.Coordinate;
        var hasReturned = false;
        var corrections = 0;
        void OnPacket(object? sender, SVSocketConnectEventArgs packet) =>
            corrections += packet.CmdID == (int)TCPGameServerCmds.CMD_SPR_CHANGEPOS ? 1 : 0;
        GameInstance.Game.SocketCommand += OnPacket;
        Scene.ExternalSkillAttack(Charge, true, 0.7f, 0.7f);
        Assert.InRange(Global.GetTwoPointDistance(position, Hero.Coordinate), 400, 700);
        HoldBackKey(runsOn);
        // Cancel the attack when the hero is back, or he would run to a monster near the end of the charge and attack it.
        WaitFor(2, () =>
        {
            hasReturned |= Hero.Coordinate == position;
            if (hasReturned) Scene.AttackController.Cancel();
        });
        HoldBackKey(false);
        WaitFor(1, static () => { });
        Assert.True(hasReturned);
        if (!runsOn) Assert.Equal((position, new Vector2(position.X, position.Y) / 100), (Hero.Coordinate, PositionOf(Hero)));
        corrections = 0;
        HoldBackKey(true);
        WaitFor(1, static () => { });
        HoldBackKey(false);
        WaitFor(1, static () => { });
        GameInstance.Game.SocketCommand -= OnPacket;
        Assert.Equal(0, corrections);
    }

    /// <summary>With high latency, the hero runs back and forth when a boss stops him. Players must see him on arrival at the position that
    /// his own client shows, and on the next map he must be able to move.</summary>
    [Theory]
    [InlineData(109)] // the Spider Queen's web
    [InlineData(111)] // Old Tusker knocks him back
    public void Stopped_hero_has_one_position_for_all_players_and_can_move_on_the_next_map(int bossID)
    {
        using var friend = new TestPlayer(_bot.Realm.Address);
        friend.LogIn("friend", "secret");
        var id = friend.EnterWithNewRole("Bert").RoleID;
        _bot.Latency = 0.3;
        StoryBot.SendGmCommand($"-summon {bossID} 1");
        _bot.PlayUntil(() => FindMonster(bossID) != null, "the boss");
        Scene.SelectSprite(FindMonster(bossID)!);
        Scene.ExternalSkillAttack(BasicAttack, false);
        for (var end = _bot.Seconds + 90; !Hero.IsRooted && Hero.canMove && _bot.Seconds < end; _bot.Step())
        {
            HoldBackKey((int)(_bot.Seconds / 0.6) % 2 == 0);
            Input.FeedKey(Key.W, !Input.IsHeld(Key.S));
        }
        HoldBackKey(false);
        Input.FeedKey(Key.W, false);
        WaitFor(1);
        friend.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { index = 1, textMsg = $"-moveto {Meadow} 3050 3050" }));
        friend.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        friend.ReportMapLoaded(id);
        var receivedData = friend.Client.Wait((int)TCPGameServerCmds.CMD_OTHER_ROLE).GetObject<RoleDataMini>()!;
        // After this time the hero's client has received every message about him.
        WaitFor(_bot.Latency);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, new Point(receivedData.PosX, receivedData.PosY)), 0,
            Realms.World.ClientControlledActor.MaxDesync);

        StoryBot.SendGmCommand("-moveto 1 3250 3000");
        _bot.PlayUntil(static () => StoryBot.IsInWorld && Scene.MapCode == 1, "the town");
        var position = Hero.Coordinate;
        HoldBackKey(true);
        WaitFor(1);
        Assert.NotEqual(position, Hero.Coordinate);
    }

    private void LearnCharge()
    {
        ClassSkills.Learn(ConfigMagicsLevel.GetMagicsLevelVOBySkillId(Charge)!);
        _bot.PlayUntil(static () => Global.GetSkillDataByID(Charge) != null, "the new skill");
    }

    private static GSprite? FindMonster(int bossID) =>
        ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == bossID && sprite.VLife > 0);

    private static Vector2 PositionOf(GSprite sprite) =>
        sprite.CurrTrans!.LocalPosition is var position ? new Vector2(position.X, position.Z) : default;

    private static void HoldBackKey(bool isHeld) => Input.FeedKey(Key.S, isHeld);

    private void WaitFor(double seconds, Action? check = null)
    {
        for (var end = _bot.Seconds + seconds; _bot.Seconds < end;)
        {
            var before = PositionOf(Hero);
            _bot.Step();
            if (check == null) continue;
            Assert.InRange(Vector2.Distance(before, PositionOf(Hero)), 0, MaxFrameDistance);
            check();
        }
    }
}
