namespace ZaVidaRideva.GameEngine.Scene;

// One map comes, another goes.
public partial class GScene
{
    /// <summary>Puts the leader on a map whose scenery is there.</summary>
    public void LoadScene(int mapCode, int leaderX, int leaderY, int direction, bool newLifeDeco)
    {
        ClearScene();
        MapCode = mapCode;
        Global.CurrentMapData = GMapData.Get(mapCode, Global.CurrentMapLoader);
        LoadLeader(leaderX, leaderY, direction);
        foreach (var (gate, _) in GMapData.ReadTeleports(mapCode))
        {
            Global.CurrentMapData.CurretMapTeleport[gate.Key] = gate;
            ObjectsManager.Add(gate);
            gate.Start();
        }
        // Who arrives on a gate does not go back at once.
        LastTeleportKey = GateKeyAt(CellOf(Leader!.Coordinate));
        EnableChangMap = true;
    }

    /// <summary>Everybody goes, and nobody is told of it.</summary>
    public void ClearScene()
    {
        EnableChangMap = false;
        StoryBoard.ClearStoryBoard();
        ObjectsManager.Clear();
        DeathManaged.Clear();
        EndAttack();
        Global.Data.OtherRoles.Clear();
        Global.Data.OtherRolesByName.Clear();
        Global.Data.SystemMonsters.Clear();
        (Leader, SelectedTargetID, mAttackingTargetID, Global.CurrentMapData, pathFinderFast) = (null, 0, 0, null, null);
    }

    /// <summary>Puts the player's role on the map, in place of the one that was there.</summary>
    public void LoadLeader(int x, int y, int direction)
    {
        if (Leader is { } before)
        {
            StoryBoard.RemoveStoryBoard(before.RoleID);
            HeadPlates.Instance?.Release(before);
            ObjectsManager.RemoveSprite(before.RoleID, isDestroy: true);
        }
        Leader = MakeLeader(x, y, direction);
        Leader.CoordinateChanged += UpdateLeaderEvent;
        Leader.SpriteDead += ProcessLeaderDead;
        AddSprite(Leader);
    }

    private static GSprite MakeLeader(int x, int y, int direction)
    {
        var role = Global.Data.roleData!;
        return new GSprite
        {
            Name = "Leader",
            SpriteType = GSpriteTypes.Leader,
            RoleID = role.RoleID,
            RoleSex = role.RoleSex,
            Occupation = role.Occupation,
            VLevel = role.Level,
            VSName = role.RoleName,
            VLife = role.LifeV,
            VLifeMax = role.MaxLifeV,
            Coordinate = new Point(x, y),
            Direction = direction,
            Wears = [.. (role.GoodsDataList ?? []).Where(static item => item.Using > 0).Select(static item => item.GoodsID)],
        };
    }

    private static void AddSprite(GSprite sprite)
    {
        ObjectsManager.Add(sprite);
        sprite.Start();
        sprite.MoveOnGrid();
    }
}
