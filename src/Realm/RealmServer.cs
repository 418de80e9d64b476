namespace Dawnmere.Realms;

/// <summary>One of the servers that a realm plays. They share the lands, and each has roles of its own.</summary>
/// <param name="Id">Players see what is left of it below ten thousand.</param>
public sealed record RealmServer(int Id, string Name)
{
    public bool IsNew { get; init; }

    public bool IsRecommended { get; init; }

    /// <summary>The day on which it opens, as players read it; empty for one that is open.</summary>
    public string OpensOn { get; init; } = "";

    /// <summary>Why it is closed for a while, and from when until when; empty for one that is open.</summary>
    public string Maintenance { get; init; } = "";

    public string ClosedFrom { get; init; } = "";

    public string ClosedUntil { get; init; } = "";
}
