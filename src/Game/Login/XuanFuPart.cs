namespace Dawnmere.Game;

/// <summary>Server selection: groups on the left, the servers of a group on the right, and a box for the number of a server.</summary>
public class XuanFuPart : DefaultPanel
{
    private const int GroupSize = 10;
    private const int RecommendedGroup = -1, OwnGroup = -1000;
    private const int EnterNumberTextId = 1600, UnknownServerTextId = 1601, MaintenanceTextId = 1602;

    public UIGrid m_ListTotalServerItem = null!;
    public UIGrid m_ListEachServerItem = null!;
    public UIScrollView GroupScroll = null!, ServerScroll = null!;
    public XuanFuTotalServerItem TotalServerTemplate = null!;
    public XuanFuServerItem ServerTemplate = null!;
    public TextBox ServerTextBox = null!;
    public GButton m_EnterServer = null!, CloseBtn = null!;
    public UILabel m_ServerInfoLabel = null!, EmptyHint = null!;

    [NotSerialized] public List<XuanFuTotalServerItem> m_listTotalServerItemForIndex = [];

    private XuanFuTotalServerItem? _currentSelectedItem;

    public XuanFuServerData? ServerData { get; private set; }

    public int CurTotalServerIndex { get; private set; }

    /// <summary>Puts both lists in front of the window. They have panels of their own.</summary>
    public override void SetDepth(int depth)
    {
        base.SetDepth(depth);
        foreach (var list in new[] { GroupScroll, ServerScroll }) list.GetComponent<UIPanel>()!.depth = depth + 1;
    }

    public override void OnEnter(object?[] args)
    {
        ServerData = args is [XuanFuServerData data, ..] ? data : null;
        NewinitDataFromServer();
    }

    /// <summary>Closes with the selected server (ID 2), or with the default one (ID 1).</summary>
    public void DPSelectedItem(object? sender, DPSelectedItemEventArgs e)
    {
        if (e.ID is not (1 or 2))
            return;
        var chosen = e.ID == 2 ? e.Data as BuffServerInfo : null;
        UIManager.Instance.Execute<PlatformUserLogin>(panel => panel?.UpdateSelectedServerInfo(chosen));
        Close();
    }

    /// <summary>Finds a server by the number that players see.</summary>
    public BuffServerInfo? FindServerInfo(int serverID) =>
        ServerData?.ServerInfos?.Find(server => server.nServerID % PlatformUserLogin.ServerNumberRange == serverID);

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        m_EnterServer.OnClick = _ => EnterNumber();
        CloseBtn.OnClick = _ => Close();
        TotalServerTemplate.Host.SetActive(false);
        ServerTemplate.Host.SetActive(false);
    }

    /// <summary>Shows the recommended servers and the player's own first, then all servers in tens, newest first.</summary>
    private void NewinitDataFromServer()
    {
        foreach (var group in m_listTotalServerItemForIndex) Destroy(group.Host);
        m_listTotalServerItemForIndex.Clear();
        _currentSelectedItem = null;
        CurTotalServerIndex = 0;
        if (ServerData == null)
            return;
        AddGroup(Global.GetLang("推荐服务器"), RecommendedGroup, RecommendedGroup);
        AddGroup(Global.GetLang("我的服务器"), OwnGroup, OwnGroup);
        var count = ServerData.ServerInfos?.Count ?? 0;
        for (var group = (count + GroupSize - 1) / GroupSize - 1; group >= 0; group--)
        {
            var from = group * GroupSize;
            var to = Math.Min(count, (group + 1) * GroupSize);
            var item = AddGroup(string.Format(Global.GetLang("{0}-{1}区"), from + 1, to), RecommendedGroup, group);
            item.StartIndex = from;
            item.EndIndex = to - 1;
        }
        m_ListTotalServerItem.Reposition();
        GroupScroll.ResetPosition();
        RefreshEachServerItems(RecommendedGroup, RecommendedGroup);
    }

    private XuanFuTotalServerItem AddGroup(string title, int first, int index)
    {
        var item = SceneObject.Instantiate(TotalServerTemplate.Host, m_ListTotalServerItem.Host).GetComponent<XuanFuTotalServerItem>()!;
        item.Host.SetActive(true);
        item.FirsSeverIndex = first;
        item.Index = index;
        item.Show(title);
        item.DPSelectedItem = (_, _) => RefreshEachServerItems(first, index);
        m_listTotalServerItemForIndex.Add(item);
        return item;
    }

    private void RefreshEachServerItems(int first, int index)
    {
        if (index == CurTotalServerIndex && _currentSelectedItem != null)
            return;
        CurTotalServerIndex = index;
        foreach (var child in m_ListEachServerItem.Host.GetComponentsInChildren<XuanFuServerItem>()) DestroyNow(child.Host);
        if (m_listTotalServerItemForIndex.Find(item => item.Index == index && item.FirsSeverIndex == first) is not { } group)
            return;
        _currentSelectedItem?.ChangeBtnBg(false);
        group.ChangeBtnBg(true);
        _currentSelectedItem = group;
        m_ServerInfoLabel.text = group.m_Title.text;
        var all = ServerData!.ServerInfos ?? [];
        List<BuffServerInfo> servers = index switch
        {
            RecommendedGroup => [.. (ServerData.RecommendServerInfos ?? []).Take(GroupSize)],
            OwnGroup => [.. (ServerData.RecordServerInfos ?? []).Take(GroupSize)],
            _ => group.EndIndex < all.Count ? all[group.StartIndex..(group.EndIndex + 1)] : [],
        };
        foreach (var server in servers)
        {
            var item = SceneObject.Instantiate(ServerTemplate.Host, m_ListEachServerItem.Host).GetComponent<XuanFuServerItem>()!;
            item.Host.SetActive(true);
            item.RefreshUI(server);
            item.DPSelectedItem = (_, e) => ChooseServer((BuffServerInfo)e.Data!);
        }
        EmptyHint.Host.SetActive(servers.Count == 0);
        m_ListEachServerItem.Reposition();
        ServerScroll.ResetPosition();
    }

    private void ChooseServer(BuffServerInfo server)
    {
        if (server.nStatus == 8) PlatformUserLogin.ShowMessage(PlatformUserLogin.GetOpeningText(server));
        else if (server.nStatus != 7) DPSelectedItem(this, new DPSelectedItemEventArgs { ID = 2, Data = server });
    }

    private void EnterNumber()
    {
        if (ServerTextBox.Text.Length == 0)
            ShowNumberError(EnterNumberTextId);
        else if (FindServerInfo(Global.SafeConvertToInt32(ServerTextBox.Text)) is not { } server)
            ShowNumberError(UnknownServerTextId);
        else if (server.nStatus == 7)
            ShowNumberError(MaintenanceTextId);
        else
            ChooseServer(server);
    }

    /// <summary>Shows what is wrong with the number. The next digits replace it.</summary>
    private void ShowNumberError(int textId) => PlatformUserLogin.ShowMessage(LangVO.GetContent(textId), () =>
    {
        if (this.Exists()) ServerTextBox.Focus();
    });
}

