using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On effects: shakes the camera once after a delay.</summary>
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

/// <summary>Shakes the camera each time the effect is shown, if the player is nearby or the effect names a camera.</summary>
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
        var delta = UIGlobal.MainCamera is { } main ? Transform.Position - (main.Subject ?? main.Transform.Position) : Vector3.Zero;
        if (camera.Exists() || MathF.Abs(delta.X) + MathF.Abs(delta.Z) <= MaxDistance)
            Shake(CameraShake.GetInstance(camera) ?? CameraShake.Instance);
    }
}
