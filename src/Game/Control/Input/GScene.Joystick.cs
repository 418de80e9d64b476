using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// The leader goes where the stick is held, a step of one or two cells at a time.
public partial class GScene
{
    /// <summary>Centimetres that the stick points ahead, and by how much the screen is turned against the map.</summary>
    private const int Ahead = 100, ScreenTurn = 45;

    /// <summary>Frames between two turns, and between two words about them to the server, while a skill spins.</summary>
    private const int TurnSpan = 2, TellSpan = 5;

    /// <summary>Centimetres: a gap in a wall is no deeper than that.</summary>
    private const int Gap = 800;

    private static readonly int[] SideSteps = [0, 1, -1, 2, -2];

    // Where he went aside before a wall, and into which direction.
    private (Point Place, int Way)? _aside;

    // A wall leads this step along itself, and not the stick.
    private bool _isLed;

    // Where the stick pointed when this step began.
    private int _stepWish = -1;

    // What the step before had left of its time goes to the next one, or the leader would stumble.
    private long _spare;

    public MovementControl MovementControl { get; }

    public Vector2 LastJoyPosition { get; private set; }

    /// <summary>Where the leader looks, or is about to: other keys than those of this step turn him only at its end.</summary>
    internal Quaternion Heading => Global.GetInputDirection(Global.Joystick, out _) is >= 0 and var wish && wish != _stepWish ? Global.GetQuaternionByDir(wish) : Leader!.Rotation;

    /// <summary>Follows the stick, once a frame and at the end of each step. False when the leader cannot heed it now.</summary>
    public bool UpdateLeaderDirection(bool forceMove)
    {
        if (!Global.Joystick.Exists() || Leader is not { } leader || Global.IsDongJieSprite(leader))
            return false;
        var dir36 = Global.GetInput36Direction(Global.Joystick, out var pulled);
        var dir = Global.GetInputDirection(Global.Joystick, out _);
        if (dir36 < 0)
        {
            if (MovementControl.ByPointer) MovementControl.Lead();
            else MovementControl.LetGo();
            LastJoyPosition = Vector2.Zero;
            return true;
        }
        if (OnLeaderPreMove())
            return false;
        MovementControl.Lead();
        SelectedOtherRoleSpriteList.Clear();
        var way = !forceMove && StoryBoard.ContainStoryBoard(leader.RoleID) ? StoryBoard.FindStoryBoard(leader.RoleID) : null;
        var leavesWay = way != null && leader.FindRoadType != AutoFindRoadType.HandMove;
        if (leavesWay) StoryBoard.RemoveStoryBoard(leader.RoleID);
        if (way == null || leavesWay) MoveByDirectionBy36Dir(dir36, dir, false, Global.Data.MoveMode == 1 ? 2 : 1);
        // Where the keys lead nowhere no step takes its place, and the server would let him go that way to its end.
        if (leavesWay && StoryBoard.FindStoryBoard(leader.RoleID) == way) GameInstance.Game.SpriteMoveEnd(leader.Coordinate, leader.Direction);
        LastJoyPosition = pulled;
        leader.LastJoyPosition = pulled;
        leader.WaitingDirection = dir;
        if (UIEventCenter.Instance.IsHaveObserver((int)EventType.PlayerPressJoystick)) UIEventCenter.Instance.Execute(EventType.PlayerPressJoystick, dir36);
        return true;
    }

    /// <summary>A step, or only a turn for who cannot walk now.</summary>
    /// <param name="externalAction">1 walks, 2 runs.</param>
    public void MoveByDirectionBy36Dir(int dir36, int dir, bool ignoreObs, int externalAction)
    {
        if (Leader is not { VLife: > 0, canMove: true } leader || leader.Action == GActions.Attack || CooldownManager.IsInWalkPublicCD())
            return;
        var ahead = Global.GetExtensionPoint(leader.Coordinate, (dir36 * 10 + ScreenTurn) % 360, Ahead);
        if (leader.IsRooted) Turn();
        else if (leader.SkillMoveType == GSkillMoveType.Rotate)
        {
            if (_renderSceneFrame % TurnSpan == 0) Turn();
            if (_renderSceneFrame % TellSpan == 0) GameInstance.Game.SpriteChangeAngleCmd(leader.Direction, leader.YAngle);
        }
        else if (externalAction == 1) _ = SaverinUtils.WalkTo(this, leader, dir, 0, ahead) || TryToWalk(dir, false, false);
        else if (externalAction == 2) _ = SaverinUtils.RunTo(this, leader, dir, 0, ahead, ignoreObs) || TryToRun(dir, false, false);

        void Turn() => (leader.Direction, leader.Rotation) = (dir, Global.FromToRotation(leader.Coordinate, ahead, leader.Rotation));
    }

