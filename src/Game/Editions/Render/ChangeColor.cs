namespace Dawnmere.Game;

/// <summary>Animates materials through a cycle of colours. Each material is slightly ahead of the previous one.</summary>
public sealed class ChangeColor : Behaviour
{
    /// <summary>Number of frames between two updates. The steps are too small to be visible.</summary>
    private const int Frames = 7;

    private static readonly Color Warm = new(1, 0.745098f, 0.431373f), Cold = new(0.392157f, 0.627451f, 1);

    public List<Color> colorSet = [Warm, Cold, Warm];

    /// <summary>Blend value at which the next colour starts.</summary>
    public float lerpSwitch = 1;

    [NotSerialized] public readonly List<Material> matList = [];

    /// <summary>Indexes of the two current colours, and the number of frames until the next update.</summary>
    [NotSerialized] public int fromIdx, toIdx = 1, delayCount = Frames - 1;
    [NotSerialized] public float lerpT;

    public void AddMaterial(Material mat) => matList.Add(mat);

    public void UpdateIdx() => (fromIdx, toIdx) = (toIdx, (toIdx + 1) % colorSet.Count);

    protected override void OnUpdate()
    {
        if (matList.Count == 0 || colorSet.Count < 2 || delayCount-- > 0)
            return;
        delayCount = Frames - 1;
        foreach (var material in matList)
        {
            material.Color = Color.Lerp(colorSet[fromIdx], colorSet[toIdx], lerpT);
            lerpT += lerpSwitch * GameTime.Delta;
            if (lerpT < lerpSwitch)
                continue;
            lerpT = 0;
            UpdateIdx();
        }
    }
}

/// <summary>Fills life and energy bars from the left through their material.</summary>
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
