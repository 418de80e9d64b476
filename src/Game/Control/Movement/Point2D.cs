namespace Dawnmere.Game;

/// <summary>A cell of a grid.</summary>
public record struct Point2D(int X, int Y);
