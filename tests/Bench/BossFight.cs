using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Realms.World;

namespace Dawnmere.Bench;

/// <summary>How the player fights: auto-fight only, auto-fight with dodging, everything by hand, or from the edge of the boss's leash
/// area.</summary>
internal enum PlayStyle { Alone, Steps, Hand, Edge }

/// <summary>Result of a fight.</summary>
/// <param name="Blows">Special attacks announced by the boss.</param>
/// <param name="Escapes">Special attacks that the player has dodged.</param>
/// <param name="Betrayals">Dodged attacks that hit all the same.</param>
/// <param name="Returns">How often the boss reset to full health while the player was alive.</param>
internal sealed record Outcome(int Level, bool IsWon, double Seconds, int Blows, int Escapes, int Betrayals, int Returns, int Potions);

/// <summary>A fight against a boss, controlled by keys only.</summary>
internal sealed class BossFight
{
    private const int MostSeconds = 180, MostWay = 30 * 60, Near = 1000;

    /// <summary>In seconds: between two skills, and until the player notices that the character has stopped fighting.</summary>
    private const double SkillSpan = 1, Puzzled = 2;

    /// <summary>Fraction of the maximum health from which an attack counts as a special attack.</summary>
    private const double Great = 0.3;

    private readonly StoryBot _life;
    private readonly PlayStyle _manner;
    private readonly int _kind;
    private readonly double _begin;
    private GSprite _boss;
    private double _idle, _nextSkill, _bossLife;
    private int _skills, _struckAt = -1, _frame, _blows, _escapes, _betrayals, _returns;
    private (double Since, bool IsOn, bool IsOut) _blow;

    /// <summary>The boss's leash area, its spawn point, and whether the player is running out of the area.</summary>
    private readonly LeashArea _country;
    private readonly Point _home;
    private bool _flees;

    private BossFight(StoryBot bot, int boss, PlayStyle playStyle)
    {
        (_life, _kind, _manner, _boss, _begin) = (bot, boss, playStyle, Find(boss)!, bot.Seconds);
        var gameData = GameData.Load(PathUtils.SteamingAssetsBundlePath("realm.awb"));
        var map = gameData.Maps[Global.Data.GameScene!.MapCode];
        var home = map.Spawns.Find(spawn => spawn.MonsterID == boss)!;
        (_country, _home) = (new LeashArea(gameData.Monsters[boss],
            new Dawnmere.Realms.World.MapInstance(map, static () => 0, gameData.FindDungeon(map.Code)), home),
            new Point(home.Position.X, home.Position.Y));
    }

    private static RoleData Role => Global.Data.roleData!;

    /// <summary>Continues the story until the character stands near the boss, and then fights it.</summary>
    public static Outcome Play(string saved, int boss, PlayStyle playStyle, int seed)
    {
        using var bot = new StoryBot(saved, seed);
        bot.Play(MostWay, () => Find(boss) is { } foe && Global.Data.GameScene!.Leader is { VLife: > 0 } leader
            && Global.GetTwoPointDistance(foe.Coordinate, leader.Coordinate) < Near);
        if (Find(boss) == null) throw new TimeoutException($"he finds no boss: {bot}");
        return new BossFight(bot, boss, playStyle).Fight();
    }

    private Outcome Fight()
    {
        var level = Role.Level;
        var bottles = Bottles();
        GameInstance.Game.SocketCommand += Hear;
        while (_boss.VLife > 0 && Role.LifeV > 0 && _life.Seconds < _begin + MostSeconds)
        {
            _bossLife = _boss.VLife;
            _life.Step();
            _frame++;
            if (Role.LifeV <= 0 || Find(_kind) is not { } boss)
                continue;
            // After it was out of sight, the boss is a new sprite.
            _boss = boss;
            if (_manner == PlayStyle.Edge) StepInAndOut();
            else if (_manner != PlayStyle.Alone) _life.Dodging.Update(_life.Seconds, _boss.Coordinate);
            if (_manner is PlayStyle.Hand or PlayStyle.Edge) Strike();
            else if (Global.IsAutoFighting() || _manner != PlayStyle.Alone && _life.Dodging.HasWarning) _idle = _life.Seconds;
            else if (_life.Seconds > _idle + Puzzled) Global.Data.GameScene?.StartAutoFight(_kind, true);
            // Only while a telegraph is visible. A hit may come up to a quarter of a second later, and until then a player who never moved
            // would count as having dodged.
            _blow.IsOut |= _blow.IsOn && _life.Dodging.HasWarning && _life.Seconds > _blow.Since + DodgeInput.ReactionTime
                && !_life.Dodging.IsWalking
                && Global.Data.GameScene?.Leader is { } leader && _life.Dodging.IsOutside(leader.Coordinate);
        }
        GameInstance.Game.SocketCommand -= Hear;
        Input.FeedKey(Key.Space, false);
        End();
        return new Outcome(level, _boss.VLife <= 0
            && Role.LifeV > 0, Math.Round(_life.Seconds - _begin), _blows, _escapes, _betrayals, _returns, bottles - Bottles());
    }

