namespace Framework.Hotfix;

/// <summary>The panel class of panels that scripts implement.</summary>
[Pending]
public partial class HotfixPanel : DefaultPanel;
