namespace ZaVidaRideva.GameEngine.Scene;

// The leader goes to somebody, and speaks to him when he is there.
public partial class GScene
{
    /// <summary>A mount stands between its rider and whom he speaks to.</summary>
    private bool IsRiding => Leader?.mHorseObject.Exists() == true;

    /// <summary>Where he stops before somebody: two cells away, or three.</summary>
    private int TalkOffset => IsRiding ? 150 : Global.AutoFindRoadOffset150;

    /// <summary>From there, also from corner to corner.</summary>
    private int TalkDistance => IsRiding ? 450 : 300;

    /// <summary>What a villager says when spoken to.</summary>
    public static void PlayNPCTalk(int npcID)
    {
        if (ConfigNPCs.GetNPCTalkSoundByID(npcID) is { Length: > 0 } sound) KyAudioManager.Instance.PlayNPCTalkSound(sound);
    }

    /// <summary>False when he is too far away to be heard.</summary>
    internal bool Talk(Errand errand)
    {
        var place = ObjectsManager.FindSprite(FirstNpc + errand.Whom)?.Coordinate ?? Global.GetNPCPointByID(MapCode, errand.Whom);
        if (Leader is not { } leader || !Global.InCircle(place, leader.Coordinate, TalkDistance))
            return false;
        Speak(leader, errand, place);
        return true;
    }

    private void GoNear(IObject thing, int offset, Errand errand)
    {
        CancelAutoFindRoad(true);
        Global.Data.Journey.Begin(errand);
        LinearMoveByRunTo(thing.Coordinate, offset, errand.Action);
    }

    private void Speak(GSprite leader, Errand errand, Point place)
    {
        StopHere(leader);
        if (CalcDirection(leader.Coordinate, place) is var direction && direction != leader.Direction) InstantStand(direction);
        leader.Rotation = Global.FromToRotation(leader.Coordinate, place, leader.Rotation);
        PlayNPCTalk(errand.Whom);
        UIManager.Instance.ForPlayer(() => LeftButtonClickOnSprite?.Invoke(this, new SpriteNotifyEventArgs
        { RoleID = FirstNpc + errand.Whom, SpriteType = GSpriteTypes.NPC, ShowDlg = true, ExtensionID = errand.Whom, TaskID = errand.Quest }));
    }

    /// <summary>Tells that somebody was clicked, or is treated as if.</summary>
    internal void Notify(GSprite sprite) => LeftButtonClickOnSprite?.Invoke(this, About(sprite));
}
