using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shakes its camera for a while, on top of wherever the follow camera has put it in the same frame.</summary>
public sealed class CameraShake : Behaviour
{
    /// <summary>Metres that a shake of 1 moves the camera by.</summary>
    private const float MetresPerStrength = 20;

    /// <summary>Nothing shakes: the player, or a scene, does not want it.</summary>
    public static bool DisableCameraShake;

    public float shakeInterval = 0.1f;
    public float maxShakeX = 0.02f, maxShakeY = 0.02f;

    private Vector3 _offset;
    private Vector3 _shakenPosition;
    private Vector3 _basePosition;
    private double _endTime;
    private double _nextOffsetTime;

    /// <summary>The one on the scene's camera; null while there is none.</summary>
    public static CameraShake? Instance => GetInstance(UIGlobal.MainCamera);

    public static CameraShake? GetInstance(Camera? camera) => camera.Exists() ? camera.Host.GetOrAddComponent<CameraShake>() : null;

    /// <summary>A weaker shake never cuts a stronger one short.</summary>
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
        // Whoever moved the camera since has said where it stands.
        if (Transform.Position != _shakenPosition)
            _basePosition = Transform.Position;
        if (GameTime.Time >= _nextOffsetTime)
        {
            _nextOffsetTime = GameTime.Time + shakeInterval;
            _offset = Transform.TransformDirection(new Vector3(GetRandomOffset(maxShakeX), GetRandomOffset(maxShakeY), 0)) * MetresPerStrength;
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

    private static float GetRandomOffset(float most) => (Random.Shared.NextSingle() * 2 - 1) * most;
}
