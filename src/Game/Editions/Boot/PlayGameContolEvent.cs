namespace Dawnmere.Game;

/// <summary>Something that scripts tell each other about the course of play.</summary>
public sealed class PlayGameContolEvent(string type, object? argu)
{
    public string type { get; set; } = type;

    public object? argu = argu;

    public PlayGameContolEvent clone() => new(type, argu);
}
