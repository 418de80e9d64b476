namespace ZaVidaRideva.GameEngine.Scene;

// Moves sprites along their paths, and handles their arrival.
public partial class GScene
{
    /// <summary>Paths of the leader with at most this many corners end without a report to the server.</summary>
    private const int MaxUnreportedCorners = 2;

    /// <summary>Moves a sprite to a place, or along the path that the server has sent. Returns false if it stays where it is, as a rooted
    /// leader does.</summary>
    public bool AStarMove(GSprite sprite, Point p, GActions action, ExtActionTypes extAction = ExtActionTypes.EXTACTION_NONE,
        List<int>? pathString = null, bool noMouseHint = false, int currentPathIndex = 0)
    {
        if (sprite == Leader && sprite.IsRooted)
            return false;
        List<ANode>? path = Global.TransListToPathArr(pathString);
        if (currentPathIndex > 0 && currentPathIndex < path.Count) path.RemoveRange(0, currentPathIndex);
        var hasServerPath = path.Count > 0;
        if (hasServerPath)
        {
            if (sprite.SpriteType == GSpriteTypes.Monster) sprite.Coordinate = CenterOf(path[0]);
            p = CenterOf(path[^1]);
        }
        if (CellOf(sprite.Coordinate) == CellOf(p))
        {
            StopMoving(sprite);
            return false;
        }
        if (!EnableChangMap)
            return false;
        var destination = p;
        if (!hasServerPath) path = FindOwnPath(sprite, ref destination);
        if (path == null)
        {
            StopMoving(sprite);
            if (sprite == Leader) HideClickMarker();
            return false;
        }
        if (sprite == Leader && AttackingSprite == null && !noMouseHint) ShowMouseLeftButtonUpEffect(p);
        var session = GameInstance.Game.CurrentSession;
        if (sprite == Leader) Global.TransPathToList(path, session.RolePathString);
        else if (sprite.SpriteType == GSpriteTypes.Pet) Global.TransPathToList(path, session.PetPathString);
        StartPath(sprite, path, p, destination, action, extAction);
        return true;
    }

