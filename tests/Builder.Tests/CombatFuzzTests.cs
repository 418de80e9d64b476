using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Random keys and clicks in combat. The hero must attack the enemy that is selected, and must not stand idle beside an enemy that
/// he was told to attack. The environment variable WALK sets the number of inputs.</summary>
public sealed class CombatFuzzTests
{
    private const int Warrior = 0, Town = 1, Meadow = 2, Wolf = 104, LargeSlime = 105, Potion = 1005, MinEnemies = 5;

    /// <summary>In cm.</summary>
    private const int NearbyRange = 400;

    /// <summary>Maximum time between two attacks in seconds, including the way to an enemy that runs around.</summary>
    private const double IdleTimeout = 2.5;

    private static readonly Key[] MovementKeys = [Key.W, Key.S, Key.A, Key.D], SkillKeys = [Key.Digit1, Key.Digit2, Key.Digit3, Key.Digit4];

    private static readonly int InputCount = int.TryParse(Environment.GetEnvironmentVariable("WALK"), out var inputCount) ? inputCount : 40;

    private readonly List<string> _inputs = [];
    private GSprite? _target;
    private int _nextMovementKey;
    private double _lastActivity, _targetDeathTime = double.NegativeInfinity;

    public CombatFuzzTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Hero_attacks_the_selected_enemy_until_it_dies(int occupation)
    {
        using var bot = new StoryBot(occupation, StoryBot.Account);
        var scene = Global.Data.GameScene!;
        var role = Global.Data.roleData!;
        var random = new Random(InputCount + occupation);
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-addmoney {role.RoleName} 5000");
        StoryBot.SendGmCommand($"-additem {role.RoleName} {Potion} 90");
        bot.Play(60, () => role.SkillDataListNew!.Count >= 4);
        for (var i = 0; i < InputCount; i++)
        {
            // A chase may lead through a gate.
            if (scene.MapCode != Meadow)
            {
                bot.TeleportTo(Meadow);
                _target = null;
            }
            if (FindEnemies().Count() < MinEnemies) StoryBot.SendGmCommand($"-summon {(i % 2 == 0 ? Wolf : LargeSlime)} 3");
            if (role.LifeV < role.MaxLifeV / 2) Press(bot, Key.Q, 0);
            DoRandomInput(bot, scene, random);
            for (var end = bot.Seconds + random.NextDouble() * 3; bot.Seconds < end;) StepAndCheck(bot, scene);
        }
        Assert.Empty(bot.Problems);
    }

    /// <summary>Regression: the best positions for casting were blocked by rocks, and the hero ran back and forth between two of
    /// them.</summary>
    [Theory]
    [InlineData(29, 17, 41, 17)]
    [InlineData(28, 15, 40, 15)]
    public void Mage_finds_a_casting_position_between_rocks(int enemyX, int enemyY, int x, int y)
    {
        const int mage = 1;
        using var bot = new StoryBot(mage, StoryBot.Account);
        bot.TeleportTo(Meadow);
        StoryBot.SendGmCommand($"-moveto {Meadow} {x * 100 + 50} {y * 100 + 50}");
        var scene = Global.Data.GameScene!;
        bot.PlayUntil(() => Global.InCircle(scene.Leader!.Coordinate, new Point(x * 100 + 50, y * 100 + 50), 50), "the start position");
        scene.SelectedSprite = CreateEnemy(new Point(enemyX * 100 + 50, enemyY * 100 + 50));
        scene.AttackSelected();
        Assert.NotNull(scene.AttackController.ApproachCast);
        for (var end = bot.Seconds + 8; scene.AttackController.ApproachCast != null; bot.Step())
            Assert.True(bot.Seconds < end, bot.ToString());
    }

