namespace Dawnmere.Game;

/// <summary>One mark of the red-dot tree.</summary>
[Pending]
public partial class ActivityTipItem
{
    /// <summary>Whether it has something for the player.</summary>
    public bool IsActive { get; set; }
}
