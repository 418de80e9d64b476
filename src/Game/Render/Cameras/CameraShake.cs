using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shakes its camera for a while, on top of the movement of the follow camera.</summary>
public sealed class CameraShake : Behaviour
{
    /// <summary>In metres: how far a strength of 1 moves the camera.</summary>
    private const float MetresPerStrength = 20;

    /// <summary>Disables all camera shakes, for example during a cutscene.</summary>
    public static bool DisableCameraShake;

    public float shakeInterval = 0.1f;
    public float maxShakeX = 0.02f, maxShakeY = 0.02f;

    private Vector3 _offset;
    private Vector3 _shakenPosition;
    private Vector3 _basePosition;
    private double _endTime;
    private double _nextOffsetTime;

    /// <summary>The shake of the scene camera, or null if there is no camera.</summary>
    public static CameraShake? Instance => GetInstance(UIGlobal.MainCamera);

    public static CameraShake? GetInstance(Camera? camera) => camera.Exists() ? camera.Host.GetOrAddComponent<CameraShake>() : null;

    /// <summary>Starts a shake. A stronger one that is still running is not interrupted.</summary>
    public void ShakeForSeconds(float time, float interval, float x, float y)
    {
        if (DisableCameraShake || GameTime.Time < _endTime && maxShakeX > x)
            return;
        maxShakeX = x;
        maxShakeY = y;
        shakeInterval = interval;
        _endTime = GameTime.Time + time;
        Enabled = true;
    }

    public void StopShake() => Enabled = false;

    protected override void OnLateUpdate()
    {
        if (DisableCameraShake || GameTime.Time >= _endTime)
        {
            Enabled = false;
            return;
        }
        // If other code has moved the camera since the last frame, use that as its new position.
        if (Transform.Position != _shakenPosition)
            _basePosition = Transform.Position;
        if (GameTime.Time >= _nextOffsetTime)
        {
            _nextOffsetTime = GameTime.Time + shakeInterval;
            _offset = Transform.TransformDirection(new Vector3(GetRandomOffset(maxShakeX), GetRandomOffset(maxShakeY),
                0)) * MetresPerStrength;
        }
        Transform.Position = _shakenPosition = _basePosition + _offset;
    }

    protected override void OnDisabled()
    {
        if (_offset != Vector3.Zero && Transform.Position == _shakenPosition)
            Transform.Position = _basePosition;
        _offset = Vector3.Zero;
        _endTime = 0;
        _nextOffsetTime = 0;
    }

    private static float GetRandomOffset(float max) => (Random.Shared.NextSingle() * 2 - 1) * max;
}
