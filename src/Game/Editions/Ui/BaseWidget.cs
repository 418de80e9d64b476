namespace UI;

/// <summary>A widget of the game, apart from those of the toolkit.</summary>
public class BaseWidget : UIWidget;
