namespace Dawnmere.Game;

/// <summary>Carries somebody evenly to another place. Until he is there he does not move by himself, however it ends.</summary>
public abstract class ForcedMove : Behaviour
{
    private Point _from;
    private double _start;
    private float _seconds;

    protected GSprite? Sprite { get; private set; }

    protected Point Goal { get; private set; }

    protected static Point CentreOf(Point place) => new(Global.Grid2CentiMeter(Global.CentiMeter2Grid(place.X)), Global.Grid2CentiMeter(Global.CentiMeter2Grid(place.Y)));

    protected void Carry(GSprite sprite, Point goal, float seconds)
    {
        (Sprite, Goal, _from, _start, _seconds) = (sprite, goal, sprite.Coordinate, GameTime.Time, seconds);
        sprite.canMove = false;
        Enabled = true;
    }

    /// <summary>A step of the way; tells whether it was the last one.</summary>
    protected bool Advance(GSprite sprite)
    {
        var share = _seconds <= 0 || _from == Goal ? 1 : Math.Min(1, (GameTime.Time - _start) / _seconds);
        sprite.Coordinate = new Point((int)(_from.X + (Goal.X - _from.X) * share), (int)(_from.Y + (Goal.Y - _from.Y) * share));
        return share >= 1;
    }

    protected override void OnDisabled()
    {
        if (Sprite != null) Sprite.canMove = true;
    }
}
