namespace Dawnmere.Game;

/// <summary>Sets the playback speed of one animation clip.</summary>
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

/// <summary>Sets the playback speed of a clip again in each frame, because other components change it as well.</summary>
public sealed class speed_script : ManualUpdateBehaviour
{
    public string clip01 = "Null";
    public float clip01_speed = 10;

    public override void ManualUpdate() => FxSetAnimationSpeed.Set(this, clip01, clip01_speed);
}

/// <summary>Lets its character alternate between walking and resting.</summary>
public sealed class FXAnimatorDelay : Behaviour
{
    /// <summary>In seconds; duration of resting and walking.</summary>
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
