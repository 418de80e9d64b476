namespace UI;

/// <summary>The logic behind all open panels with the same number. It keeps a list of them.</summary>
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
