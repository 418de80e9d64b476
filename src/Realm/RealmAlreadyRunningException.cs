namespace Dawnmere.Realms;

/// <summary>Another realm keeps its roles in the same file.</summary>
public sealed class RealmAlreadyRunningException(string message, Exception cause, string? filesAddress, bool isOpen) : IOException(message, cause)
{
    /// <summary>Where that one serves files, so that clients find it; null when it does not, or while it begins or ends.</summary>
    public string? FilesAddress => filesAddress;

    /// <summary>Other machines are answered, too.</summary>
    public bool IsOpen => isOpen;

    /// <summary>Somebody has wished that, and something was in the way.</summary>
    public bool HasRefused { get; init; }
}
