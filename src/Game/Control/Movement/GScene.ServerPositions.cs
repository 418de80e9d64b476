using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// The server puts beings where it knows them to be.
public partial class GScene
{
    /// <summary>How somebody gets to another place.</summary>
    private enum RepositionMode
    {
        AtOnce = 0,

        /// <summary>The leader runs there, others stay where they are seen.</summary>
        OnFoot = 2,

        /// <summary>Only the grid learns of it.</summary>
        OnGrid = 3,

        /// <summary>With the movement of a skill.</summary>
        BySkill = 4,

        /// <summary>Goes on with what it does.</summary>
        InAction = 5,

        /// <summary>The leader alone, turned that way.</summary>
        Turned = 6,
    }

    public void ServerMove(SpriteNotifyOtherMoveData move) => ServerLinearMove(move.roleID, (GActions)move.action, Global.Grid2CentiMeter(move.toX),
        Global.Grid2CentiMeter(move.toY), move.moveCost / 1000.0, (ExtActionTypes)move.extAction, move.autoBuildFlag, move.pathString);

    /// <summary>Somebody has come to a stop.</summary>
    /// <param name="tryRun">1 lets the leader run on, if he can.</param>
    public void ServerMoveEnd(int roleID, int mapCode, int action, int toX, int toY, int direction, int tryRun) => RunIfMapLoaded(() =>
    {
        if (mapCode != MapCode || ObjectsManager.FindSprite(roleID) is not { VLife: > 0 } sprite)
            return;
        // Who was not on his way has stepped out of a large foe, and his blow goes on.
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

    /// <summary>Somebody stops where it is, or takes a cell out of its way.</summary>
    public void ServerStopMove(int roleID, int stopIndex)
    {
        if (EnableChangMap) StoryBoard.StopStoryBoard(roleID, stopIndex);
    }

    public void ServerChangePos(int roleID, int x, int y, int direction, int animation = 0)
    {
        if (!EnableChangMap || ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        // 1 is the same as 0.
        var leap = (RepositionMode)(animation == 1 ? 0 : animation);
        var place = new Point(x, y);
        var isElsewhere = Global.GetTwoPointDistance(sprite.Coordinate, place) >= InPlaceRange;
        if (sprite == Leader)
        {
            _predictedChargeEnd = null;
            Interrupt(sprite, place);
            ConfirmServerMove(place, direction);
            if (leap != RepositionMode.BySkill) sprite.Action = GActions.Stand;
        }
        StoryBoard.RemoveStoryBoard(roleID);
        sprite.Direction = direction;
        switch (leap)
        {
            case RepositionMode.AtOnce when sprite == Leader:
                if (CanStandAt(place)) sprite.GoBack(place);
                sprite.Action = GActions.Stand;
                break;
            case RepositionMode.AtOnce:
                AnimationMoveSprite(sprite, place);
                sprite.Action = GActions.Stand;
                break;
            case RepositionMode.OnFoot when sprite == Leader:
                LinearMoveByRunTo(place, 0, ExtActionTypes.EXTACTION_NONE);
                break;
            case RepositionMode.OnFoot:
                sprite.Action = GActions.Stand;
                break;
            case RepositionMode.OnGrid:
                AnimationMoveSprite3(sprite, place);
                sprite.Action = GActions.Stand;
                break;
            case RepositionMode.BySkill:
            case RepositionMode.Turned when sprite == Leader:
                sprite.Rotation = Global.FromToRotation(sprite.Coordinate, place, sprite.Rotation);
                if (leap == RepositionMode.BySkill) sprite.Action = GActions.Magic;
                sprite.Coordinate = place;
                break;
            case RepositionMode.InAction:
                AnimationMoveSprite(sprite, place);
                if (sprite == Leader && XueMengInfoConfig.IsInDungeons(MapCode)) TunnelManager.Instance.UseSingle(Tunnels.MovedInGuildDungeon);
                break;
        }
        if (sprite != Leader)
            return;
        HideClickMarker();
        ShowPackUpHanderAraoundCaiJi();
        // What is over lets him pick up the rest, wherever he is.
        AutoFight.OnTeleported(isElsewhere);
    }

    /// <summary>Tells the server that the leader is where it has moved him, so that it accepts his messages again. A gate at this place
    /// does not take him.</summary>
    private void ConfirmServerMove(Point place, int direction)
    {
        LastTeleportKey = GateKeyAt(CellOf(place));
        GameInstance.Game.SpriteMoveEnd(place, direction);
    }

    /// <summary>A monster dashes.</summary>
    public static void CMD_MONSTER_SPRINTRespond(MonsterPushed data)
    {
        if (ObjectsManager.FindSprite(data.RoleID) is not { The3DGameObject: { } body } monster)
            return;
        monster.Direction = data.Dir;
        // Without room it only comes to the middle of its cell, and goes on looking at its foe.
        var end = new Point(data.X, data.Y);
        if (CellOf(end) != CellOf(monster.Coordinate)) monster.Rotation = Global.FromToRotation(monster.Coordinate, end, monster.Rotation);
        OBDebug.Log($"monster pos:{monster.cx},{monster.cy}| move pos :{data.X},{data.Y}");
        body.GetOrAddComponent<MonsterMove>().Init(monster, data.X, data.Y, data.moveMS, data.PerMS, data.skillMS);
    }
}
