using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Realms.World;

namespace Dawnmere.Bench;

/// <summary>How the player fights: auto-fight only, auto-fight with dodging, everything by hand, or from the edge of the boss's leash
/// area.</summary>
internal enum PlayStyle { AutoFight, Dodging, Manual, FromEdge }

/// <summary>Result of a fight.</summary>
/// <param name="Attacks">Special attacks announced by the boss.</param>
/// <param name="Dodges">Special attacks that the player has dodged.</param>
/// <param name="HitsAfterDodge">Dodged attacks that hit all the same.</param>
/// <param name="Resets">How often the boss reset to full health while the player was alive.</param>
internal sealed record Outcome(int Level, bool IsWon, double Seconds, int Attacks, int Dodges, int HitsAfterDodge, int Resets, int Potions);

/// <summary>A fight against a boss.</summary>
internal sealed class BossFight
{
    private const int MaxSeconds = 180, MaxTravelTime = 30 * 60, NearDistance = 1000;

    /// <summary>In seconds: between two skills, and until the player notices that the character has stopped fighting.</summary>
    private const double SkillInterval = 1, IdleTimeout = 2;

    /// <summary>An attack that takes at least this fraction of the target's maximum health counts as a special attack.</summary>
    private const double SpecialAttackDamage = 0.3;

    private readonly StoryBot _bot;
    private readonly PlayStyle _playStyle;
    private readonly int _monsterID;
    private readonly double _startTime;
    private GSprite _boss;
    private double _lastActive, _nextSkill, _bossHealth;
    private int _skills, _lastHitFrame = -1, _frame, _attacks, _dodges, _hitsAfterDodge, _resets;
    private (double Since, bool IsOn, bool IsOut) _attack;

    /// <summary>The boss's leash area, its spawn point, and whether the player is running out of the area.</summary>
    private readonly LeashArea _leashArea;
    private readonly Point _home;
    private bool _isFleeing;

    private BossFight(StoryBot bot, int boss, PlayStyle playStyle)
    {
        (_bot, _monsterID, _playStyle, _boss, _startTime) = (bot, boss, playStyle, Find(boss)!, bot.Seconds);
        var gameData = GameData.Load(PathUtils.SteamingAssetsBundlePath("realm.awb"));
        var map = gameData.Maps[Global.Data.GameScene!.MapCode];
        var home = map.Spawns.Find(spawn => spawn.MonsterID == boss)!;
        (_leashArea, _home) = (new LeashArea(gameData.Monsters[boss],
            new Dawnmere.Realms.World.MapInstance(map, static () => 0, gameData.FindDungeon(map.Code)), home),
            new Point(home.Position.X, home.Position.Y));
    }

    private static RoleData Role => Global.Data.roleData!;

    /// <summary>Continues the story until the character stands near the boss, and then fights it.</summary>
    public static Outcome Play(string saved, int boss, PlayStyle playStyle, int seed)
    {
        using var bot = new StoryBot(saved, seed);
        bot.Play(MaxTravelTime, () => Find(boss) is { } enemy && Global.Data.GameScene!.Leader is { VLife: > 0 } leader
            && Global.GetTwoPointDistance(enemy.Coordinate, leader.Coordinate) < NearDistance);
        if (Find(boss) == null) throw new TimeoutException($"the character has not reached the boss: {bot}");
        return new BossFight(bot, boss, playStyle).Fight();
    }

    private Outcome Fight()
    {
        var level = Role.Level;
        var potions = CountPotions();
        GameInstance.Game.SocketCommand += OnPacket;
        while (_boss.VLife > 0 && Role.LifeV > 0 && _bot.Seconds < _startTime + MaxSeconds)
        {
            _bossHealth = _boss.VLife;
            _bot.Step();
            _frame++;
            if (Role.LifeV <= 0 || Find(_monsterID) is not { } boss)
                continue;
            // A boss that was out of sight returns as a new sprite.
            _boss = boss;
            if (_playStyle == PlayStyle.FromEdge) FightFromEdge();
            else if (_playStyle != PlayStyle.AutoFight) _bot.Dodging.Update(_bot.Seconds, _boss.Coordinate);
            if (_playStyle is PlayStyle.Manual or PlayStyle.FromEdge) AttackByHand();
            else if (Global.IsAutoFighting() || _playStyle != PlayStyle.AutoFight && _bot.Dodging.HasWarning) _lastActive = _bot.Seconds;
            else if (_bot.Seconds > _lastActive + IdleTimeout) Global.Data.GameScene?.StartAutoFight(_monsterID, true);
            // Check the player's position only while the telegraph is visible. The hit may come up to 0.25 s later, and after that time a
            // motionless player would seem to have dodged.
            var hasReacted = _attack.IsOn && _bot.Dodging.HasWarning && _bot.Seconds > _attack.Since + DodgeInput.ReactionTime;
            if (hasReacted && !_bot.Dodging.IsWalking && Global.Data.GameScene?.Leader is { } leader)
                _attack.IsOut |= _bot.Dodging.IsOutside(leader.Coordinate);
        }
        GameInstance.Game.SocketCommand -= OnPacket;
        Input.FeedKey(Key.Space, false);
        EndAttack();
        var isWon = _boss.VLife <= 0 && Role.LifeV > 0;
        var seconds = Math.Round(_bot.Seconds - _startTime);
        return new Outcome(level, isWon, seconds, _attacks, _dodges, _hitsAfterDodge, _resets, potions - CountPotions());
    }