    /// <summary>Regression: the hero mounted two seconds after setting out, and dismounted again for his first attack or for a plant at the
    /// end of the route.</summary>
    [Fact]
    public void Hero_does_not_mount_for_a_short_route_or_an_attack()
    {
        const int horse = 6002;
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-additem {role.RoleName} {horse} 1");
        bot.TeleportTo(Meadow);
        Assert.True(GoodsInfo.TryUse(horse));
        bot.PlayUntil(() => role.HorseDbID > 0, "the mount");
        Riding.ToggleMount();
        bot.PlayUntil(() => role.HorseDbID <= 0, "the hero to dismount");
        var scene = Global.Data.GameScene!;
        var here = new Point(4350, 3050);
        var near = new Point(2850, 3050);
        MoveToStart();
        scene.AutoFindRoad(Meadow, near, ArrivalAction.None);
        StayOnFoot();
        Assert.True(Global.InCircle(scene.Leader!.Coordinate, near, 200));
        MoveToStart();
        scene.SelectedSprite = CreateEnemy(new Point(1850, 3050));
        scene.AttackSelected();
        StayOnFoot();
        Assert.NotNull(scene.AttackController.ApproachCast);
        scene.AutoFindRoad(Town, new Point(2550, 3250), ArrivalAction.None);
        bot.PlayUntil(() => role.HorseDbID > 0, "the hero to mount for a long route");
        scene.StopAutomaticActions();
        Riding.ToggleMount();
        bot.PlayUntil(() => role.HorseDbID <= 0, "the hero to dismount again");
        MoveToStart();
        // Regression: the hero stayed on foot if the player clicked the next point before he had arrived, even on a long way.
        for (var end = bot.Seconds + UIGlobal.RideTime + 1; role.HorseDbID <= 0;)
        {
            Assert.True(bot.Seconds < end);
            Click(bot, ToPixel(scene.Leader!.CurrTrans!.Position - Vector3.UnitX * 8.5f), 0);
            for (var next = bot.Seconds + 0.6; bot.Seconds < next;) bot.Step();
        }

        void MoveToStart()
        {
            StoryBot.SendGmCommand($"-moveto {Meadow} {here.X} {here.Y}");
            bot.PlayUntil(() => Global.InCircle(scene.Leader!.Coordinate, here, 50), "the start position");
        }

        void StayOnFoot()
        {
            for (var end = bot.Seconds + UIGlobal.RideTime + 1; bot.Seconds < end; bot.Step()) Assert.True(role.HorseDbID <= 0);
        }
    }

    /// <summary>The player runs up to an enemy and presses the attack key just before he stops. Regression: the hero stood still or
    /// attacked only once. If the player runs on, it is a single attack in passing.</summary>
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
    public void Attack_begun_while_running_continues_when_the_hero_stops(Key attackKey, int metres, double overlap, bool fights,
        bool isByMouse = false, int frozenSeconds = 0)
    {
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-addmoney {role.RoleName} 5000");
        bot.Play(60, () => role.SkillDataListNew!.Count >= 4);
        bot.TeleportTo(Meadow);
        var scene = Global.Data.GameScene!;
        var here = new Point(4350, 3050);
        StoryBot.SendGmCommand($"-moveto {Meadow} {here.X} {here.Y}");
        bot.PlayUntil(() => Global.InCircle(scene.Leader!.Coordinate, here, 50), "the start position");
        WaitFor(1);
        var enemy = CreateEnemy(new Point(here.X + metres * 100, here.Y));
        Input.FeedPointer(ToPixel(scene.Leader!.CurrTrans!.Position + new Vector3(2, 0, 2)));
        bot.Step();
        HoldMovement(true);
        WaitFor(0.5);
        Assert.Equal((GActions.Run, isByMouse), (scene.Leader.Action, scene.LeftButtonDown));
        scene.SelectedSprite = enemy; // a click on the ground has deselected it
        if (frozenSeconds > 0)
            scene.ServerRoleStatusChanged(role.RoleID, (int)RoleStatusIDs.Frozen, Global.GetCorrectLocalTime(), frozenSeconds, 0);
        Input.FeedKey(attackKey, true);
        if (overlap > 0) WaitFor(overlap / 2);
        Input.FeedKey(attackKey, false);
        if (overlap > 0) WaitFor(overlap / 2);
        HoldMovement(false);
        WaitFor(3);
        Assert.Equal(fights, scene.AttackController.IsActive || Global.IsAutoFighting());

        void HoldMovement(bool isHeld)
        {
            if (isByMouse) Input.FeedButton(0, isHeld);
            else Input.FeedKey(Key.W, isHeld);
        }

        void WaitFor(double seconds)
        {
            for (var end = bot.Seconds + seconds; bot.Seconds < end;) bot.Step();
        }
    }

