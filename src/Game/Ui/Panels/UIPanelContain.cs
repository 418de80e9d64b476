namespace Dawnmere.Game;

/// <summary>Keeps the inner panels of a window, such as effects, pages and inner windows, in front of the window's own panel, in the order
/// in which they were added.</summary>
public sealed class UIPanelContain : Behaviour
{
    /// <summary>Stays in front of the other panels here.</summary>
    public UIPanel? TopUIPanel;

    [NotSerialized] public List<UIPanel> containPanel = [];
    [NotSerialized] public List<UIPanelContain> ChildPanelContainList = [];

    /// <summary>The outermost container, or null.</summary>
    [NotSerialized] public UIPanelContain? Top;

    /// <summary>The window's own panel.</summary>
    [NotSerialized] public UIPanel? UIPanel;

    /// <summary>Adds a panel in front of the existing ones.</summary>
    public void AddUIPanel(UIPanel panel)
    {
        if (!Top.Exists())
            Top = this;
        if (Top == this)
        {
            RemoveNullChildObject();
            if ((containPanel.LastOrDefault() ?? UIPanel.OrNull()) is { depth: not -1 } below)
                panel.depth = below.depth + 1;
        }
        containPanel.Add(panel);
        Top.RefreshAllChild();
    }

    /// <summary>Adds a panel without renumbering the others.</summary>
    public void AddUIPanelEx(UIPanel panel)
    {
        if (Top == this && (containPanel.LastOrDefault() ?? UIPanel.OrNull()) is { } below)
            panel.depth = below.depth + 1;
        containPanel.Add(panel);
    }

    public void RemoveUIPanel(UIPanel panel) => containPanel.Remove(panel);

    public void RemoveUIPanelContain(UIPanelContain panelCtin) => ChildPanelContainList.Remove(panelCtin);

    /// <summary>Adds the panels of an inner window or page.</summary>
    public void AddUIPanelContain(UIPanelContain? panelCtin)
    {
        if (!panelCtin.Exists() || panelCtin == this)
            return;
        ChildPanelContainList.Add(panelCtin);
        if (!Top.Exists())
            Top = this;
        panelCtin.Top = Top;
        Top.RefreshAllChild();
    }

    public void AddUIPanelContain(SceneObject? Obj) => AddUIPanelContain(Obj.OrNull()?.GetComponent<UIPanelContain>());

    /// <summary>Renumbers the inner containers in front of the own panels. Returns the highest depth.</summary>
    public int RefreshAllChild()
    {
        var start = (containPanel.LastOrDefault(static panel => panel.Exists()) ?? UIPanel.OrNull())?.depth ?? 0;
        ChildPanelContainList.RemoveAll(static inner => !inner.Exists());
        foreach (var inner in ChildPanelContainList)
            start = inner.RefreshAll(start);
        if (TopUIPanel.Exists() && start >= TopUIPanel.depth)
            TopUIPanel.depth = start + 1;
        return start;
    }

    /// <summary>Renumbers the inner panels, the first with this depth, then those of the inner containers. Returns the highest depth,
    /// without <see cref="TopUIPanel"/>.</summary>
    public int RefreshAllChild(int depth)
    {
        foreach (var panel in containPanel)
        {
            if (panel.Exists())
                panel.depth = depth;
            depth++;
        }
        for (var i = 0; i < ChildPanelContainList.Count; i++)
            if (ChildPanelContainList[i].Exists())
                depth = ChildPanelContainList[i].RefreshAllChild(depth + 1) + (ChildPanelContainList[i].TopUIPanel.Exists() ? 1 : 0);
            else
                OBDebug.Log($"Nested window {i} of {Host.Name} no longer exists");
        if (TopUIPanel.Exists()) TopUIPanel.depth = depth + 1;
        return depth;
    }

    /// <summary>Renumbers the inner panels and those of the inner containers, starting above this depth. Returns the highest
    /// depth.</summary>
    public int RefreshAll(int panelDepth)
    {
        RemoveNullChildObject();
        foreach (var panel in containPanel)
            panel.depth = ++panelDepth;
        ChildPanelContainList.RemoveAll(static inner => !inner.Exists());
        foreach (var inner in ChildPanelContainList)
            panelDepth = inner.RefreshAll(panelDepth);
        return panelDepth;
    }

    /// <summary>Removes destroyed panels.</summary>
    public void RemoveNullChildObject() => containPanel.RemoveAll(static panel => !panel.Exists());

    /// <summary>Returns the latest visible panel, or null.</summary>
    public UIPanel? GetLastUIPanel() => containPanel.FindLast(static panel => panel.Exists() && panel.Host.ActiveInHierarchy);

    protected override void OnCreated() => UIPanel = GetComponent<UIPanel>();
}
