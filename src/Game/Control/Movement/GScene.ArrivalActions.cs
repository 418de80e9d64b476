namespace ZaVidaRideva.GameEngine.Scene;

// The leader goes to somebody, and speaks to him when he is there.
public partial class GScene
{
    /// <summary>A mount stands between its rider and whom he speaks to.</summary>
    private bool IsRiding => Leader?.mHorseObject.Exists() == true;

    /// <summary>From so near, also from corner to corner, a route goes no farther.</summary>
    private int TalkDistance => IsRiding ? ArrivalAction.TalkRange : 300;

    /// <summary>What a villager says when spoken to.</summary>
    public static void PlayNPCTalk(int npcID)
    {
        if (ConfigNPCs.GetNPCTalkSoundByID(npcID) is { Length: > 0 } sound) KyAudioManager.Instance.PlayNPCTalkSound(sound);
    }

    /// <summary>False when he is too far away to be heard, or a route leads nearer yet.</summary>
    internal bool Talk(ArrivalAction errand)
    {
        var place = (ObjectsManager.FindSprite(FirstNpc + errand.TargetID) ?? ObjectsManager.FindSpriteByExtensionID(errand.TargetID))?.Coordinate
            ?? Global.GetNPCPointByID(MapCode, errand.TargetID);
        if (Leader is not { } leader || !Global.InCircle(place, leader.Coordinate, leader.Action is GActions.Walk or GActions.Run ? TalkDistance : ArrivalAction.TalkRange))
            return false;
        Speak(leader, errand, place);
        return true;
    }

    /// <summary>Does something with somebody or something, at once from so near, and else at the end of the way there.</summary>
    public void Approach(GSprite leader, IObject thing, ArrivalAction errand, int reach)
    {
        MovementControl.SendOff();
        Global.Data.AutoTravel.Begin(errand);
        if (Global.InCircle(thing.Coordinate, leader.Coordinate, reach)) StopMoving(leader);
        else if (leader.IsRooted)
        {
            GoWhenFree(thing.Coordinate, errand);
            return;
        }
        else if (LinearMoveByRunTo(thing.Coordinate, StopBefore(errand), errand.Action))
            return;
        Arrive();
    }

    /// <summary>Where he stops before somebody: two cells away, or three.</summary>
    private int StopBefore(ArrivalAction errand) => errand.Action switch
    {
        ExtActionTypes.EXTACTION_GETGOODSPACK => 0,
        ExtActionTypes.EXTACTION_CAIJI => Global.AutoFindRoadCaiJi,
        _ => IsRiding ? 150 : Global.AutoFindRoadOffset150,
    };

    /// <summary>The leader does what he was sent for, and if he could not come near enough, the player is told.</summary>
    private void Arrive()
    {
        var journey = Global.Data.AutoTravel;
        var errand = journey.ArrivalAction;
        journey.ArrivalAction = ArrivalAction.None;
        if (!errand.Do(this)) Super.HintMainText(Global.GetLang("无法自动寻路"));
    }

    private void Speak(GSprite leader, ArrivalAction errand, Point place)
    {
        StopMoving(leader);
        if (CalcDirection(leader.Coordinate, place) is var direction && direction != leader.Direction) InstantStand(direction);
        leader.Rotation = Global.FromToRotation(leader.Coordinate, place, leader.Rotation);
        PlayNPCTalk(errand.TargetID);
        UIManager.Instance.RunForPlayer(() => LeftButtonClickOnSprite?.Invoke(this, new SpriteNotifyEventArgs
        { RoleID = FirstNpc + errand.TargetID, SpriteType = GSpriteTypes.NPC, ShowDlg = true, ExtensionID = errand.TargetID, TaskID = errand.Quest }));
    }

    /// <summary>Notifies the listeners that a sprite was clicked, or is treated as if.</summary>
    internal void NotifyClicked(GSprite sprite) => LeftButtonClickOnSprite?.Invoke(this, ToNotifyArgs(sprite));
}
