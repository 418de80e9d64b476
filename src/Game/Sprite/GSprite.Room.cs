using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>A great monster may come to stand where the leader is, or he within it. He then steps out to its edge, so that the player sees him, and
/// tells the server: what is struck is where he is seen. Others hear of it from there.</remarks>
public partial class GSprite
{
    /// <summary>In metres: whose body reaches less far hides nobody. A hero needs so much room himself, and steps aside so fast.</summary>
    private const float GreatReach = 0.8f, HerosReach = 0.35f, SidestepSpeed = 6;

    /// <summary>Down the screen, where nothing hides him: for whoever stands in the very middle.</summary>
    private static readonly Vector2 TowardEye = Vector2.Normalize(new Vector2(-1, -1));

    /// <summary>Eighths of a circle: straight on, or else as little round it as will do.</summary>
    private static readonly int[] Turns = [0, 1, -1, 2, -2, 3, -3, 4];

    /// <summary>How far the body of a great monster reaches from its middle; 0 for all others.</summary>
    private float _reach;

    private bool _isSteppingAside;

    internal void MeasureReach(Vector3 size) => _reach = (size.X + size.Z) / 4 is >= GreatReach and var reach ? reach : 0;

    /// <summary>Once a frame, for the leader. On his way he may run through it.</summary>
    private void StepAside()
    {
        if (VLife <= 0 || !canMove || LockSpriteChangePosition || StoryBoard.ContainStoryBoard(RoleID))
        {
            // The way begins with his place.
            _isSteppingAside = false;
            return;
        }
        var (here, place) = (new Vector2(cx, cy) / 100, Coordinate);
        foreach (var other in ObjectsManager.SpriteList.Values)
            // A centimetre is the least step.
            if (other is { _reach: > 0, VLife: > 0 } && new Vector2(other.cx, other.cy) / 100 is var middle && Vector2.Distance(here, middle) < other._reach + HerosReach - 0.01f
                && EdgeOf(middle, other._reach + HerosReach, here) is { } edge)
            {
                var way = edge - here;
                place = InCentimetres(here + way * Math.Min(1, SidestepSpeed * GameTime.Delta / way.Length()));
                break;
            }
        if (place != Coordinate)
        {
            (Coordinate, _isSteppingAside) = (place, true);
            MoveOnGrid();
        }
        else if (_isSteppingAside)
        {
            _isSteppingAside = false;
            GameInstance.Game.SpriteMoveEnd(Coordinate, Direction);
        }
    }

    /// <summary>The nearest place at the edge of a body where one can stand; none when it fills all the room there is.</summary>
    private static Vector2? EdgeOf(Vector2 middle, float room, Vector2 here)
    {
        var away = here - middle;
        away = away.Length() > 0.01f ? Vector2.Normalize(away) : TowardEye;
        foreach (var turn in Turns)
            if (middle + Vector2.Transform(away, Matrix3x2.CreateRotation(turn * MathF.PI / 4)) * room is var edge && !Global.OnObstruction(InCentimetres(edge), Global.CurrentMapData))
                return edge;
        return null;
    }

    private static Point InCentimetres(Vector2 place) => new((int)MathF.Round(place.X * 100), (int)MathF.Round(place.Y * 100));
}
