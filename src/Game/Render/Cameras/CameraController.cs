using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On the leader of a simple scene: keeps a camera at a fixed place above and behind, which two fingers change.</summary>
public sealed class CameraController : Behaviour
{
    private const float Nearest = 6, Farthest = 13, Step = 0.5f, FarClip = 45;

    public SceneObject? Cam;
    public float CamHeight = 12;
    public float CamHeightPushback = 8;
    public float CamHeightPushleft = 8;

    private float _heightToSide = 1;

    protected override void OnStarted()
    {
        _heightToSide = CamHeight / CamHeightPushleft;
        if (!Cam.Exists())
            return;
        Cam.Transform.SetParent(null);
        if (Cam.GetComponent<Camera>() is { } camera)
            camera.Far = SceneObject.Find("CameraParams")?.GetComponent<Camera>()?.Far ?? FarClip;
    }

    protected override void OnUpdate()
    {
        if (!Cam.Exists())
            return;
        Cam.Transform.Position = Transform.Position + new Vector3(-CamHeightPushleft, CamHeight, -CamHeightPushback);
        var pinch = UIPointer.hoveredObject == null ? PlayerCamera.Pinch() : 0;
        if (pinch == 0 || (pinch > 0 ? CamHeight <= Nearest : CamHeight >= Farthest))
            return;
        CamHeight -= MathF.Sign(pinch) * Step;
        CamHeightPushback = CamHeightPushleft = CamHeight / _heightToSide;
        if (UIGlobal.MainCamera is { } main)
            main.Far -= MathF.Sign(pinch);
    }
}
