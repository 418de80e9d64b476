using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What hangs over one head: a name, and the life that is left while it matters.</summary>
public sealed class HeadPlate : Behaviour
{
    /// <summary>How fast the bar follows a blow.</summary>
    private const float Speed = 10;

    public UILabel? label;
    public SceneObject? bar;
    public UIWidget? life;

    private float _left = 1, _shown = 1;

    /// <summary>Whom it hangs over, and how high.</summary>
    [NotBound] public Transform? Anchor;
    [NotBound] public float Height;

    public void SetName(string text, Color color)
    {
        if (label != null)
            (label.text, label.color) = (text, color);
    }

    /// <summary>From 0 to 1; null for a plate without a bar.</summary>
    public void SetLife(double? part)
    {
        bar?.SetActive(part != null);
        if (part is not { } left)
            return;
        // A bar that has just come begins where it belongs.
        if (_left < 0)
            _shown = (float)left;
        _left = (float)Math.Clamp(left, 0, 1);
    }

    /// <summary>Keeps it over its head, on whole pixels so that letters stay sharp.</summary>
    internal void Follow(Camera eye, Camera screen)
    {
        if (!Anchor.Exists())
            return;
        var at = eye.WorldToScreen(Anchor.Position + new Vector3(0, Height, 0));
        const float rim = 100;
        var isSeen = Anchor.Host.ActiveInHierarchy && at.Z > 0 && at.X > -rim && at.X < Screen.WindowWidth + rim && at.Y > -rim && at.Y < Screen.WindowHeight + rim;
        if (Host.ActiveSelf != isSeen)
            Host.SetActive(isSeen);
        if (!isSeen)
            return;
        Transform.Position = screen.ScreenToWorld(new Vector3(MathF.Round(at.X), MathF.Round(at.Y), 0));
        Transform.LocalPosition = Transform.LocalPosition with { Z = 0 };
        if (life == null || _shown == _left)
            return;
        _shown = MathF.Abs(_shown - _left) < 0.005f ? _left : float.Lerp(_left, _shown, MathF.Exp(-Speed * GameTime.Delta));
        life.Transform.LocalScale = new Vector3(Math.Max(_shown, 0.0001f), 1, 1);
    }

    internal void Forget() => (Anchor, _left, _shown) = (null, -1, -1);
}
