namespace Dawnmere.Widgets;

/// <summary>A click on its object leaves the keys with the line that has them: the player writes on there.</summary>
public sealed class KeepsTextFocus : Behaviour;
