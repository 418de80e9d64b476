namespace ZaVidaRideva.GameEngine.Scene;

// Sends beings along their ways, and knows what follows when they arrive.
public partial class GScene
{
    /// <summary>A way of more corners than this ends with a word to the server; shorter ones it works out by itself.</summary>
    private const int ShortWay = 2;

    /// <summary>Moves a sprite to a place, or along the path that the server has sent. Returns false if it stays where it is, as a rooted
    /// leader does.</summary>
    public bool AStarMove(GSprite sprite, Point p, GActions action, ExtActionTypes extAction = ExtActionTypes.EXTACTION_NONE,
        List<int>? pathString = null, bool noMouseHint = false, int currentPathIndex = 0)
    {
        if (sprite == Leader && sprite.IsRooted)
            return false;
        List<ANode>? path = Global.TransListToPathArr(pathString);
        if (currentPathIndex > 0 && currentPathIndex < path.Count) path.RemoveRange(0, currentPathIndex);
        var isTold = path.Count > 0;
        if (isTold)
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
        if (!isTold) path = FindOwnWay(sprite, ref destination);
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
        Go(sprite, path, p, destination, action, extAction);
        return true;
    }

    /// <summary>The way of somebody to whom none is told, from the cell below him. Null when he stays where he is; the leader's route is over then.</summary>
    /// <param name="destination">Where nothing leads there, the last free place straight on.</param>
    private List<ANode>? FindOwnWay(GSprite sprite, ref Point destination)
    {
        var start = CellOf(sprite.Coordinate);
        var goal = CellOf(destination);
        if (sprite.SpriteType == GSpriteTypes.Monster && StraightOn(sprite, start, goal) is { } straight)
            return straight;
        start = Footing(sprite);
        var way = FindPath(sprite, start, goal);
        // Whom he cannot get at on his way is given up, not the way.
        if (way == null && IsLeaderAutoFindRoad(sprite) && AttackController.ApproachCast == null)
        {
            // Who shall be defeated behind a curtain of light is not out of reach: the fight begins before it.
            if (Global.Data.AutoTravel.ArrivalAction.Action != ExtActionTypes.EXTACTION_KILLMONSTER)
                GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.ErrAndBox, Global.GetLang("无法自动寻路"));
            CancelAutoFindRoad(true);
        }
        else if (way == null && FindLinearNoObsMaxPoint(sprite, destination, out var last))
        {
            way = FindPath(sprite, start, last);
            destination = CenterOf(last);
        }
        if (way != null && (way[0].x != start.X || way[0].y != start.Y)) way.Insert(0, new ANode(start.X, start.Y));
        return way;
    }

    /// <summary>Moves a sprite to another place at once.</summary>
    public static void AnimationMoveSprite(GSprite sprite, Point p)
    {
        if (!CanStandAt(p))
            return;
        sprite.Coordinate = p;
        sprite.MoveOnGrid();
    }

    /// <summary>Only the map learns of it: the body stays where it is seen.</summary>
    public static void AnimationMoveSprite3(GSprite sprite, Point p)
    {
        if (CanStandAt(p)) SaverinUtils.RunXY(sprite, CellOf(p).X, CellOf(p).Y);
    }

    public static int CalcDirection(Point op, Point ep) => (int)Global.GetDirectionByTan(ep.X, ep.Y, op.X, op.Y);

    public static double CalcDirection(GSprite sprite, Point p) => CalcDirection(sprite.Coordinate, p);

    /// <param name="yAngle">Below 0 it stays.</param>
    public static void ChangeDirection(GSprite sprite, int direction, int yAngle)
    {
        if (sprite.Direction == direction)
            return;
        sprite.Direction = direction;
        if (yAngle >= 0) sprite.YAngle = yAngle;
    }

    /// <summary>Turns somebody towards a place, and tells the direction.</summary>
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

    private void Go(GSprite sprite, List<ANode> path, Point to, Point destination, GActions action, ExtActionTypes extAction)
    {
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        var board = new StoryBoard(sprite.RoleID);
        board.Completed += (_, _) => Move_Completed(board);
        board.OnMoved += Move_Changed;
        board.OnAgainAutoFindRoad = Move_OnAgainAutoFindRoad;
        sprite.Destination = destination;
        sprite.ExtAction = extAction;
        sprite.Action = action;
        if (sprite.FindRoadType == AutoFindRoadType.HandMove) sprite.FindRoadType = AutoFindRoadType.None;
        if (path.Count > 1) path.RemoveAt(0);
        if (sprite.Coordinate != CenterOf(path[0])) sprite.Direction = CalcDirection(sprite.Coordinate, CenterOf(path[0]));
        Begin(board, sprite, path, to, noAction: false);
    }

    private static void Begin(StoryBoard board, GSprite sprite, List<ANode> path, Point to, bool noAction, long elapsedTicks = 0)
    {
        if (Global.CurrentMapData is { } map && board.Start(sprite, path, map.GridSizeX, map.GridSizeY, to.X, to.Y, elapsedTicks, noAction)) board.Binding();
        else board.Clear();
    }

    /// <summary>Turns the leader where he stands, and tells the server. If he sits or sleeps, he gets up.</summary>
    public void InstantStand(int direction)
    {
        if (Leader is not { } leader)
            return;
        StoryBoard.RemoveStoryBoard(leader.RoleID);
        if (leader.Action is GActions.Zuoxia or GActions.Shuijiao) leader.Action = GActions.Stand;
        if ((uint)direction < 8) leader.Direction = direction;
        Report(leader, GActions.Stand);
    }

    /// <summary>Others see what the leader does, where he stands and looks.</summary>
    private static void Report(GSprite leader, GActions action) =>
        GameInstance.Game.SpriteAction(leader.Direction, action, leader.Coordinate, leader.EnemyTarget, leader.YAngle, 0, -1, 0, -1, -1);

    /// <summary>Stops a sprite where it is. The server is told if it is the leader, or he would walk on there.</summary>
    public void StopMoving(GSprite sprite)
    {
        // A wound has only changed his looks for a moment.
        var isUnderWay = sprite.Action is GActions.Walk or GActions.Run || sprite.Action == GActions.Injured && StoryBoard.FindStoryBoard(sprite.RoleID) != null;
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
        if (!isUnderWay)
            return;
        sprite.Action = GActions.Stand;
        if (sprite == Leader) GameInstance.Game.SpriteMoveEnd(sprite.Coordinate, sprite.Direction);
    }

    private static void Move_Changed(StoryBoard board, int x, int y)
    {
        if (ObjectsManager.FindSprite(board.RoleID) is not { } sprite)
            return;
        sprite.MoveOnGrid();
        if (UIEventCenter.Instance.IsHaveObserver(SpriteMoved)) UIEventCenter.Instance.Execute(SpriteMoved, [board.RoleID, x, y, sprite.Direction]);
    }

    private void Move_Completed(StoryBoard board)
    {
        var corners = board.Path.Count;
        board.Clear();
        if (ObjectsManager.FindSprite(board.RoleID) is not { } sprite)
            return;
        sprite.FindRoadType = AutoFindRoadType.None;
        if (!(sprite == Leader && GoOnByStick(board)) && sprite.Action != GActions.Magic) sprite.Action = GActions.Stand;
        if (sprite == Leader)
        {
            HideClickMarker();
            if (corners > ShortWay) GameInstance.Game.SpriteMoveEnd(sprite.Coordinate, sprite.Direction);
            if (Global.Data.AutoTravel.Legs == null) Arrive();
            ShowPackUpHanderAraoundCaiJi();
            UpdateBackPackState();
        }
        else if (sprite == Leader?.Pet && _petToPick) TakeWithPet(sprite);
        if (UIEventCenter.Instance.IsHaveObserver(SpriteArrived)) UIEventCenter.Instance.Execute(SpriteArrived, [sprite.RoleID, sprite.cx, sprite.cy]);
    }

    /// <summary>Somebody has stepped onto the next cell: the leader walks around.</summary>
    private void Move_OnAgainAutoFindRoad(StoryBoard board, int x, int y)
    {
        if (ObjectsManager.FindSprite(board.RoleID) is { } sprite && !(sprite == Leader && Telegraphs.Repath()))
            LinearMove(sprite, new Point(x, y), GActions.Run, sprite.ExtAction, noMouseHint: true);
    }

    private const int SpriteMoved = 1000035, SpriteArrived = 1000036;
}
