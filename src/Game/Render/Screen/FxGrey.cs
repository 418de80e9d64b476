namespace Dawnmere.Game;

/// <summary>The world of somebody who has fallen has no colours.</summary>
public sealed class FxGrey() : FadingEffect("Hidden/Grey");
