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
        UpdateCameraPositionVars();
    }

    /// <summary>Whether two points are farther from each other than they were.</summary>
    public bool isEnlarge(Vector2 oP1, Vector2 oP2, Vector2 nP1, Vector2 nP2) => Vector2.Distance(nP1, nP2) > Vector2.Distance(oP1, oP2);

    /// <summary>Two fingers in the middle of the screen bring the camera nearer or farther away, a step a frame.</summary>
    public void UpdateCameraPositionVars()
    {
        if (UIPointer.hoveredObject != null || Input.Touches is not [var a, var b, ..] || a.Movement == b.Movement || !IsInMiddle(a) || !IsInMiddle(b))
            return;
        var nearer = isEnlarge(a.Position - a.Movement, b.Position - b.Movement, a.Position, b.Position);
        if (nearer ? CamHeight <= Nearest : CamHeight >= Farthest)
            return;
        CamHeight += nearer ? -Step : Step;
        CamHeightPushback = CamHeightPushleft = CamHeight / _heightToSide;
        if (UIGlobal.MainCamera is { } main)
            main.Far += nearer ? -1 : 1;
    }

    private static bool IsInMiddle(Touch touch)
    {
        var (x, y) = (touch.Position.X / Screen.WindowWidth, touch.Position.Y / Screen.WindowHeight);
        return x is >= 0.2f and <= 0.8f && y is >= 0.2f and <= 0.8f;
    }
}
