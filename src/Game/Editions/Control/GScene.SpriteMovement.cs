namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Scripts know it by this name.</summary>
    public bool _LinearMove(GSprite sprite, Point p, GActions action, ExtActionTypes extAction, double moveCost,
        long startMoveTicks, bool recalcPos, List<int>? pathString, bool noMouseHint, int currentPathIndex) =>
        AStarMove(sprite, p, action, extAction, pathString, noMouseHint, currentPathIndex);

    /// <summary>Brings the leader a step nearer to a place, around what is in the way; on its own cell he only turns.</summary>
    /// <param name="externalAction">At least: 1 walks, 2 runs; -1 leaves it to how far the place is.</param>
    public void MoveToPoint(Point p, bool ignoreObs = false, int externalAction = -1)
    {
        if (Leader is not { VLife: > 0 } leader)
            return;
        var direction = CalcDirection(leader.Coordinate, p);
        var gait = Math.Max(externalAction, Global.GetMovingAction(leader.Coordinate, p));
        if (gait < 0)
        {
            (leader.Action, leader.Rotation) = (GActions.Stand, CalcRotation(leader, p));
            InstantStand(direction);
        }
        else if ((gait == 1 || !SaverinUtils.RunTo(this, leader, direction, 0, NoPoint, ignoreObs)) && !SaverinUtils.WalkTo(this, leader, direction, 0, NoPoint))
            TryToRun(direction, false, false);
    }

    public static void AnimationMoveSprite2(GSprite sprite, Point p) => AnimationMoveSprite(sprite, p);
}
