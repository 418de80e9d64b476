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

    [NotSerialized] public readonly List<Material> matList = [];

    /// <summary>The colours between which it is, how far it has come, and how many frames it still waits.</summary>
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
