namespace ZaVidaRideva.GameEngine.Scene;

// The leader follows another player, also to other maps.
public partial class GScene
{
    private const int NoTarget = -1;

    /// <summary>In cm: two players this close stand next to each other.</summary>
    private const int NearbyRange = 300;

    /// <summary>Position of the followed player when the leader last started a route to him.</summary>
    private Point _followedPosition;

    public int FollowTargetRoleID => Global.Data.AutoTravel.ArrivalAction is { IsFollowing: true, TargetID: var role } ? role : NoTarget;
    public int FollowTargetX => FollowTargetRoleID == NoTarget ? NoTarget : _followedPosition.X;
    public int FollowTargetY => FollowTargetRoleID == NoTarget ? NoTarget : _followedPosition.Y;

    /// <summary>Starts a route to another player. Does nothing if the position is unchanged.</summary>
    public void StartFollowTarget(int roleID, int mapCode, int x, int y)
    {
        if ((roleID, x, y) == (FollowTargetRoleID, FollowTargetX, FollowTargetY))
            return;
        // A leader who already follows this player changes his course without stopping.
        var isAlreadyFollowing = roleID == FollowTargetRoleID && Global.HasRoute;
        if (!isAlreadyFollowing && !TryPrepareRoute())
            return;
        _followedPosition = new Point(x, y);
        if (!BeginRoute(Global.FindAutoRoadItemsEx(mapCode, _followedPosition), mapCode, _followedPosition, 0,
            new ArrivalAction(ExtActionTypes.EXACTION_FOLLOW, roleID)))
        {
            // The followed player has gone where the leader cannot go. The route to his old position would be useless.
            CancelAutoFindRoad(true);
            return;
        }
        ProcessAutoFindRoad();
    }

    /// <summary>Starts a route to the new position of a player, if the leader is still following.</summary>
    public void ReStartFollowTarget(int roleID, int mapCode, int x, int y)
    {
        if (Global.Data.AutoTravel is { Legs: not null, ArrivalAction.IsFollowing: true }) StartFollowTarget(roleID, mapCode, x, y);
    }

    public void StopFollowTarget()
    {
        if (Global.Data.AutoTravel.ArrivalAction.IsFollowing) Global.Data.AutoTravel.ArrivalAction = ArrivalAction.None;
    }

    /// <summary>Whether the leader stands on the best free place next to this position. It may have changed on his way, because from far
    /// away he does not see the players there.</summary>
    public bool StandsBeside(Point place) => CellOf(FindPlaceBeside(place)) == CellOf(Leader!.Coordinate);

    /// <summary>Returns a free place next to a position: the leader's own place if he is close, else one on his side, if possible two cells
    /// away. Two cells leave room for a mount.</summary>
    private Point FindPlaceBeside(Point place)
    {
        var leader = Leader!;
        var here = CellOf(place);
        if (CellOf(leader.Coordinate) is var own && own != here && Global.InCircle(place, leader.Coordinate, NearbyRange)
            && !IsOccupied(own, leader))
            return leader.Coordinate;
        var ahead = FollowTargetRoleID == NoTarget ? null : FindPlaceAhead(here);
        return ahead ?? FindPlaceAtDistance(here, 2) ?? FindPlaceAtDistance(here, 1) ?? NearestFreePlace(place);
    }

    /// <summary>Returns the free place that is this many cells from a cell and closest to the leader, or null.</summary>
    private Point? FindPlaceAtDistance(Point here, int steps)
    {
        var best = (Point?)null;
        var minDistance = double.MaxValue;
        for (var direction = 0; direction < 8; direction++)
        {
            var step = Global.GetDirectionSubPoint(direction);
            var there = here;
            if (!TryStep(ref there, step) || steps != 1 && !TryStep(ref there, step))
                continue;
            var distance = Global.GetTwoPointDistance(CenterOf(there), Leader!.Coordinate);
            if (distance < minDistance && !IsOccupied(there, Leader) && !IsReserved(there))
            {
                best = CenterOf(there);
                minDistance = distance;
            }
        }
        return best;
    }

    /// <summary>Returns a place next to the followed player that the leader reaches without turning, or null. Otherwise he would swerve at
    /// each check, because a running player is somewhere else each time.</summary>
    private Point? FindPlaceAhead(Point here)
    {
        var there = CellOf(Leader!.Coordinate);
        var minDistance = double.MaxValue;
        while (TryStep(ref there, Global.GetDirectionSubPoint(Leader.Direction))
            && Global.GetTwoPointDistance(CenterOf(there), CenterOf(here)) is var distance && distance < minDistance)
        {
            if (distance < NearbyRange && !IsOccupied(there, Leader) && IsStraightPathFree(there, here)) return CenterOf(there);
            minDistance = distance;
        }
        return null;
    }
}
