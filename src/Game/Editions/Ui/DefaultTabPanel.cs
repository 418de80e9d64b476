namespace UI;

/// <summary>A panel with a row of tabs. What a tab shows is a panel of its own, loaded when the tab is first chosen.</summary>
/// <typeparam name="T">The class of the tabs' buttons.</typeparam>
/// <typeparam name="U">What is known of each tab.</typeparam>
public class DefaultTabPanel<T, U> : DefaultPanel where T : BaseTabItem where U : ContentData
{
    [NotSerialized] public List<U> tabData = [];

    /// <summary>What the contents lie below: one empty object for each tab.</summary>
    [NotSerialized] public Transform? contentParent;
    [NotSerialized] public List<Transform> PanelContents = [];

    /// <summary>By the class of what they show. Of two with the same class the later one counts.</summary>
    [NotSerialized] public Dictionary<Type, TabItem> tabs = [];

    /// <summary>The template of the buttons, while it is on loan, and what was made of it.</summary>
    private SceneObject? _template;
    private readonly List<SceneObject> _buttons = [];

    /// <summary>-1 for none.</summary>
    public int currentIndex { get; private set; } = -1;

    /// <summary>Makes the tabs; none is chosen yet.</summary>
    public void InitTabData(ItemData itemData, List<U> descriptions, Transform buttonParent, Transform contentParent)
    {
        RemoveTabs();
        tabData = descriptions;
        this.contentParent = contentParent;
        if ((_template = GameLoader.Instance.LoadAssetSync(itemData.path, inst: false) as SceneObject) == null)
            return;
        for (var i = 0; i < descriptions.Count; i++)
        {
            var button = SceneObject.Instantiate(_template, buttonParent.Host);
            button.SetActive(true);
            var item = button.GetComponent<T>()!;
            item.Index = i;
            item.OnNegative();
            item.DPSelectedItem = OnClickTap;
            OnItem(i, item);
            _buttons.Add(button);
            tabs[descriptions[i].classType] = new TabItem(i, null, button, item);
            PanelContents.Add(new SceneObject(i.ToString(), contentParent.Host).Transform);
        }
    }

    /// <summary>Fills every button anew.</summary>
    public void RefreshTabData()
    {
        foreach (var tab in tabs.Values)
            OnItem(tab.index, (T)tab.tabItem);
    }

    /// <summary>A click on the chosen tab changes nothing.</summary>
    public virtual void OnClickTap(object? sender, DPSelectedItemEventArgs args)
    {
        if (args.Index != currentIndex)
            SelectItem(args.Index, tabData[args.Index].param);
    }

    public virtual void SelectItem(int index, object?[] args)
    {
        if (index == currentIndex)
            return;
        LeaveTab();
        currentIndex = index;
        var tab = TabOf(index);
        var content = tabData[index];
        tab.Positive();
        if (tab.panel != null)
        {
            SetInUse(tab.panel, true);
            tab.panel.GetObj().SetActive(true);
        }
        else if ((tab.panel = AddChild(PanelContents[index], content.path)) != null)
            LiftPage(tab.panel.GetObj());
        if (tab.panel == null)
            return;
        tab.panel.OnEnter(args);
        OnContent(index, tab.panel.GetObj(), content.classType);
    }

    /// <summary>For the owner to fill a button.</summary>
    public virtual void OnItem(int index, T item)
    {
    }

    /// <summary>A content was entered.</summary>
    public virtual void OnContent(int index, SceneObject content, Type classType) =>
        content.GetComponent<AutomaticResetTweenToBeginning>()?.SetAllTweenPlayForward();

    /// <summary>Runs the action on a tab's content if that tab is chosen.</summary>
    public bool ExecuteTabPanel<V>(Action<V> action) where V : class
    {
        if (!tabs.TryGetValue(typeof(V), out var tab) || !tab.isOpen || tab.panel?.GetObj().GetComponent<V>() is not { } content)
            return false;
        action(content);
        return true;
    }

    public override void Exit()
    {
        // The chosen content exits with the panel, and all that were loaded since it was built go.
        base.Exit();
        foreach (var tab in tabs.Values)
            if (tab.panel?.GetObj().Exists() == false) tab.panel = null;
        if (currentIndex >= 0)
            TabOf(currentIndex).Negative();
        currentIndex = -1;
        ReleaseTemplate();
    }

    /// <summary>A page is drawn before its window, with a panel of its own or without.</summary>
    private void LiftPage(SceneObject page)
    {
        if (page.GetComponent<UIPanel>() is { } own && page.GetOrAddComponent<UIPanelContain>().containPanel is var inner && !inner.Contains(own))
            inner.Insert(0, own);
        Host.GetOrAddComponent<UIPanelContain>().AddUIPanelContain(page);
    }

    private TabItem TabOf(int index) => tabs[tabData[index].classType];

    private void LeaveTab()
    {
        if (currentIndex < 0)
            return;
        var tab = TabOf(currentIndex);
        tab.Negative();
        if (tab.panel == null)
            return;
        SafeInvoke.Run(tab.panel.Exit);
        SetInUse(tab.panel, false);
    }

    /// <summary>A panel that was kept makes its tabs anew when it is shown again.</summary>
    private void RemoveTabs()
    {
        LeaveTab();
        currentIndex = -1;
        foreach (var thing in _buttons.Concat(PanelContents.Select(static content => content.Host)))
            UITools.Destroy(thing);
        _buttons.Clear();
        tabs.Clear();
        PanelContents.Clear();
        ReleaseTemplate();
    }

    private void ReleaseTemplate()
    {
        GameLoader.Instance.UnLoad(_template);
        _template = null;
    }
}

/// <summary>What a panel with tabs keeps of each.</summary>
public class TabItem(int index, IPanel? panel, SceneObject item, ITabItem tabItem)
{
    public int index = index;

    /// <summary>Null until the tab is first chosen.</summary>
    public IPanel? panel = panel;
    public SceneObject item = item;
    public ITabItem tabItem = tabItem;

    /// <summary>The tab is chosen.</summary>
    public bool isOpen;

    public void Positive()
    {
        tabItem.OnPositive();
        isOpen = true;
    }

    public void Negative()
    {
        tabItem.OnNegative();
        EngineUtils.SetActive(panel?.GetObj(), false);
        isOpen = false;
    }
}

/// <summary>Something that looks different while it is chosen.</summary>
public interface ITabItem
{
    void OnPositive();

    void OnNegative();
}

/// <summary>The button of a tab.</summary>
public class BaseTabItem : BaseComponent, ITabItem
{
    public GButton? btn;

    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    public int Index { get; set; }

    /// <summary>Chosen.</summary>
    public virtual void OnPositive()
    {
    }

    public virtual void OnNegative()
    {
    }

    protected override void InitializeComponent()
    {
        if (btn.Exists())
            btn.OnClick = _ => DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { Index = Index });
    }
}
