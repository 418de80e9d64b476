namespace Dawnmere.Engine;

/// <summary>The window could not be opened. The message tells the player what is missing.</summary>
public sealed class NoWindowException(string message) : InvalidOperationException(message);
