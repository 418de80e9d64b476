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
        Leader = MakeLeader(leaderX, leaderY, direction);
        Leader.CoordinateChanged += UpdateLeaderEvent;
        AddSprite(Leader);
        foreach (var (gate, _) in GMapData.ReadTeleports(mapCode))
        {
            Global.CurrentMapData.CurretMapTeleport[gate.Key] = gate;
            ObjectsManager.Add(gate);
            gate.Start();
        }
        // Who arrives on a gate does not go back at once.
        LastTeleportKey = GateKeyAt(CellOf(Leader.Coordinate));
        EnableChangMap = true;
    }

    /// <summary>Everybody goes, and nobody is told of it.</summary>
    public void ClearScene()
    {
        EnableChangMap = false;
        StoryBoard.ClearStoryBoard();
        ObjectsManager.Clear();
        Global.Data.OtherRoles.Clear();
        Global.Data.OtherRolesByName.Clear();
        Global.Data.SystemMonsters.Clear();
        (Leader, SelectedTargetID, Global.CurrentMapData, pathFinderFast) = (null, 0, null, null);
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
