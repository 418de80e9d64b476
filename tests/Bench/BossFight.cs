using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Realms.World;

namespace Dawnmere.Bench;

/// <summary>How a player fights a boss: he leaves it to the automatic fight, only steps aside himself, does all by hand, or wants to win from where it does not follow.</summary>
internal enum PlayStyle { Alone, Steps, Hand, Edge }

/// <summary>What a fight has shown.</summary>
/// <param name="Blows">Great blows that the boss has announced.</param>
/// <param name="Escapes">Those that the hero has stepped out of.</param>
/// <param name="Betrayals">Those of them that got him all the same.</param>
/// <param name="Returns">How often the boss was whole again while the hero lived.</param>
internal sealed record Outcome(int Level, bool IsWon, double Seconds, int Blows, int Escapes, int Betrayals, int Returns, int Potions);

/// <summary>One fight between a hero and a boss, by keys alone.</summary>
internal sealed class BossFight
{
    private const int MostSeconds = 180, MostWay = 30 * 60, Near = 1000;

    /// <summary>In seconds: from skill to skill, and until he sees that the hero fights no longer and sends him anew.</summary>
    private const double SkillSpan = 1, Puzzled = 2;

    /// <summary>A share of life that nobody overlooks.</summary>
    private const double Great = 0.3;

    private readonly StoryBot _life;
    private readonly PlayStyle _manner;
    private readonly int _kind;
    private readonly double _begin;
    private GSprite _boss;
    private double _idle, _nextSkill, _bossLife;
    private int _skills, _struckAt = -1, _frame, _blows, _escapes, _betrayals, _returns;
    private (double Since, bool IsOn, bool IsOut) _blow;

    /// <summary>Where it follows him, and whether he is on his way out.</summary>
    private readonly LeashArea _country;
    private readonly Point _home;
    private bool _flees;

    private BossFight(StoryBot life, int boss, PlayStyle manner)
    {
        (_life, _kind, _manner, _boss, _begin) = (life, boss, manner, Find(boss)!, life.Seconds);
        var atlas = GameData.Load(PathUtils.SteamingAssetsBundlePath("realm.awb"));
        var land = atlas.Maps[Global.Data.GameScene!.MapCode];
        var home = land.Spawns.Find(spawn => spawn.MonsterID == boss)!;
        (_country, _home) = (new LeashArea(atlas.Monsters[boss], new Dawnmere.Realms.World.MapInstance(land, static () => 0, atlas.FindDungeon(land.Code)), home),
            new Point(home.Position.X, home.Position.Y));
    }

    private static RoleData Role => Global.Data.roleData!;

    /// <summary>The hero goes on with his life until he stands before the boss. Then they fight.</summary>
    public static Outcome Play(string saved, int boss, PlayStyle manner, int seed)
    {
        using var life = new StoryBot(saved, seed);
        life.Play(MostWay, () => Find(boss) is { } foe && Global.Data.GameScene!.Leader is { VLife: > 0 } leader
            && Global.GetTwoPointDistance(foe.Coordinate, leader.Coordinate) < Near);
        if (Find(boss) == null) throw new TimeoutException($"he finds no boss: {life}");
        return new BossFight(life, boss, manner).Fight();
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
            // Who has been out of sight is another sprite.
            _boss = boss;
            if (_manner == PlayStyle.Edge) StepInAndOut();
            else if (_manner != PlayStyle.Alone) _life.Dodging.Update(_life.Seconds, _boss.Coordinate);
            if (_manner is PlayStyle.Hand or PlayStyle.Edge) Strike();
            else if (Global.IsAutoFighting() || _manner != PlayStyle.Alone && _life.Dodging.HasWarning) _idle = _life.Seconds;
            else if (_life.Seconds > _idle + Puzzled) Global.Data.GameScene?.StartAutoFight(_kind, true);
            // Only while something glows: who has stood still is struck up to a quarter of a second after it has gone out, and would count as outside until then.
            _blow.IsOut |= _blow.IsOn && _life.Dodging.HasWarning && _life.Seconds > _blow.Since + DodgeInput.ReactionTime && !_life.Dodging.IsWalking
                && Global.Data.GameScene?.Leader is { } leader && _life.Dodging.IsOutside(leader.Coordinate);
        }
        GameInstance.Game.SocketCommand -= Hear;
        Input.FeedKey(Key.Space, false);
        End();
        return new Outcome(level, _boss.VLife <= 0 && Role.LifeV > 0, Math.Round(_life.Seconds - _begin), _blows, _escapes, _betrayals, _returns, bottles - Bottles());
    }

    /// <summary>He shoots from as far as he can. When it comes, or strikes, he runs out of its country, and comes back when it has turned.</summary>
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

    private static int Bottles() => Role.GoodsDataList!.Sum(static item => ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)?.Categoriy == 100 ? item.GCount : 0);

    /// <summary>Holds Space wherever he need not walk; a skill now and then, and a potion when he is hurt.</summary>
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
            // What he drinks comes with a blow.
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
        && words.Split('|').FirstOrDefault(static word => word.StartsWith("Crush(")) is { } crush && ConvertExt.SafeConvertToDouble(crush[6..^1]) >= Great;
}
