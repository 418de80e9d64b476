using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Positions that the server sets.
public partial class GScene
{
    /// <summary>How a sprite gets to the position that the server has set.</summary>
    private enum RepositionMode
    {
        Instant = 0,

        /// <summary>The leader runs there. Other sprites stay where they are.</summary>
        Run = 2,

        /// <summary>Changes only the map grid. The body stays where it is.</summary>
        GridOnly = 3,

        /// <summary>Moves as part of a skill.</summary>
        BySkill = 4,

        /// <summary>Moves at once. Sprites other than the leader continue their action.</summary>
        KeepAction = 5,

        /// <summary>Only for the leader: moves at once and turns towards the place.</summary>
        LeaderFacing = 6,
    }

    public void ServerMove(SpriteNotifyOtherMoveData move) =>
        ServerLinearMove(move.roleID, (GActions)move.action, Global.Grid2CentiMeter(move.toX),
        Global.Grid2CentiMeter(move.toY), move.moveCost / 1000.0, (ExtActionTypes)move.extAction, move.autoBuildFlag, move.pathString);

    /// <summary>Called when a sprite has stopped.</summary>
    /// <param name="tryRun">1 makes the leader stand, and reports this to the server.</param>
    public void ServerMoveEnd(int roleID, int mapCode, int action, int toX, int toY, int direction, int tryRun) => RunIfMapLoaded(() =>
    {
        if (mapCode != MapCode || ObjectsManager.FindSprite(roleID) is not { VLife: > 0 } sprite)
            return;
        // A player who was not moving has stepped out of a large monster. His attack continues.
        var hasSteppedAside = sprite.SpriteType == GSpriteTypes.Other && !StoryBoard.ContainStoryBoard(roleID);
        StoryBoard.RemoveStoryBoard(roleID);
        var place = new Point(toX, toY);
        if (place is { X: > 0, Y: > 0 } && place != sprite.Coordinate)
        {
            if (sprite.SpriteType != GSpriteTypes.Other) AnimationMoveSprite(sprite, place);
            else if (CanStandAt(place)) sprite.FollowStep(place);
        }
        if (hasSteppedAside && sprite.Action == GActions.Magic)
            return;
        sprite.Direction = direction;
        sprite.Action = (GActions)action;
        if (sprite != Leader)
            return;
        if (tryRun == 1) TryToRun(-1, true, false);
        ShowPackUpHanderAraoundCaiJi();
        ShowPackUpHander();
    });

    /// <summary>Stops a sprite, or removes one cell from its path.</summary>
    public void ServerStopMove(int roleID, int stopIndex)
    {
        if (EnableChangMap) StoryBoard.StopStoryBoard(roleID, stopIndex);
    }

    public void ServerChangePos(int roleID, int x, int y, int direction, int animation = 0)
    {
        if (!EnableChangMap || ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        // 1 means the same as 0.
        var mode = (RepositionMode)(animation == 1 ? 0 : animation);
        var place = new Point(x, y);
        var isElsewhere = Global.GetTwoPointDistance(sprite.Coordinate, place) >= InPlaceRange;
        if (sprite == Leader)
        {
            _predictedChargeEnd = null;
            InterruptMovement(sprite, place);
            ConfirmServerMove(place, direction);
            if (mode != RepositionMode.BySkill) sprite.Action = GActions.Stand;
        }
        StoryBoard.RemoveStoryBoard(roleID);
        sprite.Direction = direction;
        Reposition(sprite, place, mode);
        if (sprite != Leader)
            return;
        HideClickMarker();
        ShowPackUpHanderAraoundCaiJi();
        AutoFight.OnTeleported(isElsewhere);
    }

    private void Reposition(GSprite sprite, Point place, RepositionMode mode)
    {
        switch (mode)
        {
            case RepositionMode.Instant when sprite == Leader:
                if (CanStandAt(place)) sprite.SlideTo(place);
                sprite.Action = GActions.Stand;
                break;
            case RepositionMode.Instant:
                AnimationMoveSprite(sprite, place);
                sprite.Action = GActions.Stand;
                break;
            case RepositionMode.Run when sprite == Leader:
                LinearMoveByRunTo(place, 0, ExtActionTypes.EXTACTION_NONE);
                break;
            case RepositionMode.Run:
                sprite.Action = GActions.Stand;
                break;
            case RepositionMode.GridOnly:
                AnimationMoveSprite3(sprite, place);
                sprite.Action = GActions.Stand;
                break;
            case RepositionMode.BySkill:
            case RepositionMode.LeaderFacing when sprite == Leader:
                sprite.Rotation = Global.FromToRotation(sprite.Coordinate, place, sprite.Rotation);
                if (mode == RepositionMode.BySkill) sprite.Action = GActions.Magic;
                sprite.Coordinate = place;
                break;
            case RepositionMode.KeepAction:
                AnimationMoveSprite(sprite, place);
                if (sprite == Leader && XueMengInfoConfig.IsInDungeons(MapCode))
                    TunnelManager.Instance.UseSingle(TunnelIds.MovedInGuildDungeon);
                break;
        }
    }

    /// <summary>Tells the server that the leader is where it has moved him, so that it accepts his messages again. A gate at this place
    /// does not take him.</summary>
    private void ConfirmServerMove(Point place, int direction)
    {
        LastTeleportKey = GateKeyAt(CellOf(place));
        GameInstance.Game.SpriteMoveEnd(place, direction);
    }

    /// <summary>Called when a monster charges.</summary>
    public static void CMD_MONSTER_SPRINTRespond(MonsterPushed data)
    {
        if (ObjectsManager.FindSprite(data.RoleID) is not { The3DGameObject: { } body } monster)
            return;
        monster.Direction = data.Dir;
        // Without room the monster only moves to the centre of its cell, and keeps looking at its enemy.
        var end = new Point(data.X, data.Y);
        if (CellOf(end) != CellOf(monster.Coordinate)) monster.Rotation = Global.FromToRotation(monster.Coordinate, end, monster.Rotation);
        OBDebug.Log($"monster pos:{monster.cx},{monster.cy}| move pos :{data.X},{data.Y}");
        body.GetOrAddComponent<MonsterMove>().Init(monster, data.X, data.Y, data.moveMS, data.PerMS, data.skillMS);
    }
}
