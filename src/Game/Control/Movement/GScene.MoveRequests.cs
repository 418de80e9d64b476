namespace ZaVidaRideva.GameEngine.Scene;

// Moves that are asked for by their goal: the leader's, which the server hears of, and those that the server tells.
public partial class GScene
{
    /// <summary>How the server wants a way built of which it tells only the goal: walked, or run.</summary>
    private const int WalkThere = 4, RunThere = 6;

    /// <summary>Sends the living to a place and tells the server. False when they stay where they are.</summary>
    public bool LinearMove(GSprite sprite, Point to, GActions action, ExtActionTypes extAction = ExtActionTypes.EXTACTION_NONE, bool noMouseHint = false)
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

    /// <summary>Moves somebody as a text of the server says: "column,row", or "0,0" to stop.</summary>
    public void LinearMove(GSprite sprite, string moveData, int moveSpeed)
    {
        if (moveData.Split(',') is not [var column, var row])
            return;
        var x = ConvertExt.SafeConvertToInt32(column);
        var y = ConvertExt.SafeConvertToInt32(row);
        if ((x, y) == (0, 0)) StoryBoard.StopStoryBoard(sprite.RoleID, -1);
        else ServerLinearMove(sprite.RoleID, GActions.Run, Global.Grid2CentiMeter(x), Global.Grid2CentiMeter(y), moveSpeed / 1000.0, 0, WalkThere, null);
    }

    /// <summary>Somebody sets out. Roles send their whole way, monsters the cell they go to.</summary>
    public void ServerLinearMove(int roleID, GActions action, int toX, int toY, double moveCost, ExtActionTypes extAction, int autoBuildFlag,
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
        if (pathString == null && autoBuildFlag is WalkThere or RunThere)
        {
            // The number of corners decides between walking and running.
            var start = CellOf(sprite.Coordinate);
            var end = CellOf(goal);
            pathString = [start.X, start.Y, end.X, end.Y];
            if (autoBuildFlag == RunThere) pathString.InsertRange(0, [start.X, start.Y]);
        }
        AStarMove(sprite, goal, action, extAction, pathString, noMouseHint: true, currentPathIndex);
    }

    /// <summary>Brings the leader near a place: so many centimetres before it, on the side he comes from.</summary>
    public bool LinearMoveByRunTo(Point p, int offset, ExtActionTypes extAction, bool noMouseHint = true, GActions action = GActions.Run)
    {
        if (Leader is not { } leader)
            return false;
        HideClickMarker();
        var place = GetAOffsetGridPoint(p, leader.Coordinate, offset < 1 ? 0 : Math.Max(offset / 50, 1));
        if (Global.OnObstruction(place, Global.CurrentMapData) && FindLinearNoObsMaxPoint(leader, place, out var last)) place = CenterOf(last);
        return LinearMove(leader, place, action, extAction, noMouseHint);
    }

    /// <summary>A free place so many cells from one point, towards another if there is room; else the point itself.</summary>
    public static Point GetAOffsetGridPoint(Point pt1, Point pt2, int gridNum)
    {
        if (gridNum <= 0)
            return pt1;
        var toward = (int)Global.GetDirectionByAspect(pt2.X, pt2.Y, pt1.X, pt1.Y);
        var cell = CellOf(pt1);
        for (var turn = 0; turn < 8; turn++)
        {
            var step = Global.GetDirectionSubPoint((toward + turn) % 8);
            var there = new Point(cell.X + step.X * gridNum, cell.Y + step.Y * gridNum);
            if (!Global.OnObstructionByGrid(there, Global.CurrentMapData))
                return CenterOf(there);
        }
        return pt1;
    }
}
