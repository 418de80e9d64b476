namespace Dawnmere.Realms;

/// <summary>Another server already uses the same database.</summary>
public sealed class RealmAlreadyRunningException(string message, Exception cause, string? filesAddress, bool isOpen)
    : IOException(message, cause)
{
    /// <summary>The HTTP address of the other server's files, through which clients find it. Null if it serves none, or while it starts or
    /// ends.</summary>
    public string? FilesAddress => filesAddress;

    /// <summary>Whether other machines can connect to the other server.</summary>
    public bool IsOpen => isOpen;

    /// <summary>Whether the other server was asked to open to other machines and could not.</summary>
    public bool HasRefusedToOpen { get; init; }
}
