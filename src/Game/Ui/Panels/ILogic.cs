namespace UI;

/// <summary>What stands behind the panels of one number: it knows all that are open and the newest.</summary>
public interface ILogic
{
    void InsertPanel(IPanel panel);

    void RemovePanel(IPanel panel);

    List<IPanel> GetPanels();

    IPanel? GetCurrentPanel();

    void OnEnter();

    void OnExit();

    void Exit();
}