    /// <summary>Attacks from the greatest possible distance. When the boss comes close or announces an attack, the player runs out of the
    /// leash area, and returns when the boss has turned back.</summary>
    private void FightFromEdge()
    {
        const int near = 550, shot = 850, outside = 300;
        if (Global.Data.GameScene?.Leader is not { } leader)
            return;
        var position = leader.Coordinate;
        var distance = Global.GetTwoPointDistance(position, _boss.Coordinate);
        var isOut = _leashArea.DistanceToEdge(new Position(position.X, position.Y)) < -outside;
        _isFleeing = distance < near || _bot.Dodging.HasWarning || _isFleeing && !isOut;
        if (_isFleeing) _bot.Dodging.RunTo(position, new Point(2 * position.X - _home.X, 2 * position.Y - _home.Y));
        else if (distance > shot) _bot.Dodging.RunTo(position, _boss.Coordinate);
        else _bot.Dodging.ReleaseKeys();
    }

    private static GSprite? Find(int kind) => StoryBot.IsInWorld
        ? ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == kind && sprite.VLife > 0) : null;

    private static int CountPotions() =>
        Role.GoodsDataList!.Sum(static item => ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)?.Categoriy == 100 ? item.GCount : 0);

    /// <summary>Holds Space to attack while not dodging. Uses a skill from time to time, and a potion when the health is low.</summary>
    private void AttackByHand()
    {
        if (Global.IsAutoFighting()) Press(Key.Z);
        if (Global.Data.GameScene is not { Leader: { } leader } scene)
            return;
        if (leader.Action != GActions.Stand || _bot.Dodging.IsWalking) _lastActive = _bot.Seconds;
        if (Input.IsHeld(Key.Space) && (_bot.Dodging.IsWalking || _bot.Seconds > _lastActive + IdleTimeout))
            Input.FeedKey(Key.Space, false);
        else if (!Input.IsHeld(Key.Space) && !_bot.Dodging.IsWalking)
        {
            scene.SelectSprite(_boss);
            _lastActive = _bot.Seconds;
            Input.FeedKey(Key.Space, true);
        }
        if (_bot.Seconds < _nextSkill || _bot.Dodging.IsWalking || _bot.Dodging.HasWarning)
            return;
        _nextSkill = _bot.Seconds + SkillInterval;
        Press(Role.LifeV * 2 < Role.MaxLifeV ? Key.Q : Key.Digit1 + _skills++ % 4);
    }

    private void Press(Key key)
    {
        Input.FeedKey(key, true);
        _bot.Step();
        Input.FeedKey(key, false);
    }

    private void OnPacket(object? sender, SVSocketConnectEventArgs e)
    {
        switch (e.objectData)
        {
            case SpriteMagicCodeData cast when cast.roleID == _boss.RoleID && IsSpecialAttack(cast.magicCode):
                EndAttack();
                _attack = (_bot.Seconds, true, false);
                _attacks++;
                break;
            case SpriteHitedData hit when hit.roleId == _boss.RoleID && hit.enemy == Role.RoleID && hit.magicCode > 0:
                _lastHitFrame = _frame;
                if (_attack is { IsOn: true, IsOut: true } && IsSpecialAttack(hit.magicCode)) _hitsAfterDodge++;
                break;
            // A heal only counts as a reset if the player did not hit the boss at the same time.
            case SpriteRelifeData life when life.roleID == _boss.RoleID:
                if (life.lifeV == _boss.VLifeMax && _bossHealth < life.lifeV && _lastHitFrame < _frame - 1 && Role.LifeV > 0) _resets++;
                break;
        }
    }

    private void EndAttack()
    {
        if (_attack.IsOut) _dodges++;
        _attack = default;
    }

    private static bool IsSpecialAttack(int skill) => ConfigMagicInfos.GetMaigcInfoVOByCode(skill)?.MagicScripts is { } words
        && words.Split('|').FirstOrDefault(static word => word.StartsWith("Crush(")) is { } crush
        && ConvertExt.SafeConvertToDouble(crush[6..^1]) >= SpecialAttackDamage;
}
