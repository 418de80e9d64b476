/*
 * Rescales a background in each frame so that it fits the window on the chosen axes. OnStarted
 * finds the camera and records the designed scale; BKAdapt then multiplies that record, not the
 * current scale, so repeated frames do not compound.
 */
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Stretches a background from the design size to the whole window.</summary>
public sealed class MyBKAnchor : Behaviour
{
    /// <summary>The axes to stretch. The last value uses the height for both.</summary>
    public enum BKAnchor { Anchor_x, Anchor_y, Anchor_x_y, BasedOnY }

    public BKAnchor anchor;
    public Camera? mycamera;

    /// <summary>Original scale, as designed.</summary>
    [NotSerialized] public Vector3 BeforeScale;
    [NotSerialized] public MyAnchorCamera? MyAnchorCamera;

    public void BKAdapt()
    {
        // Without a camera or its MyAnchorCamera the scale stays as it is.
        if (!mycamera.Exists() || !MyAnchorCamera.Exists())
            return;
        var before = BeforeScale;
        var pixels = MyAnchorCamera.resolutionScale;
        // With 2000 pixels, a design width of 1000 and a resolutionScale of 1.25, x is 2000 / 1000
        // / 1.25 = 1.6.
        var x = mycamera.PixelWidth / MyAnchorCamera.suitableUI_width / pixels;
        var y = mycamera.PixelHeight / MyAnchorCamera.suitableUI_height / pixels;
        Transform.LocalScale = anchor switch
        {
            BKAnchor.Anchor_x => before with { X = before.X * x },
            BKAnchor.Anchor_y => before with { Y = before.Y * y },
            BKAnchor.Anchor_x_y => before with { X = before.X * x, Y = before.Y * y },
            BKAnchor.BasedOnY => before with { X = before.X * y, Y = before.Y * y },
            _ => Transform.LocalScale,
        };
    }

    protected override void OnStarted()
    {
        // A camera that is already set wins over the one found by layer.
        mycamera = mycamera.OrNull() ?? MyAnchorCameraTool.FindCameraForLayer(Host.Layer);
        MyAnchorCamera = mycamera.OrNull()?.GetComponent<MyAnchorCamera>();
        BeforeScale = Transform.LocalScale;
    }

    protected override void OnUpdate() => BKAdapt();
}
