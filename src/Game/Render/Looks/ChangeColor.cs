namespace Dawnmere.Game;

/// <summary>Lets materials go from one colour to the next, round and round.</summary>
public sealed class ChangeColor : Behaviour
{
    public List<Color> colorSet = [new(1, 0.745098f, 0.431373f), new(0.392157f, 0.627451f, 1)];

    /// <summary>Seconds from one colour to the next.</summary>
    public float lerpSwitch = 1;

    private readonly List<Material> _materials = [];
    private float _at;

    public void AddMaterial(Material mat) => _materials.Add(mat);

    protected override void OnUpdate()
    {
        if (_materials.Count == 0 || colorSet.Count < 2 || lerpSwitch <= 0)
            return;
        _at = (_at + GameTime.Delta / lerpSwitch) % colorSet.Count;
        var color = Color.Lerp(colorSet[(int)_at], colorSet[((int)_at + 1) % colorSet.Count], _at - (int)_at);
        foreach (var material in _materials)
            material.Color = color;
    }
}

/// <summary>Moves the materials of its object in the picture's order, each by its number.</summary>
public sealed class AdjustRenderQueue : Behaviour
{
    public List<int> renderQueueOffsets = [];

    protected override void OnStarted()
    {
        var materials = GetComponent<Renderer>()?.Materials ?? [];
        for (var i = 0; i < Math.Min(materials.Count, renderQueueOffsets.Count); i++)
            if (materials[i] is { } material)
                material.RenderQueue += renderQueueOffsets[i];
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
