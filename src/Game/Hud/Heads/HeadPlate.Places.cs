using System.Numerics;

namespace Dawnmere.Game;

// Where it stands on the screen. Words that have no room fade; the life under them stays.
public sealed partial class HeadPlate
{
    private const float Rim = 100, MostLift = 46, FadeSpeed = 12;

    /// <summary>Words that are gone need this much more room to come back, so that they do not flicker.</summary>
    private const float ToReturn = 5;

    private float _half, _top, _bottom, _lift;
    private bool _isFolded;
    private Vector2 _head;
    private Vector4 _box;

    /// <summary>Whether it takes room from others.</summary>
    internal bool TakesRoom => IsSeen && !_isFolded;

    internal bool IsSeen { get; private set; }

    /// <summary>From the middle of the screen, in pixels.</summary>
    internal float Distance { get; private set; }

    /// <summary>Finds its head on the screen.</summary>
    internal void Look(Camera eye)
    {
        var at = eye.WorldToScreen(Anchor!.Position + new Vector3(0, Height, 0));
        IsSeen = !IsHidden && Anchor.Host.ActiveInHierarchy && at.Z > 0 && at.X > -Rim && at.X < Screen.WindowWidth + Rim && at.Y > -Rim && at.Y < Screen.WindowHeight + Rim;
        if (Host.ActiveSelf != IsSeen)
            Host.SetActive(IsSeen);
        if (!IsSeen)
            return;
        _head = new Vector2(at.X, at.Y);
        Distance = Vector2.Distance(_head, new Vector2(Screen.WindowWidth, Screen.WindowHeight) / 2);
        if (_isStale)
            Arrange();
    }

    /// <summary>Goes up until it hides none of those before it. If that is too far from its head, its words make way.</summary>
    internal void FindRoom(List<HeadPlate> all, int before, float unit)
    {
        var (lift, room) = (0f, _isFolded ? ToReturn * unit : 0);
        for (var i = 0; i < before && lift <= MostLift * unit; i++)
        {
            if (!all[i].TakesRoom)
                continue;
            var (other, y) = (all[i]._box, _head.Y + lift);
            if (MathF.Abs(_head.X - (other.X + other.Z) / 2) >= _half * unit + (other.Z - other.X) / 2 + room || y - _bottom * unit - room >= other.W || y + _top * unit + room <= other.Y)
                continue;
            lift = other.W + _bottom * unit + room + 1 - _head.Y;
            i = -1;
        }
        _isFolded = lift > MostLift * unit;
        if (_isFolded) lift = 0;
        _box = new Vector4(_head.X - _half * unit, _head.Y + lift - _bottom * unit, _head.X + _half * unit, _head.Y + lift + _top * unit);
        _lift = Towards(_lift, lift, 0.5f);
    }

    /// <summary>Stands on whole pixels, so that letters stay sharp.</summary>
    internal void Stand(Camera screen)
    {
        Transform.Position = screen.ScreenToWorld(new Vector3(MathF.Round(_head.X), MathF.Round(_head.Y + _lift), 0));
        Transform.LocalPosition = Transform.LocalPosition with { Z = 0 };
        if (words != null) words.alpha = Towards(words.alpha, _isFolded ? 0 : 1, 0.02f);
        if (life == null || _shown == _left)
            return;
        _shown = MathF.Abs(_shown - _left) < 0.005f ? _left : float.Lerp(_left, _shown, MathF.Exp(-Speed * GameTime.Delta));
        life.fillAmount = _shown;
    }

    private static float Towards(float from, float to, float close) =>
        MathF.Abs(from - to) < close ? to : float.Lerp(to, from, MathF.Exp(-FadeSpeed * GameTime.Delta));
}
