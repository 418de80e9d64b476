using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Points to a place on this map: down at it if it is visible, else from the edge of the screen in its direction.</summary>
public sealed class ArrowPart : DefaultPanel
{
    /// <summary>Height above the ground, in metres.</summary>
    private const float ArrowHeight = 1.6f;

    /// <summary>Keeps the arrow off the quest list on the right and the action bar below.</summary>
    private static readonly Vector2 Margin = new(162, 110), Center = new(-112, 10);

    public UISprite Arrow = null!;
    public UIWidget Content = null!;

    private Vector3? _target;

    public override void OpenSound()
    {
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.SpriteArrowTip, e =>
        {
            if (e is not DefaultEventObject eventObject)
                return;
            var x = eventObject.Read<int>() + 0.5f;
            var z = eventObject.Read<int>(1) + 0.5f;
            _target = new Vector3(x, LoadedMap.GetGroundHeight(x, z) + ArrowHeight, z);
        });
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Content.alpha = _target == null || WindowDock.AnyOpen ? 0 : 1;
        if (_target is { } target && Global.MainCamera.OrNull() is { } camera)
            PlaceArrow(camera.WorldToScreen(target), new Vector2(camera.PixelWidth, camera.PixelHeight));
    }

    private void PlaceArrow(Vector3 pixel, Vector2 windowSize)
    {
        var screen = UIManager.Instance.mUISize;
        var offset = (new Vector2(pixel.X, pixel.Y) / windowSize - new Vector2(0.5f)) * screen - Center;
        // Points behind the camera are projected upside down.
        if (pixel.Z <= 0) offset = -offset;
        var fraction = Vector2.Abs(offset) / (screen / 2 - Margin);
        var distance = Math.Max(fraction.X, fraction.Y);
        var isOnScreen = pixel.Z > 0 && distance <= 1;
        Arrow.Transform.LocalPosition = new Vector3(Center + (isOnScreen ? offset : offset / distance), 0);
        var angle = isOnScreen ? 180 : float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X)) - 90;
        Arrow.Transform.LocalEulerAngles = new Vector3(0, 0, angle);
    }
}
