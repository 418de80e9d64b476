namespace Dawnmere.Game;

/// <summary>Sets how fast one clip of its object plays.</summary>
public sealed class FxSetAnimationSpeed : Behaviour
{
    public string clipName = "";
    public float speed = 10;

    protected override void OnStarted() => Set(this, clipName, speed);

    internal static void Set(Behaviour part, string clip, float speed)
    {
        if (part.GetComponent<ClipPlayer>()?[clip] is { } state)
            state.Speed = speed;
    }
}

/// <summary>The same, again in each frame: for clips that others set, too.</summary>
public sealed class speed_script : ManualUpdateBehaviour
{
    public string clip01 = "Null";
    public float clip01_speed = 10;

    public override void ManualUpdate() => FxSetAnimationSpeed.Set(this, clip01, clip01_speed);
}

/// <summary>Lets its figure walk for a while and rest for a while.</summary>
public sealed class FXAnimatorDelay : Behaviour
{
    /// <summary>Seconds of rest, and of walking.</summary>
    public float delayTime, aniTime;

    private Animator? _animator;
    private float _time;

    protected override void OnStarted() => _animator = GetComponent<Animator>();

    protected override void OnUpdate()
    {
        _time += GameTime.Delta;
        _animator?.SetBool("Walk", _time < aniTime);
        if (_time > delayTime + aniTime)
            _time = 0;
    }
}
