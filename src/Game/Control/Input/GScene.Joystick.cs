using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Joystick steering: the leader moves one or two cells per step.
public partial class GScene
{
    /// <summary>Distance in cm from the leader to the place at which the joystick points, and rotation of the screen against the map in
    /// degrees.</summary>
    private const int StickDistance = 100, ScreenRotation = 45;

    /// <summary>In frames: time between two turns, and between two reports of them to the server, during a skill that only lets the leader
    /// turn.</summary>
    private const int TurnInterval = 2, TurnReportInterval = 5;

    /// <summary>In cm: gaps in walls are not deeper than this.</summary>
    private const int MaxGapDepth = 800;

    private static readonly int[] SideDirections = [0, 1, -1, 2, -2];

    // Last place at which the leader slid along a wall, and the direction in which he slid.
    private (Point Place, int Direction)? _lastSlide;

    // Whether a wall determines the direction of this step instead of the joystick.
    private bool _isSlidingAlongWall;

    // Direction of the joystick when this step began; -1 at rest.
    private int _stepInput = -1;

    // Time in ms that the last step did not need. The next step gets it, otherwise the leader would stutter.
    private long _leftoverTime;

    public MovementControl MovementControl { get; }

    public Vector2 LastJoyPosition { get; private set; }

    /// <summary>Where the leader looks, or will look after this step if the player has changed the direction meanwhile.</summary>
    internal Quaternion Heading =>
        Global.GetInputDirection(Global.Joystick, out _) is >= 0 and var direction && direction != _stepInput
            ? Global.GetQuaternionByDir(direction) : Leader!.Rotation;

    /// <summary>Moves the leader by the joystick, in each frame and at the end of each step. Returns false if he cannot react
    /// now.</summary>
    public bool UpdateLeaderDirection(bool forceMove)
    {
        if (!Global.Joystick.Exists() || Leader is not { } leader || Global.IsDongJieSprite(leader))
            return false;
        var dir36 = Global.GetInput36Direction(Global.Joystick, out var pulled);
        var dir = Global.GetInputDirection(Global.Joystick, out _);
        if (dir36 < 0)
        {
            if (MovementControl.FollowsPointer) MovementControl.Steer();
            else MovementControl.OnReleased();
            LastJoyPosition = Vector2.Zero;
            return true;
        }
        if (OnLeaderPreMove())
            return false;
        MovementControl.Steer();
        SelectedOtherRoleSpriteList.Clear();
        var movement = !forceMove && StoryBoard.ContainStoryBoard(leader.RoleID) ? StoryBoard.FindStoryBoard(leader.RoleID) : null;
        var isLeavingRoute = movement != null && leader.FindRoadType != AutoFindRoadType.HandMove;
        if (isLeavingRoute) StoryBoard.RemoveStoryBoard(leader.RoleID);
        if (movement == null || isLeavingRoute) MoveByDirectionBy36Dir(dir36, dir, false, Global.Data.MoveMode == 1 ? 2 : 1);
        // If the leader cannot step into this direction, no step replaces his old path on the server, and he would walk to its end there.
        if (isLeavingRoute && StoryBoard.FindStoryBoard(leader.RoleID) == movement)
            GameInstance.Game.SpriteMoveEnd(leader.Coordinate, leader.Direction);
        LastJoyPosition = pulled;
        leader.LastJoyPosition = pulled;
        leader.WaitingDirection = dir;
        if (UIEventCenter.Instance.IsHaveObserver((int)EventType.PlayerPressJoystick))
            UIEventCenter.Instance.Execute(EventType.PlayerPressJoystick, dir36);
        return true;
    }

    /// <summary>Makes a step, or only turns a leader who cannot walk now.</summary>
    /// <param name="externalAction">1 walks, 2 runs.</param>
    public void MoveByDirectionBy36Dir(int dir36, int dir, bool ignoreObs, int externalAction)
    {
        if (Leader is not { VLife: > 0, canMove: true } leader || leader.Action == GActions.Attack || CooldownManager.IsInWalkPublicCD())
            return;
        var ahead = Global.GetExtensionPoint(leader.Coordinate, (dir36 * 10 + ScreenRotation) % 360, StickDistance);
        if (leader.IsRooted) Turn();
        else if (leader.SkillMoveType == GSkillMoveType.Rotate)
        {
            if (_renderSceneFrame % TurnInterval == 0) Turn();
            if (_renderSceneFrame % TurnReportInterval == 0) GameInstance.Game.SpriteChangeAngleCmd(leader.Direction, leader.YAngle);
        }
        else if (externalAction == 1) _ = SaverinUtils.WalkTo(this, leader, dir, 0, ahead) || TryToWalk(dir, false, false);
        else if (externalAction == 2) _ = SaverinUtils.RunTo(this, leader, dir, 0, ahead, ignoreObs) || TryToRun(dir, false, false);

        void Turn() => (leader.Direction, leader.Rotation) = (dir, Global.FromToRotation(leader.Coordinate, ahead, leader.Rotation));
    }

