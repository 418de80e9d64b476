using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>If the leader stands inside a large monster or an NPC, he steps out to its edge, so that the player can see him. The server is
/// told, so that attacks hit him where he is seen and other players see the step.</remarks>
public partial class GSprite
{
    /// <summary>In m²: half the width of a body times its height. Smaller bodies hide no player.</summary>
    private const float MinHidingArea = 1;

    /// <summary>In m and m/s: the radius of a player or NPC, and the speed of the step.</summary>
    private const float PlayerRadius = 0.35f, SidestepSpeed = 6;

    /// <summary>In m: no sidestep is longer, because no body is larger.</summary>
    private const float MaxSidestep = 3;

    /// <summary>Direction of the sidestep for a leader in the centre of a body: down the screen, where the body does not hide
    /// him.</summary>
    private static readonly Vector2 TowardCamera = Vector2.Normalize(new Vector2(-1, -1));

    /// <summary>Number of places around a body that are checked, besides its nearest edge.</summary>
    private const int EdgeSamples = 16;

    /// <summary>In m: radius of an NPC that blocks the way, or of a monster that is large enough to hide a player; 0 for all
    /// others.</summary>
    private float _bodyRadius;

    private bool _isSteppingAside;

    internal void SetBodySize(Vector3 size) =>
        _bodyRadius = (size.X + size.Z) / 4 is var reach && reach * size.Y >= MinHidingArea ? reach : 0;

    /// <summary>Called once per frame for the leader. A moving leader may pass through a body, and a rooted one stays where he
    /// is.</summary>
    private void StepAside()
    {
        if (VLife <= 0 || !canMove || IsRooted || StoryBoard.FindStoryBoard(RoleID) != null)
        {
            // The server need not be told about the end of the sidestep: a path begins at the leader's position, even if it starts only
            // with the next frame.
            _isSteppingAside = false;
            return;
        }
        var position = new Vector2(cx, cy) / 100;
        var place = Coordinate;
        if (FindVisiblePlace(position) is { } edge)
        {
            var offset = edge - position;
            place = InCentimetres(position + offset * Math.Min(1, SidestepSpeed * GameTime.Delta / offset.Length()));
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
        // A charge or knockback moves the body at its own speed.
        if (!IsDisplaced) Displace(place, BodyDistanceTo(place) is var distance && distance <= MaxSidestep ? distance / SidestepSpeed : 0);
        else Coordinate = place;
        MoveOnGrid();
    }

    /// <summary>Returns the nearest free place where no large body hides the leader. Null if he is visible already, or if there is no
    /// room.</summary>
    private static Vector2? FindVisiblePlace(Vector2 position)
    {
        var nearest = (Vector2?)null;
        var minDistance = float.MaxValue;
        foreach (var body in ObjectsManager.SpriteList.Values)
        {
            if (!Hides(body, position))
                continue;
            var middle = new Vector2(body.cx, body.cy) / 100;
            var room = body._bodyRadius + PlayerRadius;
            var away = position - middle;
            CheckEdge(middle + (away.Length() > 0.01f ? Vector2.Normalize(away) : TowardCamera) * room);
            for (var i = 0; i < EdgeSamples; i++)
                CheckEdge(middle + Vector2.Transform(TowardCamera, Matrix3x2.CreateRotation(i * MathF.Tau / EdgeSamples)) * room);
        }
        return nearest;

        void CheckEdge(Vector2 edge)
        {
            if (Vector2.Distance(position, edge) is var distance && distance < minDistance
                && !Global.OnObstruction(InCentimetres(edge), Global.CurrentMapData)
                && !ObjectsManager.SpriteList.Values.Any(body => Hides(body, edge))
                && Global.Data.GameScene?.Telegraphs.BlocksStraightPath(InCentimetres(edge)) != true)
            {
                nearest = edge;
                minDistance = distance;
            }
        }
    }

    /// <summary>Whether a body hides a player at this place. 1 cm is the shortest possible step, so this much overlap is allowed.</summary>
    private static bool Hides(GSprite body, Vector2 place) =>
        body is { _bodyRadius: > 0 } and ({ VLife: > 0 } or { SpriteType: GSpriteTypes.NPC })
            && Vector2.Distance(place, new Vector2(body.cx, body.cy) / 100) < body._bodyRadius + PlayerRadius - 0.01f;

    private static Point InCentimetres(Vector2 place) => new((int)MathF.Round(place.X * 100), (int)MathF.Round(place.Y * 100));
}
