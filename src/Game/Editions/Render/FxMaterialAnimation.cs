namespace Dawnmere.Game;

/// <summary>One value of a shader over time: one curve for a number, four for x, y, z and w.</summary>
[SerializableRecord]
public sealed class PropertyCurve
{
    public string propertyName = "";
    public List<Curve> curves = [];

    public void Sample(PropertyBlock block, float time)
    {
        if (curves is [var number])
            block.SetFloat(propertyName, number.Evaluate(time));
        else if (curves is [var x, var y, var z, var w])
            block.SetVector(propertyName, new(x.Evaluate(time), y.Evaluate(time), z.Evaluate(time), w.Evaluate(time)));
    }
}

/// <summary>How one renderer looks over time.</summary>
[SerializableRecord]
public sealed class MaterialAnimationClip
{
    public Renderer? renderer;
    public List<PropertyCurve> curves = [];

    /// <summary>Seen while it is above 0; without keys always.</summary>
    public Curve? enableCurve;

    /// <summary>Says it when there is nothing to look at.</summary>
    public void Init()
    {
        if (!renderer.Exists())
            OBDebug.LogError("Renderer Not Found");
    }

    public void Sample(float time)
    {
        if (!renderer.Exists())
            return;
        if (enableCurve is { Keys.Length: > 0 })
            renderer.Enabled = enableCurve.Evaluate(time) > 0;
        if (!renderer.Enabled)
            return;
        renderer.Properties ??= new PropertyBlock();
        foreach (var curve in curves)
            curve.Sample(renderer.Properties, time);
    }
}

/// <summary>Where an animation of looks stands.</summary>
[SerializableRecord]
public sealed class MaterialAnimationState
{
    public List<MaterialAnimationClip> clips = [];

    /// <summary>Seconds.</summary>
    public float length;

    public bool looping;

    public bool Enabled { get; set; }

    public float Time { get; set; }

    public void Init() => clips.ForEach(static clip => clip.Init());

    /// <summary>Goes on by the frame. One that does not go round stays as it looks at its end.</summary>
    public void Update()
    {
        if (!Enabled)
            return;
        Time += GameTime.Delta;
        if (Time > length)
            (Time, Enabled) = looping ? (Time - length, true) : (length, false);
        foreach (var clip in clips)
            clip.Sample(Time);
    }
}

/// <summary>Changes colours and other values of shaders along curves: glowing, pulsing, melting away.</summary>
public sealed class FxMaterialAnimation : ManualUpdateBehaviour
{
    public MaterialAnimationState state = new();

    /// <summary>Moves with it.</summary>
    public ClipPlayer? otherAnim;

    public void Play()
    {
        state.Time = 0;
        state.Enabled = true;
        otherAnim.OrNull()?.Play();
    }

    public void Stop()
    {
        state.Enabled = false;
        otherAnim.OrNull()?.Stop();
    }

    public override void ManualUpdate() => state.Update();

    protected override void OnCreated() => state.Init();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Switch(true);
        Play();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Switch(false);
        Stop();
    }

    private void Switch(bool on)
    {
        if (otherAnim.Exists())
            otherAnim.Enabled = on;
    }
}
