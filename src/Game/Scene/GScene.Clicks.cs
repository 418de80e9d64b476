using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// What a click on somebody means: to choose him, to go to him, to speak to him.
public partial class GScene
{
    /// <summary>From how near one gathers, speaks to a villager and reads a statue.</summary>
    private const int GatherRange = 250, TalkRange = 400, StatueRange = 300;

    private const int MonsterClicked = 1000121;

    private int mSelectedTargetID;

    /// <summary>The role that the player has chosen, 0 for none.</summary>
    public int SelectedTargetID
    {
        get => mSelectedTargetID;
        set
        {
            if (value == mSelectedTargetID)
                return;
            if (LeaderAutoAttack == AutoAttack.AutoAttackMonster) LeaderAutoAttack = AutoAttack.None;
            mSelectedTargetID = ObjectsManager.FindSprite(value) == null ? 0 : value;
        }
    }

    public GSprite? SelectedSprite
    {
        get
        {
            var sprite = ObjectsManager.FindSprite(mSelectedTargetID);
            if (sprite == null) SelectedTargetID = 0;
            return sprite;
        }
        set => SelectedTargetID = value?.RoleID ?? 0;
    }

    /// <summary>The place on the ground under the last click.</summary>
    public Point CurDestinationPos { get; private set; }

    /// <summary>A click on the map, in pixels of the window. What the leader did by himself ends.</summary>
    public void HandleAS3MouseDownEvent(Vector2 position)
    {
        if (Leader is not { } leader || !EnableChangMap || Global.IsDongJieSprite(leader) || !Global.IsMainCamera || !Global.MainCamera.Exists())
            return;
        var place = GroundAt(position);
        CurDestinationPos = place ?? leader.Coordinate;
        if (CancelAutoFindRoad(true)) (Global.WatchSprite, leader.LockObject) = (null, null);
        StopFollowTarget();
        CancelAutoFight(0, false);
        EndAttack();
        HideClick();
        if (leader.VLife <= 0)
            return;
        if (SelectedSprite is { } before) (LastSelectedSprite, SelectedSpriteTicks) = (before, EngineUtils.GetTimer());
        (SelectedSprite, SelectedGoodsPack) = (SpriteAt(position), PackAt(position));
        if (SelectedGoodsPack is { } pack) Take(leader, pack);
        else if (SelectedSprite is { } sprite) Meet(leader, sprite);
        else
        {
            PlayZone.HideAllFace_Proxy();
            if (place != null) LinearMove(leader, place.Value, GActions.Run);
        }
    }

    private void Meet(GSprite leader, GSprite sprite)
    {
        Watch(sprite);
        var (range, action) = (0, ExtActionTypes.EXTACTION_NONE);
        switch (sprite.SpriteType)
        {
            case GSpriteTypes.Monster:
                UIEventCenter.Instance.Execute(MonsterClicked, [sprite.ExtensionID, sprite.RoleID]);
                if (sprite.MonsterType is MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime) (range, action) = (GatherRange, ExtActionTypes.EXTACTION_CAIJI);
                break;
            case GSpriteTypes.NPC when ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { IsGatherNPC: true }:
                (range, action) = (GatherRange, ExtActionTypes.EXTACTION_CAIJI);
                break;
            case GSpriteTypes.NPC:
                (range, action) = (TalkRange, ExtActionTypes.EXTACTION_NPCDLG);
                break;
            case GSpriteTypes.FakeRole when sprite.FakeRoleType is FakeRoleTypes.DiaoXiang or FakeRoleTypes.DiaoXiang2:
                (range, action) = (StatueRange, ExtActionTypes.EXTACTION_NPCDLG);
                break;
        }
        var isGathering = action == ExtActionTypes.EXTACTION_CAIJI;
        if (action != ExtActionTypes.EXTACTION_NONE && !Global.InCircle(sprite.Coordinate, leader.Coordinate, range))
        {
            Global.Data.TargetNpcID = sprite.SpriteType == GSpriteTypes.FakeRole ? sprite.ExtensionID : sprite.RoleID - FirstNpc;
            LinearMoveByRunTo(sprite.Coordinate, isGathering ? Global.AutoFindRoadCaiJi : Global.AutoFindRoadOffset150, action);
            if (isGathering) return;
        }
        else if (isGathering)
            leader.Rotation = Global.FromToRotation(leader.Coordinate, sprite.Coordinate, leader.Rotation);
        else if (action == ExtActionTypes.EXTACTION_NPCDLG)
            Speak(leader, sprite.ExtensionID, sprite.Coordinate);
        Notify(sprite);
    }
}
