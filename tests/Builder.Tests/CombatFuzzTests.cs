using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Somebody presses keys and clicks in fights as chance will have it. Whom the frame shows is whom the hero strikes, and he stands
/// idle beside no living foe whom he was to strike. WALK=1000 presses that many.</summary>
public sealed class CombatFuzzTests
{
    private const int Warrior = 0, Town = 1, Meadow = 2, Wolf = 104, GreatSlime = 105, Potion = 1005, Foes = 5, Near = 400;

    /// <summary>Seconds in which the next blow comes, with the way to a foe who runs around.</summary>
    private const double Patience = 2.5;

    private static readonly Key[] Steps = [Key.W, Key.S, Key.A, Key.D], Skills = [Key.Digit1, Key.Digit2, Key.Digit3, Key.Digit4];

    private static readonly int Presses = int.TryParse(Environment.GetEnvironmentVariable("WALK"), out var presses) ? presses : 40;

    private readonly List<string> _done = [];
    private GSprite? _meant;
    private int _steps;
    private double _lastBlow, _fell = double.NegativeInfinity;

    public CombatFuzzTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Whom_the_frame_shows_is_struck_until_he_falls(int occupation)
    {
        using var life = new StoryBot(occupation, StoryBot.Account);
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        var chance = new Random(Presses + occupation);
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-addmoney {role.RoleName} 5000");
        StoryBot.SendGmCommand($"-additem {role.RoleName} {Potion} 90");
        life.Play(60, () => role.SkillDataListNew!.Count >= 4);
        for (var i = 0; i < Presses; i++)
        {
            // A chase may lead through a gate.
            if (scene.MapCode != Meadow)
            {
                life.TeleportTo(Meadow);
                _meant = null;
            }
            if (Alive().Count() < Foes) StoryBot.SendGmCommand($"-summon {(i % 2 == 0 ? Wolf : GreatSlime)} 3");
            if (role.LifeV < role.MaxLifeV / 2) Press(life, Key.Q, 0);
            Act(life, scene, chance);
            for (var end = life.Seconds + chance.NextDouble() * 3; life.Seconds < end;) Look(life, scene);
        }
        Assert.Empty(life.Problems);
    }

    /// <summary>Where he should stand to cast are stones, and from beside each of them the other one is in his way: he ran to and fro between them.</summary>
    [Theory]
    [InlineData(29, 17, 41, 17)]
    [InlineData(28, 15, 40, 15)]
    public void Stones_keep_nobody_from_a_foe_whom_he_strikes_from_afar(int foeX, int foeY, int x, int y)
    {
        const int mage = 1;
        using var life = new StoryBot(mage, StoryBot.Account);
        life.TeleportTo(Meadow);
        StoryBot.SendGmCommand($"-moveto {Meadow} {x * 100 + 50} {y * 100 + 50}");
        var scene = Global.Data.GameScene!;
        life.PlayUntil(() => Global.InCircle(scene.Leader!.Coordinate, new Point(x * 100 + 50, y * 100 + 50), 50), "his place");
        scene.SelectedSprite = Stand(new Point(foeX * 100 + 50, foeY * 100 + 50));
        scene.AttackSelected();
        Assert.NotNull(scene.AttackController.ApproachCast);
        for (var end = life.Seconds + 8; scene.AttackController.ApproachCast != null; life.Step()) Assert.True(life.Seconds < end, life.ToString());
    }