    /// <summary>Finds a path for a sprite for which the server has sent none. Returns null if it cannot move. This also ends the leader's
    /// route, unless he is walking into range of an enemy.</summary>
    /// <param name="destination">Becomes the last free place on the straight line if no path leads there.</param>
    private List<ANode>? FindOwnPath(GSprite sprite, ref Point destination)
    {
        var start = CellOf(sprite.Coordinate);
        var goal = CellOf(destination);
        if (sprite.SpriteType == GSpriteTypes.Monster && FindStraightPath(sprite, start, goal) is { } straight)
            return straight;
        start = FindStartCell(sprite);
        var path = FindPath(sprite, start, goal);
        // If the leader cannot reach an enemy during his route, he gives up the enemy but not the route.
        if (path == null && IsLeaderAutoFindRoad(sprite) && AttackController.ApproachCast == null)
        {
            // A quest monster behind a barrier is not out of reach: the fight begins in front of the barrier.
            if (Global.Data.AutoTravel.ArrivalAction.Action != ExtActionTypes.EXTACTION_KILLMONSTER)
                GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.ErrAndBox, Global.GetLang("无法自动寻路"));
            CancelAutoFindRoad(true);
        }
        else if (path == null && FindLinearNoObsMaxPoint(sprite, destination, out var last))
        {
            path = FindPath(sprite, start, last);
            destination = CenterOf(last);
        }
        if (path != null && (path[0].x != start.X || path[0].y != start.Y)) path.Insert(0, new ANode(start.X, start.Y));
        return path;
    }

    /// <summary>Moves a sprite to another place at once.</summary>
    public static void AnimationMoveSprite(GSprite sprite, Point p)
    {
        if (!CanStandAt(p))
            return;
        sprite.Coordinate = p;
        sprite.MoveOnGrid();
    }

    /// <summary>Moves a sprite only on the map grid. Its body stays where it is.</summary>
    public static void AnimationMoveSprite3(GSprite sprite, Point p)
    {
        if (CanStandAt(p)) SaverinUtils.RunXY(sprite, CellOf(p).X, CellOf(p).Y);
    }

    public static int CalcDirection(Point op, Point ep) => (int)Global.GetDirectionByTan(ep.X, ep.Y, op.X, op.Y);

    public static double CalcDirection(GSprite sprite, Point p) => CalcDirection(sprite.Coordinate, p);

    /// <param name="yAngle">Negative values change nothing.</param>
    public static void ChangeDirection(GSprite sprite, int direction, int yAngle)
    {
        sprite.Direction = direction;
        if (yAngle >= 0) sprite.YAngle = yAngle;
    }

    /// <summary>Turns a sprite towards a place, and returns the direction.</summary>
    public static double ChangeDirection(GSprite sprite, Point p)
    {
        var direction = CalcDirection(sprite.Coordinate, p);
        ChangeDirection(sprite, direction, -1);
        return direction;
    }

    private static bool CanStandAt(Point p)
    {
        if (!Global.OnObstruction(p, Global.CurrentMapData))
            return true;
        OBDebug.LogError($"瞬移到阻挡点:{p.X} {p.Y}");
        return false;
    }

    private void StartPath(GSprite sprite, List<ANode> path, Point to, Point destination, GActions action, ExtActionTypes extAction)
    {
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        var movement = new StoryBoard(sprite.RoleID);
        movement.Completed += (_, _) => Move_Completed(movement);
        movement.OnMoved += Move_Changed;
        movement.OnAgainAutoFindRoad = Move_OnAgainAutoFindRoad;
        sprite.Destination = destination;
        sprite.ExtAction = extAction;
        sprite.Action = action;
        if (sprite.FindRoadType == AutoFindRoadType.HandMove) sprite.FindRoadType = AutoFindRoadType.None;
        if (path.Count > 1) path.RemoveAt(0);
        if (sprite.Coordinate != CenterOf(path[0])) sprite.Direction = CalcDirection(sprite.Coordinate, CenterOf(path[0]));
        StartMovement(movement, sprite, path, to, noAction: false);
    }

    private static void StartMovement(StoryBoard movement, GSprite sprite, List<ANode> path, Point to, bool noAction, long elapsedTicks = 0)
    {
        if (Global.CurrentMapData is { } map
            && movement.Start(sprite, path, map.GridSizeX, map.GridSizeY, to.X, to.Y, elapsedTicks, noAction))
            movement.Binding();
        else movement.Clear();
    }

    /// <summary>Turns the leader where he stands, and tells the server. If he sits or sleeps, he gets up.</summary>
    public void InstantStand(int direction)
    {
        if (Leader is not { } leader)
            return;
        StoryBoard.RemoveStoryBoard(leader.RoleID);
        if (leader.Action is GActions.Zuoxia or GActions.Shuijiao) leader.Action = GActions.Stand;
        if ((uint)direction < 8) leader.Direction = direction;
        SendAction(leader, GActions.Stand);
    }

    /// <summary>Sends an action with the leader's position and direction to the server.</summary>
    private static void SendAction(GSprite leader, GActions action) =>
        GameInstance.Game.SpriteAction(action, leader.Coordinate, leader.EnemyTarget, leader.YAngle, 0, -1, 0, leader.Direction, -1, -1);

    /// <summary>Stops a sprite where it is. If it is the leader, the server is told, or he would walk on there.</summary>
    public void StopMoving(GSprite sprite)
    {
        // A sprite that was hit is still under way, because the hit replaces the walking action only for a moment.
        var isUnderWay = sprite.Action is GActions.Walk or GActions.Run
            || sprite.Action == GActions.Injured && StoryBoard.FindStoryBoard(sprite.RoleID) != null;
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        if (!isUnderWay)
            return;
        sprite.Action = GActions.Stand;
        if (sprite == Leader) GameInstance.Game.SpriteMoveEnd(sprite.Coordinate, sprite.Direction);
    }

    private static void Move_Changed(StoryBoard movement, int x, int y)
    {
        if (ObjectsManager.FindSprite(movement.RoleID) is not { } sprite)
            return;
        sprite.MoveOnGrid();
        if (UIEventCenter.Instance.IsHaveObserver(SpriteMovedEvent))
            UIEventCenter.Instance.Execute(SpriteMovedEvent, [movement.RoleID, x, y, sprite.Direction]);
    }

    private void Move_Completed(StoryBoard movement)
    {
        var corners = movement.Path.Count;
        movement.Clear();
        if (ObjectsManager.FindSprite(movement.RoleID) is not { } sprite)
            return;
        sprite.FindRoadType = AutoFindRoadType.None;
        if (!(sprite == Leader && ContinueByJoystick(movement)) && sprite.Action != GActions.Magic) sprite.Action = GActions.Stand;
        if (sprite == Leader)
        {
            HideClickMarker();
            if (corners > MaxUnreportedCorners) GameInstance.Game.SpriteMoveEnd(sprite.Coordinate, sprite.Direction);
            if (Global.Data.AutoTravel.Legs == null) RunArrivalAction();
            ShowPackUpHanderAraoundCaiJi();
            UpdateBackPackState();
        }
        else if (sprite == Leader?.Pet && _isPetFetching) PickUpWithPet(sprite);
        if (UIEventCenter.Instance.IsHaveObserver(SpriteArrivedEvent))
            UIEventCenter.Instance.Execute(SpriteArrivedEvent, [sprite.RoleID, sprite.cx, sprite.cy]);
    }

    /// <summary>Called when the next cell of the leader's path is blocked, for example by another sprite. He walks around it.</summary>
    private void Move_OnAgainAutoFindRoad(StoryBoard movement, int x, int y)
    {
        if (ObjectsManager.FindSprite(movement.RoleID) is { } sprite && !(sprite == Leader && Telegraphs.Repath()))
            LinearMove(sprite, new Point(x, y), GActions.Run, sprite.ExtAction, noMouseHint: true);
    }

    private const int SpriteMovedEvent = 1000035, SpriteArrivedEvent = 1000036;
}
