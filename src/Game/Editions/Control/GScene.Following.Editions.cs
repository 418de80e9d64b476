namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Keeps the leader within a range of another player. Beyond the range he goes to a random place near that player. At its edge
    /// he runs in the direction in which that player looks, if this leads back into the range.</summary>
    public void StartFollowTarget(int roleID, int mapCode, int x, int y, int myMapCode, int myX, int myY, int range)
    {
        if (mapCode != myMapCode || ObjectsManager.FindSprite(roleID) is not { } target)
        {
            StartFollowTarget(roleID, mapCode, x, y);
            return;
        }
        var maxCells = Math.Max(range / 100, 1);
        var targetCell = CellOf(new Point(x, y));
        var leaderCell = CellOf(new Point(myX, myY));
        var border = maxCells - 1;
        var away = Math.Max(Math.Abs(leaderCell.X - targetCell.X), Math.Abs(leaderCell.Y - targetCell.Y));
        var goal = leaderCell;
        if (away <= border - 1)
        {
            if (FollowTargetRoleID > 0) return;
        }
        else if (away > border)
            goal = new Point(targetCell.X + Random.Shared.Next(1 - maxCells, maxCells),
                targetCell.Y + Random.Shared.Next(1 - maxCells, maxCells));
        else
        {
            var ahead = Global.GetDirectionSubPoint(target.Direction);
            goal = new Point(leaderCell.X + 2 * border * ahead.X, leaderCell.Y + 2 * border * ahead.Y);
            if (Math.Max(Math.Abs(goal.X - targetCell.X), Math.Abs(goal.Y - targetCell.Y)) > border) return;
        }
        StartFollowTarget(roleID, mapCode, goal.X * 100, goal.Y * 100);
    }

    public static bool IsInArea(int myX, int myY, int minX, int maxX, int minY, int maxY) =>
        myX >= minX && myX <= maxX && myY >= minY && myY <= maxY;
}
