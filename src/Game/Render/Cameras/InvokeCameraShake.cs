using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On effects: shakes a camera after a while, and is gone then.</summary>
public class InvokeCameraShake : Behaviour
{
    public float startShakeTime;
    public float shakeTimeLength = 0.4f;
    public float shakeFreq = 0.01f;
    public float shakeX = 0.02f, shakeY = 0.02f;

    protected virtual CameraShake? TargetCamera => CameraShake.Instance;

    protected override void OnStarted() => CallLater(() =>
    {
        Shake(TargetCamera);
        Destroy(this);
    }, startShakeTime);

    protected void Shake(CameraShake? camera) => camera?.ShakeForSeconds(shakeTimeLength, shakeFreq, shakeX, shakeY);
}

/// <summary>Shakes each time the effect is shown, and only those who are near.</summary>
public sealed class FxInvokeCameraShake : InvokeCameraShake
{
    private const float MaxDistance = 20;

    public Camera? camera;

    protected override void OnStarted()
    {
    }

    protected override void OnEnabled() => CallLater(ShakeIfNear, startShakeTime);

    protected override void OnDisabled() => CancelAllCalls();

    private void ShakeIfNear()
    {
        var way = UIGlobal.MainCamera is { } main ? Transform.Position - (main.Subject ?? main.Transform.Position) : Vector3.Zero;
        if (camera.Exists() || MathF.Abs(way.X) + MathF.Abs(way.Z) <= MaxDistance)
            Shake(CameraShake.GetInstance(camera) ?? CameraShake.Instance);
    }
}
