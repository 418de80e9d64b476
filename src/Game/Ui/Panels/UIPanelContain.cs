namespace Dawnmere.Game;

/// <summary>Keeps the panels inside one window (effects, pages, inner windows) above the window's own, in the order they came.</summary>
public sealed class UIPanelContain : Behaviour
{
    /// <summary>Stays above all contained panels.</summary>
    public UIPanel? TopUIPanel;

    [NotSerialized] public List<UIPanel> containPanel = [];
    [NotSerialized] public List<UIPanelContain> ChildPanelContainList = [];

    /// <summary>The outermost one of the tree that this one belongs to.</summary>
    [NotSerialized] public UIPanelContain? Top;

    /// <summary>The window's own panel.</summary>
    [NotSerialized] public UIPanel? UIPanel;

    /// <summary>Takes a panel in, above those that are there.</summary>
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

    /// <summary>The same without looking after the others.</summary>
    public void AddUIPanelEx(UIPanel panel)
    {
        if (Top == this && (containPanel.LastOrDefault() ?? UIPanel.OrNull()) is { } below)
            panel.depth = below.depth + 1;
        containPanel.Add(panel);
    }

    public void RemoveUIPanel(UIPanel panel) => containPanel.Remove(panel);

    public void RemoveUIPanelContain(UIPanelContain panelCtin) => ChildPanelContainList.Remove(panelCtin);

    /// <summary>Takes in the panels of an inner window or page.</summary>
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

    /// <summary>Numbers the inner containers above the own panels; answers the highest depth.</summary>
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

    /// <summary>Numbers everything from a depth on.</summary>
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
                OBDebug.Log("ChildPanelContainList[j] != null  |  " + i);
        if (TopUIPanel.Exists()) TopUIPanel.depth = depth + 1;
        return depth;
    }

    /// <summary>Numbers everything above a depth; answers the highest.</summary>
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

    /// <summary>Forgets panels that were destroyed.</summary>
    public void RemoveNullChildObject() => containPanel.RemoveAll(static panel => !panel.Exists());

    /// <summary>The one that came last and is shown, or null.</summary>
    public UIPanel? GetLastUIPanel() => containPanel.FindLast(static panel => panel.Exists() && panel.Host.ActiveInHierarchy);

    protected override void OnCreated() => UIPanel = GetComponent<UIPanel>();
}
