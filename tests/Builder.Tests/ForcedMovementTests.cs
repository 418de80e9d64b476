using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Skills;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Charges, rushes and blows carry somebody over the ground, and webs and claws hold him. No body leaps, and who is held goes nowhere, whatever the player does.</summary>
public sealed class ForcedMovementTests : IDisposable
{
    private const int Warrior = 0, Meadow = 2, Blow = 100, Charge = 102;

    /// <summary>How far the fastest body gets in a frame, in metres.</summary>
    private const float Stride = 1.3f;

    private readonly StoryBot _life;

    public ForcedMovementTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _life = new StoryBot(Warrior, StoryBot.Account, "friend");
        StoryBot.SendGmCommand($"-setlev {Global.Data.roleData!.RoleName} 30");
        StoryBot.SendGmCommand($"-addmoney {Global.Data.roleData.RoleName} 9000");
        StoryBot.SendGmCommand($"-moveto {Meadow} 3050 3050");
        _life.PlayUntil(static () => StoryBot.IsInWorld && Scene.MapCode == Meadow, "the meadow");
        Pass(1);
    }

    private static GScene Scene => Global.Data.GameScene!;

    private static GSprite Hero => Scene.Leader!;

    public void Dispose()
    {
        Press(false);
        _life.Dispose();
    }

    [Theory]
    [InlineData(111, false)] // Old Tusker rushes
    [InlineData(109, true)] // the Spider Queen throws a web
    [InlineData(119, true)] // Old Pincer draws him to its claw
    public void A_boss_runs_where_it_is_seen_to_run_and_holds_whom_it_has_caught(int kind, bool holds)
    {
        const int often = 2, most = 90;
        StoryBot.SendGmCommand($"-summon {kind} 1");
        _life.PlayUntil(() => Find(kind) != null, "the boss");
        var boss = Find(kind)!;
        var times = 0;
        var wasOn = false;
        Scene.SelectSprite(boss);
        Scene.ExternalSkillAttack(Blow, false);
        for (var end = _life.Seconds + most; times < often && _life.Seconds < end;)
        {
            var place = Hero.Coordinate;
            var isHeld = Hero is { IsRooted: true, canMove: true };
            var hero = BodyOf(Hero);
            var beast = BodyOf(boss);
            // The player wants to get away.
            Press(Hero.IsRooted);
            _life.Step();
            Assert.True(boss.VLife > 0 && Hero.VLife > 0, $"{times} times only: {_life}");
            Assert.InRange(Vector2.Distance(hero, BodyOf(Hero)), 0, Stride);
            Assert.InRange(Vector2.Distance(beast, BodyOf(boss)), 0, Stride);
            if (isHeld && Hero is { IsRooted: true, canMove: true }) Assert.Equal(place, Hero.Coordinate);
            var isOn = holds ? Hero.IsRooted : !boss.canMove;
            if (isOn && !wasOn) times++;
            wasOn = isOn;
        }
        Assert.Equal(often, times);
    }

    [Theory]
    [InlineData(0, 0.05)]
    [InlineData(0.5, 0.35)] // the answer comes when he has gone on
    public void Who_charges_and_goes_on_is_neither_thrown_nor_drawn_back(double delay, double pause)
    {
        LearnToCharge();
        _life.Latency = delay;
        Pass(1);
        Scene.ExternalSkillAttack(Charge, true, 0.7f, 0.7f);
        var end = new Vector2(Hero.cx, Hero.cy) / 100;
        var far = 0f;
        Pass(pause);
        Press(true);
        Pass(1.5, () =>
        {
            if (!Hero.canMove) return;
            Assert.InRange(Vector2.Distance(end, BodyOf(Hero)), far, 100);
            far = Vector2.Distance(end, BodyOf(Hero));
        });
        Assert.InRange(far, 2, 100);
    }

    /// <summary>In a herd others may stand nearer to where his charge ends.</summary>
    [Fact]
    public void Whom_the_player_has_chosen_his_charge_strikes()
    {
        const int often = 5;
        LearnToCharge();
        StoryBot.SendGmCommand($"-moveto {Meadow} 5150 1450");
        Pass(2);
        var struck = new List<int>();
        void Hear(object? sender, SVSocketConnectEventArgs news)
        {
            if (news.CmdID == (int)TCPGameServerCmds.CMD_SPR_HITED && news.GetObject<SpriteHitedData>() is { magicCode: Charge } hit) struck.Add(hit.enemy);
        }
        GameInstance.Game.SocketCommand += Hear;
        var chosen = new List<int>();
        for (var end = _life.Seconds + 120; chosen.Count < often && _life.Seconds < end;)
        {
            var herd = ObjectsManager.SpriteList.Values.Where(static sprite => sprite is { MonsterType: MonsterTypes.Normal, VLife: > 0 }).OrderBy(FarFrom).ToList();
            if (herd.Find(static sprite => FarFrom(sprite) is > 300 and < 590) is { } foe)
            {
                Scene.SelectSprite(foe);
                Scene.ExternalSkillAttack(Charge, true);
                chosen.Add(foe.RoleID);
                Pass(1);
                Scene.AttackController.Cancel();
                Pass(8);
            }
            else
            {
                Scene.LinearMove(Hero, herd[^1].Coordinate, GActions.Run);
                Pass(1);
            }
        }
        GameInstance.Game.SocketCommand -= Hear;
        Assert.Equal(often, chosen.Count);
        Assert.Equal(chosen, struck);

        static double FarFrom(GSprite sprite) => Global.GetTwoPointDistance(sprite.Coordinate, Hero.Coordinate);
    }

    /// <summary>The realm knows nothing of his skill. He is back where he began, and it agrees with him wherever he goes from there.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(0.3, false)]
    [InlineData(0.3, true)]
    public void A_charge_that_is_not_granted_leads_back(double delay, bool goesOn)
    {
        _life.Latency = delay;
        Pass(1);
        var place = Hero.Coordinate;
        var isBack = false;
        var told = 0;
        void Hear(object? sender, SVSocketConnectEventArgs news) => told += news.CmdID == (int)TCPGameServerCmds.CMD_SPR_CHANGEPOS ? 1 : 0;
        GameInstance.Game.SocketCommand += Hear;
        Scene.ExternalSkillAttack(Charge, true, 0.7f, 0.7f);
        Assert.InRange(Global.GetTwoPointDistance(place, Hero.Coordinate), 400, 700);
        Press(goesOn);
        // A monster that strolls about where he charged would have him run back there and go on with it.
        Pass(2, () =>
        {
            isBack |= Hero.Coordinate == place;
            if (isBack) Scene.AttackController.Cancel();
        });
        Press(false);
        Pass(1, static () => { });
        Assert.True(isBack);
        if (!goesOn) Assert.Equal((place, new Vector2(place.X, place.Y) / 100), (Hero.Coordinate, BodyOf(Hero)));
        told = 0;
        Press(true);
        Pass(1, static () => { });
        Press(false);
        Pass(1, static () => { });
        GameInstance.Game.SocketCommand -= Hear;
        Assert.Equal(0, told);
    }

    /// <summary>He runs to and fro, and his line is slow. Whoever comes then sees him where he sees himself, and in the next land nothing holds him.</summary>
    [Theory]
    [InlineData(109)] // the Spider Queen's web
    [InlineData(111)] // Old Tusker throws him back
    public void Who_is_stopped_on_his_way_is_so_for_all_and_free_elsewhere(int kind)
    {
        using var friend = new TestPlayer(_life.Realm.Address);
        friend.LogIn("friend", "secret");
        var id = friend.EnterWithNewRole("Bert").RoleID;
        _life.Latency = 0.3;
        StoryBot.SendGmCommand($"-summon {kind} 1");
        _life.PlayUntil(() => Find(kind) != null, "the boss");
        Scene.SelectSprite(Find(kind)!);
        Scene.ExternalSkillAttack(Blow, false);
        for (var end = _life.Seconds + 90; !Hero.IsRooted && Hero.canMove && _life.Seconds < end; _life.Step())
        {
            Press((int)(_life.Seconds / 0.6) % 2 == 0);
            Input.FeedKey(Key.W, !Input.IsHeld(Key.S));
        }
        Press(false);
        Input.FeedKey(Key.W, false);
        Pass(1);
        friend.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 1, textMsg = $"-moveto {Meadow} 3050 3050" }));
        friend.Client.Wait((int)TCPGameServerCmds.CMD_SPR_MAPCHANGE);
        friend.ReportMapLoaded(id);
        var seen = friend.Client.Wait((int)TCPGameServerCmds.CMD_OTHER_ROLE).GetObject<RoleDataMini>()!;
        // By then he has heard all that had happened to him.
        Pass(_life.Latency);
        Assert.InRange(Global.GetTwoPointDistance(Hero.Coordinate, new Point(seen.PosX, seen.PosY)), 0, Realms.World.ClientControlledActor.MaxDesync);

        StoryBot.SendGmCommand("-moveto 1 3250 3000");
        _life.PlayUntil(static () => StoryBot.IsInWorld && Scene.MapCode == 1, "the town");
        var place = Hero.Coordinate;
        Press(true);
        Pass(1);
        Assert.NotEqual(place, Hero.Coordinate);
    }

    private void LearnToCharge()
    {
        ClassSkills.Learn(ConfigMagicsLevel.GetMagicsLevelVOBySkillId(Charge)!);
        _life.PlayUntil(static () => Global.GetSkillDataByID(Charge) != null, "the lesson");
    }

    private static GSprite? Find(int kind) => ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == kind && sprite.VLife > 0);

    private static Vector2 BodyOf(GSprite sprite) => sprite.CurrTrans!.LocalPosition is var place ? new Vector2(place.X, place.Z) : default;

    private static void Press(bool isHeld) => Input.FeedKey(Key.S, isHeld);

    private void Pass(double seconds, Action? look = null)
    {
        for (var end = _life.Seconds + seconds; _life.Seconds < end;)
        {
            var before = BodyOf(Hero);
            _life.Step();
            if (look == null) continue;
            Assert.InRange(Vector2.Distance(before, BodyOf(Hero)), 0, Stride);
            look();
        }
    }
}
