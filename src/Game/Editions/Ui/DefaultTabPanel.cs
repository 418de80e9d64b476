namespace UI;

/// <summary>A panel with a row of tabs. Each tab shows its own panel, which is loaded when the tab is first selected.
/// <typeparamref name="T"/> is the class of the tab buttons, <typeparamref name="U"/> describes a tab.</summary>
public class DefaultTabPanel<T, U> : DefaultPanel where T : BaseTabItem where U : ContentData
{
    [NotSerialized] public List<U> tabData = [];

    /// <summary>Parents of the tab contents: one empty object for each tab.</summary>
    [NotSerialized] public Transform? contentParent;
    [NotSerialized] public List<Transform> PanelContents = [];

    /// <summary>Tabs by the class of their content. Of several with the same class the last counts.</summary>
    [NotSerialized] public Dictionary<Type, TabItem> tabs = [];

    /// <summary>Template of the tab buttons while it is loaded, and the buttons created from it.</summary>
    private SceneObject? _template;
    private readonly List<SceneObject> _buttons = [];

    /// <summary>-1 if no tab is selected.</summary>
    public int currentIndex { get; private set; } = -1;

    /// <summary>Creates the tabs without selecting one.</summary>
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

    /// <summary>Updates all tab buttons.</summary>
    public void RefreshTabData()
    {
        foreach (var tab in tabs.Values)
            OnItem(tab.index, (T)tab.tabItem);
    }

    /// <summary>Selects the clicked tab. Does nothing if it is already selected.</summary>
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

    /// <summary>Override to fill a tab button.</summary>
    public virtual void OnItem(int index, T item)
    {
    }

    /// <summary>Called when a tab's content is shown.</summary>
    public virtual void OnContent(int index, SceneObject content, Type classType) =>
        content.GetComponent<AutomaticResetTweenToBeginning>()?.SetAllTweenPlayForward();

    /// <summary>Runs an action on a tab's content if that tab is selected.</summary>
    public bool ExecuteTabPanel<V>(Action<V> action) where V : class
    {
        if (!tabs.TryGetValue(typeof(V), out var tab) || !tab.isOpen || tab.panel?.GetObj().GetComponent<V>() is not { } content)
            return false;
        action(content);
        return true;
    }

    public override void Exit()
    {
        // Closes the selected content with the panel, and unloads all contents.
        base.Exit();
        foreach (var tab in tabs.Values)
            if (tab.panel?.GetObj().Exists() == false) tab.panel = null;
        if (currentIndex >= 0)
            TabOf(currentIndex).Negative();
        currentIndex = -1;
        ReleaseTemplate();
    }

    /// <summary>Draws a tab's content in front of the window, whether it has its own panel or not.</summary>
    private void LiftPage(SceneObject page)
    {
        if (page.GetComponent<UIPanel>() is { } own && page.GetOrAddComponent<UIPanelContain>().containPanel is var inner
            && !inner.Contains(own))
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

    /// <summary>Removes the tabs, because a cached panel creates them again when it is shown.</summary>
    private void RemoveTabs()
    {
        LeaveTab();
        currentIndex = -1;
        foreach (var sceneObject in _buttons.Concat(PanelContents.Select(static content => content.Host)))
            UITools.Destroy(sceneObject);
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

/// <summary>State of one tab.</summary>
public class TabItem(int index, IPanel? panel, SceneObject item, ITabItem tabItem)
{
    public int index = index;

    /// <summary>Null until the tab is first selected.</summary>
    public IPanel? panel = panel;
    public SceneObject item = item;
    public ITabItem tabItem = tabItem;

    /// <summary>Whether the tab is selected.</summary>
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

/// <summary>An object that looks different while its tab is selected.</summary>
public interface ITabItem
{
    void OnPositive();

    void OnNegative();
}

/// <summary>A tab button.</summary>
public class BaseTabItem : BaseComponent, ITabItem
{
    public GButton? btn;

    [NotSerialized] public DPSelectedItemEventHandler? DPSelectedItem;

    public int Index { get; set; }

    /// <summary>Called when the tab is selected.</summary>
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
