namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>The most that are shown.</summary>
    public int IsMaxRoleNum() => _maxVisibleCount;

    /// <summary>Works the number out again, which raises it after slow times.</summary>
    public void ForceRefreshUpdateOtherRole() => _forceRefreshUpdateOtherRole = true;
}
