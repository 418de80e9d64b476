namespace Dawnmere.Game;

/// <summary>Selects among the variants of a table: for the war zone, for several servers, or for the player's own server.</summary>
internal static class CrossServerTables
{
    /// <summary>Returns the variant of the first open function. It is used even if it has no rows.</summary>
    public static T Choose<T>(int warZoneFunction, T warZone, int betweenServersFunction, T betweenServers, T own) =>
        GongnengYugaoMgr.IsGongNengOpened(warZoneFunction) ? warZone
        : GongnengYugaoMgr.IsGongNengOpened(betweenServersFunction) ? betweenServers
        : own;
}
