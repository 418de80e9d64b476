namespace ZaVidaRideva.GameEngine.Scene;

// The server stops the leader: it holds him, throws him back, refuses a step or puts him elsewhere. Nothing that he was about is over by that.
public partial class GScene
{
    /// <summary>Centimetres: whoever is put farther away has left the place behind where he was about to go.</summary>
    private const int WithinSight = 1500;

    /// <summary>Nothing keeps him from setting out. Whoever sends him on by himself asks this each time: his route, his fight, a chase.</summary>
    private static bool CanGo(GSprite leader) => leader is { VLife: > 0, canMove: true, IsRooted: false, Action: not GActions.Magic };

    /// <summary>Interrupts the leader's movement without ending his route: its current leg begins again as soon as he can move. A walk
    /// within sight resumes in the same way. Fights and steering find their way by themselves. If the server has moved him far away, he
    /// leaves the fight.</summary>
    /// <param name="place">Where the server has him now.</param>
    private void Interrupt(GSprite leader, Point place)
    {
        var journey = Global.Data.AutoTravel;
        var isWalk = journey.Legs == null && leader.FindRoadType == AutoFindRoadType.None && StoryBoard.FindStoryBoard(leader.RoleID) is { IsOver: false };
        var findsWayAnew = MovementControl.IsOn || AttackController.ApproachCast != null || Global.IsAutoFighting();
        var isWithinSight = Global.InCircle(place, leader.Coordinate, WithinSight);
        if (isWalk && !findsWayAnew && isWithinSight) GoWhenFree(leader.Destination, journey.ArrivalAction);
        journey.GoBack();
        if (!isWithinSight) LeaveFight();
    }

    /// <summary>He is held, or has just been stopped: what is only a walk within sight waits like a leg of a route.</summary>
    private void GoWhenFree(Point place, ArrivalAction errand)
    {
        Global.Data.AutoTravel.Begin(errand, [new RoadItem { MapID = MapCode, ToPos = place, TeleportKey = -1 }]);
        Global.Data.AutoTravel.IsWalk = true;
    }

    /// <summary>Now he can, and it is a walk again: it leads to the very place, where a route ends a step before. That step may be what saves him.</summary>
    private bool WalkOn(GSprite leader, AutoTravel journey)
    {
        var place = journey.Goal!.ToPos;
        journey.End();
        return LinearMove(leader, place, GActions.Run);
    }

    /// <summary>Perhaps a scroll has saved him: he does not run back to whom he fought. By himself he fights on where he is, but a great foe he would seek again.</summary>
    private void LeaveFight()
    {
        if (Targets.PreferredTarget != null) AutoFight.Abandon();
        AttackController.Cancel();
        Targets.ClearExceptBoss();
        mCurrentState = null;
    }

    /// <summary>Pauses the leader's route for a cast. A route resumes afterwards, but a walk of a few steps after a click ends.</summary>
    private void PauseRoute()
    {
        if (Global.Data.AutoTravel.IsWalk) CancelAutoFindRoad(false);
        else Global.Data.AutoTravel.GoBack();
    }
}
