using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Telegraphs of monster attacks: a ring with a safe centre, a lane, and two overlapping rings.</summary>
public sealed class TelegraphScene : TerrainScene
{
    private const long WarningTime = 2200;
    private const long RepeatInterval = 2600;

    private readonly List<TelegraphCircle> _telegraphs = [];
    private TelegraphRenderer _renderer = null!;
    private long _nextAttacks;

    public override string Name => "telegraphs";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        var now = (long)(GameTime.Time * 1000);
        if (now >= _nextAttacks)
        {
            _nextAttacks = now + RepeatInterval;
            _telegraphs.Clear();
            (float X, float Z)[][] attacks = [RingAround(-7, 4), LaneFrom(-9, -3.5f), RingAround(4, -1), RingAround(7.5f, 0.5f)];
            for (var attack = 0; attack < attacks.Length; attack++)
                foreach (var (x, z) in attacks[attack])
                {
                    var place = new Point((int)((Center.X + x) * 100), (int)((Center.Z + z) * 100));
                    var start = now - attack * 300;
                    _telegraphs.Add(new TelegraphCircle(place, 150, start, start + WarningTime, attack));
                }
        }
        _renderer.Show(_telegraphs, now);
    }

    protected override void BuildContent()
    {
        _renderer = SceneObject.Instantiate(LoadTemplate("Decoration/yujing")!).GetComponentInChildren<TelegraphRenderer>()!;
        PointCamera(52, 0, 26);
        PlaceModel("creatures/wolf", "Stand", -7, 4, 190);
        PlaceModel("creatures/boar", "Stand", -9, -3.5f, 90);
        PlaceModel("characters/man", "M_D_Stand", -4, -3.5f, 270);
        PlaceModel("creatures/wolf", "Stand", 4, -1, 90);
        PlaceModel("creatures/wolf", "Stand", 7.5f, 0.5f, 250);
        PlaceModel("characters/man", "M_D_Stand", 5.6f, -1, 20);
    }

    private static (float X, float Z)[] RingAround(float x, float z) =>
        [.. Enumerable.Range(0, 7).Select(i => (x + MathF.Sin(MathF.Tau * i / 7) * 2.5f, z + MathF.Cos(MathF.Tau * i / 7) * 2.5f))];

    private static (float X, float Z)[] LaneFrom(float x, float z) => [.. Enumerable.Range(0, 5).Select(i => (x + i * 2, z))];
}
