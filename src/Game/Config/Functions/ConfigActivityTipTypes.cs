namespace Dawnmere.Game;

/// <summary>Which function of the game each red dot belongs to.</summary>
[Pending]
public partial class ConfigActivityTipTypes
{
    /// <summary>Also true for a dot that belongs to none.</summary>
    [Pending]
    public static bool IsSystemOpen(int id) => true;
}
