namespace Dawnmere.Realms.Content;

/// <summary>A request to a service of the platform.</summary>
/// <param name="Service">The last part of the URL.</param>
/// <param name="Token">The client's login token, or null.</param>
/// <param name="Host">The name or address by which the client reached this server.</param>
internal sealed record PlatformRequest(string Service, byte[] Body, string? Token, string Host);
