namespace Dawnmere.Engine;

/// <summary>What this machine lacks for a window, in words for whoever has started the program.</summary>
public sealed class NoWindowException(string message) : InvalidOperationException(message);
