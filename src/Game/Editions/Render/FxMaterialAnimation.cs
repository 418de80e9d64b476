namespace Dawnmere.Game;

/// <summary>A shader property over time: one curve for a number, four for x, y, z and w.</summary>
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

/// <summary>Animated properties of one renderer.</summary>
[SerializableRecord]
public sealed class MaterialAnimationClip
{
    public Renderer? renderer;
    public List<PropertyCurve> curves = [];

    /// <summary>The renderer is visible while this curve is above 0. A curve without keys does not change its visibility.</summary>
    public Curve? enableCurve;

    /// <summary>Logs an error if there is no renderer.</summary>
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

/// <summary>Playback state of a material animation.</summary>
[SerializableRecord]
public sealed class MaterialAnimationState
{
    public List<MaterialAnimationClip> clips = [];

    /// <summary>In seconds.</summary>
    public float length;

    public bool looping;

    public bool Enabled { get; set; }

    public float Time { get; set; }

    public void Init() => clips.ForEach(static clip => clip.Init());

    /// <summary>Advances by one frame. An animation that does not loop stays at its end.</summary>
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

/// <summary>Animates colours and other shader properties with curves, for glowing, pulsing or melting.</summary>
public sealed class FxMaterialAnimation : ManualUpdateBehaviour
{
    public MaterialAnimationState state = new();

    /// <summary>If set, this clip player starts and stops together with the animation.</summary>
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