    /// <summary>Two seconds after he had set out he mounted, and got off again with his first blow, or to pick what grows where his way ended.</summary>
    [Fact]
    public void Who_is_nearly_there_or_goes_to_strike_a_foe_stays_on_foot()
    {
        const int horse = 6002;
        using var life = new StoryBot(Warrior, StoryBot.Account);
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-additem {role.RoleName} {horse} 1");
        life.TeleportTo(Meadow);
        Assert.True(GoodsInfo.TryUse(horse));
        life.PlayUntil(() => role.HorseDbID > 0, "his horse");
        Riding.ToggleMount();
        life.PlayUntil(() => role.HorseDbID <= 0, "he gets off");
        var scene = Global.Data.GameScene!;
        var here = new Point(4350, 3050);
        var near = new Point(2850, 3050);
        Place();
        scene.AutoFindRoad(Meadow, near, ArrivalAction.None);
        WalkOn();
        Assert.True(Global.InCircle(scene.Leader!.Coordinate, near, 200));
        Place();
        scene.SelectedSprite = Stand(new Point(1850, 3050));
        scene.AttackSelected();
        WalkOn();
        Assert.NotNull(scene.AttackController.ApproachCast);
        scene.AutoFindRoad(Town, new Point(2550, 3250), ArrivalAction.None);
        life.PlayUntil(() => role.HorseDbID > 0, "he rides elsewhere");
        scene.StopAutomaticActions();
        Riding.ToggleMount();
        life.PlayUntil(() => role.HorseDbID <= 0, "he gets off again");
        Place();
        // Who clicks his way ahead before he is there may go far, and was left on foot.
        for (var end = life.Seconds + UIGlobal.RideTime + 1; role.HorseDbID <= 0;)
        {
            Assert.True(life.Seconds < end);
            Click(life, PixelOf(scene.Leader!.CurrTrans!.Position - Vector3.UnitX * 8.5f), 0);
            for (var next = life.Seconds + 0.6; life.Seconds < next;) life.Step();
        }

        void Place()
        {
            StoryBot.SendGmCommand($"-moveto {Meadow} {here.X} {here.Y}");
            life.PlayUntil(() => Global.InCircle(scene.Leader!.Coordinate, here, 50), "his place");
        }

        void WalkOn()
        {
            for (var end = life.Seconds + UIGlobal.RideTime + 1; life.Seconds < end; life.Step()) Assert.True(role.HorseDbID <= 0);
        }
    }

    /// <summary>One hand leads him up to a foe, and the other one strikes before the first lets go: he stood there, or struck once. Who runs on has only
    /// struck by the way.</summary>
    [Theory]
    [InlineData(Key.Space, 1, 0, true)]
    [InlineData(Key.Space, 1, 0.2, true)]
    [InlineData(Key.Space, 6, 0.2, true)]
    [InlineData(Key.Space, 6, 1, false)]
    [InlineData(Key.Digit1, 6, 0.2, true)]
    [InlineData(Key.Z, 6, 0, true)]
    [InlineData(Key.Z, 6, 0.2, true)]
    [InlineData(Key.Z, 6, 0.8, true)]
    [InlineData(Key.Z, 6, 2, false)]
    [InlineData(Key.Space, 6, 0.2, true, true)]
    [InlineData(Key.Space, 6, 1, false, true)]
    [InlineData(Key.Z, 6, 0.8, true, true)]
    [InlineData(Key.Z, 6, 1.6, true, true, 1)]
    public void A_blow_on_the_run_goes_on_when_the_player_lets_him_stand(Key blow, int metres, double overlap, bool isStruck, bool byPointer = false, int frost = 0)
    {
        using var life = new StoryBot(Warrior, StoryBot.Account);
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-addmoney {role.RoleName} 5000");
        life.Play(60, () => role.SkillDataListNew!.Count >= 4);
        life.TeleportTo(Meadow);
        var scene = Global.Data.GameScene!;
        var here = new Point(4350, 3050);
        StoryBot.SendGmCommand($"-moveto {Meadow} {here.X} {here.Y}");
        life.PlayUntil(() => Global.InCircle(scene.Leader!.Coordinate, here, 50), "his place");
        Pass(1);
        var foe = Stand(new Point(here.X + metres * 100, here.Y));
        Input.FeedPointer(PixelOf(scene.Leader!.CurrTrans!.Position + new Vector3(2, 0, 2)));
        life.Step();
        Lead(true);
        Pass(0.5);
        Assert.Equal((GActions.Run, byPointer), (scene.Leader.Action, scene.LeftButtonDown));
        scene.SelectedSprite = foe; // a click on the ground chooses nobody
        if (frost > 0) scene.ServerRoleStatusChanged(role.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), frost, 0);
        Input.FeedKey(blow, true);
        if (overlap > 0) Pass(overlap / 2);
        Input.FeedKey(blow, false);
        if (overlap > 0) Pass(overlap / 2);
        Lead(false);
        Pass(3);
        Assert.Equal(isStruck, scene.AttackController.IsActive || Global.IsAutoFighting());

