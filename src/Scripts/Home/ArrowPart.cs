using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Shows the way to a place of this land: from the edge of the screen, or from above when the place is in sight.</summary>
public sealed class ArrowPart : DefaultPanel
{
    /// <summary>In metres: how high above the ground it points down.</summary>
    private const float ArrowHeight = 1.6f;

    /// <summary>What the home screen leaves free: the quests stand on the right, the bar below.</summary>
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
            if (e is not DefaultEventObject news)
                return;
            var x = news.Read<int>() + 0.5f;
            var z = news.Read<int>(1) + 0.5f;
            _target = new Vector3(x, LoadedMap.GetGroundHeight(x, z) + ArrowHeight, z);
        });
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Content.alpha = _target == null || WindowDock.AnyOpen ? 0 : 1;
        if (_target is { } goal && Global.MainCamera.OrNull() is { } eye) PlaceArrow(eye.WorldToScreen(goal), new Vector2(eye.PixelWidth, eye.PixelHeight));
    }

    private void PlaceArrow(Vector3 pixel, Vector2 window)
    {
        var screen = UIManager.Instance.mUISize;
        var way = (new Vector2(pixel.X, pixel.Y) / window - new Vector2(0.5f)) * screen - Center;
        // What lies behind the eye is seen upside down.
        if (pixel.Z <= 0) way = -way;
        var part = Vector2.Abs(way) / (screen / 2 - Margin);
        var far = Math.Max(part.X, part.Y);
        var isInSight = pixel.Z > 0 && far <= 1;
        Arrow.Transform.LocalPosition = new Vector3(Center + (isInSight ? way : way / far), 0);
        Arrow.Transform.LocalEulerAngles = new Vector3(0, 0, isInSight ? 180 : float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)) - 90);
    }
}
