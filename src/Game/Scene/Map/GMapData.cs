namespace Dawnmere.Game;

/// <summary>Data of one map: free cells, gates, rules and NPCs.</summary>
public sealed partial class GMapData
{
    // Rules
    public int PKMode, NotLostEquip, IsolatedMap, MinZhuanSheng, MinLevel;

    /// <summary>Above 0, sprites of this kind block their cells for other sprites.</summary>
    public int HoldRole, HoldMonster, HoldNPC;

    /// <summary>Skills and items that are forbidden on this map. Without a list nothing is.</summary>
    public List<int>? LimitMagicIDs, LimitGoodsIDs;

    /// <summary>In cm.</summary>
    public int MapWidth, MapHeight, GridSizeX = 100, GridSizeY = 100;

    /// <summary>Size of the grids in cells. Both are powers of 2, because the path finder needs that.</summary>
    public int GridSizeXNum, GridSizeYNum;

    /// <summary>Walkable grid by column and row: 0 is blocked.</summary>
    public byte[,]? fixedObstruction;

    /// <summary>Meaning of the cells: 255 and 254 are safe zones, 10 to 99 are the keys of gates.</summary>
    public byte[,]? TerrainWithTeleports;

    public Dictionary<int, GTeleport> CurretMapTeleport = [];
    public Dictionary<int, GGuangMuData> GuangMuDict = [];

    /// <summary>Which sprites stand on which cells.</summary>
    public MapGrid? _MapGrid;

    // Scenery objects and the sections of the map, as its file lists them
    public List<GMapItem> GameObjectList = [];
    public int SectionWidth, SectionHeight, SectionXNum, SectionZNum;
    public List<Point2Section> SectionList = [];

    /// <summary>By "column_row".</summary>
    public Dictionary<string, GMapSection> MapSections = [];

    /// <summary>All NPCs by id, and the visible ones among them.</summary>
    private readonly Dictionary<int, NPCRole> _currMapNPCs = [], _showingNPCs = [];

    public Dictionary<int, NPCRole> CurrMapNpcs => _currMapNPCs;

    public void AddNPC(NPCRole npc)
    {
        if (_currMapNPCs.Count < GData.MaxObjectsOfOneKind || _currMapNPCs.ContainsKey(npc.NpcID)) _currMapNPCs[npc.NpcID] = npc;
    }

    public void RemoveNPC(int npcId)
    {
        _currMapNPCs.Remove(npcId);
        _showingNPCs.Remove(npcId);
    }

    public bool AddShowingNpc(NPCRole npc) => _showingNPCs.TryAdd(npc.NpcID, npc);

    public bool RemoveShowingNpc(int npcId) => _showingNPCs.Remove(npcId);
}
