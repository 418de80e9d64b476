namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>The guide for newcomers.</summary>
public static partial class SystemHelpMgr
{
    /// <summary>Somebody stands on another cell; a hint may wait for the leader there.</summary>
    [Pending]
    public static void OnGridChanged(int gridX, int gridY)
    {
    }
}
