/*
 * Loads effects from the decoration bundles and replays them together, each at a body of its own.
 * BuildContent selects bundles by name, then drops templates by the components they contain, and
 * stores each remaining one with its man or wolf in _effects. At each interval Update destroys the
 * instances in _playing and creates new ones at the positions of those bodies.
 */
namespace Dawnmere.Play.Gallery;

/// <summary>Effects around characters and monsters, again and again. <c>--gallery "effects ShengJi"</c> shows one of them larger.</summary>
public sealed class EffectScene : TerrainScene
{
    private const double RepeatInterval = 2.5;
    private const float Gap = 3.4f;
    private const int MaxColumns = 7;

    private readonly List<(SceneObject Template, SceneObject Target)> _effects = [];
    /// <summary>
    /// Instances of the current round, owned by Update. The templates in _effects are only copied
    /// from and outlive each round.
    /// </summary>
    private readonly List<SceneObject> _playing = [];
    private double _nextStart;

    public override string Name => "effects";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        if (GameTime.Time < _nextStart)
            return;
        _nextStart = GameTime.Time + RepeatInterval;
        // The last round is removed first, so that effects that loop or linger do not pile up with
        // each repeat.
        foreach (var old in _playing)
            EngineObject.Destroy(old);
        _playing.Clear();
        foreach (var (template, target) in _effects)
        {
            var effect = SceneObject.Instantiate(template);
            effect.Transform.Position = target.Transform.Position;
            _playing.Add(effect);
        }
    }

    protected override void BuildContent()
    {
        // Arguments narrow the choice to the named bundles, ignoring case, and also admit effects
        // with a camera. Names ending in _ui and projectiles stay out even when asked for. Sorting
        // matters because GetFiles promises no order, and the order decides the cells.
        var names = Directory.GetFiles(Device.StreamingAssetsPath + "/Decoration", "*.awb")
            .Select(static file => Path.GetFileNameWithoutExtension(file))
            .Where(name => !name.EndsWith("_ui", StringComparison.Ordinal)
                && (Arguments.Length == 0 || Arguments.Contains(name, StringComparer.OrdinalIgnoreCase)))
            .Order(StringComparer.Ordinal);
        // Projectiles need a caster and a target, which the scene "skills" has. Effects with a camera are cutscenes.
        var templates = names.Select(name => LoadTemplate("Decoration/" + name)).OfType<SceneObject>()
            .Where(template => template.GetComponentInChildren<FlyDecorationFollow>(includeInactive: true) == null
                && (Arguments.Length > 0 || template.GetComponentInChildren<Camera>(includeInactive: true) == null)).ToArray();
        var rows = (templates.Length + MaxColumns - 1) / MaxColumns;
        // Fewer than seven templates narrow the framed area, which is why a single effect appears
        // larger. With no match both counts are 0, and the loop that divides by columns does not
        // run.
        var columns = Math.Min(MaxColumns, templates.Length);
        FrameArea(columns * Gap, rows * Gap * 0.8f);
        for (var i = 0; i < templates.Length; i++)
        {
            var x = (i % columns - (columns - 1) / 2f) * Gap;
            var z = ((rows - 1) / 2f - i / columns) * Gap;
            var target = i % 2 == 0
                ? PlaceModel("characters/man", "M_T_ActStand", x, z, 170)
                : PlaceModel("creatures/wolf", "Stand", x, z, 170);
            _effects.Add((templates[i], target));
        }
    }
}
