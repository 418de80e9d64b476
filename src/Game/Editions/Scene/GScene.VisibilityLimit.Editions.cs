namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Maximum number of visible players.</summary>
    public int IsMaxRoleNum() => _maxVisibleCount;

    /// <summary>Computes the maximum again. It can rise after a period with a low frame rate.</summary>
    public void ForceRefreshUpdateOtherRole() => _forceRefreshUpdateOtherRole = true;
}
