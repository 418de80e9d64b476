/*
 * Keeps panels in insertion order, with the last entry as the current one; the enter and exit
 * hooks do nothing unless overridden.
 */
namespace UI;

public class BaseLogic : ILogic
{
    protected readonly List<IPanel> panels = new(1);

    /// <summary>The latest opened panel, or null.</summary>
    public IPanel? CurrentPanel { get; protected set; }

    public virtual void InsertPanel(IPanel panel)
    {
        panels.Add(panel);
        CurrentPanel = panel;
    }

    public virtual void RemovePanel(IPanel panel)
    {
        panels.Remove(panel);
        // Removing C from A, B, C makes B current; removing A keeps C.
        CurrentPanel = panels.Count > 0 ? panels[^1] : null;
    }

    /// <summary>
    /// Returns the live list, which PanelStack.CloseAllOf rereads until RemovePanel has emptied it.
    /// </summary>
    public virtual List<IPanel> GetPanels() => panels;

    public virtual IPanel? GetCurrentPanel() => CurrentPanel;

    public virtual void OnEnter()
    {
    }

    public virtual void OnExit()
    {
    }

    public virtual void Exit()
    {
    }
}

/// <summary>For panels without logic of their own.</summary>
public class DefaultLogic : BaseLogic;
