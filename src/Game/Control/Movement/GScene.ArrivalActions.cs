namespace ZaVidaRideva.GameEngine.Scene;

// Approaches sprites and loot, and runs the action that is due on arrival.
public partial class GScene
{
    private bool IsRiding => Leader?.mHorseObject.Exists() == true;

    /// <summary>In cm: a walking leader gets this close to an NPC before he talks. A rider stops farther away, because his mount stands in
    /// between.</summary>
    private int TalkDistance => IsRiding ? ArrivalAction.TalkRange : 300;

    /// <summary>Plays the voice of an NPC.</summary>
    public static void PlayNPCTalk(int npcID)
    {
        if (ConfigNPCs.GetNPCTalkSoundByID(npcID) is { Length: > 0 } sound) KyAudioManager.Instance.PlayNPCTalkSound(sound);
    }

    /// <summary>Opens the dialog of an NPC. Returns false if the leader is too far away, or still walking closer.</summary>
    internal bool TryTalk(ArrivalAction arrivalAction)
    {
        var place = (ObjectsManager.FindSprite(FirstNpcID + arrivalAction.TargetID)
            ?? ObjectsManager.FindSpriteByExtensionID(arrivalAction.TargetID))?.Coordinate
            ?? Global.GetNPCPointByID(MapCode, arrivalAction.TargetID);
        if (Leader is not { } leader)
            return false;
        var isWalking = leader.Action is GActions.Walk or GActions.Run;
        if (!Global.InCircle(place, leader.Coordinate, isWalking ? TalkDistance : ArrivalAction.TalkRange))
            return false;
        // The end of his path is free, but here he would stop inside the other player. He never walks on into the NPC.
        if (isWalking && IsNextToPlayer(leader) && !Global.InCircle(place, leader.Coordinate, MountSpacing))
            return false;
        OpenDialog(leader, arrivalAction, place);
        return true;
    }

    /// <summary>Runs an action with a sprite or loot: at once if it is within <paramref name="reach"/> cm, else when the leader has arrived
    /// there.</summary>
    public void Approach(GSprite leader, IObject obj, ArrivalAction arrivalAction, int reach)
    {
        MovementControl.StopSteering();
        Global.Data.AutoTravel.Begin(arrivalAction);
        if (Global.InCircle(obj.Coordinate, leader.Coordinate, reach)) StopMoving(leader);
        else if (leader.IsRooted)
        {
            WalkWhenFree(obj.Coordinate, arrivalAction);
            return;
        }
        else if (LinearMoveByRunTo(obj.Coordinate, StopDistanceFor(arrivalAction), arrivalAction.Action))
            return;
        RunArrivalAction();
    }

    /// <summary>Returns how far before its target the leader stops for an action, as an offset for
    /// <see cref="LinearMoveByRunTo"/>.</summary>
    private int StopDistanceFor(ArrivalAction arrivalAction) => arrivalAction.Action switch
    {
        ExtActionTypes.EXTACTION_GETGOODSPACK => 0,
        ExtActionTypes.EXTACTION_CAIJI => Global.AutoFindRoadCaiJi,
        _ => IsRiding ? 150 : Global.AutoFindRoadOffset150,
    };

    /// <summary>Runs the arrival action. Tells the player if the leader could not get close enough.</summary>
    private void RunArrivalAction()
    {
        var travel = Global.Data.AutoTravel;
        var arrivalAction = travel.ArrivalAction;
        travel.ArrivalAction = ArrivalAction.None;
        if (!arrivalAction.TryRun(this)) Super.HintMainText(Global.GetLang("无法自动寻路"));
    }

    private void OpenDialog(GSprite leader, ArrivalAction arrivalAction, Point place)
    {
        StopMoving(leader);
        if (CalcDirection(leader.Coordinate, place) is var direction && direction != leader.Direction) InstantStand(direction);
        leader.Rotation = Global.FromToRotation(leader.Coordinate, place, leader.Rotation);
        PlayNPCTalk(arrivalAction.TargetID);
        UIManager.Instance.RunForPlayer(() => LeftButtonClickOnSprite?.Invoke(this, new SpriteNotifyEventArgs
        {
            RoleID = FirstNpcID + arrivalAction.TargetID,
            SpriteType = GSpriteTypes.NPC,
            ShowDlg = true,
            ExtensionID = arrivalAction.TargetID,
            TaskID = arrivalAction.Quest
        }));
    }

    /// <summary>Notifies the listeners that a sprite was clicked, or is treated as clicked.</summary>
    internal void NotifyClicked(GSprite sprite) => LeftButtonClickOnSprite?.Invoke(this, ToNotifyArgs(sprite));
}
