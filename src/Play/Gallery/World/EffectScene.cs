namespace Dawnmere.Play.Gallery;

/// <summary>The effects of skills and events around the people they belong to, again and again.
/// <c>--gallery "effects ShengJi"</c> shows one of them from near.</summary>
public sealed class EffectScene : TerrainScene
{
    private const double Turn = 2.5;
    private const float Gap = 3.4f;
    private const int InRow = 7;

    private readonly List<(SceneObject Template, SceneObject Target)> _effects = [];
    private readonly List<SceneObject> _playing = [];
    private double _next;

    public override string Name => "effects";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        if (GameTime.Time < _next)
            return;
        _next = GameTime.Time + Turn;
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
        var names = Directory.GetFiles(Device.StreamingAssetsPath + "/Decoration", "*.awb").Select(static file => Path.GetFileNameWithoutExtension(file))
            .Where(name => !name.EndsWith("_ui", StringComparison.Ordinal) && (Arguments.Length == 0 || Arguments.Contains(name, StringComparer.OrdinalIgnoreCase)))
            .Order(StringComparer.Ordinal);
        // What flies needs somebody who sends it off: the skills show it. Films take the camera with them.
        var templates = names.Select(name => LoadTemplate("Decoration/" + name)).OfType<SceneObject>()
            .Where(template => template.GetComponentInChildren<FlyDecorationFollow>(includeInactive: true) == null
                && (Arguments.Length > 0 || template.GetComponentInChildren<Camera>(includeInactive: true) == null)).ToArray();
        var rows = (templates.Length + InRow - 1) / InRow;
        var columns = Math.Min(InRow, templates.Length);
        FrameRow(columns * Gap, rows * Gap * 0.8f);
        for (var i = 0; i < templates.Length; i++)
        {
            var x = (i % columns - (columns - 1) / 2f) * Gap;
            var z = ((rows - 1) / 2f - i / columns) * Gap;
            var target = i % 2 == 0 ? PlaceModel("characters/man", "M_T_ActStand", x, z, 170) : PlaceModel("creatures/wolf", "Stand", x, z, 170);
            _effects.Add((templates[i], target));
        }
    }
}
