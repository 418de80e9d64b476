namespace Dawnmere.Game;

/// <summary>Counts the sprites on each cell of a map, and tells whether there is room for another one.</summary>
public class MapGrid(int mapCode, GMapData mapData)
{
    private const int Capacity = 1000;

    private readonly Dictionary<int, int> _obj2GridDict = new(Capacity);
    private readonly Dictionary<int, MapGridSpriteNum> _mapGridsSpriteNum = new(Capacity);

    public int MapCode { get; } = mapCode;

    public GMapData MapData { get; } = mapData;

    /// <summary>Number of sprites on each cell that was ever used, by <see cref="KeyOf"/>.</summary>
    public Dictionary<int, MapGridSpriteNum> MapSpriteNum => _mapGridsSpriteNum;

    public static int KeyOf(int gridX, int gridY) => gridX << 16 | gridY;

    public static Point CellOf(int key) => new(key >> 16, key & 0xFFFF);

    /// <summary>Moves a sprite to a cell. Returns false if the column or row is negative, or not less than the size of the map in
    /// cm.</summary>
    public bool MoveObject(int newGridX, int newGridY, GSprite obj)
    {
        if (newGridX < 0 || newGridY < 0 || newGridX >= MapData.MapWidth || newGridY >= MapData.MapHeight)
            return false;
        Leave(obj);
        var key = KeyOf(newGridX, newGridY);
        Count(key, obj, 1);
        _obj2GridDict[obj.RoleID] = key;
        return true;
    }

    /// <summary>Moves a sprite to a cell. If it is the leader, tells the tutorial, which may wait for him there.</summary>
    public bool MoveObjectEx(int newGridX, int newGridY, GSprite obj)
    {
        if (obj.SpriteType == GSpriteTypes.Leader) SystemHelpMgr.OnGridChanged(newGridX, newGridY);
        return MoveObject(newGridX, newGridY, obj);
    }

    public void RemoveObject(GSprite obj) => Leave(obj);

    /// <summary>Returns null if the cell was never used.</summary>
    public MapGridSpriteNum? GetMapGridSpriteNum(int gridX, int gridY) => _mapGridsSpriteNum.GetValueOrDefault(KeyOf(gridX, gridY));

    public int GetGirdRoleNumber(int gridX, int gridY) => GetMapGridSpriteNum(gridX, gridY)?.RoleNum ?? 0;

    /// <summary>Whether the rules of the map allow another object on a cell.</summary>
    /// <param name="objType">0 and 1 for a sprite, 2 for loot.</param>
    /// <param name="holdGridNum">How many objects may already be there.</param>
    /// <param name="holdBitSet">Kinds that always block the cell: 1 players, 2 monsters, 4 NPCs.</param>
    public bool CanMove(int objType, int gridX, int gridY, int holdGridNum, int holdBitSet)
    {
        if (GetMapGridSpriteNum(gridX, gridY) is not { } there)
            return true;
        return objType switch
        {
            2 => there.GoodsPackNum <= holdGridNum,
            0 or 1 => HaveRoom(MapData.HoldRole, there.RoleNum, 1) && HaveRoom(MapData.HoldMonster, there.MonsterNum, 2)
                && HaveRoom(MapData.HoldNPC, Math.Max(there.NPCNum, there.JunQiNum), 4),
            _ => false,
        };

        bool HaveRoom(int hold, int number, int bit) => hold < 1 || number <= holdGridNum && (holdBitSet & bit) == 0;
    }

    private void Leave(GSprite obj)
    {
        if (_obj2GridDict.Remove(obj.RoleID, out var key)) Count(key, obj, -1);
    }

    private void Count(int key, GSprite obj, int step)
    {
        if (!_mapGridsSpriteNum.TryGetValue(key, out var there))
            _mapGridsSpriteNum[key] = there = new MapGridSpriteNum();
        there.TotalNum = Math.Max(0, there.TotalNum + step);
        switch (obj.SpriteType)
        {
            case GSpriteTypes.Other: there.RoleNum = Math.Max(0, there.RoleNum + step); break;
            case GSpriteTypes.Monster: there.MonsterNum = Math.Max(0, there.MonsterNum + step); break;
            case GSpriteTypes.NPC: there.NPCNum = Math.Max(0, there.NPCNum + step); break;
            case GSpriteTypes.BiaoChe: there.BiaoCheNum = Math.Max(0, there.BiaoCheNum + step); break;
            case GSpriteTypes.JunQi: there.JunQiNum = Math.Max(0, there.JunQiNum + step); break;
        }
    }
}

/// <summary>Number of sprites of each kind on one cell. Loot and effects are not counted.</summary>
public class MapGridSpriteNum
{
    public int TotalNum { get; set; }
    public int RoleNum { get; set; }
    public int MonsterNum { get; set; }
    public int NPCNum { get; set; }
    public int BiaoCheNum { get; set; }
    public int JunQiNum { get; set; }
    public int GoodsPackNum { get; set; }
    public int DecoNum { get; set; }
}
