namespace ZaVidaRideva.GameEngine.Scene;

// The leader follows somebody, over maps if need be, until the player does something else.
public partial class GScene
{
    private const int Nobody = -1;

    public int FollowTargetRoleID { get; private set; } = Nobody;
    public int FollowTargetX { get; private set; } = Nobody;
    public int FollowTargetY { get; private set; } = Nobody;

    /// <summary>Sets out for the place of somebody; the same place again changes nothing.</summary>
    public void StartFollowTarget(int roleID, int mapCode, int x, int y)
    {
        if ((roleID, x, y) == (FollowTargetRoleID, FollowTargetX, FollowTargetY))
            return;
        (FollowTargetRoleID, FollowTargetX, FollowTargetY) = (roleID, x, y);
        if (!GetReady())
            return;
        var target = new Point(x, y);
        if (mapCode == MapCode && Global.CurrentMapData is { fixedObstruction: { } ground } map)
        {
            var cell = Global.GetAGridPointIn4Direction(CellOf(target), ground, map);
            target = new Point(cell.X * map.GridSizeX, cell.Y * map.GridSizeY);
        }
        if (Begin(Global.FindAutoRoadItemsEx(mapCode, target), mapCode, new Point(x, y), 0, new Errand(ExtActionTypes.EXACTION_FOLLOW, roleID))) ProcessAutoFindRoad();
    }

    /// <summary>Keeps the leader within a range of somebody: beside him by chance, or ahead of him when he walks towards the rim.</summary>
    public void StartFollowTarget(int roleID, int mapCode, int x, int y, int myMapCode, int myX, int myY, int range)
    {
        if (mapCode != myMapCode || ObjectsManager.FindSprite(roleID) is not { } target)
        {
            StartFollowTarget(roleID, mapCode, x, y);
            return;
        }
        var (reach, their, mine) = (Math.Max(range / 100, 1), CellOf(new Point(x, y)), CellOf(new Point(myX, myY)));
        var rim = reach - 1;
        var away = Math.Max(Math.Abs(mine.X - their.X), Math.Abs(mine.Y - their.Y));
        var goal = mine;
        if (away <= rim - 1)
        {
            if (FollowTargetRoleID > 0) return;
        }
        else if (away > rim)
            goal = new Point(their.X + Random.Shared.Next(1 - reach, reach), their.Y + Random.Shared.Next(1 - reach, reach));
        else
        {
            var ahead = Global.GetDirectionSubPoint(target.Direction);
            goal = new Point(mine.X + 2 * rim * ahead.X, mine.Y + 2 * rim * ahead.Y);
            if (Math.Max(Math.Abs(goal.X - their.X), Math.Abs(goal.Y - their.Y)) > rim) return;
        }
        StartFollowTarget(roleID, mapCode, goal.X * 100, goal.Y * 100);
    }

    public static bool IsInArea(int myX, int myY, int minX, int maxX, int minY, int maxY) => myX >= minX && myX <= maxX && myY >= minY && myY <= maxY;

    public void StopFollowTarget()
    {
        FollowTargetRoleID = FollowTargetX = FollowTargetY = Nobody;
        if (Global.Data.Journey.Errand.Follows) Global.Data.Journey.Errand = Errand.None;
    }
}