    /// <summary>Regression: a skill key pressed during an attack was ignored if the hero was running. If he stood, the skill was queued
    /// until the end of the attack.</summary>
    [Fact]
    public void Skill_pressed_while_running_is_queued_behind_the_current_attack()
    {
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        var role = Global.Data.roleData!;
        StoryBot.SendGmCommand($"-setlev {role.RoleName} 12");
        StoryBot.SendGmCommand($"-addmoney {role.RoleName} 5000");
        bot.Play(60, () => role.SkillDataListNew!.Count >= 5);
        bot.TeleportTo(Meadow);
        var scene = Global.Data.GameScene!;
        var here = new Point(4350, 3050);
        StoryBot.SendGmCommand($"-moveto {Meadow} {here.X} {here.Y}");
        bot.PlayUntil(() => Global.InCircle(scene.Leader!.Coordinate, here, 50), "the start position");
        scene.SelectedSprite = CreateEnemy(new Point(here.X + 100, here.Y));
        Press(bot, Key.Space, 0);
        bot.PlayUntil(() => scene.Leader!.Action == GActions.Magic, "the attack");
        Input.FeedKey(Key.W, true);
        WaitFor(0.2);
        Assert.True(CooldownManager.IsInPublicCD());
        Press(bot, Key.Digit4, 0);
        for (var end = bot.Seconds + 1.5; role.MagicV == role.MaxMagicV; bot.Step()) Assert.True(bot.Seconds < end, bot.ToString());
        Input.FeedKey(Key.W, false);
        // Regression: the skill was cast a second time as soon as its cooldown was over.
        WaitFor(0.2);
        Assert.Null(scene.AttackController.QueuedCast);
        // An order to go elsewhere cancels the attack.
        Input.FeedKey(Key.W, true);
        WaitFor(0.3);
        Press(bot, Key.Space, 0);
        Assert.True(scene.AutoFindRoad(Meadow, new Point(2850, 3050), ArrivalAction.None));
        WaitFor(0.2);
        Assert.Equal((null, AutoAttack.None), (scene.AttackController.QueuedCast, scene.AttackController.AutoAttack));
        Input.FeedKey(Key.W, false);

        void WaitFor(double seconds)
        {
            for (var end = bot.Seconds + seconds; bot.Seconds < end;) bot.Step();
        }
    }

    /// <summary>Regression: the fight that the evasion had interrupted started a second time, and stopped the hero on his way
    /// back.</summary>
    [Fact]
    public void Auto_fight_key_during_an_evasion_does_not_interrupt_the_way_back()
    {
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        var (scene, _) = BeginEvasion(bot, 3);
        for (var end = bot.Seconds + 1; bot.Seconds < end;) bot.Step();
        Press(bot, Key.Z, 0);
        for (var end = bot.Seconds + 0.5; bot.Seconds < end;) bot.Step();
        Input.FeedKey(Key.W, false);
        bot.PlayUntil(() => scene.AttackController.ApproachCast != null, "the way back");
        bot.PlayUntil(() => scene.Leader!.Action == GActions.Run, "the first step");
        for (; scene.Leader!.Action != GActions.Magic; bot.Step()) Assert.Equal(GActions.Run, scene.Leader.Action);
    }

    [Fact]
    public void Auto_fight_takes_the_next_enemy_if_the_target_dies_during_an_evasion()
    {
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        var (scene, enemy) = BeginEvasion(bot, 2);
        for (var end = bot.Seconds + 0.5; bot.Seconds < end;) bot.Step();
        scene.ServerInjured(new SpriteInjuredData
        {
            attackerRoleID = enemy.RoleID,
            injuredRoleID = enemy.RoleID,
            injure = 9,
            injuredRoleLife = 0
        });
        for (var end = bot.Seconds + 0.5; bot.Seconds < end;) bot.Step();
        Input.FeedKey(Key.W, false);
        bot.PlayUntil(() => scene.AutoFight.PendingTargetKind != null, "auto-fight");
    }

