namespace Dawnmere.Game;

/// <summary>Removes all colours while the player's character is dead.</summary>
public sealed class FxGrey() : FadingEffect("Hidden/Grey");
