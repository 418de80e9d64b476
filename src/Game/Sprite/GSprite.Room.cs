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
        var step = Vector2.Zero;
        foreach (var other in ObjectsManager.SpriteList.Values)
        {
            if (other is not { _reach: > 0, VLife: > 0 })
                continue;
            var way = new Vector2(cx - other.cx, cy - other.cy) / 100;
            var (far, room) = (way.Length(), other._reach + HerosReach);
            // A centimetre is the least step.
            if (far < room - 0.01f) step += (far > 0.01f ? way / far : TowardEye) * Math.Min(room - far, SidestepSpeed * GameTime.Delta);
        }
        var place = new Point(cx + Centimetres(step.X), cy + Centimetres(step.Y));
        if (place != Coordinate && !Global.OnObstruction(place, Global.CurrentMapData))
        {
            (Coordinate, _isSteppingAside) = (place, true);
            MoveOnGrid();
        }
        else if (_isSteppingAside)
        {
            _isSteppingAside = false;
            GameInstance.Game.SpriteMoveEnd(Coordinate, Direction);
        }

        static int Centimetres(float metres) => (int)MathF.Round(metres * 100, MidpointRounding.AwayFromZero);
    }
}