    /// <summary>A click on the ground ends auto-fight, also if an evasion has only paused it. Regression: the next attack started it
    /// again.</summary>
    [Fact]
    public void Walking_by_mouse_after_an_evasion_ends_auto_fight()
    {
        using var bot = new StoryBot(Warrior, StoryBot.Account);
        var (scene, enemy) = BeginEvasion(bot, 2);
        WaitFor(0.5);
        Input.FeedKey(Key.W, false);
        Input.FeedPointer(ToPixel(scene.Leader!.CurrTrans!.Position + new Vector3(-3, 0, 3)));
        bot.Step();
        Input.FeedButton(0, true);
        WaitFor(0.4);
        Assert.True(scene.LeftButtonDown);
        scene.SelectedSprite = enemy;
        Press(bot, Key.Space, 0);
        WaitFor(0.1);
        Input.FeedButton(0, false);
        WaitFor(2);
        Assert.Equal((true, null), (scene.AttackController.IsActive, scene.AutoFight.PendingTargetKind));

        void WaitFor(double seconds)
        {
            for (var end = bot.Seconds + seconds; bot.Seconds < end;) bot.Step();
        }
    }

    /// <summary>Starts auto-fight and holds a movement key, so that the hero begins to evade.</summary>
    private (GScene Scene, GSprite Enemy) BeginEvasion(StoryBot bot, int metres)
    {
        bot.TeleportTo(Meadow);
        var scene = Global.Data.GameScene!;
        var here = new Point(4350, 3050);
        StoryBot.SendGmCommand($"-moveto {Meadow} {here.X} {here.Y}");
        bot.PlayUntil(() => Global.InCircle(scene.Leader!.Coordinate, here, 50), "the start position");
        var enemy = CreateEnemy(new Point(here.X + metres * 100, here.Y));
        scene.SelectedSprite = enemy;
        Press(bot, Key.Z, 0);
        bot.PlayUntil(() => scene.Leader!.Action == GActions.Magic, "the first attack");
        Input.FeedKey(Key.W, true);
        return (scene, enemy);
    }

    /// <summary>Creates a wolf that the server does not know, so it does not move.</summary>
    private static GSprite CreateEnemy(Point position)
    {
        const int id = 990000001;
        Global.Data.SystemMonsters[id] = new MonsterData { RoleID = id, ExtensionID = Wolf, LifeV = 9 };
        var enemy = new GSprite
        {
            Name = "Role_" + id,
            RoleID = id,
            SpriteType = GSpriteTypes.Monster,
            MonsterType = MonsterTypes.Normal,
            ExtensionID = Wolf,
            VLife = 9,
            VLifeMax = 9,
            Coordinate = position
        };
        ObjectsManager.Add(enemy);
        return enemy;
    }

    private void DoRandomInput(StoryBot bot, GScene scene, Random random)
    {
        var enemies = FindEnemies().Where(static enemy => ScreenPositionOf(enemy) is var at && at.X is > 0 and < 1280
            && at.Y is > 0 and < 720 && !MainGame.IsHasUITouch(at.X, at.Y, 0)).ToList();
        switch (random.Next(12))
        {
            case < 3:
                Press(bot, Key.Tab, 0);
                // Tab just after the death of the last target also continues the fight.
                if (_target != null || bot.Seconds < _targetDeathTime + 1) _target = scene.Targets.Selected;
                break;
            case < 5:
                Press(bot, Key.Space, 0);
                _target = scene.Targets.Selected;
                break;
            case 5:
                Press(bot, Key.Space, 3 + random.NextDouble() * 5);
                _target = scene.Targets.Selected;
                break;
            case < 8:
                Press(bot, SkillKeys[random.Next(4)], 0);
                // The skill may be on cooldown, or need no target.
                if (scene.AttackController.AutoAttack != AutoAttack.None) _target = scene.Targets.Selected;
                break;
            case < 10 when enemies.Count > 0:
                Click(bot, enemies[random.Next(enemies.Count)], 1);
                _target = scene.SelectedSprite;
                break;
            case 10 when enemies.Count > 0:
                _target = null;
                _targetDeathTime = double.NegativeInfinity;
                Click(bot, enemies[random.Next(enemies.Count)], 0);
                break;
            default:
                _target = null;
                _targetDeathTime = double.NegativeInfinity;
                Press(bot, MovementKeys[_nextMovementKey++ % 4], 0.5);
                break;
        }
        _lastActivity = bot.Seconds;
    }

