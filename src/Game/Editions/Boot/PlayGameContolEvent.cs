namespace Dawnmere.Game;

/// <summary>A game event that scripts send to each other.</summary>
public sealed class PlayGameContolEvent(string type, object? argu)
{
    public string type { get; set; } = type;

    public object? argu = argu;

    public PlayGameContolEvent clone() => new(type, argu);
}
