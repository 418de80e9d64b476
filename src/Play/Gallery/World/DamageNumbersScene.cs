/*
 * Plays an endless cycle of hits on a wolf and a hero. BuildContent resets timer, counter and
 * life, then sets the camera, the two models and the wolf's name. Update takes one entry of Hits
 * per interval, adds its number above the target, lowers the wolf's life and refreshes its bar.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Damage numbers: normal and critical hits, a hit on a vulnerable monster, a miss, damage to the hero, and gained
/// coins.</summary>
public sealed class DamageNumbersScene : TerrainScene
{
    private const double HitInterval = 0.22;

    /// <summary>
    /// A Caster of -1 sends the number to the hero and leaves the wolf's life alone; the entries
    /// with 0 go to the wolf.
    /// </summary>
    private static readonly (int Kind, int Number, int Sign, int Caster)[] Hits =
        [(0, 37, 0, 0), (0, 41, 0, 0), (5, 96, 0, 0), (6, 74, 0, 0), (DamageInfoManager.Miss, 0, 0, 0), (0, 35, 0, 0), (0, 1284, 0, -1)];

    private SceneObject _wolf = null!, _hero = null!;
    private double _nextHit;
    private int _count, _life;

    public override string Name => "damage numbers";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        if (GameTime.Time < _nextHit)
            return;
        _nextHit = GameTime.Time + HitInterval;
        var (kind, number, sign, caster) = Hits[_count++ % Hits.Length];
        var target = caster == -1 ? _hero : _wolf;
        DamageInfoManager.Instance?.AddDmgInfo(target.Transform.Position + Vector3.UnitY * 1.6f, kind, number, sign, caster);
        // Life starts over instead of stopping: with 30 left, a hit of 37 would give -7, so it
        // returns to 400. Exactly 0 is kept until the next hit that takes life.
        if (caster == 0)
            _life = _life - number < 0 ? 400 : _life - number;
        Nameplates.Instance?.Get<HUDMonsterInfo>(_wolf, _wolf.Transform, 1.7f)?.SetBars(_life / 400f, 0, null);
        // _count was already raised above, so the coins come with the 1st, 10th and 19th hit and
        // so on.
        if (_count % 9 == 1)
            Global.ShowTextForExpOrGold(new Color(0.95f, 0.87f, 0.37f), new Color(0.95f, 0.87f, 0.37f),
                Global.GetLang("金币") + "+128", 0, GainInfoManager.Instance!.InitPosition1, 0, 0);
    }

    protected override void BuildContent()
    {
        _nextHit = 0;
        _count = 0;
        _life = 400;
        Camera.FieldOfView = 25;
        PointCamera(45, 45, 20.2f);
        _hero = PlaceModel("characters/man", "M_T_sanlian1", -0.9f, -0.2f, 80);
        _wolf = PlaceModel("creatures/wolf", "Hit01", 1, 0, 260);
        Nameplates.Instance!.Get<HUDMonsterInfo>(_wolf, _wolf.Transform, 1.7f)!
            .SetName(Global.GetLang("灰狼") + "\n[C5A688]Lv 3[-]", new Color(1, 0.69f, 0.54f), 24);
    }
}
