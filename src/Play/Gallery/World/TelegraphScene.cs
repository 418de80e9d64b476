using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>The ground where foes are about to strike: all around one with a safe middle, along a lane, and two at once.</summary>
public sealed class TelegraphScene : TerrainScene
{
    private const long Warning = 2200, Turn = 2600;

    private readonly List<TelegraphCircle> _dangers = [];
    private TelegraphRenderer _shape = null!;
    private long _next;

    public override string Name => "dangers";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        var now = (long)(GameTime.Time * 1000);
        if (now >= _next)
        {
            _next = now + Turn;
            _dangers.Clear();
            (float X, float Z)[][] tricks = [Around(-7, 4), Lane(-9, -3.5f), Around(4, -1), Around(7.5f, 0.5f)];
            for (var trick = 0; trick < tricks.Length; trick++)
                foreach (var (x, z) in tricks[trick])
                    _dangers.Add(new TelegraphCircle(new Point((int)((Center.X + x) * 100), (int)((Center.Z + z) * 100)), 150, now - trick * 300, now - trick * 300 + Warning,
                        trick));
        }
        _shape.Show(_dangers, now);
    }

    protected override void BuildContent()
    {
        _shape = SceneObject.Instantiate(LoadTemplate("Decoration/yujing")!).GetComponentInChildren<TelegraphRenderer>()!;
        PointCamera(52, 0, 26);
        PlaceModel("creatures/wolf", "Stand", -7, 4, 190);
        PlaceModel("creatures/boar", "Stand", -9, -3.5f, 90);
        PlaceModel("characters/man", "M_D_Stand", -4, -3.5f, 270);
        PlaceModel("creatures/wolf", "Stand", 4, -1, 90);
        PlaceModel("creatures/wolf", "Stand", 7.5f, 0.5f, 250);
        PlaceModel("characters/man", "M_D_Stand", 5.6f, -1, 20);
    }

    private static (float X, float Z)[] Around(float x, float z) =>
        [.. Enumerable.Range(0, 7).Select(i => (x + MathF.Sin(MathF.Tau * i / 7) * 2.5f, z + MathF.Cos(MathF.Tau * i / 7) * 2.5f))];

    private static (float X, float Z)[] Lane(float x, float z) => [.. Enumerable.Range(0, 5).Select(i => (x + i * 2, z))];
}
