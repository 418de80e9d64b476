namespace ZaVidaRideva.GameEngine.Scene;

// Movement to a destination: requested by the client, or reported by the server.
public partial class GScene
{
    /// <summary>Values of autoBuildFlag: the server has sent only the destination, and the client builds the path for walking or
    /// running.</summary>
    private const int BuildWalkPath = 4, BuildRunPath = 6;

    /// <summary>Moves a living sprite to a place, and tells the server about the leader and pets. Returns false if the sprite does not
    /// move.</summary>
    public bool LinearMove(GSprite sprite, Point to, GActions action, ExtActionTypes extAction = ExtActionTypes.EXTACTION_NONE,
        bool noMouseHint = false)
    {
        if (sprite.VLife <= 0)
            return false;
        var from = sprite.Coordinate;
        if (!AStarMove(sprite, to, action, extAction, noMouseHint: noMouseHint))
            return false;
        if (sprite == Leader) GameInstance.Game.SpriteMoveTo(from, to, action, (int)extAction);
        else if (sprite.SpriteType == GSpriteTypes.Pet) GameInstance.Game.ChongWuMoveTo(sprite, from, to, action, (int)extAction);
        return true;
    }

    /// <summary>Moves a sprite to a cell that the server has sent as text: "column,row", or "0,0" to stop.</summary>
    public void LinearMove(GSprite sprite, string moveData, int moveSpeed)
    {
        if (moveData.Split(',') is not [var column, var row])
            return;
        var x = ConvertExt.SafeConvertToInt32(column);
        var y = ConvertExt.SafeConvertToInt32(row);
        if ((x, y) == (0, 0)) StoryBoard.StopStoryBoard(sprite.RoleID, -1);
        else ServerLinearMove(sprite.RoleID, GActions.Run, Global.Grid2CentiMeter(x), Global.Grid2CentiMeter(y), moveSpeed / 1000.0, 0,
            BuildWalkPath, null);
    }

    /// <summary>Called when a sprite starts to move. For players the server sends the whole path, for monsters only the
    /// destination.</summary>
    public void ServerLinearMove(int roleID, GActions action, int toX, int toY, double moveCost, ExtActionTypes extAction,
        int autoBuildFlag,
        List<int>? pathString, int currentPathIndex = 0)
    {
        if (!EnableChangMap)
            return;
        if (roleID == Leader?.RoleID)
        {
            TCPPing.RecordRecCmd((int)TCPGameServerCmds.CMD_SPR_MOVE);
            Leader.MoveSpeed = moveCost;
            return;
        }
        if (ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        if (sprite.VLife <= 0)
        {
            DealSpecialMonsterDead(sprite);
            return;
        }
        var goal = new Point(toX, toY);
        sprite.MoveSpeed = moveCost;
        sprite.Rotation = Global.FromToRotation(sprite.Coordinate, goal, sprite.Rotation);
        if (pathString == null && autoBuildFlag is BuildWalkPath or BuildRunPath)
        {
            // The number of corners in the path decides whether the sprite walks or runs.
            var start = CellOf(sprite.Coordinate);
            var end = CellOf(goal);
            pathString = [start.X, start.Y, end.X, end.Y];
            if (autoBuildFlag == BuildRunPath) pathString.InsertRange(0, [start.X, start.Y]);
        }
        AStarMove(sprite, goal, action, extAction, pathString, noMouseHint: true, currentPathIndex);
    }

    /// <summary>Moves the leader to a place. With an offset he stops before it on his side, one cell away for each 50 of the
    /// offset.</summary>
    public bool LinearMoveByRunTo(Point p, int offset, ExtActionTypes extAction, bool noMouseHint = true, GActions action = GActions.Run)
    {
        if (Leader is not { } leader)
            return false;
        HideClickMarker();
        var place = GetAOffsetGridPoint(p, leader.Coordinate, offset < 1 ? 0 : Math.Max(offset / 50, 1));
        if (Global.OnObstruction(place, Global.CurrentMapData) && FindLinearNoObsMaxPoint(leader, place, out var last))
            place = CenterOf(last);
        return LinearMove(leader, place, action, extAction, noMouseHint);
    }

    /// <summary>Returns a free place this many cells from <paramref name="pt1"/>, if possible towards <paramref name="pt2"/>;
    /// <paramref name="pt1"/> itself if there is none.</summary>
    public static Point GetAOffsetGridPoint(Point pt1, Point pt2, int gridNum)
    {
        if (gridNum <= 0)
            return pt1;
        var direction = (int)Global.GetDirectionByAspect(pt2.X, pt2.Y, pt1.X, pt1.Y);
        var cell = CellOf(pt1);
        for (var turn = 0; turn < 8; turn++)
        {
            var step = Global.GetDirectionSubPoint((direction + turn) % 8);
            var there = new Point(cell.X + step.X * gridNum, cell.Y + step.Y * gridNum);
            if (!Global.OnObstructionByGrid(there, Global.CurrentMapData))
                return CenterOf(there);
        }
        return pt1;
    }
}