/// <summary>A group of servers.</summary>
public class XuanFuTotalServerItem : UserControl
{
    public GButton m_BtnServerInfo = null!;
    public UILabel m_Title = null!;
    public SceneObject m_SeleceGign = null!;

    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;
    [NotSerialized] public int StartIndex, EndIndex, FirsSeverIndex, Index;

    public void Show(string title)
    {
        m_Title.text = title;
        ChangeBtnBg(false);
        m_BtnServerInfo.OnClick = _ => DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { ID = 1, Index = Index });
    }

    public void ChangeBtnBg(bool chosen)
    {
        m_BtnServerInfo.SetDisplaySpriteName(chosen ? "xf_kuang01_xuanzhong" : "xf_kuang01");
        m_Title.color = chosen ? new Color(1, 0.8f, 0.42f) : new Color(0.96f, 0.93f, 0.83f);
        m_SeleceGign.SetActive(chosen);
    }
}

/// <summary>A server with its status.</summary>
public class XuanFuServerItem : UserControl
{
    private const int ToBeOpened = 8;
    private const int NewTextId = 5003017, RecommendedTextId = 5003018;

    public UILabel m_txtServerName = null!, m_txtStartTime = null!, m_txtState = null!, LabTuiJian = null!, m_LabNew = null!;
    public UISprite m_StateSP = null!, m_BackNormal = null!;
    public SceneObject m_PeopleSp = null!, spr_ToBeOpen = null!, m_SprTuiJian = null!, m_SpriteNew = null!;
    public GButton m_SelfBtn = null!;

    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    public BuffServerInfo? ServerInfo { get; private set; }

    public void RefreshUI(BuffServerInfo server)
    {
        ServerInfo = server;
        var isClosed = server.nStatus == ToBeOpened;
        var area = string.Format(Global.GetLang("{0}区"), server.nServerID % PlatformUserLogin.ServerNumberRange);
        m_txtServerName.text = $"{area}  {PlatformUserLogin.GetPlainName(server)}";
        m_txtState.text = Global.GetLang(server.nStatus switch { 7 => "维护", ToBeOpened => "即将开启", 6 => "爆满", 5 => "繁忙", _ => "流畅" });
        PlatformUserLogin.ShowStatusLamp(m_StateSP, server.nStatus);
        if (isClosed) m_BackNormal.spriteName = "xf_kuang03";
        spr_ToBeOpen.SetActive(isClosed);
        m_txtStartTime.text = isClosed ? server.strStartTime.Replace('-', '.') : "";
        LabTuiJian.text = LangVO.GetContent(RecommendedTextId);
        m_LabNew.text = LangVO.GetContent(NewTextId);
        m_SprTuiJian.SetActive(server.suggeststatus == "1" && !isClosed);
        m_SpriteNew.SetActive(server.newstatus == "1" && !isClosed);
        var hasRoles = Global.Data.ServerData.ServerRoleInfos?.GetValueOrDefault(server.nServerID)?.roleIDs is { Count: > 0 };
        m_PeopleSp.SetActive(hasRoles);
        if (hasRoles) m_txtState.text = string.Format(Global.GetLang("{0}，你的英雄在这里"), m_txtState.text);
        m_SelfBtn.OnClick = _ => DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { ID = 1, Data = server });
    }
}
