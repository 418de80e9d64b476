namespace UI;

/// <summary>Base class for the game's own widgets.</summary>
public class BaseWidget : UIWidget;
