using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Name that scripts use for AStarMove.</summary>
    public bool _LinearMove(GSprite sprite, Point p, GActions action, ExtActionTypes extAction, double moveCost,
        long startMoveTicks, bool recalcPos, List<int>? pathString, bool noMouseHint, int currentPathIndex) =>
        AStarMove(sprite, p, action, extAction, pathString, noMouseHint, currentPathIndex);

    /// <summary>Moves the player one step towards a point, around obstacles. On the same cell he only turns.</summary>
    /// <param name="externalAction">Slowest allowed movement: 1 walks, 2 runs. -1 lets the distance decide.</param>
    public void MoveToPoint(Point p, bool ignoreObs = false, int externalAction = -1)
    {
        if (Leader is not { VLife: > 0 } leader)
            return;
        var direction = CalcDirection(leader.Coordinate, p);
        var action = Math.Max(externalAction, Global.GetMovingAction(leader.Coordinate, p));
        if (action < 0)
        {
            (leader.Action, leader.Rotation) = (GActions.Stand, CalcRotation(leader, p));
            InstantStand(direction);
        }
        else if ((action == 1 || !SaverinUtils.RunTo(this, leader, direction, 0, NoPoint, ignoreObs))
            && !SaverinUtils.WalkTo(this, leader, direction, 0, NoPoint))
            TryToRun(direction, false, false);
    }

    public static Quaternion CalcRotation(GSprite sprite, Point p) => Global.FromToRotation(sprite.Coordinate, p, sprite.Rotation);

    public static void AnimationMoveSprite2(GSprite sprite, Point p) => AnimationMoveSprite(sprite, p);
}
