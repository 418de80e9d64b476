namespace ZaVidaRideva.GameEngine.Scene;

// Interruptions of the leader's movement: when he is frozen, knocked back or moved by the server, and by his own skills. What he was doing
// resumes afterwards.
public partial class GScene
{
    /// <summary>In cm: a leader who is moved farther away does not return to his walk or fight.</summary>
    private const int SightRange = 1500;

    /// <summary>Whether the leader can start to move now. Auto-travel checks this before it starts a leg.</summary>
    private static bool CanStartMoving(GSprite leader) =>
        leader is { VLife: > 0, canMove: true, IsRooted: false, Action: not GActions.Magic };

    /// <summary>Interrupts the leader's movement without ending his route: its current leg restarts as soon as he can move. A short walk
    /// resumes in the same way. If the server has moved him far away, he leaves the fight.</summary>
    /// <param name="place">Where the server has moved him.</param>
    private void InterruptMovement(GSprite leader, Point place)
    {
        var travel = Global.Data.AutoTravel;
        var isWalk = travel.Legs == null && leader.FindRoadType == AutoFindRoadType.None
            && StoryBoard.FindStoryBoard(leader.RoleID) is { IsOver: false };
        var isReplanning = MovementControl.IsSteering || AttackController.ApproachCast != null || Global.IsAutoFighting();
        var isWithinSight = Global.InCircle(place, leader.Coordinate, SightRange);
        if (isWalk && !isReplanning && isWithinSight) WalkWhenFree(leader.Destination, travel.ArrivalAction);
        travel.RestartLeg();
        if (!isWithinSight) LeaveFight();
    }

    /// <summary>Turns a short walk into a route with one leg, which starts as soon as the leader can move.</summary>
    private void WalkWhenFree(Point place, ArrivalAction arrivalAction)
    {
        Global.Data.AutoTravel.Begin(arrivalAction, [new RoadItem { MapID = MapCode, ToPos = place, TeleportKey = -1 }]);
        Global.Data.AutoTravel.IsShortWalk = true;
    }

    /// <summary>Resumes a short walk. It leads exactly to the chosen place, whereas a route ends one step before. That step may take the
    /// leader out of a telegraph.</summary>
    private bool ResumeWalk(GSprite leader, AutoTravel travel)
    {
        var place = travel.Goal!.ToPos;
        travel.End();
        return LinearMove(leader, place, GActions.Run);
    }

    /// <summary>Leaves the fight after the server has moved the leader far away, perhaps by an escape scroll. The auto-fight continues at
    /// the new place, but ends if there was a boss, because the leader would return to it.</summary>
    private void LeaveFight()
    {
        if (Targets.PreferredTarget != null) AutoFight.StopAndKeepMoving();
        AttackController.Cancel();
        Targets.ClearExceptBoss();
        mCurrentState = null;
    }

    /// <summary>Pauses the leader's route for a cast. A route resumes afterwards, but a short walk ends.</summary>
    private void PauseRoute()
    {
        if (Global.Data.AutoTravel.IsShortWalk) CancelAutoFindRoad(false);
        else Global.Data.AutoTravel.RestartLeg();
    }
}
