namespace ZaVidaRideva.GameEngine.Scene;

// What the server tells of the map.
public partial class GScene
{
    /// <summary>Villagers have numbers of their own above all that servers give.</summary>
    public const int FirstNpc = 2130706432;

    private const double Near = 60;

    /// <summary>The role is in the world: from now on requests are sent.</summary>
    public void ServerPlayGame() => GameInstance.Game.CurrentSession.PlayGame = true;

    /// <summary>Nothing of the old connection counts any more.</summary>
    public static void ServerStopGame() => GameInstance.Game.CurrentSession.PlayGame = false;

    public void ToLoadOtherRole(RoleData role, int x, int y, int direction)
    {
        if (!EnableChangMap || role.RoleID == Leader?.RoleID)
            return;
        ServerRoleLeave(role.RoleID);
        AddSprite(new GSprite
        {
            Name = $"Role_{role.RoleID}",
            SpriteType = GSpriteTypes.Other,
            RoleID = role.RoleID,
            RoleSex = role.RoleSex,
            Occupation = role.Occupation,
            VLevel = role.Level,
            VSName = role.RoleName,
            VLife = role.LifeV,
            VLifeMax = role.MaxLifeV,
            Coordinate = new Point(x, y),
            Direction = direction,
            Wears = [.. (role.GoodsDataList ?? []).Select(static item => item.GoodsID)],
        });
    }

    public void ToLoadMonster(MonsterData monster)
    {
        if (!EnableChangMap)
            return;
        Global.Data.SystemMonsters[monster.RoleID] = monster;
        ServerRoleLeave(monster.RoleID);
        AddSprite(new GSprite
        {
            Name = $"Role_{monster.RoleID}",
            SpriteType = GSpriteTypes.Monster,
            MonsterType = (MonsterTypes)(ConfigMonsters.GetMonsterXmlNodeByID(monster.ExtensionID)?.MonsterType ?? 0),
            RoleID = monster.RoleID,
            ExtensionID = monster.ExtensionID,
            VSName = ConfigMonsters.GetMonsterSNameByID(monster.ExtensionID),
            VLife = monster.LifeV,
            VLifeMax = monster.MaxLifeV,
            Coordinate = new Point(monster.PosX, monster.PosY),
            Direction = monster.RoleDirection,
        });
    }

    public void ToLoadNPC(NPCRole npc)
    {
        if (!EnableChangMap)
            return;
        Global.CurrentMapData?.AddNPC(npc);
        ServerRoleLeave(FirstNpc + npc.NpcID);
        AddSprite(new GSprite
        {
            Name = $"Role_{FirstNpc + npc.NpcID}",
            SpriteType = GSpriteTypes.NPC,
            RoleID = FirstNpc + npc.NpcID,
            ExtensionID = npc.NpcID,
            VSName = ConfigNPCs.GetNPCNameByID(npc.NpcID),
            Coordinate = new Point(npc.PosX, npc.PosY),
            Direction = npc.Dir,
        });
    }

    /// <summary>Somebody is out of sight or gone.</summary>
    public void ServerRoleLeave(int roleID)
    {
        if (roleID == Leader?.RoleID || ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        if (SelectedTargetID == roleID) SelectedTargetID = 0;
        HeadPlates.Instance?.Release(sprite);
        StoryBoard.RemoveStoryBoard(roleID);
        ObjectsManager.RemoveSprite(roleID, isDestroy: true);
    }

    public void ServerMove(SpriteNotifyOtherMoveData move) => ServerLinearMove(move.roleID, (GActions)move.action, Global.Grid2CentiMeter(move.toX),
        Global.Grid2CentiMeter(move.toY), move.moveCost / 1000.0, (ExtActionTypes)move.extAction, move.autoBuildFlag, move.pathString);

    /// <summary>Somebody has come to a stop. Who is nearly there walks on; who is elsewhere is put there.</summary>
    public void ServerMoveEnd(SCMoveEnd end)
    {
        if (!EnableChangMap || ObjectsManager.FindSprite(end.RoleID) is not { } sprite || sprite == Leader)
            return;
        var place = new Point(end.ToMapX, end.ToMapY);
        if (Global.GetTwoPointDistance(sprite.Coordinate, place) > Near && !AStarMove(sprite, place, GActions.Run, noMouseHint: true))
            AnimationMoveSprite(sprite, place);
        else if (!StoryBoard.ContainStoryBoard(sprite.RoleID))
            sprite.Direction = end.ToDiection;
    }

    /// <summary>The server puts somebody elsewhere, the leader too.</summary>
    public void ServerChangePos(int roleID, int x, int y, int direction)
    {
        if (ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        if (sprite == Leader) CancelAutoFindRoad(true);
        StoryBoard.RemoveStoryBoard(roleID);
        sprite.Action = GActions.Stand;
        AnimationMoveSprite(sprite, new Point(x, y));
        sprite.Direction = direction;
    }
}
