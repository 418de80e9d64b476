namespace ZaVidaRideva.GameEngine.Scene;

// The leader follows somebody, over maps if need be, until the player does something else.
public partial class GScene
{
    private const int Nobody = -1;

    /// <summary>In centimetres: from so near two stand beside each other.</summary>
    private const int Companions = 300;

    /// <summary>Where whom he follows was when he set out for him last.</summary>
    private Point _followed;

    public int FollowTargetRoleID => Global.Data.AutoTravel.ArrivalAction is { Follows: true, TargetID: var role } ? role : Nobody;
    public int FollowTargetX => FollowTargetRoleID == Nobody ? Nobody : _followed.X;
    public int FollowTargetY => FollowTargetRoleID == Nobody ? Nobody : _followed.Y;

    /// <summary>Sets out for the place of somebody; the same place again changes nothing.</summary>
    public void StartFollowTarget(int roleID, int mapCode, int x, int y)
    {
        if ((roleID, x, y) == (FollowTargetRoleID, FollowTargetX, FollowTargetY))
            return;
        // Whoever is after him already turns without a stop.
        var isOnHisWay = roleID == FollowTargetRoleID && Global.HasRoute;
        if (!isOnHisWay && !GetReady())
            return;
        _followed = new Point(x, y);
        if (!Begin(Global.FindAutoRoadItemsEx(mapCode, _followed), mapCode, _followed, 0, new ArrivalAction(ExtActionTypes.EXACTION_FOLLOW, roleID)))
        {
            // He has gone where the leader cannot: the way to where he was leads nowhere.
            CancelAutoFindRoad(true);
            return;
        }
        ProcessAutoFindRoad();
    }

    /// <summary>Goes on after somebody who has moved, if he is still followed.</summary>
    public void ReStartFollowTarget(int roleID, int mapCode, int x, int y)
    {
        if (Global.Data.AutoTravel is { Legs: not null, ArrivalAction.Follows: true }) StartFollowTarget(roleID, mapCode, x, y);
    }

    /// <summary>Keeps the leader within a range of somebody: beside him by chance, or ahead of him when he walks towards the rim.</summary>
    public void StartFollowTarget(int roleID, int mapCode, int x, int y, int myMapCode, int myX, int myY, int range)
    {
        if (mapCode != myMapCode || ObjectsManager.FindSprite(roleID) is not { } target)
        {
            StartFollowTarget(roleID, mapCode, x, y);
            return;
        }
        var reach = Math.Max(range / 100, 1);
        var their = CellOf(new Point(x, y));
        var mine = CellOf(new Point(myX, myY));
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
        if (Global.Data.AutoTravel.ArrivalAction.Follows) Global.Data.AutoTravel.ArrivalAction = ArrivalAction.None;
    }

    /// <summary>Whether the leader stands as he should before somebody. From afar he did not see who else is there.</summary>
    public bool IsBeside(Point place) => CellOf(Beside(place)) == CellOf(Leader!.Coordinate);

    /// <summary>Two steps from somebody, for the leader may ride, on the side that he comes from: nobody walks into his friend, or into who stands beside him.</summary>
    private Point Beside(Point place)
    {
        var leader = Leader!;
        var here = CellOf(place);
        if (CellOf(leader.Coordinate) is var own && own != here && Global.InCircle(place, leader.Coordinate, Companions) && !IsOccupied(own, leader))
            return leader.Coordinate;
        return (FollowTargetRoleID == Nobody ? null : StraightOn(here)) ?? StepFrom(here, 2) ?? StepFrom(here, 1) ?? FreeNear(place);
    }

    /// <summary>A free place so many steps from there, on the leader's side.</summary>
    private Point? StepFrom(Point here, int steps)
    {
        var best = (Point?)null;
        var least = double.MaxValue;
        for (var way = 0; way < 8; way++)
        {
            var step = Global.GetDirectionSubPoint(way);
            var there = here;
            if (!TakeStep(ref there, step) || steps != 1 && !TakeStep(ref there, step))
                continue;
            var far = Global.GetTwoPointDistance(CenterOf(there), Leader!.Coordinate);
            if (far < least && !IsOccupied(there, Leader)) (best, least) = (CenterOf(there), far);
        }
        return best;
    }

    /// <summary>Where the leader comes beside a friend without a turn. Who runs is somewhere else with each look,
    /// and another place beside him each time would be a swerve.</summary>
    private Point? StraightOn(Point here)
    {
        var there = CellOf(Leader!.Coordinate);
        var least = double.MaxValue;
        while (TakeStep(ref there, Global.GetDirectionSubPoint(Leader.Direction)) && Global.GetTwoPointDistance(CenterOf(there), CenterOf(here)) is var far && far < least)
        {
            if (far < Companions && !IsOccupied(there, Leader) && IsStraightWay(there, here)) return CenterOf(there);
            least = far;
        }
        return null;
    }
}
