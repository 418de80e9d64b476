namespace Dawnmere.Game;

/// <summary>The message box.</summary>
[Pending]
public partial class MyMessageBoxPart : DefaultPanel;
