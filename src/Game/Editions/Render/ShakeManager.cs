namespace Dawnmere.Game;

/// <summary>Detects when the player shakes his device: four jolts count as one shake.</summary>
public sealed class ShakeManager : Behaviour
{
    private const int Jolts = 4;

    private static ShakeManager? _shakeManager;
    private static Action<string>? _shakeEvent;

    /// <summary>Minimum increase of the upward acceleration between two frames, in g.</summary>
    public float _distance = 0.3f;

    private float _lastAcceleration;
    private int _count;

    public static void StartCheckShake(Action<string> shakeEvent)
    {
        if (!_shakeManager.Exists())
            _shakeManager = new SceneObject("ShakeManager") { SurvivesSceneChange = true }.AddComponent<ShakeManager>();
        _shakeEvent = shakeEvent;
        _shakeManager.Enabled = true;
    }

    public static void Stop()
    {
        if (_shakeManager.Exists())
            _shakeManager.Enabled = false;
    }

    protected override void OnEnabled() => (_lastAcceleration, _count) = (Device.Acceleration.Y, 0);

    protected override void OnUpdate()
    {
        var push = Device.Acceleration.Y - _lastAcceleration;
        _lastAcceleration += push;
        if (push <= _distance || ++_count < Jolts)
            return;
        _count = 0;
        _shakeEvent?.Invoke("");
    }
}
