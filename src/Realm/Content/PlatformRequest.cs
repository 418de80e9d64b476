namespace Dawnmere.Realms.Content;

/// <summary>What somebody asks the platform.</summary>
/// <param name="Service">The last part of the address.</param>
/// <param name="Token">What he got at his login, if he shows it.</param>
/// <param name="Host">The name or address by which he found the realm.</param>
internal sealed record PlatformRequest(string Service, byte[] Body, string? Token, string Host);
