using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Movement by charges and knockbacks. The position changes at once, and the body follows over the ground. Nothing else moves the
/// body until it has arrived.</remarks>
public partial class GSprite
{
    /// <summary>In m and m/s: how far the leader's body can be from his position on the server to slide back to it, and how fast it slides.
    /// The distance allows for a rejected charge and some steps.</summary>
    private const float MaxSlideBack = 15, SlideBackSpeed = 20;

    // Game times at which the body starts and arrives. The second one is 0 after the arrival.
    private double _bodyStart, _bodyArrival;

    /// <summary>Server time in ms until which the sprite is rooted.</summary>
    public long DingShenEndTime;

    /// <summary>The effect that shows what has frozen the sprite; frost if nothing else is known.</summary>
    internal int FreezeEffect = GScene.FrostEffect;

    /// <summary>Whether the sprite cannot move by itself, because frost, a web or a claw holds it. The server may still move it.</summary>
    public bool IsRooted => DingShenEndTime > Global.GetCorrectLocalTime();

    /// <summary>Whether the body is still on its way to the sprite's position.</summary>
    internal bool IsDisplaced => GameTime.Time < _bodyArrival;

    /// <summary>Whether the sprite may start to move. Always false while its body is displaced.</summary>
    public bool canMove { get => field && !IsDisplaced; set; } = true;

    /// <summary>Set it to hold the body in place. Also true while the body is on its way.</summary>
    public bool LockSpriteChangePosition
    {
        get => IsDisplaced;
        set => _bodyArrival = value ? double.PositiveInfinity : 0;
    }

    private Vector3 BodyOffset =>
        CurrTrans.Exists() ? new Vector3(_cx / 100f, CurrTrans!.LocalPosition.Y, _cy / 100f) - CurrTrans.LocalPosition : Vector3.Zero;

    /// <summary>Moves the sprite to a place. Its position changes at once, and the body follows over the ground.</summary>
    /// <param name="delay">Seconds until the body starts to move.</param>
    internal void Displace(Point place, float seconds, float delay = 0)
    {
        _bodyStart = GameTime.Time + delay;
        _bodyArrival = _bodyStart + seconds;
        Coordinate = place;
        MoveOnGrid();
        if (BodyOffset == Vector3.Zero) _bodyArrival = GameTime.Time;
    }

    /// <summary>Moves the sprite to its position on the server. If the body is close, it slides there over the ground.</summary>
    internal void SlideTo(Point place) =>
        Displace(place, BodyDistanceTo(place) is var distance && distance <= MaxSlideBack ? distance / SlideBackSpeed : 0);

    /// <summary>Returns the distance from the visible body to a place, in m.</summary>
    private float BodyDistanceTo(Point place) => CurrTrans.Exists()
        ? Vector2.Distance(new(CurrTrans!.LocalPosition.X, CurrTrans.LocalPosition.Z), new Vector2(place.X, place.Y) / 100) : 0;

    /// <summary>Called once per frame.</summary>
    private void UpdateDisplacement()
    {
        if (_bodyArrival == 0 || GameTime.Time < _bodyStart)
            return;
        if (IsDisplaced)
        {
            Move3D(BodyOffset * (float)(GameTime.Delta / (_bodyArrival - GameTime.Time + GameTime.Delta)));
            return;
        }
        _bodyArrival = 0;
        ChangeCoordinateProperty();
    }
}
