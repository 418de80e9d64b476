using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Movement by charges and knockbacks. The position changes at once, and the body follows over the ground. Nothing else moves the
/// body until it has arrived.</remarks>
public partial class GSprite
{
    /// <summary>In metres: a charge that is not granted and some steps lead so far from where the server has the leader, and his body goes back so fast in a second.</summary>
    private const float MostAhead = 15, PaceBack = 20;

    // By the clock of the frames; the second is 0 once the body is there.
    private double _setsOut, _arrives;

    /// <summary>Server time in ms until which the sprite is rooted.</summary>
    public long DingShenEndTime;

    /// <summary>The effect that shows what held it last; frost, if nothing else is known.</summary>
    internal int HeldBy = GScene.Frost;

    /// <summary>Whether the sprite cannot move by itself, because frost, a web or a claw holds it. The server may still move it.</summary>
    public bool IsRooted => DingShenEndTime > Global.GetCorrectLocalTime();

    /// <summary>Whether the body is still on its way to the sprite's position.</summary>
    internal bool IsDisplaced => GameTime.Time < _arrives;

    /// <summary>Whether the sprite may start to move. Cleared by everything that moves it step by step.</summary>
    public bool canMove { get => field && !IsDisplaced; set; } = true;

    /// <summary>While set, the body stays where it is.</summary>
    public bool LockSpriteChangePosition
    {
        get => IsDisplaced;
        set => _arrives = value ? double.PositiveInfinity : 0;
    }

    private Vector3 WayOfBody => CurrTrans.Exists() ? new Vector3(_cx / 100f, CurrTrans!.LocalPosition.Y, _cy / 100f) - CurrTrans.LocalPosition : Vector3.Zero;

    /// <summary>Moves the sprite to a place. Its position changes at once, and the body follows over the ground.</summary>
    /// <param name="delay">Seconds until the body starts to move.</param>
    internal void Displace(Point place, float seconds, float delay = 0)
    {
        _setsOut = GameTime.Time + delay;
        _arrives = _setsOut + seconds;
        Coordinate = place;
        MoveOnGrid();
        if (WayOfBody == Vector3.Zero) _arrives = GameTime.Time;
    }

    /// <summary>It is where the server says. If it was seen near it, its body goes there over the ground.</summary>
    internal void GoBack(Point place) => Displace(place, FarFrom(place) is var far && far <= MostAhead ? far / PaceBack : 0);

    /// <summary>Metres from where its body is seen.</summary>
    private float FarFrom(Point place) => CurrTrans.Exists()
        ? Vector2.Distance(new(CurrTrans!.LocalPosition.X, CurrTrans.LocalPosition.Z), new Vector2(place.X, place.Y) / 100) : 0;

    /// <summary>Once a frame.</summary>
    private void GoOnCarried()
    {
        if (_arrives == 0 || GameTime.Time < _setsOut)
            return;
        if (IsDisplaced)
        {
            Move3D(WayOfBody * (float)(GameTime.Delta / (_arrives - GameTime.Time + GameTime.Delta)));
            return;
        }
        _arrives = 0;
        ChangeCoordinateProperty();
    }
}
