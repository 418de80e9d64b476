using System.Text;

namespace Dawnmere.Game.Tests;

/// <summary>Base for tests of rules: a leader, a clock that stands still, and the tables that a test writes. Everything is removed after
/// each test.</summary>
public abstract class RuleStage : IDisposable
{
    private readonly GameFolders _folders = new();
    private readonly List<(string, byte[])> _documents = [], _lists = [];

    protected RuleStage()
    {
        ClearAll();
        GameInstance.Game.CurrentSession.roleData = Leader;
        GameInstance.Game.CurrentSession.RoleID = Leader.RoleID;
    }

    /// <summary>A Wednesday.</summary>
    protected static DateTime Noon => new(2026, 3, 4, 12, 0, 0);

    protected RoleData Leader { get; } = new()
    {
        RoleID = 7,
        MapCode = 1,
        GoodsDataList = [],
        TaskDataList = [],
        BufferDataList = [],
        MoneyData = new(),
        BagNum = 10,
    };

    public virtual void Dispose()
    {
        World.Clear(survivorsToo: true);
        ClearAll();
        GameInstance.Game = new TCPGame();
        MyDateTime.TickCount = static () => Environment.TickCount64;
        MyDateTime.Init();
        _folders.Dispose();
    }

    /// <summary>Stops the clock at a time.</summary>
    protected static void SetClock(DateTime now)
    {
        MyDateTime.TickCount = static () => 0;
        MyDateTime.Init(now);
    }

    /// <summary>Adds an XML document by its name. Names of documents for a map begin with "Map" and the number of the map.</summary>
    protected static void AddDocument(string name, string xml) => XmlManager.AddXElement(name, XElement.Parse(xml)!);

    protected static void SetSystemParameters(params (string Name, string Value)[] parameters)
    {
        XmlManager.RemoveXElement("SystemParams");
        AddDocument("SystemParams",
            $"<A>{string.Concat(parameters.Select(static p => $"<Param Name='{p.Name}' Value='{p.Value}'/>"))}</A>");
        ConfigSystemParam.Reset();
        ConfigSystemParam.InitSystemParameters();
    }

    /// <summary>Adds a table in the form of an XML document.</summary>
    protected void AddXmlTable(string table, string rows)
    {
        _documents.Add((table + ".xml", Encoding.UTF8.GetBytes($"<Rows>{rows}</Rows>")));
        AssetBundleManager.RemoveAssetBundle(Consts.GAME_RES_NAME);
        AssetBundleManager.AddAssetBundle(Consts.GAME_RES_NAME, Bundle.Open(BundleWriter.Write([.. _documents]), "documents")!);
    }

    /// <summary>Adds a table in the form of a binary list.</summary>
    /// <param name="file">Selects one of the files that the row type declares.</param>
    protected void AddBinaryTable<T>(ProtBufList<T> table, string rows, string file = "")
    {
        var declared = TableAttribute.Of(typeof(T), file);
        _lists.Add((XmlVOPathManager.Instance.GetWholeProtoPath(declared.File + ".xml"),
            table.ToBytes(XElement.Parse($"<A>{rows}</A>"), declared.Row)));
        AssetBundleManager.RemoveAssetBundle(Consts.GAME_PROTORES_NAME);
        AssetBundleManager.AddAssetBundle(Consts.GAME_PROTORES_NAME, Bundle.Open(BundleWriter.Write([.. _lists]), "lists")!);
        ConfigManager.ClearData(ClearType.ClearOnLondConfig);
    }

    protected static void AddItemRows(params string[] rows)
    {
        foreach (var row in rows)
        {
            var goods = new GoodVO();
            goods.CopyFrom(XElement.Parse($"<Item {row}/>")!);
            ConfigGoods.GoodsXmlNodeDict[goods.ID] = goods;
        }
    }

    private static void ClearAll()
    {
        foreach (var name in AssetBundleManager.AssetBundleDict.Keys.ToArray())
            AssetBundleManager.RemoveAssetBundle(name);
        XmlManager.ClearPartXml();
        ConfigManager.ClearData(ClearType.ClearOnLondConfig);
        ConfigSystemParam.Reset();
        Tables.InvalidateAll();
        ConfigMonsters.MonsterXmlNode.Clear();
        ConfigTasks.TaskXmlNodeDict.Clear();
        TunnelManager.Instance.Clear();
        ObjectsManager.Clear();
        GScene.mVisibleOtherRoleCount = 0;
        Super.goodsHintDict.Clear();
        Global.Data = new GData();
        SetClock(Noon);
    }
}
