using System.Buffers.Binary;
using System.Globalization;
using System.Numerics;

namespace Dawnmere.Game;

/// <remarks>Reads the files of a map. The scene uses these methods as well, and adds the visible objects.</remarks>
public sealed partial class GMapData
{
    private const int CellSize = 100, SafeCell = 255, HeaderSize = 9, SectionCount = 25, MaxCells = 2048;

    /// <summary>Reads the walkable grid. It stays null if its file is missing or damaged.</summary>
    public static void LoadObstruction(GMapData mapData, int mapCode, Bundle? bundle)
    {
        if (!bundle.Exists())
        {
            OBDebug.LogError(new InvalidDataException("GetGameMapXml异常, 缓存中没找到"));
            return;
        }
        if (bundle.Load<TextAsset>("obs.bytes")?.Bytes is not { Length: >= HeaderSize } bytes)
        {
            OBDebug.LogError(new InvalidDataException("GetGameMapXml异常, 缓存中没找到 obs.bytes"));
            return;
        }
        var width = BinaryPrimitives.ReadInt32LittleEndian(bytes);
        var height = BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(4));
        if (width is < 1 or > MaxCells || height is < 1 or > MaxCells || bytes.Length < HeaderSize + (width - 1L) * width + height)
        {
            OBDebug.LogError(new InvalidDataException(
                $"obs.bytes of map {mapCode} is cut off or too large: {width} x {height} cells in {bytes.Length} bytes"));
            return;
        }
        mapData.MapWidth = width * CellSize;
        mapData.MapHeight = height * CellSize;
        mapData.GridSizeXNum = (int)BitOperations.RoundUpToPowerOf2((uint)width);
        mapData.GridSizeYNum = (int)BitOperations.RoundUpToPowerOf2((uint)height);
        var ground = new byte[mapData.GridSizeXNum, mapData.GridSizeYNum];
        var terrain = new byte[mapData.GridSizeXNum, mapData.GridSizeYNum];
        for (var x = 0; x < width; x++)
            for (var y = 0; y < height; y++)
            {
                var cell = bytes[HeaderSize + x * width + y];
                terrain[x, y] = cell;
                ground[x, y] = cell == SafeCell ? (byte)1 : cell;
            }
        mapData.fixedObstruction = ground;
        mapData.TerrainWithTeleports = terrain;
        mapData._MapGrid = new MapGrid(mapCode, mapData);
    }

    /// <summary>Reads the list of scenery objects. Returns the root element of the file.</summary>
    public static XElement? LoadMapXML(GMapData mapData, int mapCode, Bundle? bundle)
    {
        var root = XmlManager.GetGameMapXml(ConfigSettings.GetMapPicCodeByCode(mapCode), "Mask.xml", bundle);
        mapData.GameObjectList = [];
        foreach (var element in root?.ElementEx("GameObjects")?.Elements() ?? [])
            mapData.GameObjectList.Add(new GMapItem(element, mapData.GameObjectList.Count));
        return root;
    }

    public static void LoadMapSections(XElement? root, GMapData mapData)
    {
        if (root == null || root.GetAttributeInt("Width", -1) != mapData.MapWidth
            || root.GetAttributeInt("Height", -1) != mapData.MapHeight)
            return;
        mapData.SectionWidth = root.GetAttributeInt("SectWith", -1);
        mapData.SectionHeight = root.GetAttributeInt("SectHeight", -1);
        mapData.SectionXNum = mapData.SectionWidth == 0 ? 0 : mapData.MapWidth / mapData.SectionWidth;
        mapData.SectionZNum = mapData.SectionHeight == 0 ? 0 : mapData.MapHeight / mapData.SectionHeight;
        ClearMapData(mapData);
        foreach (var element in root.ElementEx("Sections")?.Elements() ?? [])
        {
            var section = new GMapSection(element);
            mapData.MapSections[$"{section.X}_{section.Y}"] = section;
        }
    }

    public static void ClearMapData(GMapData mapData)
    {
        mapData.SectionList = [.. Enumerable.Range(0, SectionCount).Select(static number => new Point2Section { sectionNo = number })];
        mapData.MapSections = [];
    }

    public static void LoadMapConfig(GMapData mapData, int mapCode)
    {
        if (XmlManager.GetGameMapSettingsXml(mapCode, "MapConfig.xml") is not { } root)
        {
            OBDebug.LogError(string.Format(Global.GetLang("加载地图配置文件失败: {0}"), "MapConfig.xml"));
            return;
        }
        if (root.ElementEx("Settings") is not { } settings)
            return;
        mapData.PKMode = settings.GetAttributeInt("PKMode", -1);
        mapData.NotLostEquip = settings.GetAttributeInt("NotLostEquip", -1);
        mapData.IsolatedMap = settings.GetAttributeInt("IsolatedMap", -1);
        mapData.HoldRole = settings.GetAttributeInt("HoldRole", -1);
        mapData.HoldMonster = settings.GetAttributeInt("HoldMonster", -1);
        mapData.HoldNPC = settings.GetAttributeInt("HoldNPC", -1);
        if (root.ElementEx("Limits") is not { } limits)
            return;
        mapData.LimitGoodsIDs = ConvertExt.String2IntList(XmlManager.GetXElementAttributeStr(limits, "GoodsIDs"), ',');
        mapData.MinZhuanSheng = limits.GetAttributeInt("MinZhuanSheng", -1);
        mapData.MinLevel = limits.GetAttributeInt("MinLevel", -1);
    }

    public static void InitGuangMus(GMapData mapData, int mapCode)
    {
        foreach (var element in XmlManager.GetGameMapSettingsXml(mapCode, "guangmu.xml")?.ElementsList("Item") ?? [])
            if (Global.GetGuangMu(element) is var barrier && !mapData.GuangMuDict.TryAdd(barrier.ID, barrier))
                OBDebug.LogError($"map {mapCode} has two barriers with the id {barrier.ID}");
    }

    /// <summary>Returns the gates of a map, each with its element in the file.</summary>
    internal static IEnumerable<(GTeleport Gate, XElement Element)> ReadTeleports(int mapCode)
    {
        if (XmlManager.GetGameMapSettingsXml(mapCode, "teleports.xml") is not { } root)
        {
            OBDebug.LogError(string.Format(Global.GetLang("加载地图传送点文件失败: {0}"), "teleports.xml"));
            yield break;
        }
        foreach (var element in root.ElementsList("Teleport"))
            if (Global.GetTeleport(element, 0) is { } gate)
                yield return (gate, element);
    }

    /// <summary>Writes the key of a gate into the terrain grid. On each side the square ends one to two cells before the radius of the
    /// gate.</summary>
    internal void MarkTeleport(GTeleport gate)
    {
        if (TerrainWithTeleports is not { } terrain)
            return;
        var (left, right) = Span(gate.cx, gate.Radius, GridSizeX);
        var (low, high) = Span(gate.cy, gate.Radius, GridSizeY);
        for (var x = Math.Max(left, 0); x <= right && x < GridSizeXNum - 1; x++)
            for (var y = Math.Max(low, 0); y <= high && y < GridSizeYNum - 1; y++)
                terrain[x, y] = gate.Key;

        static (int, int) Span(int at, double radius, int cell) => ((int)((at - radius) / cell) + 2, (int)((at + radius) / cell) - 2);
    }
}

