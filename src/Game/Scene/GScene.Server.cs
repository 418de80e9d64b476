namespace ZaVidaRideva.GameEngine.Scene;

// The server tells who comes into sight and who leaves it.
public partial class GScene
{
    /// <summary>The role is in the world: from now on requests are sent.</summary>
    public void ServerPlayGame()
    {
        var session = GameInstance.Game.CurrentSession;
        if (session.PlayGame)
            return;
        session.PlayGame = true;
        PlayZone.InitPlayGameNetwork_Proxy();
    }

    /// <summary>Nothing of the old connection counts any more.</summary>
    public static void ServerStopGame() => GameInstance.Game.CurrentSession.PlayGame = false;

    /// <summary>Shows another player. Who stands there already and looks the same stays as he is.</summary>
    public void ToLoadOtherRole(RoleData role, int x, int y, int direction, long fightState = 0)
    {
        if (!EnableChangMap || role.LifeV <= 0 || role.RoleID == Leader?.RoleID)
            return;
        List<int> wears = [.. (role.GoodsDataList ?? []).Select(static item => item.GoodsID)];
        if (ObjectsManager.FindSprite(role.RoleID) is { } before)
        {
            if (!before.IsDeath && before.Wears.SequenceEqual(wears))
                return;
            TakeOffMap(before);
        }
        var sprite = MakeRole(role, $"Role_{role.RoleID}", GSpriteTypes.Other, x, y, direction);
        (sprite.Wears, sprite.FightState) = (wears, fightState);
        PutOnMap(sprite);
        AddWaitingLoadOtherRole(sprite);
    }

    public void ToLoadMonster(MonsterData monster)
    {
        if (!EnableChangMap || monster.LifeV <= 0)
            return;
        Global.Data.SystemMonsters[monster.RoleID] = monster;
        if (ObjectsManager.FindSprite(monster.RoleID) is { } before) TakeOffMap(before);
        var sprite = new GSprite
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
        };
        PutOnMap(sprite);
        AddWaitingLoadMonster(sprite);
    }

    /// <summary>Somebody is out of sight or gone.</summary>
    public void ServerRoleLeave(int roleID)
    {
        if (!EnableChangMap || roleID == Leader?.RoleID || ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        SpriteDeadNotify?.Invoke(this, About(sprite));
        SetLockDeco(sprite, false);
        if (sprite.Name == Global.WatchSprite)
        {
            if (Leader?.LockObject == sprite.Name) Leader.LockObject = null;
            Global.WatchSprite = null;
        }
        if (SelectedTargetID == roleID) SelectedTargetID = 0;
        if (sprite.SpriteType == GSpriteTypes.Hero) Global.Data.Heros.Remove(roleID);
        TakeOffMap(sprite);
    }
}