    /// <summary>Runs into a direction, or slides along what is in the way; else stands. Between stones there may be room for one cell only.</summary>
    public bool TryToRun(int direction, bool directTry7Dir, bool ignoreObs) => TryAround(direction, directTry7Dir,
        (leader, way) => Global.Data.MoveMode != 0 && SaverinUtils.RunTo(this, leader, way, 0, NoPoint, ignoreObs) || SaverinUtils.RunTo(this, leader, way, 0, NoPoint, false),
        (leader, way) => SaverinUtils.RunTo(this, leader, way, 0, NoPoint, false, steps: 1));

    public bool TryToWalk(int direction, bool directTry7Dir, bool ignoreObs) =>
        TryAround(direction, directTry7Dir, (leader, way) => SaverinUtils.WalkTo(this, leader, way, 0, NoPoint));

    /// <summary>A single step over these cells, the first of which is the leader's own.</summary>
    public void StartStoryboard(GSprite sprite, List<ANode> path, int direction, GActions action, int extAction, Point toPos)
    {
        Global.TransPathToList(path, GameInstance.Game.CurrentSession.RolePathString);
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        var board = new StoryBoard(sprite.RoleID);
        board.Completed += (_, _) => Move_Completed(board);
        path.RemoveAt(0);
        sprite.Destination = CenterOf(path[^1]);
        sprite.ExtAction = (ExtActionTypes)extAction;
        sprite.Direction = direction;
        sprite.Action = action;
        sprite.FindRoadType = AutoFindRoadType.HandMove;
        _stepWish = Global.GetInputDirection(Global.Joystick, out _);
        _isLed = _stepWish >= 0 && Math.Abs(direction - _stepWish) % 4 == 2;
        Begin(board, sprite, path, sprite.Destination, noAction: false, _spare);
    }

    private static Point NoPoint => new(-1, -1);

    private bool TryAround(int direction, bool directTry7Dir, params Func<GSprite, int, bool>[] steps)
    {
        if (Leader is not { } leader)
            return false;
        var ahead = direction < 0 ? leader.Direction : direction;
        // Where he slid to he does not come back from, not even out of a gap in the wall, or he would run to and fro before it.
        if (Math.Abs(leader.Direction - ahead) % 4 == 2) _aside = (leader.Coordinate, leader.Direction);
        var back = _aside is { } aside && Global.InCircle(aside.Place, leader.Coordinate, Gap) ? (aside.Way + 4) % 8 : -1;
        // Who runs against a shut gate means what lies behind it, not the end of its wall.
        var sides = MakesForVillager(leader, ahead) ? SideSteps[..1] : LockedGate.HoldsUp ? SideSteps[..3] : SideSteps;
        if (!directTry7Dir && Array.Exists(steps, step => Array.Exists(sides, side =>
                (ahead + side + 8) % 8 is var way && (Math.Abs(side) < 2 || way != back) && step(leader, way))))
            return true;
        // Only his body turns: where he looked tells from where he has slid.
        if (direction >= 0) leader.Rotation = Global.GetQuaternionByDir(direction);
        if (leader.Action != GActions.Stand)
        {
            leader.Action = GActions.Stand;
            Report(leader, GActions.Stand);
        }
        return false;
    }

    /// <summary>Goes on without a halt while the stick is held.</summary>
    private bool GoOnByStick(StoryBoard done)
    {
        if (AttackController.ApproachCast != null || !MovementControl.ByStick)
            return false;
        _spare = done.Spare;
        var isHeeded = UpdateLeaderDirection(true) && Leader!.FindRoadType == AutoFindRoadType.HandMove;
        _spare = 0;
        return isHeeded;
    }
}
