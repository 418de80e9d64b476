namespace Dawnmere.Game;

/// <summary>Some activities have tables of their own where servers meet: those of the war zone go before those between servers.</summary>
internal static class CrossServerTables
{
    /// <summary>The variant whose function is open. There is no falling back from it, even if it has no rows.</summary>
    public static T Choose<T>(int warZoneFunction, T warZone, int betweenServersFunction, T betweenServers, T own) =>
        GongnengYugaoMgr.IsGongNengOpened(warZoneFunction) ? warZone
        : GongnengYugaoMgr.IsGongNengOpened(betweenServersFunction) ? betweenServers
        : own;
}