        void Lead(bool isHeld)
        {
            if (byPointer) Input.FeedButton(0, isHeld);
            else Input.FeedKey(Key.W, isHeld);
        }

        void Pass(double seconds)
        {
            for (var end = life.Seconds + seconds; life.Seconds < end;) life.Step();
        }
    }

    /// <summary>Where he stands it waits until the last blow is over; for who ran on it was lost.</summary>
    [Fact]
    public void A_skill_that_is_asked_for_on_the_run_right_after_a_blow_comes_at_its_moment()
    {
        using var life = new StoryBot(Warrior, StoryBot.Account);
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-addmoney {role.RoleName} 5000");
        life.Play(60, () => role.SkillDataListNew!.Count >= 5);
        life.TeleportTo(Meadow);
        var scene = Global.Data.GameScene!;
        var here = new Point(4350, 3050);
        StoryBot.SendGmCommand($"-moveto {Meadow} {here.X} {here.Y}");
        life.PlayUntil(() => Global.InCircle(scene.Leader!.Coordinate, here, 50), "his place");
        scene.SelectedSprite = Stand(new Point(here.X + 100, here.Y));
        Press(life, Key.Space, 0);
        life.PlayUntil(() => scene.Leader!.Action == GActions.Magic, "his blow");
        Input.FeedKey(Key.W, true);
        Pass(0.2);
        Assert.True(CooldownManager.IsInPublicCD());
        Press(life, Key.Digit4, 0);
        for (var end = life.Seconds + 1.5; role.MagicV == role.MaxMagicV; life.Step()) Assert.True(life.Seconds < end, life.ToString());
        Input.FeedKey(Key.W, false);
        // It came a second time by itself, as soon as it had rested.
        Pass(0.2);
        Assert.Null(scene.AttackController.QueuedCast);
        // Whoever is sent elsewhere right after a blow on the run goes there.
        Input.FeedKey(Key.W, true);
        Pass(0.3);
        Press(life, Key.Space, 0);
        Assert.True(scene.AutoFindRoad(Meadow, new Point(2850, 3050), ArrivalAction.None));
        Pass(0.2);
        Assert.Equal((null, AutoAttack.None), (scene.AttackController.QueuedCast, scene.AttackController.AutoAttack));
        Input.FeedKey(Key.W, false);

        void Pass(double seconds)
        {
            for (var end = life.Seconds + seconds; life.Seconds < end;) life.Step();
        }
    }

    /// <summary>The fight that he had stepped out of began a second time, and stopped him on his way back.</summary>
    [Fact]
    public void Who_presses_Z_while_he_steps_aside_runs_back_without_a_halt()
    {
        using var life = new StoryBot(Warrior, StoryBot.Account);
        var (scene, _) = StepOutOfHisFight(life, 3);
        for (var end = life.Seconds + 1; life.Seconds < end;) life.Step();
        Press(life, Key.Z, 0);
        for (var end = life.Seconds + 0.5; life.Seconds < end;) life.Step();
        Input.FeedKey(Key.W, false);
        life.PlayUntil(() => scene.AttackController.ApproachCast != null, "his way back");
        life.PlayUntil(() => scene.Leader!.Action == GActions.Run, "his first step");
        for (; scene.Leader!.Action != GActions.Magic; life.Step()) Assert.Equal(GActions.Run, scene.Leader.Action);
    }

    [Fact]
    public void Whose_foe_falls_while_he_steps_aside_fights_on_with_the_next()
    {
        using var life = new StoryBot(Warrior, StoryBot.Account);
        var (scene, foe) = StepOutOfHisFight(life, 2);
        for (var end = life.Seconds + 0.5; life.Seconds < end;) life.Step();
        scene.ServerInjured(new SpriteInjuredData { attackerRoleID = foe.RoleID, injuredRoleID = foe.RoleID, injure = 9, injuredRoleLife = 0 });
        for (var end = life.Seconds + 0.5; life.Seconds < end;) life.Step();
        Input.FeedKey(Key.W, false);
        life.PlayUntil(() => scene.AutoFight.PendingTargetKind != null, "his fight");
    }

    /// <summary>A click on the ground ends the automatic fight, also one that he has just stepped out of: with his next blow that began again.</summary>
    [Fact]
    public void Who_steps_aside_and_then_follows_the_pointer_fights_no_more_by_himself()
    {
        using var life = new StoryBot(Warrior, StoryBot.Account);
        var (scene, foe) = StepOutOfHisFight(life, 2);
        Pass(0.5);
        Input.FeedKey(Key.W, false);
        Input.FeedPointer(PixelOf(scene.Leader!.CurrTrans!.Position + new Vector3(-3, 0, 3)));
        life.Step();
        Input.FeedButton(0, true);
        Pass(0.4);
        Assert.True(scene.LeftButtonDown);
        scene.SelectedSprite = foe;
        Press(life, Key.Space, 0);
        Pass(0.1);
        Input.FeedButton(0, false);
        Pass(2);
        Assert.Equal((true, null), (scene.AttackController.IsActive, scene.AutoFight.PendingTargetKind));

        void Pass(double seconds)
        {
            for (var end = life.Seconds + seconds; life.Seconds < end;) life.Step();
        }
    }

    /// <summary>A warrior fights by himself, and the player begins to lead him aside.</summary>
    private (GScene Scene, GSprite Foe) StepOutOfHisFight(StoryBot life, int metres)
    {
        life.TeleportTo(Meadow);
        var scene = Global.Data.GameScene!;
        var here = new Point(4350, 3050);
        StoryBot.SendGmCommand($"-moveto {Meadow} {here.X} {here.Y}");
        life.PlayUntil(() => Global.InCircle(scene.Leader!.Coordinate, here, 50), "his place");
        var foe = Stand(new Point(here.X + metres * 100, here.Y));
        scene.SelectedSprite = foe;
        Press(life, Key.Z, 0);
        life.PlayUntil(() => scene.Leader!.Action == GActions.Magic, "his first blow");
        Input.FeedKey(Key.W, true);
        return (scene, foe);
    }

    /// <summary>A wolf that the realm does not know, so it stands still.</summary>
    private static GSprite Stand(Point place)
    {
        const int number = 990000001;
        Global.Data.SystemMonsters[number] = new MonsterData { RoleID = number, ExtensionID = Wolf, LifeV = 9 };
        var foe =
            new GSprite
            {
                Name = "Role_" + number,
                RoleID = number,
                SpriteType = GSpriteTypes.Monster,
                MonsterType = MonsterTypes.Normal,
                ExtensionID = Wolf,
                VLife = 9,
                VLifeMax = 9,
                Coordinate = place
            };
        ObjectsManager.Add(foe);
        return foe;
    }

    private void Act(StoryBot life, GScene scene, Random chance)
    {
        var foes = Alive().Where(static foe => PlaceOf(foe) is var at && at.X is > 0 and < 1280 && at.Y is > 0 and < 720 && !MainGame.IsHasUITouch(at.X, at.Y, 0)).ToList();
        switch (chance.Next(12))
        {
            case < 3:
                Press(life, Key.Tab, 0);
                // Whoever looks for the next one while the last one falls fights on, too.
                if (_meant != null || life.Seconds < _fell + 1) _meant = scene.Targets.Selected;
                break;
            case < 5:
                Press(life, Key.Space, 0);
                _meant = scene.Targets.Selected;
                break;
            case 5:
                Press(life, Key.Space, 3 + chance.NextDouble() * 5);
                _meant = scene.Targets.Selected;
                break;
            case < 8:
                Press(life, Skills[chance.Next(4)], 0);
                // It may have to rest, or need nobody.
                if (scene.AttackController.AutoAttack != AutoAttack.None) _meant = scene.Targets.Selected;
                break;
            case < 10 when foes.Count > 0:
                Click(life, foes[chance.Next(foes.Count)], 1);
                _meant = scene.SelectedSprite;
                break;
            case 10 when foes.Count > 0:
                _meant = null;
                _fell = double.NegativeInfinity;
                Click(life, foes[chance.Next(foes.Count)], 0);
                break;
            default:
                _meant = null;
                _fell = double.NegativeInfinity;
                Press(life, Steps[_steps++ % 4], 0.5);
                break;
        }
        _lastBlow = life.Seconds;
    }

    private void Look(StoryBot life, GScene scene)
    {
        life.Step();
        if (scene.Leader is not { VLife: > 0 } leader)
            return;
        var framed = scene.Targets.Selected;
        if (_meant is { VLife: <= 0 }) (_meant, _fell) = (null, life.Seconds);
        if (_meant != null && scene.AttackController.IsUnreachable(_meant)) _meant = null;
        if (leader.Action != GActions.Stand || StoryBoard.ContainStoryBoard(leader.RoleID)) _lastBlow = life.Seconds;
        if (_meant == null)
            return;
        if (framed != _meant) Fail($"he was to strike {Name(_meant)}, the frame shows {Name(framed)}");
        // The key may have come in the middle of a blow at somebody who bit him: that one still lands, and what was asked for follows.
        if (scene.AttackingSprite is { } struck && struck != framed && scene.AttackController.QueuedCast?.Target != framed) Fail($"the frame shows {Name(framed)}, he strikes {Name(struck)}");
        if (life.Seconds - _lastBlow > Patience) Fail($"he stands idle before {Name(_meant)}");

        void Fail(string what) => Assert.Fail($"{what}, after {string.Join(' ', _done.TakeLast(12))}: {life}");
    }

    private void Press(StoryBot life, Key key, double held)
    {
        _done.Add(held > 0 ? $"{key} {held:0.0}" : $"{key}");
        Input.FeedKey(key, true);
        life.Step();
        _lastBlow = life.Seconds;
        for (var end = life.Seconds + held; life.Seconds < end;)
        {
            life.Step();
            if (Global.Data.GameScene!.Leader is not { Action: GActions.Stand } leader || !Alive().Any(foe => Global.GetTwoPointDistance(foe.Coordinate, leader.Coordinate) < Near))
                _lastBlow = life.Seconds;
            if (life.Seconds - _lastBlow > Patience) Assert.Fail($"he stands idle with {key} held, after {string.Join(' ', _done.TakeLast(12))}: {life}");
        }
        Input.FeedKey(key, false);
        life.Step();
    }

    private void Click(StoryBot life, GSprite foe, int button)
    {
        _done.Add($"click{button} {Name(foe)}");
        Click(life, PlaceOf(foe), button);
    }

    private static void Click(StoryBot life, Vector2 pixel, int button)
    {
        Input.FeedPointer(pixel);
        life.Step();
        Input.FeedButton(button, true);
        life.Step();
        Input.FeedButton(button, false);
        life.Step();
    }

    private static Vector2 PlaceOf(GSprite foe) => PixelOf(foe.CurrTrans!.Position + Vector3.UnitY / 2);

    private static Vector2 PixelOf(Vector3 place) => Global.MainCamera!.WorldToScreen(place) is var at ? new(at.X, at.Y) : default;

    private static string Name(GSprite? foe) => foe == null ? "nobody" : $"{foe.VSName} {foe.RoleID % 1000} ({foe.VLife})";

    private static IEnumerable<GSprite> Alive() =>
        ObjectsManager.SpriteList.Values.Where(static sprite => sprite is { SpriteType: GSpriteTypes.Monster, VLife: > 0, CurrTrans: not null }
        && sprite.MonsterType != MonsterTypes.CaiJi);
}