    /// <summary>Attacks from the greatest possible distance. Runs out of the leash area when the boss comes close or announces an attack,
    /// and returns when it has turned back.</summary>
    private void StepInAndOut()
    {
        const int near = 550, shot = 850, outside = 300;
        if (Global.Data.GameScene?.Leader is not { } leader)
            return;
        var at = leader.Coordinate;
        var foe = _boss.Coordinate;
        var far = Global.GetTwoPointDistance(at, foe);
        var isOut = _country.DistanceToEdge(new Position(at.X, at.Y)) < -outside;
        _flees = far < near || _life.Dodging.HasWarning || _flees && !isOut;
        if (_flees) _life.Dodging.RunTo(at, new Point(2 * at.X - _home.X, 2 * at.Y - _home.Y));
        else if (far > shot) _life.Dodging.RunTo(at, foe);
        else _life.Dodging.ReleaseKeys();
    }

    private static GSprite? Find(int kind) => StoryBot.IsInWorld
        ? ObjectsManager.SpriteList.Values.FirstOrDefault(sprite => sprite.ExtensionID == kind && sprite.VLife > 0) : null;

    private static int Bottles() =>
        Role.GoodsDataList!.Sum(static item => ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)?.Categoriy == 100 ? item.GCount : 0);

    /// <summary>Holds Space to attack while not dodging. Uses a skill from time to time, and a potion when the health is low.</summary>
    private void Strike()
    {
        if (Global.IsAutoFighting()) Press(Key.Z);
        if (Global.Data.GameScene is not { Leader: { } leader } scene)
            return;
        if (leader.Action != GActions.Stand || _life.Dodging.IsWalking) _idle = _life.Seconds;
        if (Input.IsHeld(Key.Space) && (_life.Dodging.IsWalking || _life.Seconds > _idle + Puzzled)) Input.FeedKey(Key.Space, false);
        else if (!Input.IsHeld(Key.Space) && !_life.Dodging.IsWalking)
        {
            scene.SelectSprite(_boss);
            _idle = _life.Seconds;
            Input.FeedKey(Key.Space, true);
        }
        if (_life.Seconds < _nextSkill || _life.Dodging.IsWalking || _life.Dodging.HasWarning)
            return;
        _nextSkill = _life.Seconds + SkillSpan;
        Press(Role.LifeV * 2 < Role.MaxLifeV ? Key.Q : Key.Digit1 + _skills++ % 4);
    }

    private void Press(Key key)
    {
        Input.FeedKey(key, true);
        _life.Step();
        Input.FeedKey(key, false);
    }

    private void Hear(object? sender, SVSocketConnectEventArgs e)
    {
        switch (e.objectData)
        {
            case SpriteMagicCodeData trick when trick.roleID == _boss.RoleID && IsGreat(trick.magicCode):
                End();
                _blow = (_life.Seconds, true, false);
                _blows = _blows + 1;
                break;
            case SpriteHitedData hit when hit.roleId == _boss.RoleID && hit.enemy == Role.RoleID && hit.magicCode > 0:
                _struckAt = _frame;
                if (_blow is { IsOn: true, IsOut: true } && IsGreat(hit.magicCode)) _betrayals++;
                break;
            // A heal only counts as a reset if the player did not hit the boss at the same time.
            case SpriteRelifeData life when life.roleID == _boss.RoleID:
                if (life.lifeV == _boss.VLifeMax && _bossLife < life.lifeV && _struckAt < _frame - 1 && Role.LifeV > 0) _returns++;
                break;
        }
    }

    private void End()
    {
        if (_blow.IsOut) _escapes++;
        _blow = default;
    }

    private static bool IsGreat(int trick) => ConfigMagicInfos.GetMaigcInfoVOByCode(trick)?.MagicScripts is { } words
        && words.Split('|').FirstOrDefault(static word => word.StartsWith("Crush(")) is { } crush
        && ConvertExt.SafeConvertToDouble(crush[6..^1]) >= Great;
}
