namespace Dawnmere.Game;

/// <summary>One mark of the red-dot tree.</summary>
[Pending]
public partial class ActivityTipItem;
