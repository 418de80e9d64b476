using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Keeps a camera at a fixed position behind and above the player in a simple scene. Two fingers change the distance.</summary>
public sealed class CameraController : Behaviour
{
    private const float Nearest = 6, Farthest = 13, Step = 0.5f, FarClip = 45;

    public SceneObject? Cam;
    public float CamHeight = 12;
    public float CamHeightPushback = 8;
    public float CamHeightPushleft = 8;

    /// <summary>Ratio of the camera's height to its distance to the left.</summary>
    [NotSerialized] public float HeightDivLeft = 1;

    /// <summary>Centre of the screen. Touches outside of it are ignored.</summary>
    public static Rectangle TouchRect =>
        new(Screen.WindowWidth / 5, Screen.WindowHeight / 5, Screen.WindowWidth / 5 * 3, Screen.WindowHeight / 5 * 3);

    protected override void OnStarted()
    {
        HeightDivLeft = CamHeight / CamHeightPushleft;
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

    /// <summary>Whether the distance between two points has grown.</summary>
    public bool isEnlarge(Vector2 oP1, Vector2 oP2, Vector2 nP1, Vector2 nP2) => Vector2.Distance(nP1, nP2) > Vector2.Distance(oP1, oP2);

    /// <summary>Changes the camera's distance with two fingers in the centre of the screen, by one step per frame.</summary>
    public void UpdateCameraPositionVars()
    {
        if (!UIPointer.isOverScene || Input.Touches is not [var a, var b, ..] || a.Movement == b.Movement
            || !TouchRect.Contains((int)a.Position.X, (int)a.Position.Y) || !TouchRect.Contains((int)b.Position.X, (int)b.Position.Y))
            return;
        var nearer = isEnlarge(a.Position - a.Movement, b.Position - b.Movement, a.Position, b.Position);
        if (nearer ? CamHeight <= Nearest : CamHeight >= Farthest)
            return;
        CamHeight += nearer ? -Step : Step;
        CamHeightPushback = CamHeightPushleft = CamHeight / HeightDivLeft;
        if (UIGlobal.MainCamera is { } main)
            main.Far += nearer ? -1 : 1;
    }
}