    private void StepAndCheck(StoryBot bot, GScene scene)
    {
        bot.Step();
        if (scene.Leader is not { VLife: > 0 } leader)
            return;
        var selected = scene.Targets.Selected;
        if (_target is { VLife: <= 0 }) (_target, _targetDeathTime) = (null, bot.Seconds);
        if (_target != null && scene.AttackController.IsUnreachable(_target)) _target = null;
        if (leader.Action != GActions.Stand || StoryBoard.ContainStoryBoard(leader.RoleID)) _lastActivity = bot.Seconds;
        if (_target == null)
            return;
        if (selected != _target) Fail($"the hero was told to attack {Describe(_target)}, but {Describe(selected)} is selected");
        // The key may have come during an attack on another monster. That attack still lands, and the new target follows.
        if (scene.AttackingSprite is { } attacked && attacked != selected && scene.AttackController.QueuedCast?.Target != selected)
            Fail($"{Describe(selected)} is selected, but the hero attacks {Describe(attacked)}");
        if (bot.Seconds - _lastActivity > IdleTimeout) Fail($"the hero stands idle near {Describe(_target)}");

        void Fail(string message) => Assert.Fail($"{message}, after {string.Join(' ', _inputs.TakeLast(12))}: {bot}");
    }

    private void Press(StoryBot bot, Key key, double heldSeconds)
    {
        _inputs.Add(heldSeconds > 0 ? $"{key} {heldSeconds:0.0}" : $"{key}");
        Input.FeedKey(key, true);
        bot.Step();
        _lastActivity = bot.Seconds;
        for (var end = bot.Seconds + heldSeconds; bot.Seconds < end;)
        {
            bot.Step();
            if (Global.Data.GameScene!.Leader is not { Action: GActions.Stand } leader
                || !FindEnemies().Any(enemy => Global.GetTwoPointDistance(enemy.Coordinate, leader.Coordinate) < NearbyRange))
                _lastActivity = bot.Seconds;
            if (bot.Seconds - _lastActivity > IdleTimeout)
                Assert.Fail($"the hero stands idle while {key} is held, after {string.Join(' ', _inputs.TakeLast(12))}: {bot}");
        }
        Input.FeedKey(key, false);
        bot.Step();
    }

    private void Click(StoryBot bot, GSprite enemy, int button)
    {
        _inputs.Add($"click{button} {Describe(enemy)}");
        Click(bot, ScreenPositionOf(enemy), button);
    }

    private static void Click(StoryBot bot, Vector2 pixel, int button)
    {
        Input.FeedPointer(pixel);
        bot.Step();
        Input.FeedButton(button, true);
        bot.Step();
        Input.FeedButton(button, false);
        bot.Step();
    }

    private static Vector2 ScreenPositionOf(GSprite enemy) => ToPixel(enemy.CurrTrans!.Position + Vector3.UnitY / 2);

    private static Vector2 ToPixel(Vector3 position) => Global.MainCamera!.WorldToScreen(position) is var at ? new(at.X, at.Y) : default;

    private static string Describe(GSprite? enemy) => enemy == null ? "no enemy" : $"{enemy.VSName} {enemy.RoleID % 1000} ({enemy.VLife})";

    private static IEnumerable<GSprite> FindEnemies() =>
        ObjectsManager.SpriteList.Values
            .Where(static sprite => sprite is { SpriteType: GSpriteTypes.Monster, VLife: > 0, CurrTrans: not null }
        && sprite.MonsterType != MonsterTypes.CaiJi);
}