/// <summary>A scenery object and its transform.</summary>
public class GMapItem
{
    public string ObjName { get; set; } = "";
    public int Index { get; set; }
    public double Pos_x { get; set; }
    public double Pos_y { get; set; }
    public double Pos_z { get; set; }
    public double Rot_x { get; set; }
    public double Rot_y { get; set; }
    public double Rot_z { get; set; }
    public double Sca_x { get; set; }
    public double Sca_y { get; set; }
    public double Sca_z { get; set; }

    public GMapItem()
    {
    }

    /// <summary>Reads the transform: three groups of three numbers, "x_y_z,x_y_z,x_y_z".</summary>
    internal GMapItem(XElement element, int index)
    {
        ObjName = element.Attribute("name")?.Value ?? "";
        Index = index;
        var numbers = (element.Attribute("transform")?.Value ?? "").Split(',', '_')
            .Select(static part => float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
                ? number : float.NaN).ToArray();
        if (numbers.Length != 9 || numbers.Any(float.IsNaN))
        {
            OBDebug.LogError($"scenery {ObjName}: the transform must be nine numbers: {element}");
            Sca_x = 1;
            Sca_y = 1;
            Sca_z = 1;
            return;
        }
        Pos_x = numbers[0];
        Pos_y = numbers[1];
        Pos_z = numbers[2];
        Rot_x = numbers[3];
        Rot_y = numbers[4];
        Rot_z = numbers[5];
        Sca_x = numbers[6];
        Sca_y = numbers[7];
        Sca_z = numbers[8];
    }
}

/// <summary>A section of a map, with the scenery in it.</summary>
public class GMapSection
{
    public int X { get; set; } = -1;
    public int Y { get; set; } = -1;

    /// <summary>Indices in the scenery list of the map.</summary>
    public List<int>? Indexes { get; set; }

    public GMapSection()
    {
    }

    internal GMapSection(XElement element)
    {
        X = element.GetAttributeInt("X", -1);
        Y = element.GetAttributeInt("Z", -1);
        Indexes = ConvertExt.String2IntList(element.Attribute("GameObjects")?.Value ?? "", ',');
    }
}

public class Point2Section
{
    public int x { get; set; } = -1;
    public int y { get; set; } = -1;
    public int sectionNo { get; set; }
}
