namespace Dawnmere.Game;

/// <summary>Lets materials go from one colour to the next, round and round; each is a little ahead of the one before.</summary>
public sealed class ChangeColor : Behaviour
{
    /// <summary>It changes them only so often: a step is hardly seen.</summary>
    private const int Frames = 7;

    private static readonly Color Warm = new(1, 0.745098f, 0.431373f), Cold = new(0.392157f, 0.627451f, 1);

    public List<Color> colorSet = [Warm, Cold, Warm];

    /// <summary>Where a colour gives way to the next.</summary>
    public float lerpSwitch = 1;

    private readonly List<Material> _materials = [];
    private int _from, _to = 1, _wait = Frames - 1;
    private float _part;

    public void AddMaterial(Material mat) => _materials.Add(mat);

    public void UpdateIdx() => (_from, _to) = (_to, (_to + 1) % colorSet.Count);

    protected override void OnUpdate()
    {
        if (_materials.Count == 0 || colorSet.Count < 2 || _wait-- > 0)
            return;
        _wait = Frames - 1;
        foreach (var material in _materials)
        {
            material.Color = Color.Lerp(colorSet[_from], colorSet[_to], _part);
            _part += lerpSwitch * GameTime.Delta;
            if (_part < lerpSwitch)
                continue;
            _part = 0;
            UpdateIdx();
        }
    }
}

/// <summary>Fills the bars of life and of strength for casting from their left ends.</summary>
public sealed class ShaderCutOut : Behaviour
{
    public List<SceneObject> hp = [], mp = [];

    public float hpValue { get; set => Fill(hp, field = value); }

    public float mpValue { get; set => Fill(mp, field = value); }

    private static void Fill(List<SceneObject> bars, float part)
    {
        foreach (var bar in bars)
            bar.OrNull()?.GetComponent<Renderer>()?.Material?.SetFloat("_CutRange", part);
    }
}