    /// <summary>Runs two cells ahead or along an obstacle, or one cell if there is no room for two. Otherwise the leader stops.</summary>
    public bool TryToRun(int direction, bool directTry7Dir, bool ignoreObs) => TryWithSideSteps(direction, directTry7Dir,
        (leader, stepDirection) => Global.Data.MoveMode != 0 && SaverinUtils.RunTo(this, leader, stepDirection, 0, NoPoint, ignoreObs)
            || SaverinUtils.RunTo(this, leader, stepDirection, 0, NoPoint, false),
        (leader, stepDirection) => SaverinUtils.RunTo(this, leader, stepDirection, 0, NoPoint, false, steps: 1));

    public bool TryToWalk(int direction, bool directTry7Dir, bool ignoreObs) =>
        TryWithSideSteps(direction, directTry7Dir, (leader, stepDirection) => SaverinUtils.WalkTo(this, leader, stepDirection, 0, NoPoint));

    /// <summary>Starts a single step over these cells. The first cell is the leader's own.</summary>
    public void StartStoryboard(GSprite sprite, List<ANode> path, int direction, GActions action, int extAction, Point toPos)
    {
        Global.TransPathToList(path, GameInstance.Game.CurrentSession.RolePathString);
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        var movement = new StoryBoard(sprite.RoleID);
        movement.Completed += (_, _) => Move_Completed(movement);
        path.RemoveAt(0);
        sprite.Destination = CenterOf(path[^1]);
        sprite.ExtAction = (ExtActionTypes)extAction;
        sprite.Direction = direction;
        sprite.Action = action;
        sprite.FindRoadType = AutoFindRoadType.HandMove;
        _stepInput = Global.GetInputDirection(Global.Joystick, out _);
        _isSlidingAlongWall = _stepInput >= 0 && Math.Abs(direction - _stepInput) % 4 == 2;
        StartMovement(movement, sprite, path, sprite.Destination, noAction: false, _leftoverTime);
    }

    private static Point NoPoint => new(-1, -1);

    private bool TryWithSideSteps(int direction, bool directTry7Dir, params Func<GSprite, int, bool>[] steps)
    {
        if (Leader is not { } leader)
            return false;
        var ahead = direction < 0 ? leader.Direction : direction;
        // A leader who has slid along a wall does not slide back, not even out of a gap in it. Otherwise he would run to and fro.
        if (Math.Abs(leader.Direction - ahead) % 4 == 2) _lastSlide = (leader.Coordinate, leader.Direction);
        var back = _lastSlide is { } slide && Global.InCircle(slide.Place, leader.Coordinate, MaxGapDepth) ? (slide.Direction + 4) % 8 : -1;
        // At a locked gate the player wants to get through, not to run to the end of the wall.
        var sides = IsHeadingForNpc(leader, ahead) ? SideDirections[..1] : LockedGate.IsBlockingLeader ? SideDirections[..3]
            : SideDirections;
        if (!directTry7Dir && Array.Exists(steps, step => Array.Exists(sides, side =>
                (ahead + side + 8) % 8 is var turned && (Math.Abs(side) < 2 || turned != back) && step(leader, turned))))
            return true;
        // Turn only the body. The direction is still needed, because it tells from where the leader has slid.
        if (direction >= 0) leader.Rotation = Global.GetQuaternionByDir(direction);
        if (leader.Action != GActions.Stand)
        {
            leader.Action = GActions.Stand;
            SendAction(leader, GActions.Stand);
        }
        return false;
    }

    /// <summary>Continues with the next step while the joystick is held.</summary>
    private bool ContinueByJoystick(StoryBoard movement)
    {
        if (AttackController.ApproachCast != null || !MovementControl.UsesJoystick)
            return false;
        _leftoverTime = movement.LeftoverTime;
        var isMoving = UpdateLeaderDirection(true) && Leader!.FindRoadType == AutoFindRoadType.HandMove;
        _leftoverTime = 0;
        return isMoving;
    }
}
