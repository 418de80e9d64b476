using System.Collections;

namespace Dawnmere.Game;

/// <summary>The announcement board of the login screen. Each tab shows a list of announcements. All announcements are downloaded
/// once.</summary>
public sealed class GonggaoPart : DefaultPanel
{
    private const string Folder = "GongGao";
    private const string SelectedTabColor = "FFFFFF";
    private const string TabColor = "3A1D12";
    private const int FirstItemY = -38;
    private const int ItemGap = 20;
    private const int NoNewsText = 619389;
    private const int MaxDocumentSize = 1 << 20;
    private const int MaxTabs = 20, MaxNotices = 100;

    /// <summary>The column of tabs.</summary>
    public UIGrid grid = null!;
    public UIScrollView contentScroll = null!;
    public GButton btnClose = null!;

    /// <summary>Parent of the announcements.</summary>
    public SceneObject Obj = null!;
    public UILabel lab_None = null!;

    [NotSerialized] public GonggaoTab? selectTabBtn, lastSelectTabBtn;
    [NotSerialized] public List<GongGaoItem> itemsLst = [];

    private readonly List<GonggaoTab> _tabs = [];

    public static string GetGongGaoTabURL() => Global.ReadXmlConfigStr(Global.NetVersionXML, "Info", "gongGaoTabUrl");

    public static string GetGongGaoURL() => Global.ReadXmlConfigStr(Global.NetVersionXML, "Info", "gongGaoUrl");

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        StartRoutine(LoadTabs());
    }

    public override void OnExit()
    {
        base.OnExit();
        ClearContents();
        _tabs.ForEach(UnLoadComponent);
        _tabs.Clear();
        selectTabBtn = null;
        lastSelectTabBtn = null;
    }

    public void TabClickHandler(object? sender, MouseEvent? e)
    {
        if ((sender as SceneObject)?.GetComponent<GonggaoTab>() is { } tab && tab != selectTabBtn) OnSelect(tab);
    }

    public void OnSelect(GonggaoTab tab)
    {
        lastSelectTabBtn = selectTabBtn;
        selectTabBtn = tab;
        if (lastSelectTabBtn.Exists()) Latch(lastSelectTabBtn, false);
        Latch(tab, true);
        RefreshContents();

        static void Latch(GonggaoTab tab, bool isChosen) =>
            (tab.tabBtn.Pressed, tab.tabBtn.TextColor) = (isChosen, Colors.GetWithColor(isChosen ? SelectedTabColor : TabColor));
    }

    public void RefreshContents()
    {
        ClearContents();
        if (!selectTabBtn.Exists())
            return;
        if (ConfigGongGaoTab.Instance.GetGonggaoVOListByTabID(selectTabBtn.TabID) is not { Count: > 0 } blocks)
        {
            OBDebug.LogError($"Announcement tab {selectTabBtn.TabID} has no entries");
            return;
        }
        var y = FirstItemY;
        foreach (var block in blocks.Take(MaxNotices))
        {
            if (Load<GongGaoItem>(Folder) is not { } item)
                return;
            itemsLst.Add(item);
            EngineUtils.AddChild(Obj, item.Host, takeOldTransform: false);
            item.Transform.LocalPosition = new(0, y, 0);
            y -= item.SetData(block) + ItemGap;
        }
        contentScroll.ResetPosition();
    }

    /// <summary>Does nothing. Kept for scripts.</summary>
    public SceneObject? CreateGonggaoContentObj(SceneObject parent) => null;

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        btnClose.OnClick = _ => Close();
        if (contentScroll.panel is { } page) Host.GetOrAddComponent<UIPanelContain>().AddUIPanel(page);
    }

    private IEnumerator LoadTabs()
    {
        lab_None.text = "";
        var board = ConfigGongGaoTab.Instance;
        if (board.ListGongGaoTabVOCfg.Count == 0)
            yield return StartTask(Download(GetGongGaoTabURL(), board.ParseGongGaoTabVO1XML,
                static error => OBDebug.LogError($"Cannot load the announcement tabs from {GetGongGaoTabURL()}: {error}")));
        if (board.ListGonggaoVOCfg.Count == 0)
            yield return StartTask(Download(GetGongGaoURL(), board.ParseGonggaoVO1XML,
                static error => OBDebug.LogError($"Cannot load the announcements from {GetGongGaoURL()}: {error}")));
        if (board.GetGongGaoTabVOLst() is not { Count: > 0 } rows)
        {
            lab_None.text = LangVO.GetContent(NoNewsText);
            yield break;
        }
        foreach (var row in rows.Take(MaxTabs))
        {
            if (Load<GonggaoTab>(Folder) is not { } tab)
                continue;
            _tabs.Add(tab);
            (tab.tabBtn.Text, tab.TabID) = (Global.GetLang(row.Titel), row.ID);
            tab.tabBtn.OnClick = _ => TabClickHandler(tab.Host, null);
            EngineUtils.AddChild(grid.Host, tab.Host, takeOldTransform: false);
            if (_tabs.Count == 1) OnSelect(tab);
        }
        grid.Reposition();
    }

    /// <summary>Downloads and parses a document. If that fails, the error handler is called, and the board tries again when it is opened
    /// the next time.</summary>
    private static IEnumerator Download(string address, Action<XElement> read, Action<string> fail)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var url) || url.Scheme is not ("http" or "https"))
        {
            fail("no address");
            yield break;
        }
        using var request = WebRequest.GetDocument(address);
        yield return request;
        var document = request.Error == null && request.Bytes.Length <= MaxDocumentSize ? XElement.Parse(request.Bytes) : null;
        if (document != null) read(document);
        else fail(request.Error ?? "no document");
    }

    private void ClearContents()
    {
        itemsLst.ForEach(UnLoadComponent);
        itemsLst.Clear();
    }
}
