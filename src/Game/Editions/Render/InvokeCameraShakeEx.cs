namespace Dawnmere.Game;

/// <summary>On effects: shakes a selected camera.</summary>
public sealed class InvokeCameraShakeEx : InvokeCameraShake
{
    public Camera? cameraEffect;

    protected override CameraShake? TargetCamera => CameraShake.GetInstance(cameraEffect) ?? base.TargetCamera;
}
