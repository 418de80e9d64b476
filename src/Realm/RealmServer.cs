namespace Dawnmere.Realms;

/// <summary>An entry in the list of servers. All of them share the maps, but have separate characters.</summary>
/// <param name="Id">Players see its last four digits.</param>
public sealed record RealmServer(int Id, string Name)
{
    public bool IsNew { get; init; }

    public bool IsRecommended { get; init; }

    /// <summary>The opening day as a text for players; empty if the server is already open.</summary>
    public string OpensOn { get; init; } = "";

    /// <summary>The reason for a maintenance; empty if there is none.</summary>
    public string Maintenance { get; init; } = "";

    /// <summary>The start of the maintenance as a text for players.</summary>
    public string ClosedFrom { get; init; } = "";

    /// <summary>The end of the maintenance as a text for players.</summary>
    public string ClosedUntil { get; init; } = "";
}
