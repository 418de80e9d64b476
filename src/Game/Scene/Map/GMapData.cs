namespace Dawnmere.Game;

/// <summary>What is known of one map while it is shown: where one can walk, its gates, rules and villagers.</summary>
public sealed partial class GMapData
{
    // Rules
    public int PKMode, NotLostEquip, IsolatedMap, MinZhuanSheng, MinLevel;

    /// <summary>From 1 on, beings of that kind keep others off their cells.</summary>
    public int HoldRole, HoldMonster, HoldNPC;

    /// <summary>What must not be cast or used there; nothing is forbidden without a list.</summary>
    public List<int>? LimitMagicIDs, LimitGoodsIDs;

    /// <summary>In centimetres.</summary>
    public int MapWidth, MapHeight, GridSizeX = 100, GridSizeY = 100;

    /// <summary>Cells of the grids: powers of two, so that ways are found quickly.</summary>
    public int GridSizeXNum, GridSizeYNum;

    /// <summary>By column and row: 0 is blocked.</summary>
    public byte[,]? fixedObstruction;

    /// <summary>The same cells with what they mean: 255 and 254 are safe, 10 to 99 the key of a gate.</summary>
    public byte[,]? TerrainWithTeleports;

    public Dictionary<int, GTeleport> CurretMapTeleport = [];
    public Dictionary<int, GGuangMuData> GuangMuDict = [];

    /// <summary>Who stands where.</summary>
    public MapGrid? _MapGrid;

    // Scenery that comes piece by piece
    public List<GMapItem> GameObjectList = [];
    public int SectionWidth, SectionHeight, SectionXNum, SectionZNum;
    public List<Point2Section> SectionList = [];

    /// <summary>By "column_row".</summary>
    public Dictionary<string, GMapSection> MapSections = [];

    /// <summary>The villagers by number, and those of them who are shown.</summary>
    private readonly Dictionary<int, NPCRole> _currMapNPCs = [], _showingNPCs = [];

    public Dictionary<int, NPCRole> CurrMapNpcs => _currMapNPCs;

    public void AddNPC(NPCRole npc) => _currMapNPCs[npc.NpcID] = npc;

    public void RemoveNPC(int npcId)
    {
        _currMapNPCs.Remove(npcId);
        _showingNPCs.Remove(npcId);
    }

    public bool AddShowingNpc(NPCRole npc) => _showingNPCs.TryAdd(npc.NpcID, npc);

    public bool RemoveShowingNpc(int npcId) => _showingNPCs.Remove(npcId);
}
