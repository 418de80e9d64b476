namespace Dawnmere.Widgets;

/// <summary>Clicking this object does not take the focus from a text input.</summary>
public sealed class KeepsTextFocus : Behaviour;
