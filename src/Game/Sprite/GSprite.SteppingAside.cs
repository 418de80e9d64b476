using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>A large monster may come to stand where the leader is, or he within it or a villager. He then steps out to its edge, so that the player sees him, and
/// tells the server: what is struck is where he is seen. Others hear of it from there.</remarks>
public partial class GSprite
{
    /// <summary>In square metres: whoever shows less of himself, from his middle to one side, hides nobody.</summary>
    private const float LargeHalf = 1;

    /// <summary>In metres: a hero and a villager need so much room themselves, and he steps aside so fast.</summary>
    private const float OwnReach = 0.35f, SidestepSpeed = 6;

    /// <summary>In metres: no body is so large that one steps farther.</summary>
    private const float LongestStep = 3;

    /// <summary>Down the screen, where nothing hides him: for whoever stands in the very middle.</summary>
    private static readonly Vector2 TowardEye = Vector2.Normalize(new Vector2(-1, -1));

    /// <summary>How many places around a body he looks at where he cannot step straight out.</summary>
    private const int Around = 16;

    /// <summary>How far the body of a villager, or of a monster that could hide somebody, reaches from its middle; 0 for all others.</summary>
    private float _reach;

    private bool _isSteppingAside;

    internal void MeasureReach(Vector3 size) => _reach = (size.X + size.Z) / 4 is var reach && reach * size.Y >= LargeHalf ? reach : 0;

    /// <summary>Once a frame, for the leader. On his way he may run through it, and who is held stays where he is.</summary>
    private void StepAside()
    {
        if (VLife <= 0 || !canMove || IsRooted || StoryBoard.FindStoryBoard(RoleID) != null)
        {
            // The way begins with his place, also one that begins only with the next frame.
            _isSteppingAside = false;
            return;
        }
        var here = new Vector2(cx, cy) / 100;
        var place = Coordinate;
        if (EdgeNear(here) is { } edge)
        {
            var way = edge - here;
            place = InCentimetres(here + way * Math.Min(1, SidestepSpeed * GameTime.Delta / way.Length()));
        }
        if (place != Coordinate)
        {
            Coordinate = place;
            _isSteppingAside = true;
            MoveOnGrid();
        }
        else if (_isSteppingAside)
        {
            _isSteppingAside = false;
            GameInstance.Game.SpriteMoveEnd(Coordinate, Direction);
        }
    }

    /// <summary>Moves the body of another player to the place where his client says that he has stepped aside or stopped.</summary>
    internal void FollowStep(Point place)
    {
        // Who is thrown or charges gets there in his own time.
        if (!IsDisplaced) Displace(place, FarFrom(place) is var far && far <= LongestStep ? far / SidestepSpeed : 0);
        else Coordinate = place;
        MoveOnGrid();
    }

    /// <summary>The nearest place where no large body hides him and he can stand; none when he is seen, or when they fill all the room there is. Between two of
    /// them it is the same one with each step.</summary>
    private static Vector2? EdgeNear(Vector2 here)
    {
        var nearest = (Vector2?)null;
        var least = float.MaxValue;
        foreach (var body in ObjectsManager.SpriteList.Values)
        {
            if (!Hides(body, here))
                continue;
            var middle = new Vector2(body.cx, body.cy) / 100;
            var room = body._reach + OwnReach;
            var away = here - middle;
            Look(middle + (away.Length() > 0.01f ? Vector2.Normalize(away) : TowardEye) * room);
            for (var i = 0; i < Around; i++) Look(middle + Vector2.Transform(TowardEye, Matrix3x2.CreateRotation(i * MathF.Tau / Around)) * room);
        }
        return nearest;

        void Look(Vector2 edge)
        {
            if (Vector2.Distance(here, edge) is var far && far < least && !Global.OnObstruction(InCentimetres(edge), Global.CurrentMapData)
                && !ObjectsManager.SpriteList.Values.Any(body => Hides(body, edge)) && Global.Data.GameScene?.Telegraphs.BlocksStraightPath(InCentimetres(edge)) != true)
                (nearest, least) = (edge, far);
        }
    }

    /// <summary>A centimetre is the least step.</summary>
    private static bool Hides(GSprite body, Vector2 place) =>
        body is { _reach: > 0 } and ({ VLife: > 0 } or { SpriteType: GSpriteTypes.NPC })
            && Vector2.Distance(place, new Vector2(body.cx, body.cy) / 100) < body._reach + OwnReach - 0.01f;

    private static Point InCentimetres(Vector2 place) => new((int)MathF.Round(place.X * 100), (int)MathF.Round(place.Y * 100));
}
